/** The pictures of the check-in share card. */
import { circle, faded, gradient, type Pictures, path, picture, random, rect, text } from '../../../artwork/svg';

const INK = '#1f2229';
/**
 * Also the width and height given to picture(), so one cell is one unit. The corner squares at 14
 * are 7 wide and end exactly at 21.
 */
const CODE_CELLS = 21;

const dawn = picture(
  640,
  1024,
  rect(0, 0, 640, 1024, gradient('#3d7be0', '#ffc9a0')),
  faded(0.3, circle(460, 300, 120, '#fff3d1')),
  circle(460, 300, 76, '#fff3d1'),
  path('M0 520l130-150 120 130 90-70 150 130 150-110v574H0z', '#7c93d6'),
  path('M0 600l90-60 170 110 170-120 210 130v364H0z', '#4f78b8'),
  path('M0 720q160-90 320-20t320-30v354H0z', '#2c7f86'),
);

/** Looks like a QR code but holds nothing. */
function code(): string[] {
  const next = random('share-code');
  const corners = [
    [0, 0],
    [14, 0],
    [0, 14],
  ] as const;
  // Turns a running index into column and row: 22 becomes [1, 1].
  const cells = Array.from(
    { length: CODE_CELLS ** 2 },
    (_, at) => [at % CODE_CELLS, Math.floor(at / CODE_CELLS)] as const,
  );
  // The corner marks follow the cells to cover whatever fell beneath them. Each is four nested
  // squares of 9, 7, 5 and 3 units, white and dark by turns; the outer white one keeps the
  // neighbouring cells clear of the mark.
  return [
    ...cells.filter(() => next() < 0.5).map(([x, y]) => rect(x, y, 1, 1, INK)),
    ...corners.flatMap(([x, y]) =>
      [-1, 0, 1, 2].map((inset, ring) =>
        rect(x + inset, y + inset, 7 - 2 * inset, 7 - 2 * inset, ring % 2 ? INK : '#fff'),
      ),
    ),
  ];
}

export const sharingPictures: Pictures = {
  'share-dawn': dawn,
  'share-code': picture(CODE_CELLS, CODE_CELLS, ...code()),
  'share-slogan': picture(
    254,
    140,
    text('晴砚英语', 127, 62, 52, '#0ccc8c'),
    text('每天十分钟，开口说英语', 127, 112, 22, '#656a73'),
  ),
};
