/**
 * The markup of the lesson scripts:
 * - `*size*` is emphasised; in a sentence to say aloud it is a key word,
 * - `[size]` is a blank with its solution,
 * - `{80|eighty}` is written one way and spoken another.
 */
import { BilingualText, ChivoxSpecialWord, ImageStruct, OralKeyWord, TextChunk } from '@/protocol/common';
import { pictureUrl } from '../../addresses';

export type Bilingual = readonly [english: string, chinese: string];

const SPECIAL_WORD = /\{(.+?)\|(.+?)\}/g;

const unmarked = (text: string) => text.replace(/[*[\]]/g, '');

/** The text as it is shown. */
export const plain = (text: string) => unmarked(text).replace(SPECIAL_WORD, '$1');

/** The text as it is said. */
export const spoken = (text: string) => unmarked(text).replace(SPECIAL_WORD, '$2');

/** The app's rich text: a JSON list of operations. */
export function rich(text: string, emphasis: Record<string, unknown> = { markup: true }): string {
  const runs = text.split('*').map((run, at) => ({ insert: plain(run), attributes: at % 2 ? emphasis : undefined }));
  return JSON.stringify(runs.filter(({ insert }) => insert));
}

export function bilingual([english, chinese]: Bilingual): BilingualText {
  return BilingualText.from({ english: plain(english) || undefined, chinese: plain(chinese) || undefined });
}

export function chunksOf(text: string): TextChunk[] {
  return text
    .split(/[[\]]/)
    .map((piece, at) => TextChunk.from({ text: plain(piece), isBlank: at % 2 === 1 }))
    .filter((chunk) => chunk.text);
}

/** What scoring needs of a sentence. Its emphasised words and its blanks are the key words. */
export function oralFields(sentence: string) {
  const keyWords = [...sentence.matchAll(/\*.+?\*|\[.+?\]/g)].map((match) => {
    const word = plain(match[0]);
    const startIndex = plain(sentence.slice(0, match.index)).length;
    return OralKeyWord.from({ word, startIndex, endIndex: startIndex + word.length });
  });
  const specialWords = [...sentence.matchAll(SPECIAL_WORD)].map((match) => {
    const [, originalText, englishText] = match;
    const before = sentence.slice(0, match.index);
    return ChivoxSpecialWord.from({
      originalText,
      englishText,
      originalStartIndex: plain(before).length,
      originalEndIndex: plain(before).length + originalText.length,
      englishStartIndex: spoken(before).length,
      englishEndIndex: spoken(before).length + englishText.length,
    });
  });
  return { keyWords, specialWords, hasChivoxSpecialWords: specialWords.length > 0 };
}

export const image = (id: string) => ImageStruct.from({ url: pictureUrl(id) });
