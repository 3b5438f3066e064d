/** The things that the lessons name: each fills a box of 200 × 200, on a transparent ground. */
import { at, circle, ellipse, faded, line, path, rect, soft } from '../../../artwork/svg';

/**
 * Faint black darkens whatever is below it, so one shadow suits any fill. It has to come after the
 * shape it shades.
 */
const shade = (d: string) => faded(0.14, path(d, '#000'));
const LONG_SLEEVES = 'M76 26L44 38c-10 6-14 30-28 118l24 5 18-80v95h84V81l18 80 24-5C170 68 166 44 156 38l-32-12z';

/**
 * The dark neck opening goes under the two lapels, and the zip starts at (100, 58), the point
 * where that opening ends.
 */
export const jacket = (fill = '#3d8bf2') =>
  [
    soft(LONG_SLEEVES, fill, 5),
    shade('M56 166h88v13H56zM15 146l28 6-2 12-28-6zM185 146l-28 6 2 12 28-6z'),
    faded(0.4, path('M78 22h44l-22 36z', '#012')),
    faded(0.35, soft('M76 22l22 36-20 8-14-30zM124 22l-22 36 20 8 14-30z', '#fff')),
    line('M100 58v120', '#fff', 3),
    rect(96, 72, 8, 14, '#ffd66b', 3),
    faded(0.25, line('M80 124l-10 24M120 124l10 24', '#012', 4)),
  ].join('');

/**
 * The belt, from 78 to 89, hides the corner at y = 86 where the bodice meets the skirt. If the
 * waist moves, the belt and its buckle at 83.5 must follow.
 */
export const dress = (fill = '#f2545b') =>
  [
    soft(
      'M72 16h10c4 24 32 24 36 0h10c0 20 4 28 6 38l-12 32 48 90c-40 16-100 16-140 0l48-90-12-32c2-10 6-18 6-38z',
      fill,
      4,
    ),
    faded(0.12, line('M86 100l-18 80M100 100v84M114 100l18 80', '#000', 3)),
    rect(74, 78, 52, 11, '#fff', 3),
    circle(100, 83.5, 7, '#ffd66b'),
    faded(0.7, line('M36 167c38 15 90 15 128 0', '#fff', 3)),
  ].join('');

/**
 * The collar is painted over the shaded strip down the front, and the buttons sit on that strip,
 * 26 units apart.
 */
export const shirt = (fill = '#7fd6c2') =>
  [
    soft('M76 32L44 44 16 92l30 16 12-20v84q42 14 84 0V88l12 20 30-16-28-48-32-12z', fill, 5),
    shade('M78 28h44l-22 26zM94 54h12v127H94z'),
    soft('M78 26l22 26-18 14-14-30zM122 26l-22 26 18 14 14-30z', '#fff'),
    ...[76, 102, 128, 154].map((y) => circle(100, y, 3.2, '#fff')),
    shade('M113 84h21v20l-10.5 5-10.5-5z'),
  ].join('');

/**
 * The brim comes first so that the crown covers its middle. The band repeats the lower outline of
 * the crown and does not take the fill.
 */
export const hat = (fill = '#ffc94d') =>
  [
    ellipse(100, 128, 92, 30, fill),
    faded(0.1, ellipse(100, 126, 58, 18, '#000')),
    path('M52 120c0-46 14-68 48-68s48 22 48 68c-20 20-76 20-96 0z', fill),
    path('M53 102c22 16 72 16 94 0l1 19c-20 19-76 19-96 0z', '#f2545b'),
    faded(0.5, line('M68 86q4-18 18-22', '#fff', 5)),
  ].join('');

/**
 * Takes up about 152 × 73 and not the whole box. The shoe shop and the size chart work out their
 * positions from the sole at 73, so a change of height here means a change there.
 */
export const shoe = (fill = '#f2545b') =>
  [
    soft('M8 8c10 12 28 10 40-6l10-2c14 22 40 34 70 40 14 4 20 12 20 22H6z', fill, 4),
    path('M118 37c20 3 32 10 32 26h-42c0-12 4-20 10-26z', '#fff'),
    rect(2, 58, 150, 13, '#fff', 6),
    rect(4, 68, 146, 5, '#aab4c2', 2.5),
    line('M62 14l-9 9M74 23l-8 9M88 30l-7 9', '#fff', 4),
    faded(0.6, circle(28, 36, 8, '#fff')),
  ].join('');

