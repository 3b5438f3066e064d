import type { ChivoxSpecialWord } from '@/protocol/common';

/**
 * The text that the engine scores: the displayed sentence with each special word replaced by its spoken form
 * ("I have 3 cats" becomes "I have three cats"). `specialWords` must be sorted by `originalStartIndex`.
 */
export function referenceText(sentence: string, specialWords: readonly ChivoxSpecialWord[]): string {
  if (!sentence) return '';
  let text = '';
  let cursor = 0;
  for (const word of specialWords) {
    if (word.originalStartIndex > cursor) text += sentence.slice(cursor, word.originalStartIndex);
    text += word.englishText;
    cursor = word.originalEndIndex;
  }
  return text + sentence.slice(cursor);
}
