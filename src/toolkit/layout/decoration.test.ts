/*
 * Compares generated gradient strings with exact CSS, covering angles, stop positions and unknown
 * box sizes.
 */
import { expect, it } from 'vitest';
import { cssGradient } from './decoration';

const colors = [0xff000000, 0x80ffffff];

it.each([
  ['from left to right', {}, 'linear-gradient(90deg,#000000ff 0%,#ffffff80 100%)'],
  ['upwards', { begin: 'bottomCenter', end: 'topCenter' }, 'linear-gradient(0deg,#000000ff 0%,#ffffff80 100%)'],
  [
    'from outside to the middle',
    { begin: [-2, 0], end: 'center' },
    'linear-gradient(90deg,#000000ff -50%,#ffffff80 50%)',
  ],
  [
    'with stops, over part of the box',
    { begin: 'center', stops: [0.5, 1] },
    'linear-gradient(90deg,#000000ff 75%,#ffffff80 100%)',
  ],
] as const)('converts a gradient that runs %s', (_, gradient, css) => {
  // For `begin: [-2, 0]` and `end: 'center'`, the start is -2 / 2 + 0.5 = -50%, and the length of
  // 2 spans 100%, so the end is 50%.
  expect(cssGradient({ colors, ...gradient })).toBe(css);
});

it('derives the angle of a diagonal gradient from the size of the box', () => {
  // The direction is (600, 200), and atan2(3, -1) is about 108.435 degrees.
  expect(cssGradient({ colors, begin: 'topLeft', end: 'bottomRight' }, 300, 100)).toMatch(
    /^linear-gradient\(108\.435deg/,
  );
});

it('draws the gradient of a box that fills its parent', () => {
  const gradient = { colors: [0xff000000, 0xffffffff] };
  // One infinite side discards the other too, so the 40 has no effect and a square is assumed.
  expect(cssGradient(gradient, Infinity, 40)).toBe(cssGradient(gradient));
});
