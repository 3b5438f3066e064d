/*
 * Pins down which typed texts count as numbers, exercise lists or lesson ids.
 */
import { expect, test } from 'vitest';
import { IMLessonType } from '@/protocol/common';
import { lessonRequestOf, parseInt64 } from './typed_ids';

// The last case is 2^63, one above the largest signed 64-bit value.
test.each(['', '-', ' 12', '12a', '+1', '12\n', '9223372036854775808'])('%j is not a knowledge point id', (text) => {
  expect(parseInt64(text)).toBeUndefined();
});

// Repeated spaces, a leading plus and a line break are tolerated, and 'x' is skipped.
test.each([
  ['111 222 ', [111n, 222n]],
  ['111 ', [111n]],
  ['+1  x -2\n 6815855836640887054', [1n, -2n, 6815855836640887054n]],
])('%j asks for exercises', (text, ids) => {
  const request = lessonRequestOf(text);
  expect([request.exerciseIds, request.has('lessonId')]).toEqual([ids, false]);
});

// 'abc ' has a space but no number, so it stays a lesson id, trailing space included.
test.each(['12345', '111\n222', 'abc '])('%j asks for a lesson, as typed', (text) => {
  const { lessonId, exerciseIds } = lessonRequestOf(text);
  expect([lessonId.id, lessonId.type, exerciseIds]).toEqual([text, IMLessonType.LESSON_TYPE_MAIN, []]);
});
