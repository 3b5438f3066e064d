// Icons on a 24 by 24 grid, as functions of their colour. `icon` places one in a picture of any size.
import { colour } from './palette';
import { at, circle, line, type Picture, path, picture, rect, resized, soft, text } from './svg';

/**
 * Draws icons as functions that take a colour and a stroke width and return SVG markup on a 24 by
 * 24 grid. Because a glyph knows nothing of its final size, the same one can be wrapped in a plain
 * picture, set on a disc or placed by hand inside a larger scene. Whoever places it scales the
 * whole grid, and stroke widths shrink or grow with it. Filled glyphs ignore the width, while
 * outlined ones depend on it. A few finished marks with a fixed look, such as the tick and the
 * stamp, are built from the same parts.
 */
export type Glyph = (colour: string, width?: number) => string;

/**
 * Scales the grid by size / 24, stroke included, so small icons need a larger `strokeWidth` to
 * stay legible. At size 12 a width of 2.8 is drawn as 1.4. The parameter `colour` hides the
 * imported palette inside this function.
 */
export const icon = (glyph: Glyph, colour: string, size = 24, strokeWidth = 2): Picture =>
  picture(size, size, at(0, 0, glyph(colour, strokeWidth), size / 24));

interface DiscLook {
  /** The icon's and the disc's size as fractions of the picture's width. */
  icon?: number;
  /**
   * Below 1 it leaves a clear margin round the disc while the picture keeps its full size. With
   * size 20 and 0.82 the disc is 16.4 across.
   */
  disc?: number;
  /**
   * Colours the glyph; the disc has its own `fill` argument.
   */
  ink?: string;
  /**
   * Measured on the glyph's grid, so the drawn width is this times size * icon / 24.
   */
  strokeWidth?: number;
}

/** An icon in the middle of a disc. */
export function discIcon(glyph: Glyph, fill: string, size = 48, look: DiscLook = {}): Picture {
  // A default steps in when a field is left out or undefined, so callers name just what differs.
  // The local `icon` is a number and hides the exported function of that name in this body.
  const { icon = 0.6, disc = 1, ink = colour.white, strokeWidth = 2 } = look;
  // Half of the space that the glyph leaves free, which centres it. For size 48 and icon 0.6 that
  // is 48 * 0.4 / 2 = 9.6, and 9.6 + 28.8 + 9.6 makes 48 again.
  const edge = (size * (1 - icon)) / 2;
  // The disc comes before the glyph or it would hide it. The disc's size and the glyph's scale are
  // independent: a caller who shrinks `disc` must shrink `icon` too, as `tick` does with its
  // factor of 0.76.
  return picture(
    size,
    size,
    circle(size / 2, size / 2, (size * disc) / 2, fill),
    at(edge, edge, glyph(ink, strokeWidth), (size * icon) / 24),
  );
}

/** A check mark for "done" or "selected". */
export const tick = (size: number, disc = 1, fill: string = colour.green, ink: string = colour.white) =>
  discIcon(check, fill, size, { icon: disc * 0.76, disc, ink, strokeWidth: 3.4 });

export const chevronLeft: Glyph = (c, w) => line('M15 5L8 12L15 19', c, w);
export const chevronRight: Glyph = (c, w) => line('M9 5L16 12L9 19', c, w);
export const chevronDown: Glyph = (c, w) => line('M5 9L12 16L19 9', c, w);
export const chevronUp: Glyph = (c, w) => line('M5 15L12 8L19 15', c, w);
export const arrowRight: Glyph = (c, w) => line('M4 12H19M13 6L19 12L13 18', c, w);
export const cross: Glyph = (c, w) => line('M6 6L18 18M18 6L6 18', c, w);
/**
 * `tick` above refers to this constant before its declaration. That works because the name is read
 * when `tick` is called, after the module has loaded; a call to `tick` at the top level above this
 * line would throw.
 */
export const check: Glyph = (c, w) => line('M5 12.5L10 17.5L19 7', c, w);
export const plus: Glyph = (c, w) => line('M12 5V19M5 12H19', c, w);
/**
 * Filled dots, so the stroke width is not taken.
 */
export const more: Glyph = (c) => circle(5.5, 12, 1.9, c) + circle(12, 12, 1.9, c) + circle(18.5, 12, 1.9, c);
export const share: Glyph = (c, w) => line('M12 14.5V4M8 7.5L12 3.5L16 7.5M7 11H5.5V20H18.5V11H17', c, w);
/**
 * The triangle spans x 8.5 to 17.5, whose middle is 13, not 12. Its centre of mass is at 11.5,
 * near the grid's middle, so it looks centred inside a disc.
 */
