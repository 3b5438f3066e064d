/*
 * Checks that ids beyond the safe range come through parsing and serialising unrounded, and that
 * anything but a JSON object parses to `undefined`.
 */
import { expect, test } from 'vitest';
import { parseExactJsonObject, stringifyExactJson } from './exact_json';

test('keeps large integers through a round trip, and leaves digits in strings alone', () => {
  // The string value ends in an escaped backslash, so the quote after it does close the string.
  const text =
    '{"id":7251234567890123457,"list":[1,-2.5,-9007199254740993,null],"text":"a \\"7251234567890123457\\\\"}';
  const parsed = parseExactJsonObject(text);
  expect(parsed).toEqual({
    id: 7251234567890123457n,
    list: [1, -2.5, -9007199254740993n, null],
    text: 'a "7251234567890123457\\',
  });
  expect(stringifyExactJson(parsed)).toBe(text);
});

test.each(['{"a":01}', '[1]', '{', null])('%s is no JSON object', (text) => {
  expect(parseExactJsonObject(text)).toBeUndefined();
});
