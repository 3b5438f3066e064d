/** The people of the clips: 300 wide, on a transparent ground. */
import { circle, ellipse, faded, line, path, rect } from '../../../artwork/svg';
import type { Person } from '../cast';

/**
 * The strings come in two kinds. back and fringe are bare path data that figure() fills with the
 * hair colour, while outfit and bottom are finished markup with their own colours. All of them use
 * one grid, 300 wide with its middle at x = 150, so a new look must fit the same head and
 * shoulders.
 */
interface Look {
  skin: string;
  /** The skin in shadow. */
  shade: string;
  /**
   * Also colours the brows, which figure() draws as thin lines.
   */
  hair: string;
  /** Paths: the hair behind the head, and over the forehead. */
  back?: string;
  fringe: string;
  /**
   * Fills the torso and, in standingFigure(), the sleeves, so a garment of another colour has to
   * come from outfit.
   */
  top: string;
  /** Worn over the top. */
  outfit: string;
  /** Worn from the waist down. */
  bottom: string;
  glasses?: boolean;
}

const INK = '#33302e';
const collar = (fill: string) => path('M126 208l24 30-24 16-14-38zM174 208l-24 30 24 16 14-38z', fill);
/**
 * The outline starts at 398, two units above the end of the torso at 400, so no gap shows at the
 * waist. The legs part at y = 500 and end at 660, the full height.
 */
const trousers = (fill: string) =>
  path('M90 398h120l8 90-10 172h-50l-8-160-8 160H92L82 488z', fill) + faded(0.15, rect(89, 398, 122, 14, '#000'));
/**
 * The legs come first so that the skirt hides their tops: they begin at 560, and the hem lies at
 * 580 or lower.
 */
const skirt = (fill: string, legs: string) =>
  path('M102 560h42l-4 100h-32zM156 560h42l-6 100h-32z', legs) +
  path('M90 398h120l24 182q-84 18-168 0z', fill) +
  faded(0.12, line('M120 414l-12 168M150 414v172M180 414l12 168', '#000', 3) + rect(89, 398, 122, 14, '#000'));

/**
 * Lucy's strap in outfit ends at (196, 398), under the bag that her bottom draws from 388 on, so
 * the bag itself shows only on a standing figure.
 */
const looks: Record<Person, Look> = {
  Emma: {
    skin: '#ffdcc2',
    shade: '#f2bf9f',
    hair: '#8a5230',
    top: '#12b886',
    bottom: skirt('#3d4a6b', '#33374a'),
    glasses: true,
    back: 'M150 40c-62 0-82 48-80 98 1 30-10 46 4 62 14 12 138 12 152 0 14-16 3-32 4-62 2-50-18-98-80-98z',
    fringe: 'M84 132c-4-52 24-80 66-80s70 28 66 80c-16-12-34-30-42-50-20 26-56 42-90 50z',
    outfit:
      path('M126 212l24 24 24-24 2 188h-52z', '#fff') +
      collar('#eef3f6') +
      [280, 316, 352].map((y) => circle(150, y, 3.5, '#b9c4cc')).join(''),
  },
  Lucy: {
    skin: '#ffe0c7',
    shade: '#f3c3a3',
    hair: '#2d2530',
    top: '#ffb53d',
    bottom: skirt('#4f7cc4', '#f3c3a3') + rect(168, 388, 58, 52, '#b5573a', 10) + circle(197, 410, 4, '#ffd66b'),
    back: 'M150 40c-60 0-80 46-80 98 0 44-14 80-4 116 24 20 144 20 168 0 10-36-4-72-4-116 0-52-20-98-80-98z',
    fringe: 'M84 140c-6-58 24-88 66-88s72 30 66 88c-26-10-54-34-66-58-12 24-40 48-66 58z',
    outfit: line('M122 214q28 38 56 0', '#f59a16', 7) + line('M96 226L196 398', '#b5573a', 10),
  },
  Mia: {
    skin: '#f6cba5',
    shade: '#e5ad84',
    hair: '#4a2c22',
    top: '#ff7d7d',
    bottom: trousers('#5a86c2'),
    back: 'M150 6a30 28 0 0 0-24 42c-44 12-54 56-46 100h140c8-44-2-88-46-100a30 28 0 0 0-24-42z',
    fringe: 'M84 130c-4-50 24-78 66-78s70 28 66 78c-6-10-10-18-12-28-34 8-74 8-108 0-2 10-6 18-12 28z',
    outfit:
      line('M122 214q28 38 56 0', '#fff', 7) +
      [284, 320, 356].map((y) => faded(0.55, rect(92, y, 116, 10, '#fff'))).join(''),
  },
  Ben: {
    skin: '#e3ac7d',
    shade: '#cd9163',
    hair: '#26201f',
    top: '#e8eef7',
    bottom: trousers('#3a4152') + path('M94 398h112l8 136q-64 12-128 0z', '#2f6f8f'),
    fringe:
      'M86 134c-14-26-10-56 8-68 4-20 30-30 48-22 20-12 48-2 54 14 26 8 32 48 18 76-8-10-10-24-12-36-30 8-74 8-104 0-2 12-4 26-12 36z',
    outfit:
      line('M116 218l-2 56M184 218l2 56', '#2f6f8f', 9) +
      path('M106 270h88l12 130H94z', '#2f6f8f') +
      collar('#fff') +
      rect(156, 286, 30, 13, '#ffd66b', 3) +
      rect(124, 336, 52, 38, '#3c86aa', 6),
  },
  Tom: {
    skin: '#ffd9bd',
    shade: '#efba98',
    hair: '#c7823a',
    top: '#5b7cf0',
    bottom: trousers('#b89a6e'),
    fringe:
      'M86 136c-14-40-4-76 30-86 20-14 60-14 84-12-2 6-4 10-8 14 28 14 34 50 22 84-8-12-12-26-14-42-26 14-66 16-98 8-4 12-8 24-16 34z',
    outfit:
      line('M114 214q36 48 72 0', '#4663cf', 15) +
      line('M136 242v44M164 242v44', '#fff', 4) +
      path('M116 350h68l14 50h-96z', '#4f6ee0'),
  },
};