export const play: Glyph = (c) => soft('M8.5 6.5L17.5 12L8.5 17.5Z', c, 3);
/**
 * The bars cover 6.5 to 10.5 and 13.5 to 17.5, mirrored about x 12; keep that symmetry when
 * changing their width.
 */
export const pause: Glyph = (c) => rect(6.5, 5, 4, 14, c, 1.6) + rect(13.5, 5, 4, 14, c, 1.6);
export const replay: Glyph = (c, w) => line('M5.5 8.5A8 8 0 1 1 4 12.5M5 3.8V8.8H10', c, w);
/**
 * The second arc and arrowhead are the first ones turned by 180 degrees about 12, 12: each point
 * x, y becomes 24 - x, 24 - y. Edit them as a pair.
 */
export const refresh: Glyph = (c, w) =>
  line('M19.5 10A8 8 0 0 0 5.6 7.2M4.5 14A8 8 0 0 0 18.4 16.8M5.2 3.6V7.6H9.2M18.8 20.4V16.4H14.8', c, w);
/**
 * The width is optional, so it needs a fallback before the sum; undefined + 0.6 would give NaN.
 * The bar is drawn a little heavier than the other strokes to match the filled triangle.
 */
export const skip: Glyph = (c, w) => soft('M6 7L13.5 12L6 17Z', c, 2.5) + line('M18 6V18', c, (w ?? 2) + 0.6);
/**
 * The body is filled and only the two waves follow the stroke width. The resting speaker in the
 * lesson pictures repeats this body's path, so the two should change together.
 */
export const speaker: Glyph = (c, w) =>
  soft('M4.5 9.8H7.5L12 6V18L7.5 14.2H4.5Z', c, 1.8) + line('M15.2 9.2Q17 12 15.2 14.8M18 6.8Q21.4 12 18 17.2', c, w);
export const microphone: Glyph = (c, w) =>
  rect(8.6, 3, 6.8, 11.4, c, 3.4) + line('M5.2 11.2Q5.4 17.4 12 17.4T18.8 11.2M12 17.4V21', c, w);
/**
 * The body starts at y 10.2 and is painted after the shackle, whose ends reach y 11, so it covers
 * them. The keyhole is white whatever the colour, so a lock drawn in white would lose it.
 */
export const lock: Glyph = (c, w) =>
  line('M8 11V8Q8 4 12 4T16 8V11', c, w) + rect(5, 10.2, 14, 10.3, c, 3) + circle(12, 15.3, 1.7, '#FFFFFF');
/**
 * The same body as `lock`, with the shackle's right side cut short at y 6.2 so that it hangs open.
 */
export const unlock: Glyph = (c, w) =>
  line('M8 11V8Q8 4 12 4Q15 4 15.8 6.2', c, w) + rect(5, 10.2, 14, 10.3, c, 3) + circle(12, 15.3, 1.7, '#FFFFFF');
/**
 * SVG drops an arc whose start and end are the same point. Ending at 11.99 instead of 12 keeps the
 * arc, and Z closes the tiny gap to a full circle. `person`, `people` and `info` use the same
 * device.
 */
export const clock: Glyph = (c, w) => line('M12 3.5A8.5 8.5 0 1 1 11.99 3.5ZM12 7.5V12.3L15.2 14.2', c, w);
export const calendar: Glyph = (c, w) =>
  line(
    'M6.5 5.2H17.5Q20 5.2 20 7.7V17.5Q20 20 17.5 20H6.5Q4 20 4 17.5V7.7Q4 5.2 6.5 5.2ZM8 3V7M16 3V7M4.5 10H19.5',
    c,
    w,
  ) + line('M9 14.8L11.2 17L15.3 13', c, w);
export const book: Glyph = (c, w) =>
  line('M12 7Q9 4.6 3.5 5V18Q9 17.6 12 20Q15 17.6 20.5 18V5Q15 4.6 12 7ZM12 7V19.5', c, w);
export const document: Glyph = (c, w) => line('M6 3.8H14.5L18.5 7.8V20.2H6ZM9.3 11.2H15.2M9.3 15.2H13', c, w);
/**
 * The dots share their y values with the three lines and must move with them. `join` is needed
 * because adding an array to a string would put commas into the markup.
 */
export const list: Glyph = (c, w) =>
  line('M9 6.5H20M9 12H20M9 17.5H20', c, w) + [6.5, 12, 17.5].map((y) => circle(4.8, y, 1.5, c)).join('');
export const eye: Glyph = (c, w) =>
  line('M2.8 12Q7 5.6 12 5.6T21.2 12Q17 18.4 12 18.4T2.8 12Z', c, w) + circle(12, 12, 3, c);
