/** The places of the clips: 750 × 422, without people. */
import { at, circle, faded, line, path, rect, soft, text } from '../../../artwork/svg';
import type { Place } from '../cast';
import { bag, blossom, boot, bouquet, cake, dress, gift, hat, jacket, shirt, shoe } from './things';

const WOOD = '#c99562';

/**
 * Covers the whole 750 × 422, so it has to be the first entry of a scene. The white strip from 332
 * to 341 hides the seam between wall and floor at 340.
 */
const room = (wall: string, floor: string) =>
  rect(0, 0, 750, 422, wall) + rect(0, 340, 750, 82, floor) + faded(0.7, rect(0, 332, 750, 9, '#fff'));

/**
 * y is the top of the board, the height at which things stand on it. The faint strip below is its
 * shadow.
 */
const shelf = (x: number, y: number, width: number) =>
  rect(x, y, width, 8, WOOD, 3) + faded(0.07, rect(x + 4, y + 8, width - 8, 6, '#000'));

/**
 * The shade is painted over the bulb and ends at y = 50, the bulb's middle, so just the lower half
 * of the bulb shows.
 */
const lamp = (x: number, fill: string) =>
  line(`M${x} 0v26`, '#6d7280', 2.5) + circle(x, 50, 8, '#ffe9a8') + path(`M${x - 24} 50a24 26 0 0 1 48 0z`, fill);

/**
 * (x, y) is the middle of the pot's foot. The leaves fan out from a point 4 units below the rim,
 * and the pot comes last to hide where they join.
 */
const plant = (x: number, y: number) =>
  at(
    x,
    y,
    [-48, -22, 4, 28, 52]
      .map((angle, n) =>
        at(0, -36, path('M0 0c-18-26-14-56 0-78 14 22 18 52 0 78z', n % 2 ? '#3fae6a' : '#58c27f'), 1, angle),
      )
      .join('') + soft('M-22-40h44l-6 40h-32z', '#e98a5f'),
  );

/**
 * (x, y) is the corner of the glass; the frame reaches 7 units further on each side. The hill's
 * outline climbs 26, 6 and 14 units, and v46 takes it back to the sill, so those numbers must keep
 * adding up.
 */
const windowAt = (x: number, y: number, width: number, height: number) =>
  at(
    x,
    y,
    [
      rect(-7, -7, width + 14, height + 14, '#fff', 8),
      rect(0, 0, width, height, '#bfe6ff', 3),
      rect(width * 0.12, height * 0.2, 52, 15, '#fff', 8),
      path(`M0 ${height}v-26q${width / 4}-34 ${width / 2}-6t${width / 2}-14v46z`, '#9ad9a8'),
      line(`M${width / 2} 0v${height}M0 ${height / 2}h${width}`, '#fff', 5),
    ].join(''),
  );

/**
 * Things rest on each other by their numbers: the desk top starts at 342, the lower book is at 328
 * with height 14, and the apple has its middle at 328 and radius 14. Moving the desk means moving
 * them too.
 */
const classroom = [
  room('#fdf0d9', '#dfb98c'),
  windowAt(36, 52, 130, 150),
  rect(280, 30, 440, 250, WOOD, 12),
  rect(290, 40, 420, 230, '#2e6252', 5),
  rect(300, 276, 400, 10, '#b07c4b', 4),
  rect(620, 269, 26, 7, '#fff', 3),
  rect(654, 266, 34, 10, '#f2545b', 3),
  plant(34, 372),
  rect(520, 352, 230, 70, '#b07c4b'),
  rect(506, 342, 244, 14, WOOD, 5),
  rect(620, 328, 86, 14, '#5b7cf0', 3),
  rect(628, 315, 72, 13, '#ffb53d', 3),
  circle(572, 328, 14, '#f2545b'),
  line('M572 315q1-7 7-9', '#3fae6a', 4),
];

/**
 * A garment's middle is at 100 in its own box, so at scale 0.6 it lies 60 to the right of its
 * place. For n = 1 that is 48 + 60 = 108, the x of its hook, 58 + 50.
 */
const clothesShop = [
  room('#fbe9e4', '#dcc0a4'),
  line('M14 350V112h190v238', '#8a93a3', 5),
  ...[dress('#f2545b'), shirt('#3fc1a5'), dress('#8075ff')].map(
    (one, n) => line(`M${58 + n * 50} 110v24`, '#6d7280', 3) + at(n * 50 - 2, 120, one, 0.6),
  ),
  shelf(20, 78, 180),
  at(30, 24, hat(), 0.34),
  at(124, 20, bag(), 0.33),
  rect(305, 84, 140, 160, '#fff', 14),
  line('M375 94v16', '#6d7280', 3),
  at(311, 98, jacket(), 0.64),
  lamp(280, '#ff9c8f'),
  lamp(470, '#ff9c8f'),
  rect(600, 74, 136, 267, '#fff', 6),
  rect(609, 84, 118, 257, '#e6d5cf'),
  path('M609 84h100c0 90-20 140-52 170l10 76h-58z', '#7a6fe0'),
  faded(0.15, line('M630 88v236M654 88q0 90-14 160M680 88q-4 90-32 160', '#000', 3)),
  rect(604, 40, 128, 26, '#33374a', 6),
  text('FITTING ROOM', 668, 58, 13, '#fff'),
];

