import { expect, test } from 'vitest';
import { addPhoneticSlash, markPhonemes } from './phonetics';
import { verdictOf } from './verdict';

test.each([
  [1, undefined, 90, true, undefined],
  [2, 90, 90, true, undefined],
  [2, 80, 85, true, '棒，85分，比上次+5分'],
  [2, 80, 86, true, '哇，86分，比上次+6分'],
  [2, 80, 90, true, '哇，90分，比上次+10分'],
  [2, 80, 91, true, '牛，91分，比上次+11分'],
  [2, undefined, 45, false, '45分，再试一次吧'],
  [2, 45, 45, false, '45分，再试一次吧'],
  [3, 55, 52, false, '52分，差一点就成功啦！先继续下一句，下次一定会更好~'],
  [3, 47, 52, false, '52分，比上次高5分，再接再厉！'],
])('attempt %i, from %s to %i points, correct: %s', (tryCount, lastScore, score, isCorrect, text) => {
  expect(verdictOf({ tryCount, score, isCorrect }, lastScore)).toMatchObject(text ? { text } : { kind: 'correct' });
});

test('slashes are added only where they are missing', () => {
  expect(['ə', '/ə', 'ə/', '/ə/', '/', ''].map(addPhoneticSlash)).toEqual(['/ə/', '/ə/', '/ə/', '/ə/', '', '']);
});

test('only the first occurrence of each phoneme is marked', () => {
  const marks = markPhonemes('/θɪŋkɪŋ/', ['/θ/', 'ŋk', 'z', '/']);
  expect(marks.map(({ character, marked }) => (marked ? character : '.')).join('')).toBe('θ.ŋk..');
});