export const eyeClosed: Glyph = (c, w) =>
  line('M3 10Q7 15.2 12 15.2T21 10M12 15.4V19M6.6 14L4.6 16.8M17.4 14L19.4 16.8', c, w);
export const bulb: Glyph = (c, w) =>
  line('M9.2 16.4Q8.9 14.6 7.4 13.2A6.3 6.3 0 1 1 16.6 13.2Q15.1 14.6 14.8 16.4ZM9.8 20H14.2', c, w);
export const pencil: Glyph = (c, w) => line('M4.5 19.5L5.6 15L15.8 4.8L19.2 8.2L9 18.4ZM13.4 7.2L16.8 10.6', c, w);
export const bin: Glyph = (c, w) =>
  line('M4.5 6.8H19.5M9.3 6.5V4H14.7V6.5M6.4 7L7.3 20H16.7L17.6 7M10.3 11V16M13.7 11V16', c, w);
/**
 * The rails stop just short of the knobs, which are hollow and would show a rail running through
 * them: the upper knob spans 10.4 to 16 and its rails end at 10 and resume at 16.5. The width goes
 * straight into the markup, so a caller that uses this glyph directly must pass one.
 */
export const sliders: Glyph = (c, w) =>
  line('M4 7.5H10M16.5 7.5H20M4 16.5H7.5M14 16.5H20', c, w) +
  `<g fill="none" stroke="${c}" stroke-width="${w}"><circle cx="13.2" cy="7.5" r="2.8"/><circle cx="10.7" cy="16.5" r="2.8"/></g>`;
export const person: Glyph = (c, w) => line('M12 3.8A4 4 0 1 1 11.99 3.8ZM4.5 20Q4.7 14 12 14T19.5 20Z', c, w);
export const people: Glyph = (c, w) =>
  line(
    'M9 4.5A3.6 3.6 0 1 1 8.99 4.5ZM2.8 19Q3 13.8 9 13.8T15.2 19ZM15.2 4.9A3.5 3.5 0 0 1 15.2 11M17.6 14.2Q21 15.3 21.2 19',
    c,
    w,
  );
export const bell: Glyph = (c, w) =>
  line('M5 17.2Q6.8 15.6 6.8 12V10.4A5.2 5.2 0 0 1 17.2 10.4V12Q17.2 15.6 19 17.2ZM10 20.2H14M12 5V3.4', c, w);
export const envelope: Glyph = (c, w) =>
  line('M5.5 5H18.5Q21 5 21 7.4V16.6Q21 19 18.5 19H5.5Q3 19 3 16.6V7.4Q3 5 5.5 5ZM4 7L12 13L20 7', c, w);
/**
 * The ring needs a stroke without a fill and is therefore written as markup. Its width has no
 * fallback, so it has to be given.
 */
export const locate: Glyph = (c, w) =>
  `<circle cx="12" cy="12" r="6.6" fill="none" stroke="${c}" stroke-width="${w}"/>` +
  circle(12, 12, 2.6, c) +
  line('M12 2.6V5M12 19V21.4M2.6 12H5M19 12H21.4', c, w);
export const target: Glyph = (c, w) =>
  `<g fill="none" stroke="${c}" stroke-width="${w}"><circle cx="12" cy="12" r="8.2"/><circle cx="12" cy="12" r="4"/></g>` +
  circle(12, 12, 1.4, c);
export const gift: Glyph = (c, w) =>
  line(
    'M4 9H20V12.6H4ZM5.5 12.6V20H18.5V12.6M12 9V20M12 8.6Q7 8.6 7.4 5.8Q8.4 3 12 8.6Q15.6 3 16.6 5.8Q17 8.6 12 8.6',
    c,
    w,
  );
/**
 * Both side arcs use sweep flag 0. The right edge is drawn downwards and the left edge upwards, so
 * the same flag makes both notches bite into the ticket.
 */
export const ticket: Glyph = (c, w) =>
  line(
    'M4 6H20V10A2.2 2.2 0 0 0 20 14.2V18H4V14.2A2.2 2.2 0 0 0 4 10ZM14.5 8.6V9.6M14.5 11.6V12.6M14.5 14.6V15.6',
    c,
    w,
  );
export const chat: Glyph = (c, w) =>
  line('M12 4.2Q20.5 4.2 20.5 11T12 17.8Q10.6 17.8 9.4 17.5L5.4 20V16Q3.5 14 3.5 11Q3.5 4.2 12 4.2Z', c, w) +
  [8.4, 12, 15.6].map((x) => circle(x, 11, 1.2, c)).join('');
