import { expect, test } from 'vitest';
import { PLAIN_DOT, redDotText } from './vt_red_dot';

test.each<[number, string | undefined, string | undefined]>([
  [PLAIN_DOT, undefined, undefined],
  [1, undefined, undefined],
  [2, undefined, '2'],
  [9, '  ', '9'],
  [10, '', '...'],
  [0, '新', '新'],
])('the badge for %i and "%s" shows %s', (number, string, text) => {
  expect(redDotText(number, string)).toBe(text);
});
