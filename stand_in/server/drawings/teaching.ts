/** The charts on the grammar cards, and the icons of a lesson's modules. */
import { at, circle, gradient, line, type Pictures, path, picture, rect, soft, star, text } from '../../../artwork/svg';
import { shoe } from './things';

const INK = '#33374a';
const GREEN = '#0cb87f';

/**
 * Lays out three tiles of 120 with gaps of 16, at x = 56, 192 and 328, and puts the tick or cross
 * at 512. A fourth word would run from 464 to 584, under the mark.
 */
function wordRow(y: number, words: string[], isRight: boolean): string {
  const colour = isRight ? GREEN : '#ff6262';
  const tiles = words.map((word, n) => {
    const x = 56 + n * 136;
    // Filling this tile with the row's colour shows where the pronoun stands. Just the exact word
    // 'it' is recognised.
    const isPronoun = word === 'it';
    return (
      rect(x, y, 120, 84, isPronoun ? colour : '#fff', 18) +
      text(word, x + 60, y + 56, 42, isPronoun ? '#fff' : INK, { weight: 700 })
    );
  });
  // Both marks are drawn around (0, 0), so y + 42 centres them on tiles 84 high.
  const mark = isRight ? 'M-22 0l16 18 28-36' : 'M-18-18l36 36M18-18l-36 36';
  return tiles.join('') + at(512, y + 42, line(mark, colour, 10));
}

/** The shoe in the middle is the one that the others are compared with. */
const sizes = (
  [
    [34, 0.7, 'smaller'],
    [176, 1, ''],
    [366, 1.32, 'bigger'],
  ] as const
).map(([x, scale, label]) => {
  // The sole is at 73 in shoe(), so subtracting 73 * scale stands all three on y = 196: at 0.7 the
  // drawing starts at 144.9. The shoe is about 152 wide, so x + 76 * scale is its middle, where
  // the label goes.
  return (
    at(x, 196 - 73 * scale, shoe(label ? '#5b7cf0' : '#8a93a3'), scale) +
    text(label, x + 76 * scale, 254, 30, GREEN, { weight: 700 })
  );
});

/**
 * Glyphs are given in the units of the 96 × 96 box and painted over the ground in the order
 * passed.
 */
const icon = (from: string, to: string, ...glyph: string[]) =>
  picture(96, 96, rect(0, 0, 96, 96, gradient(from, to, 60), 26), ...glyph);

/**
 * PARTS in level_up.ts refers to module-grammar and module-dialogue by key, so renaming those
 * means changing it too.
 */
export const teachingPictures: Pictures = {
  'chart-try-it-on': picture(
    600,
    320,
    rect(0, 0, 600, 320, '#e3f0ff'),
    wordRow(56, ['try', 'it', 'on'], true),
    wordRow(180, ['try', 'on', 'it'], false),
  ),
  'chart-sizes': picture(600, 320, rect(0, 0, 600, 320, '#dfe8f7'), ...sizes),
  'module-scene': icon('#5cc8ff', '#1f8ff5', rect(20, 27, 56, 42, '#fff', 10), soft('M42 39l16 9-16 9z', '#2fa0f8')),
  'module-explain': icon(
    '#2fe3b0',
    '#0cb87f',
    rect(20, 23, 56, 40, '#fff', 7),
    line('M38 64l-5 11M58 64l5 11', '#fff', 5),
    line('M31 37h34M31 49h20', GREEN, 5),
  ),
  'module-vocabulary': icon('#ffce5c', '#ff9f1f', text('Aa', 48, 62, 40, '#fff')),
  'module-grammar': icon(
    '#a79fff',
    '#7061f5',
    line('M48 36v12M30 62V49h36v13', '#fff', 4),
    rect(35, 21, 26, 18, '#fff', 5),
    rect(18, 58, 24, 18, '#fff', 5),
    rect(54, 58, 24, 18, '#fff', 5),
  ),
  'module-sentence': icon(
    '#ffa08f',
    '#ff6262',
    line('M26 32h44M26 48h44M26 64h26', '#fff', 7),
    circle(67, 64, 4.5, '#fff'),
  ),
  'module-dialogue': icon(
    '#4fdde0',
    '#14aec4',
    path('M48 42h20a10 10 0 0 1 10 10v26l-10-8H48a10 10 0 0 1-10-10z', '#c4f4f6'),
    path('M28 22h24a10 10 0 0 1 10 10v12a10 10 0 0 1-10 10H28l-10 8V32a10 10 0 0 1 10-10z', '#fff'),
    ...[30, 40, 50].map((x) => circle(x, 38, 3, '#14aec4')),
  ),
  'module-review': icon(
    '#ffb36b',
    '#ff852e',
    line('M72 40a25 25 0 1 0-2 21M74 26v15H59', '#fff', 6),
    star(47, 49, 10, '#fff'),
  ),
};
