/** Judges recordings by the scores in the engine's raw result, so the stand-in's speech switches decide the outcome. */
import { OralKeyWord, RespOfReportChivoxResult, SingleWordTip, WordTip } from '@/protocol/common';
import { spokenAudio } from '../clips';
import { ORAL_PASS_SCORE } from '../lessons/run';
import type { Answers } from '../operations';
import { lookUp } from '../words/dictionary';
import { phonemeTipsFor } from './phonemes';

/** A word below this score gets a tip. */
const WEAK_SCORE = 70;
const MAX_WORD_TIPS = 5;

interface RawResult {
  overall: number;
  words: { word: string; score: number }[];
}

/** Word tips and phoneme tips take turns. */
const tipTurns = () => ({ given: 0 });

export const answers: Answers = {
  ReportChivoxResult: ({ audioAnswer }, user) => {
    const raw = parseRaw(audioAnswer.sorvexResultJson || audioAnswer.chivoxResultJson);
    if (!raw) return RespOfReportChivoxResult.from({ errNo: 1, errTips: '录音结果无法解析' });
    const scoreOf = (word: string) => raw.words.find((one) => one.word.toLowerCase() === word.toLowerCase())?.score;
    const weak = weakWords(raw);
    // The correction page records single words and shows no tips, so those readings take no turn.
    const takesTurn = weak.length > 0 && raw.words.length > 1;
    const phonemeTip = takesTurn && user.part(tipTurns).given++ % 2 === 1 ? singleWordTip(weak) : undefined;
    return RespOfReportChivoxResult.from({
      errNo: 0,
      score: raw.overall,
      isCorrect: raw.overall >= ORAL_PASS_SCORE,
      keyWordScores: audioAnswer.keyWords.map(({ word, startIndex, endIndex }) =>
        OralKeyWord.from({ word, startIndex, endIndex, score: scoreOf(word) ?? raw.overall }),
      ),
      singleWordTip: phonemeTip,
      wordTips: phonemeTip
        ? []
        : weak.slice(0, MAX_WORD_TIPS).map((tip) => WordTip.from({ ...tip, audio: spokenAudio(tip.word) })),
    });
  },
};

function parseRaw(json: string): RawResult | undefined {
  try {
    const raw = JSON.parse(json);
    return Number.isInteger(raw.overall) && Array.isArray(raw.words) ? raw : undefined;
  } catch {
    return undefined;
  }
}

interface WeakWord {
  word: string;
  phonetic: string;
}

/** Each once, and only those whose pronunciation the dictionary knows. */
function weakWords({ words }: RawResult): WeakWord[] {
  const entries = new Set(words.filter(({ score }) => score < WEAK_SCORE).map(({ word }) => lookUp(word)));
  return [...entries].flatMap((entry) => (entry?.phonetic ? { word: entry.spell, phonetic: entry.phonetic } : []));
}

/** For the word with the most sounds to explain. */
function singleWordTip(words: WeakWord[]): SingleWordTip | undefined {
  const [best] = words
    .map((word) => ({ ...word, phonemeTips: phonemeTipsFor(word.phonetic) }))
    .sort((a, b) => b.phonemeTips.length - a.phonemeTips.length);
  return best.phonemeTips.length > 0 ? SingleWordTip.from(best) : undefined;
}