const shoeColours = ['#f2545b', '#5b7cf0', '#33374a', '#ffb53d', '#3fc1a5'];

/**
 * flatMap keeps the list flat, because join('') would put commas between the strings of a nested
 * array. The sole of a shoe is at 73 in its own drawing, and 73 × 0.45 is about 33, hence y - 33
 * to stand it on the shelf. The index steps through the colours: the left rows take 0 and 1, 2 and
 * 3, then 4 and 0.
 */
const shoeShop = [
  room('#dcebf7', '#c9b79f'),
  ...[16, 574].flatMap((x, side) =>
    [110, 190, 270].map(
      (y, row) =>
        shelf(x, y, 160) +
        [0, 1].map((n) => at(x + 6 + n * 78, y - 33, shoe(shoeColours[(row * 2 + n + side * 3) % 5]), 0.45)).join(''),
    ),
  ),
  rect(295, 34, 160, 46, '#33374a', 23),
  text('SHOES', 375, 66, 24, '#fff', { spacing: 3 }),
  shelf(305, 200, 140),
  at(318, 129, boot(), 0.48),
  at(380, 129, boot('#4a3f52'), 0.48),
  rect(312, 316, 10, 54, '#8f5a36'),
  rect(428, 316, 10, 54, '#8f5a36'),
  rect(296, 294, 158, 28, '#ff9c6b', 12),
  ...[0, 1].map(
    (n) =>
      rect(650 + n * 8, 350 - n * 30, 76, 30, n ? '#ffb53d' : '#5b7cf0', 3) +
      faded(0.35, rect(650 + n * 8, 350 - n * 30, 76, 9, '#fff', 3)),
  ),
  lamp(230, '#5b7cf0'),
  lamp(520, '#5b7cf0'),
];

/**
 * (x, y) is the middle of the foot, as for plant(). The pot is painted after the stems, which
 * start below its rim.
 */
const pot = (x: number, y: number, fill: string) =>
  at(
    x,
    y,
    line('M0-24l-18-30M0-24v-44M0-24l18-30', '#3fae6a', 3) +
      blossom(-20, -54, fill, 7) +
      blossom(0, -70, fill, 7) +
      blossom(20, -54, fill, 7) +
      soft('M-16-28h32l-4 27h-24z', '#fff'),
  );

/**
 * The awning is 15 pieces of 50, just the width of 750. The counter follows the bouquet and hides
 * its lowest few units, so that it seems to stand behind the edge.
 */
const flowerShop = [
  room('#dff2e1', '#d9bd9c'),
  ...Array.from({ length: 15 }, (_, n) => path(`M${n * 50} 0h50v22a25 20 0 0 1-50 0z`, n % 2 ? '#fff' : '#ff8fa8')),
  ...[14, 590].flatMap((x, side) =>
    [160, 276].map(
      (y, row) =>
        shelf(x, y, 146) +
        [0, 1].map((n) => pot(x + 36 + n * 74, y, ['#ff8fa8', '#ffae25', '#8075ff'][(row + n + side) % 3])).join(''),
    ),
  ),
  windowAt(295, 72, 160, 110),
  at(310, 176, bouquet(), 0.66),
  rect(270, 306, 210, 84, '#b07c4b', 4),
  rect(260, 296, 230, 14, WOOD, 5),
  at(420, 244, gift(), 0.29),
  plant(44, 400),
  plant(708, 400),
];

/**
 * The foot is at (x, y), so a cup takes the y of the shelf or table it stands on.
 */
const cup = (x: number, y: number) =>
  at(
    x,
    y,
    line('M12-18c14-2 12 12 0 12', '#fff', 4) +
      path('M-14-24h28v12a14 12 0 0 1-28 0z', '#fff') +
      faded(0.7, line('M-4-30q-4-6 0-12M5-30q-4-6 0-12', '#fff', 2.5)),
  );

const cafe = [
  room('#f0d9bd', '#a9805d'),
  windowAt(24, 70, 170, 170),
  rect(305, 64, 140, 132, WOOD, 8),
  rect(312, 71, 126, 118, '#3a3f47', 4),
  text('COFFEE', 375, 102, 20, '#ffd66b', { spacing: 2 }),
  faded(0.7, line('M328 126h62m16 0h16M328 146h48m30 0h16M328 166h56m22 0h16', '#fff', 3)),
  shelf(590, 130, 140),
  cup(620, 130),
  cup(660, 130),
  cup(700, 130),
  shelf(590, 220, 140),
  at(620, 148, cake, 0.4),
  rect(369, 310, 12, 80, '#5c4033'),
  rect(335, 386, 80, 9, '#5c4033', 4),
  rect(290, 300, 170, 14, '#7a5240', 7),
  cup(345, 300),
  cup(402, 300),
  lamp(250, '#2e6252'),
  lamp(500, '#2e6252'),
  plant(704, 392),
];

/**
 * The scenes are joined once, when the module loads. They are bare markup without a picture()
 * around them, so whoever uses one has to supply the frame and may add people on top.
 */
export const places: Record<Place, string> = {
  classroom: classroom.join(''),
  'clothes-shop': clothesShop.join(''),
  'shoe-shop': shoeShop.join(''),
  'flower-shop': flowerShop.join(''),
  cafe: cafe.join(''),
};
