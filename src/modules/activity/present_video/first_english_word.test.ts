/*
 * Checks which word is picked out of bubble groups whose text is a JSON array of insert
 * operations. The helper wraps its messages in a single group and keeps just the word, so finding
 * nothing shows up as undefined.
 */
import { expect, it } from 'vitest';
import { BubbleGroup, BubbleMsg, BubbleType, SentenceBubble } from '@/protocol/common';
import { findFirstEnglishWord } from './first_english_word';

/**
 * The second operation is there to show that text after the first insert is not read.
 */
const rich = (insert: unknown) => JSON.stringify([{ insert }, { insert: 'later' }]);
const wordOf = (...msgs: BubbleMsg[]) => findFirstEnglishWord([BubbleGroup.from({ msgs })])?.word;

it.each([
  [rich('Hello world'), 'Hello'],
  [rich("it's"), "it's"],
  [rich('Hello, world'), undefined],
  [rich(' Hello'), undefined],
  [rich('你好'), undefined],
  [rich(7), undefined],
  ['[null]', undefined],
  ['{"insert":"Hello"}', undefined],
  ['Hello', undefined],
])('reads %s as %s', (text, word) => {
  expect(wordOf(BubbleMsg.from({ text }))).toBe(word);
});

it('takes the first text or sentence bubble, never a card of another kind', () => {
  const grammar = BubbleMsg.from({ type: BubbleType.BUBBLE_TYPE_GRAMMAR, text: rich('No') });
  const sentence = SentenceBubble.from({ englishSentence: rich('Can I?') });
  const card = BubbleMsg.from({ type: BubbleType.BUBBLE_TYPE_SENTENCE, sentence });
  expect(wordOf(grammar, card, BubbleMsg.from({ text: rich('Yes') }))).toBe('Can');
});