/**
 * The heel is the lowest point, at 147. The shoe shop relies on that: 129 + 147 × 0.48 is about
 * 200, the height of its shelf.
 */
export const boot = (fill = '#a8683a') =>
  [
    soft('M8 10h56v76c8 18 52 16 54 46H4c-2-20 6-32 6-48z', fill, 4),
    rect(2, 0, 68, 20, '#f7e6cf', 8),
    soft('M3 132h116v9H48l-10-4v10H3z', '#4a3226'),
    line('M52 40h13M52 56h13M52 72h13M58 92l11-5', '#f7e6cf', 3.5),
  ].join('');

/**
 * The cuff starts at -4, above the sock's own origin, so a sock needs a little room above its
 * place. The yellow heel and toe retrace parts of the outline in the first path, and both must be
 * changed together.
 */
const sock = (fill: string) =>
  [
    path('M40 0h48v96c0 10-4 16-12 22l-38 26C12 158-8 126 14 110l26-20z', fill),
    rect(38, -4, 52, 18, '#fff', 4),
    faded(0.8, rect(40, 28, 48, 8, '#fff'), rect(40, 46, 48, 8, '#fff')),
    path('M88 84v12c0 10-4 16-12 22l-8 5c-12-16-2-38 20-39zM20 106c12 6 22 20 22 35-30 20-52-15-28-31z', '#ffd66b'),
  ].join('');

/**
 * The handle comes first, so the body hides its ends.
 */
export const bag = (fill = '#e0784a') =>
  [
    line('M68 78c-4-68 68-68 64 0', '#8f4a2a', 8),
    soft('M40 76h120l12 94H28z', fill, 14),
    shade('M33 76q0-7 7-7h120q7 0 7 7l4 32c-30 26-112 26-142 0z'),
    rect(88, 114, 24, 22, '#ffd66b', 6),
    circle(100, 125, 4, '#c98f1b'),
  ].join('');

/**
 * (x, y) is the middle of the flower, and size is the distance from there to the middle of each
 * petal. The whole flower reaches 1.8 times size: 23.4 units for 13.
 */
export function blossom(x: number, y: number, fill: string, size = 13): string {
  const petals = [0, 1, 2, 3, 4].map((n) => {
    // The petals are 72 degrees apart, starting at the top. Cosine is subtracted because y grows
    // downwards: with size 13, petal 1 lies about 12.4 to the right and 4 up.
    const turn = (n * 2 * Math.PI) / 5;
    return circle(x + size * Math.sin(turn), y - size * Math.cos(turn), size * 0.8, fill);
  });
  // Painted last, to cover the place where the petals run together.
  return petals.join('') + circle(x, y, size * 0.55, '#ffe08a');
}

/**
 * Leaves and stems go behind the paper and the flowers in front of it, so the two lowest blossoms
 * lap over its edge. dark also colours the bow, and light its knot.
 */
export const bouquet = (dark = '#e5394a', light = '#ff6b73') =>
  [
    path('M100 120C50 110 22 90 18 60c30 2 60 20 82 60 22-40 52-58 82-60-4 30-32 50-82 60z', '#3fae6a'),
    line('M100 130L70 50M100 130V36M100 130l30-80', '#2f9457', 5),
    soft('M46 92l54 14 54-14-42 64 10 32H78l10-32z', '#f3d9b1'),
    shade('M46 92l54 14 12 50H88z'),
    blossom(100, 34, dark),
    blossom(60, 54, light),
    blossom(140, 54, light),
    blossom(80, 84, dark),
    blossom(122, 84, dark),
    soft('M100 156l-24-12v22zM100 156l24-12v22z', dark),
    circle(100, 156, 6, light),
  ].join('');

/**
 * The order makes the loop: one tail lies behind the ring, the darker ellipse gives the ring its
 * hollow, and the last path folds over the top of the front tail.
 */
