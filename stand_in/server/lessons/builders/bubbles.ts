/** Builders for the teacher's chat bubbles and knowledge cards. */
import {
  BubbleContent,
  BubbleGroup,
  BubbleMsg,
  BubbleType,
  GrammarBubble,
  SentenceBubble,
  VocabularyBubble,
} from '@/protocol/common';
import { pictureUrl } from '../../addresses';
import { spokenVideo } from '../../clips';
import { lookUp } from '../../words/dictionary';
import { type Bilingual, image, rich, spoken } from './markup';

const TEXT_MS = 1000;
const CARD_MS = 1500;

/** One turn of the teacher. A string is a text bubble. */
export type Turn = (BubbleMsg | string)[];

export function groupsOf(turns: Turn[]): BubbleGroup[] {
  return turns.map((turn) =>
    BubbleGroup.from({ msgs: turn.map((one) => (typeof one === 'string' ? text(one) : one)) }),
  );
}

export const text = (content: string, showTimeMs = TEXT_MS) => BubbleMsg.from({ text: rich(content), showTimeMs });

/** An English text with a speaker button. */
export function voicedText(english: string): BubbleMsg {
  return BubbleMsg.from({ text: rich(english), textAudio: spokenVideo(spoken(english)), showTimeMs: TEXT_MS });
}

/** Audio alone. It has no `showTimeMs`, so the next bubble follows at once. */
export const voice = (english: string) => BubbleMsg.from({ textAudio: spokenVideo(english) });

export const picture = (id: string) => BubbleMsg.from({ image: image(id), showTimeMs: TEXT_MS });

const example = ([english, chinese]: Bilingual) => rich(`${english}\n${chinese}`);

/** The card of a word from the dictionary, by default with the dictionary's first example. */
export function wordCard(word: string, usage?: Bilingual): BubbleMsg {
  const { spell, phonetic, meanings, examples } = lookUp(word)!;
  const [english, chinese] = usage ?? examples[0];
  const vocabulary = VocabularyBubble.from({
    word: spell,
    phonetic: `/${phonetic}/`,
    audio: spokenVideo(word),
    paraphrases: meanings,
    exampleSentences: [example([english.replace(word, '*$&*'), chinese])],
  });
  return BubbleMsg.from({ type: BubbleType.BUBBLE_TYPE_VOCABULARY, vocabulary, showTimeMs: CARD_MS });
}

export function grammarCard(title: string, ...pieces: (string | { picture: string })[]): BubbleMsg {
  const content = [
    BubbleContent.from({ text: rich(`*${title}*`, { bold: true }) }),
    ...pieces.map((piece) =>
      BubbleContent.from(typeof piece === 'string' ? { text: rich(piece) } : { imageUri: pictureUrl(piece.picture) }),
    ),
  ];
  const grammar = GrammarBubble.from({ content });
  return BubbleMsg.from({ type: BubbleType.BUBBLE_TYPE_GRAMMAR, grammar, showTimeMs: CARD_MS });
}

export function sentenceCard([english, chinese]: Bilingual, ...examples: Bilingual[]): BubbleMsg {
  const sentence = SentenceBubble.from({
    englishSentence: rich(english),
    chineseSentence: rich(chinese),
    englishAudio: spokenVideo(spoken(english)),
    exampleSentences: examples.map(example),
  });
  return BubbleMsg.from({ type: BubbleType.BUBBLE_TYPE_SENTENCE, sentence, showTimeMs: CARD_MS });
}
