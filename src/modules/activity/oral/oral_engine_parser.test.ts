import { expect, test } from 'vitest';
import { Palette } from '@/constants/palette';
import { referenceText } from '@/infra/oral/reference_text';
import { ChivoxSpecialWord, OralKeyWord } from '@/protocol/common';
import type { TextSpan } from '@/toolkit';
import { convert } from './oral_engine_parser';

type Word = [refWord: string, startIndex: number, endIndex: number, score?: number];
const LETTERS: Record<number, string> = { [Palette.green]: 'g', [Palette.text]: 'd', [Palette.red]: 'r' };

/** Renders each piece as "text:colour", followed by "_" when it is underlined. */
function colour(
  originEn: string,
  words: Word[],
  { engineName = 'vendor', specialWords = [] as ChivoxSpecialWord[], keys = [] as number[][], isCorrect = false } = {},
) {
  const response = {
    engineName,
    words: words.map(([refWord, startIndex, endIndex, score]) => ({
      refWord,
      startIndex,
      endIndex,
      score,
      phones: [],
    })),
  };
  const keyWords = keys.map(([startIndex, endIndex]) => OralKeyWord.from({ startIndex, endIndex }));
  const englishStem = referenceText(originEn, specialWords);
  const pieces = convert(response, { originEn, englishStem, specialWords, keyWords, isCorrect }).children as TextSpan[];
  return pieces
    .map(({ text, style }) => `${text}:${LETTERS[style!.color!]}${style!.decoration === 'underline' ? '_' : ''}`)
    .join('|');
}

test.each([
  ['vendor', [70, 69, 50, 49]],
  ['sorvex', [85, 84, 70, 69]],
])('%s has its own thresholds, and gaps take the previous colour', (engineName, scores) => {
  const words = [...'abcd'].map((letter, i): Word => [letter, 1 + 2 * i, 1 + 2 * i, scores[i]]);
  expect(colour('"a b c d"', words, { engineName })).toBe('":g|a:g| :g|b:d| :d|c:d| :d|d:r|":r');
});

test('a special word is displayed as written, with the mean score, and shifts the key words after it', () => {
  const special = ChivoxSpecialWord.from({
    originalText: '21',
    englishText: 'twenty one',
    originalStartIndex: 3,
    originalEndIndex: 5,
    englishStartIndex: 3,
    englishEndIndex: 13,
  });
  const words: Word[] = [
    ['at', 0, 1, 90],
    ['twenty', 3, 8, 80],
    ['one', 10, 12, 30],
    ['now', 14, 16, 20],
  ];
  expect(colour('At 21 now', words, { specialWords: [special], keys: [[6, 9]] })).toBe('At:g| :g|21:d| :d|now:r_');
  expect(referenceText('At 2', [special])).toBe('At twenty one');
});

test('a key phrase is underlined with its gaps, in wrong answers only', () => {
  const words: Word[] = [
    ['take', 0, 3, 90],
    ['off', 5, 7, 90],
    ['it', 9, 10, 90],
    ['now', 12, 14, 90],
  ];
  const keys = [
    [0, 4],
    [5, 8],
    [12, 15],
  ];
  expect(colour('take off it now', words, { keys })).toBe('take:g_| :g_|off:g_| :g|it:g| :g|now:g_');
  expect(colour('take off it now', words, { keys, isCorrect: true })).not.toContain('_');
});

test.each<[string, Word[], string]>([
  ['no words', [], ''],
  ['a word that is not in the text', [['bye', 0, 2, 10]], 'Hi you:g'],
  [
    'a word without a score',
    [
      ['hi', 0, 1],
      ['you', 3, 5, 10],
    ],
    'Hi :g|you:r',
  ],
  ['an end beyond the text', [['you', 3, 40, 10]], 'Hi :g|you:r'],
  ['an end before the start', [['you', 3, 2, 10]], 'Hi :g|you:g'],
])('copes with %s', (_, words, expected) => {
  expect(colour('Hi you', words)).toBe(expected);
});
