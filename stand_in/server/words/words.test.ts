/*
 * Tests word lookup and the words book through the same operations that the app calls. Collecting,
 * listing and removing share one book for each user, so the steps within a test build on each
 * other. The last test fills the book directly, since collecting thousands of words one by one
 * would be slow.
 */
import { expect, test } from 'vitest';
import { PronounceType } from '@/protocol/common';
import { testLearner } from '../testing';
import { steerWords } from '.';

test('a word is found whatever its case and quotes, with its details only on request', () => {
  const { ask } = testLearner();
  const info = (vocabularySpell: string, fullInfo = false) =>
    ask('GetVocabularyInfo', { vocabularySpell, fullInfo }).vocabularyInfo;

  expect(info("'Jacket'").pronounces.map(({ type }) => type)).toEqual([
    PronounceType.PRONOUNCE_TYPE_UK,
    PronounceType.PRONOUNCE_TYPE_US,
  ]);
  // Without `fullInfo` the sentences are empty; with it come all five examples of "jacket", so
  // this number changes with them.
  expect([info('jacket').sentences.length, info('jacket', true).sentences.length]).toEqual([0, 5]);
  expect(info('Lucy').pronounces).toEqual([]);
  // The glossary gives "3D" empty slashes, which means an empty pronunciation and not a missing
  // one as for "Lucy".
  expect(info('3D').pronounces.map(({ pronounce }) => pronounce)).toEqual(['']);
  expect(info('biger').vocabularyId).toBe(0n);
});

test('collecting and removing a word changes the list, the mark and the source', () => {
  const { ask } = testLearner({ isNew: true });
  const list = () => ask('GetMyVocabularyList', { count: 1000 }).data.map(({ spell }) => spell);
  const info = () => ask('GetVocabularyInfo', { vocabularySpell: 'help', fullInfo: true }).vocabularyInfo;

  ask('FavorVocabulary', { spell: 'help' });
  // The other case finds the same entry, so the word is listed once and this call's source
  // replaces the first.
  const { vocabularyId } = ask('FavorVocabulary', { spell: 'Help', lessonId: 5n, sentence: 'Can I help you?' });
  expect(list()).toEqual(['help']);
  expect([info().isFavor, info().sourceInfo.sourceSentence.words]).toEqual([true, 'Can I help you?']);
  expect(ask('FavorVocabulary', { spell: 'biger' }).errNo).toBe(1);

  ask('DelFavorVocabulary', { vocabularyIds: [vocabularyId] });
  expect([list(), info().isFavor]).toEqual([[], false]);
});

test('a filled book comes in pages of distinct words', () => {
  const { user, ask } = testLearner();
  steerWords(user, { fill: 5000 });
  const pages = [0, 1000, 2000, 3000, 4000].map((offset) => ask('GetMyVocabularyList', { offset, count: 1000 }));
  // The last page ends at 4000 + 1000 = 5000, the size of the book, so nothing is left.
  expect(pages.map(({ hasMore }) => hasMore)).toEqual([true, true, true, true, false]);
  // Fails if two pages overlap or if a spelling occurs twice among the filled words.
  expect(new Set(pages.flatMap(({ data }) => data.map(({ spell }) => spell))).size).toBe(5000);
});