const scarf = [
  soft('M62 66l36 14-14 78-38-8z', '#c9303f'),
  line('M50 152l-3 14M60 154l-3 14M70 156l-3 14M80 158l-3 14', '#c9303f', 4),
  ellipse(100, 46, 54, 24, '#c9303f'),
  ellipse(100, 42, 36, 11, '#8f1f2c'),
  soft('M104 76l38-12 12 104-40 4z', '#f2545b'),
  line('M118 172l1 14M129 171l1 14M140 170l1 14M151 169l1 14', '#f2545b', 4),
  path('M109 132l42-4 1 9-42 4zM111 150l42-4 1 9-42 4zM49 126l40 8-2 9-40-8z', '#fff'),
  path('M46 44c14 20 94 20 108 0 8 24-4 46-54 46S38 68 46 44z', '#ff6b73'),
].join('');

/**
 * Each pair is the foot of a candle. The candle rises 40 units from it, and the flame ends 2 units
 * above that. The middle foot is lower, at 99, and so seems nearer on the round top.
 */
export const cake = [
  ellipse(100, 166, 88, 16, '#fff'),
  path('M32 94h136v62c-20 20-116 20-136 0z', '#f5c98a'),
  line('M34 136c24 16 108 16 132 0', '#fff4e2', 6),
  path('M32 94h136v18c-4 14-18 14-22 4-4 18-22 18-26 4-6 16-24 16-30 0-6 16-22 12-26-2-8 14-28 10-32-6z', '#ff8fa8'),
  ellipse(100, 94, 68, 17, '#ffb3c4'),
  ...[
    [70, 92],
    [100, 99],
    [130, 92],
  ].map(
    ([x, y]) =>
      rect(x - 4, y - 40, 8, 40, '#5aa9f7', 3) + path(`M${x} ${y - 64}c12 14 6 22 0 22s-12-8 0-22z`, '#ffae25'),
  ),
].join('');

/**
 * The twelve marks are one short line turned by 30 degrees each time. n % 3 is 0 for the marks at
 * the top, right, bottom and left, which are drawn thicker.
 */
const watch = [
  rect(74, 8, 52, 184, '#8f5a36', 16),
  faded(0.5, line('M82 18v164M118 18v164', '#f3d9b1', 1.5)),
  ...[164, 178].map((y) => circle(100, y, 3, '#4a3226')),
  rect(148, 92, 12, 16, '#e0a92e', 3),
  circle(100, 100, 52, '#f5c451'),
  circle(100, 100, 43, '#fff'),
  ...Array.from({ length: 12 }, (_, n) => at(100, 100, line('M0-37v5', '#8a93a3', n % 3 ? 2 : 4), 1, n * 30)),
  line('M82 88l18 12 22-20', '#33374a', 4.5),
  circle(100, 100, 4.5, '#f2545b'),
].join('');

/**
 * The shadow is painted before the lid, which ends at 94, so only its part from 94 to 104 shows.
 * The upright ribbon comes last, to cross both lid and box.
 */
export const gift = (fill = '#8075ff') =>
  [
    line('M100 62C80 14 36 34 62 58zM100 62c20-48 64-28 38-4z', '#ffc94d', 10),
    rect(38, 88, 124, 92, fill, 8),
    shade('M38 92h124v12H38z'),
    rect(28, 62, 144, 32, fill, 8),
    rect(88, 62, 24, 118, '#ffc94d'),
  ].join('');

/** By picture id, each with the colour of its ground. */
export const things: Record<string, [drawing: string, ground: string]> = {
  jacket: [jacket(), '#e3f0ff'],
  dress: [dress(), '#ffeceb'],
  shirt: [shirt('#3fc1a5'), '#ddf5ee'],
  hat: [hat(), '#e6f4ff'],
  shoes: [at(38, 38, shoe('#d8434c')) + at(10, 92, shoe()), '#dfe8f7'],
  boots: [at(74, 18, boot('#8f552d')) + at(8, 38, boot()), '#e2f1e6'],
  socks: [at(88, 20, sock('#6a5fe0')) + at(18, 36, sock('#8075ff')), '#e4e1ff'],
  bag: [bag(), '#fff1dc'],
  flowers: [bouquet(), '#e8f7e4'],
  scarf: [scarf, '#e3effa'],
  cake: [cake, '#efe6ff'],
  watch: [watch, '#e0f3f5'],
  gift: [gift(), '#fff3d9'],
};
