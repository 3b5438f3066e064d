/*
 * Walks the messages of all groups in order and matches the first insert of each one's rich text;
 * text that can't be read becomes an empty string, so the search moves on.
 */
import { type BubbleGroup, type BubbleMsg, BubbleType } from '@/protocol/common';

/** Finds the first text or sentence bubble that begins with an English word. */
export function findFirstEnglishWord(groups: readonly BubbleGroup[]): { msg: BubbleMsg; word: string } | undefined {
  for (const msg of groups.flatMap(({ msgs }) => msgs)) {
    // A space or the end must follow the word: "Can I?" gives "Can", while "Hello, world" gives
    // nothing because of the comma.
    const word = /^[A-Za-z']+(?= |$)/.exec(firstInsert(richTextOf(msg)))?.[0];
    if (word) return { msg, word };
  }
  return undefined;
}

function richTextOf({ type, sentence, text }: BubbleMsg): string {
  if (type === BubbleType.BUBBLE_TYPE_SENTENCE) return sentence.englishSentence;
  return type === BubbleType.BUBBLE_TYPE_NORMAL ? text : '';
}

function firstInsert(json: string): string {
  try {
    const operations: unknown = JSON.parse(json);
    const insert = Array.isArray(operations) && operations[0]?.insert;
    return typeof insert === 'string' ? insert : '';
  } catch {
    return '';
  }
}
