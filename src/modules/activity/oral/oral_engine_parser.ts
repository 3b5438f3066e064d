/**
 * Colours a sentence word by word from the engine's scores.
 *
 * The engine reports positions in the reference text, where special words are spelled out; key words and the output
 * refer to the displayed sentence. So the reference text is cut into pieces, and the pieces of each special word are
 * merged back into its displayed form.
 */
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import { isSorvexResult, type VoiceTestResponse, type VoiceTestResponseWord } from '@/packages/oral_engine';
import { debugPrint } from '@/platform';
import type { ChivoxSpecialWord, OralKeyWord } from '@/protocol/common';
import { type Color, TextSpan, type TextStyle } from '@/toolkit';

export type WordStyle = (color: Color, text: string, underline: boolean) => TextStyle;

export interface ScoredSentence {
  /** The sentence as displayed. */
  originEn: string;
  /** The reference text that the engine scored. */
  englishStem: string;
  /** Sorted by position. */
  specialWords: readonly ChivoxSpecialWord[];
  keyWords: readonly OralKeyWord[];
  /** Key words are underlined only in a wrong answer. */
  isCorrect: boolean;
  /** Styles the scored words. The text between them always has the default style. */
  textStyle?: WordStyle;
}

/** A word with its score, or the unscored text between words. */
interface Piece {
  text: string;
  score?: number;
}

const SORVEX_THRESHOLDS = { good: 85, fair: 70 };
const CHIVOX_THRESHOLDS = { good: 70, fair: 50 };

export const defaultWordStyle: WordStyle = (color, _text, underline) =>
  new VTTextStyle({
    fontSize: 16,
    color,
    font: TextFont.AvenirNextMedium,
    decoration: underline ? 'underline' : 'none',
  });

/** Returns a span with one child per piece. Without a response the whole sentence is red. */
export function convert(response: VoiceTestResponse | undefined, sentence: ScoredSentence): TextSpan {
  const { originEn, englishStem, specialWords, keyWords, isCorrect, textStyle = defaultWordStyle } = sentence;
  if (!response) return new TextSpan({ text: originEn, style: textStyle(Palette.red, originEn, false) });

  const { good, fair } = isSorvexResult(response) ? SORVEX_THRESHOLDS : CHIVOX_THRESHOLDS;
  const pieces = getOriginData(specialWords, cutIntoPieces(englishStem, response.words));
  const underlines = underLine(pieces, isCorrect ? [] : keyWords);
  // Unscored text takes the colour of the word before it.
  let color: Color = Palette.green;
  const children = pieces.map(({ text, score }, index) => {
    if (score !== undefined) color = score >= good ? Palette.green : score >= fair ? Palette.text : Palette.red;
    const style = score === undefined ? defaultWordStyle : textStyle;
    return new TextSpan({ text, style: style(color, text, underlines[index]!) });
  });
  return new TextSpan({ children });
}

function cutIntoPieces(text: string, words: readonly VoiceTestResponseWord[]): Piece[] {
  if (words.length === 0) return [];
  const lowerCase = text.toLowerCase();
  const pieces: Piece[] = [];
  let cursor = 0;
  const add = (start: number, end: number, score?: number) => {
    const piece = text.substring(start, Math.max(start, end));
    if (piece) pieces.push({ text: piece, score });
  };
  for (const { refWord, startIndex, endIndex, score } of words) {
    if (!refWord || !lowerCase.includes(refWord.toLowerCase())) continue;
    if (startIndex === undefined || endIndex === undefined || score === undefined) continue;
    debugPrint(`beginIndex: ${startIndex}, endIndex: ${endIndex + 1}, lastEndIndex: ${cursor}`);
    add(cursor, startIndex);
    cursor = endIndex + 1;
    add(startIndex, cursor, score);
  }
  add(cursor, text.length);
  return pieces;
}

/** Replaces the pieces that start inside a special word by its displayed text, with their mean score. */
function getOriginData(specialWords: readonly ChivoxSpecialWord[], pieces: readonly Piece[]): Piece[] {
  const result: Piece[] = [];
  const rest = [...pieces];
  let position = 0;
  const takeUpTo = (limit: number) => {
    const taken: Piece[] = [];
    while (rest.length > 0 && position < limit) {
      position += rest[0]!.text.length;
      taken.push(rest.shift()!);
    }
    return taken;
  };
  for (const word of specialWords) {
    result.push(...takeUpTo(word.englishStartIndex));
    const scores = takeUpTo(word.englishEndIndex).flatMap((piece) => piece.score ?? []);
    if (scores.length === 0) continue;
    result.push({ text: word.originalText, score: scores.reduce((sum, score) => sum + score) / scores.length });
  }
  return [...result, ...rest];
}

/** Marks the pieces that are exactly a key word, and the gaps between consecutive key words. */
function underLine(pieces: readonly Piece[], keyWords: readonly OralKeyWord[]): boolean[] {
  const underlines = pieces.map(() => false);
  let end = 0;
  let previousKey: number | undefined;
  pieces.forEach(({ text, score }, index) => {
    const start = end;
    end += text.length;
    if (score === undefined) return;
    const isKey = keyWords.some((word) => word.startIndex === start && word.endIndex === end);
    if (isKey) underlines.fill(true, previousKey ?? index, index + 1);
    previousKey = isKey ? index : undefined;
  });
  return underlines;
}