/** From the waist up; 400 high. */
export function figure(name: Person, isTalking = false): string {
  const { skin, shade, hair, back, fringe, top, outfit, glasses } = looks[name];
  // Calls draw for both sides of the middle, with x = 125 and 175 for a distance of 25. The shape
  // is moved, not mirrored, so the glint at x + 2 sits on the same side in both eyes.
  const pair = (draw: (x: number) => string, distance: number) => draw(150 - distance) + draw(150 + distance);
  const mouth = isTalking
    ? path('M135 166q15 3 30 0c0 24-30 24-30 0z', '#8c3230') + ellipse(150, 179, 7, 4, '#f28b82')
    : line('M135 169q15 14 30 0', '#b5523b', 4);
  // Later entries cover earlier ones, so the order matters: the back hair lies behind the body,
  // the neck covers the inner edge of the outfit, the head covers the inner halves of the ears,
  // and the fringe covers the forehead before the brows go on top.
  return [
    back ? path(back, hair) : '',
    path('M46 400l12-122c4-38 30-58 66-68h52c36 10 62 30 66 68l12 122z', top),
    faded(0.1, line('M92 296l-2 104M208 296l2 104', '#000', 4)),
    outfit,
    path('M130 180h40v34c-4 22-36 22-40 0z', shade),
    pair((x) => circle(x, 140, 12, shade), 62),
    ellipse(150, 132, 62, 68, skin),
    path(fringe, hair),
    pair((x) => ellipse(x, 138, 6, 7.5, INK) + circle(x + 2, 135, 2, '#fff'), 25),
    pair((x) => line(`M${x - 9} ${isTalking ? 118 : 120}q9-5 18 0`, hair, 3.5), 25),
    pair((x) => faded(0.35, ellipse(x, 160, 11, 7, '#ff8a80')), 38),
    line('M146 154q4 4 8 0', shade, 3.5),
    glasses
      ? pair((x) => line(`M${x - 18} 139a18 16 0 1 0 36 0a18 16 0 1 0-36 0`, '#6b4226', 2.5), 25) +
        line('M143 137q7-4 14 0', '#6b4226', 2.5)
      : '',
    mouth,
  ].join('');
}

/** Down to the knees; 660 high. */
export function standingFigure(name: Person, isTalking = false): string {
  const { skin, top, bottom } = looks[name];
  const hands = ellipse(66, 468, 16, 24, skin) + ellipse(234, 468, 16, 24, skin);
  const sleeves = path('M46 398h44l-4 56H46zM254 398h-44l4 56h40z', top);
  // The hands reach up to 444 and the sleeves down to 454, so the sleeves must follow the hands to
  // cover the wrists. bottom comes last and laps over the lower edge of the torso.
  return hands + sleeves + figure(name, isTalking) + bottom;
}