export const info: Glyph = (c, w) => line('M12 3.5A8.5 8.5 0 1 1 11.99 3.5ZM12 11.2V16', c, w) + circle(12, 8, 1.3, c);
export const mobile: Glyph = (c, w) =>
  line('M8 3H16Q17.5 3 17.5 4.5V19.5Q17.5 21 16 21H8Q6.5 21 6.5 19.5V4.5Q6.5 3 8 3ZM11 17.8H13', c, w);
export const swap: Glyph = (c, w) => line('M4 9H19L15.4 5.4M20 15H5L8.6 18.6', c, w);
/**
 * The cloth is filled, which still reads at 12 units across; `flagOutline` is the stroked form
 * that matches the other line icons.
 */
export const flag: Glyph = (c, w) =>
  line('M6 21V4', c, w) + soft('M6.6 4.6Q11 2.6 13.4 5T19 5V13Q15 15 12.4 12.8T6.6 13Z', c, 1.6);
export const flagOutline: Glyph = (c, w) =>
  line('M5 21V3.5M5 4.8Q9.6 2.6 12.4 4.8T20 4.8V13.6Q15.2 15.8 12.4 13.6T5 13.6', c, w);
/**
 * The second mark is the first moved 10 units to the right. `quotationMark` enlarges the pair by
 * 1.1 and shifts it by -2.6 and -4.6, so that it spans about 1.8 to 20.6 across and fits a box of
 * 21 by 16.
 */
const quotation: Glyph = (c) =>
  path(
    'M10 5Q4 7.4 4 13.4Q4 18 7.4 18A3.6 3.6 0 1 0 7.6 10.8Q7.8 8 10.6 6.6ZM20 5Q14 7.4 14 13.4Q14 18 17.4 18A3.6 3.6 0 1 0 17.6 10.8Q17.8 8 20.6 6.6Z',
    c,
  );
/** An opening quotation mark. */
export const quotationMark = (colour: string, width = 21, height = 16) =>
  resized(picture(21, 16, at(-2.6, -4.6, quotation(colour), 1.1)), width, height);
/** The print of a rubber stamp. */
export const stamp = (words: string, colour: string, size: number) =>
  resized(
    picture(
      48,
      48,
      at(
        24,
        24,
        `<g fill="none" stroke="${colour}" stroke-width="1.8"><circle r="19"/><circle r="15" stroke-dasharray="2 2.4" stroke-width="1.2"/></g>` +
          rect(-21, -7, 42, 14, '#FFFFFF', 3) +
          text(words, 0, 4.4, 12, colour, { weight: 700 }),
        1,
        -14,
      ),
    ),
    size,
    size,
  );
/** Two speech balloons: the messenger that the learner shares to. */
export const messenger: Glyph = (c) =>
  path('M9.4 4.2Q2.4 4.2 2.4 9.8Q2.4 12.6 4.8 14.2L4.2 16.6L7 15.2Q8 15.5 9.2 15.4Q8.6 9 15.9 8.7Q15 4.2 9.4 4.2Z', c) +
  path(
    'M15.6 9.8Q21.8 9.8 21.8 14.7Q21.8 17.1 19.8 18.5L20.2 20.6L17.8 19.4Q16.8 19.6 15.6 19.6Q9.6 19.6 9.6 14.7T15.6 9.8Z',
    c,
  ) +
  [7, 11.4].map((x) => circle(x, 8.6, 1, '#FFFFFF')).join('') +
  [13.7, 17.6].map((x) => circle(x, 13.6, 0.9, '#FFFFFF')).join('');
/** A wheel of petals: the feed that the learner's friends see. */
export const feed: Glyph = (c, w) =>
  Array.from({ length: 8 }, (_, i) => at(12, 12, line('M0 -3.6L5.8 -6.4', c, w), 1, i * 45)).join('') +
  `<circle cx="12" cy="12" r="9" fill="none" stroke="${c}" stroke-width="${w}"/>`;
/**
 * Body and leaf are separate filled paths in one colour, so the stroke width has no effect.
 */
export const apple: Glyph = (c) =>
  path(
    'M12 8Q14.4 6.2 17 7Q19 7.8 19.6 9Q17 10.6 17.4 13.4Q17.8 15.8 20 16.8Q18.4 21 15.8 21Q14 20.2 12 20.2T8.4 21Q4.4 20 4.2 13.6Q4.4 8 8.6 7Q10.4 7 12 8Z',
    c,
  ) + path('M11.8 6.4Q11.6 3.4 15 2.2Q15.4 5.6 11.8 6.4Z', c);
