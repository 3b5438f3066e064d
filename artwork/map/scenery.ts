// Scenery beside the path on the map. Each object stands on the point (0, 0) and extends upwards; the numbers after the
// names are its width and height.
import { colour } from '../palette';
import { robot, robotHead } from '../robot';
import { at, circle, clipped, ellipse, faded, line, path, rect, soft, star, text } from '../svg';

/**
 * Every drawing is a string of SVG parts joined with plus, and SVG paints later parts over earlier
 * ones. Moving a term therefore changes what is hidden: shadows come first, eyes and trims late.
 * Up is negative y, and many bodies end at y = 1 so that they overlap their shadow.
 */
const { white, amber, amberLight, red, redLight, orange, blue, blueDark, violet } = colour;
const wood = '#B98A5E';
const woodDark = '#946A43';
/**
 * The default fill of the window helper, also used directly by the townhouse and the skyscraper,
 * so one change relights all of them.
 */
const glass = '#FFF3C4';
/**
 * Takes the place of black for most eyes and tyres here, and also fills larger shapes such as the
 * penguin and the taxi.
 */
const dusk = '#2B3A55';

/** The soft shadow that an object of this width casts to the lower right. */
const shadow = (width: number) => ellipse(width * 0.12, 1, width / 2, width * 0.09 + 2, '#06324A26');
/** Darkens the side away from the light. */
const shade = (d: string) => path(d, '#06324A1F');

// Nature

export const roundTree = (leaf = '#12B886', light = '#4FDBA9') =>
  shadow(40) +
  rect(-4, -26, 8, 27, woodDark, 3) +
  circle(0, -44, 23, leaf) +
  circle(-6, -50, 13, light) +
  circle(9, -38, 3, '#FFFFFF40');
/**
 * Each fruit gets a small highlight one unit up and to the left, which agrees with shadows falling
 * to the lower right: the fruit at (-14, -40) has its highlight at (-15, -41).
 */
export const fruitTree = (fruit: string = red) =>
  shadow(42) +
  rect(-4, -26, 8, 27, woodDark, 3) +
  circle(-12, -38, 16, '#3DAE4B') +
  circle(12, -38, 16, '#359C43') +
  circle(0, -52, 18, '#55C95F') +
  [
    [-14, -40],
    [0, -56],
    [12, -44],
    [2, -36],
    [18, -32],
  ]
    .map(([x, y]) => circle(x, y, 3.6, fruit) + circle(x - 1, y - 1, 1.1, '#FFFFFFB0'))
    .join('');
/**
 * Each row is a tier's half width, base and height, listed from the bottom up so that an upper
 * tier paints over the tip below. The first tier has its tip at -12 - 30 = -42 and the second its
 * base at -30, an overlap of 12. The light part stops at a tenth of the half width left of centre.
 */
export const pine = (leaf = '#0A9A5C', light = '#25BD79') =>
  shadow(36) +
  rect(-4, -14, 8, 15, woodDark, 2) +
  [
    [22, -12, 30],
    [18, -30, 28],
    [13, -48, 26],
  ]
    .map(
      ([w, y, h]) =>
        soft(`M${-w} ${y}L0 ${y - h}L${w} ${y}Z`, leaf, 5) + path(`M${-w} ${y}L0 ${y - h}L${-w * 0.1} ${y}Z`, light),
    )
    .join('');
/**
 * The snow caps are placed by hand over the tiers that pine draws, so moving a tier there means
 * moving its cap here. The T command mirrors the previous control point, which makes the lower
 * edge rise on one side and sag on the other.
 */
export const snowyPine = () =>
  pine('#3C59C7', '#5C7BEB') +
  [
    [13, -30],
    [10, -48],
    [7, -64],
  ]
    .map(([w, y]) => path(`M${-w} ${y + 6}Q0 ${y - 14} ${w} ${y + 6}Q${w / 2} ${y} 0 ${y + 5}T${-w} ${y + 6}Z`, white))
    .join('');
export const bush = (leaf = '#12B886', light = '#4FDBA9') =>
  shadow(38) +
  path('M-20 1Q-22 -12 -10 -12Q-6 -22 4 -19Q12 -18 12 -11Q21 -10 20 1Z', leaf) +
  path('M-14 -4Q-12 -10 -6 -9Q-2 -16 5 -13Q-4 -10 -14 -4Z', light);
/**
 * Five petals turn in steps of 72 degrees about the point (0, -11). The centre is painted last to
 * cover the place where they meet.
 */
export const flower = (petal: string = redLight) =>
  line('M0 0V-8', '#0B9468', 2) +
  [0, 72, 144, 216, 288].map((turn) => at(0, -11, circle(0, -4, 3.2, petal), 1, turn)).join('') +
  circle(0, -11, 2.4, amberLight);
/**
 * Ten petals, 36 degrees apart, reach from 3.5 to 14.5 units from the middle of the head. The
 * brown disc of radius 6.5 comes last and hides their inner 3 units.
 */
export const sunflower = () =>
  line('M0 0V-34M0 -12Q-9 -18 -11 -12M0 -18Q9 -24 11 -17', '#2E9E42', 3) +
  Array.from({ length: 10 }, (_, i) => at(0, -42, ellipse(0, -9, 3.4, 5.5, amber), 1, i * 36)).join('') +
  circle(0, -42, 6.5, '#7A4A21');
export const tuft = (blade = '#06A56F') => line('M-6 0Q-6 -6 -9 -9M0 0V-11M6 0Q6 -6 9 -8', blade, 2.6);
/**
 * The T in the cap reflects the control point (-13, -24) about (0, -24) to (13, -24), which keeps
 * the dome symmetric. The windmill's cap and the treasure's lid use the same trick, so editing the
 * first control point reshapes both halves.
 */
export const mushroom = (cap: string = red) =>
  shadow(20) +
  rect(-5, -11, 10, 12, '#FFF1DD', 4) +
  path('M-13 -9Q-13 -24 0 -24T13 -9Q0 -6 -13 -9Z', cap) +
  circle(-5, -15, 2.6, white) +
  circle(5, -18, 2, white) +
  circle(6, -12, 1.6, white);
/**
 * The default stone is white at 40% opacity (66 is 102 of 255), so it takes on the colour of the
 * ground. A solid stone colour still gets the white highlight.
 */
export const rock = (stone = '#FFFFFF66') =>
  path('M-13 1Q-14 -9 -4 -11Q8 -13 12 -5L13 1Z', stone) + path('M-10 -3Q-9 -8 -3 -9Q-3 -5 -10 -3Z', '#FFFFFF66');
/**
 * The five leaves start at (8, -58), where the trunk ends, and they alternate between two greens
 * by index. Move the trunk's end and the leaves must move with it. The coconuts are painted last,
 * over the joint.
 */
export const palm = () =>
  shadow(30) +
  line('M0 0Q-2 -34 8 -58', wood, 7) +
  [
    'M8 -58Q-8 -76 -24 -58Q-8 -64 8 -58Z',
    'M8 -58Q24 -78 40 -56Q24 -64 8 -58Z',
    'M8 -58Q-14 -62 -18 -40Q-8 -54 8 -58Z',
    'M8 -58Q32 -60 34 -38Q24 -52 8 -58Z',
    'M8 -58Q2 -82 22 -82Q12 -74 8 -58Z',
  ]
    .map((leaf, i) => soft(leaf, i % 2 ? '#1FB573' : '#12A05F', 3))
    .join('') +
  circle(4, -54, 4, '#8A5A33') +
  circle(12, -53, 4, '#8A5A33');
/**
 * The arms are drawn before the trunk because their inner ends run to x = 0 and have to disappear
 * behind it. flowerHead is a const declared further down, which works because it is read only when
 * cactus is called, not while the module loads.
 */
export const cactus = () =>
  shadow(28) +
  line('M-14 -34V-26Q-14 -20 0 -20M14 -42V-36Q14 -30 0 -30', '#2FA86A', 9) +
  rect(-7, -56, 14, 57, '#37BD79', 7) +
  line('M-2 -48V-6', '#7FE0AE', 2) +
  flowerHead(0, -57);
const flowerHead = (x: number, y: number) =>
  circle(x - 4, y, 4, redLight) + circle(x + 4, y, 4, redLight) + circle(x, y - 3, 4, '#FFB7AD');
/**
 * The heads are matched to the stem tips by hand: each begins 4 units above its tip, such as -28
 * for the stem that ends at -24, and hangs 13 down over it.
 */
export const reeds = () =>
  line('M-8 0Q-8 -18 -10 -24M0 0V-34M9 0Q9 -20 12 -28', '#0E8F86', 2.6) +
  [
    [-10, -28],
    [0, -38],
    [12, -32],
  ]
    .map(([x, y]) => rect(x - 2.5, y, 5, 13, woodDark, 2.5))
    .join('');
export const lily = () =>
  ellipse(0, -3, 15, 6, '#1FB58A') +
  path('M0 -3L15 -7L12 -1Z', '#FFFFFF50') +
  circle(-3, -8, 4, '#FFB7D5') +
  circle(2, -8, 4, '#FFCFE3') +
  circle(-1, -11, 3.4, '#FFE1EE');
/**
 * One path with several separate strokes, so the whole coral shares one colour and thickness. The
 * side branches start on the trunk and the twigs on or near those branches.
 */
export const coral = (branch: string = redLight) =>
  line('M0 0V-30M0 -10Q-14 -12 -14 -26M0 -16Q13 -18 13 -34M-14 -18L-20 -24M13 -26L20 -30', branch, 6);
export const seaweed = () => line('M-6 0Q-14 -10 -6 -20T-8 -40M5 0Q13 -9 5 -18T7 -32', '#1CC6A6', 5);
export const cloudPuff = (fill = '#FFFFFFD9') =>
  path('M-28 0A10 10 0 0 1 -23 -18Q-18 -30 -5 -27Q6 -36 16 -23Q29 -24 28 -9A8 8 0 0 1 26 0Z', fill);
/**
 * The outlines run from x = -46 to 50, the full 96 that a landmark may be wide, so there is no
 * room to spread the slopes. With snow set to false the same mountain is returned without its
 * white cap.
 */
export const hill = (snow = true) =>
  soft('M-46 0L-10 -72Q-4 -82 4 -72L46 0Z', '#3C4BC4', 4) +
  shade('M0 -79Q3 -77 4 -72L46 0H10Q-6 -40 0 -79Z') +
  soft('M-24 0L14 -40Q18 -44 22 -40L50 0Z', '#8F9CFF', 3) +
  (snow ? path('M-19 -55L-10 -72Q-4 -82 4 -72L13 -56Q6 -50 2 -57Q-4 -46 -9 -55Q-14 -48 -19 -55Z', white) : '');
// Animals

export const sheep = () =>
  shadow(30) +
  line('M-8 -8V0M8 -8V0', dusk, 3.4) +
  [
    [-9, -14, 9],
    [1, -17, 10],
    [10, -13, 8],
    [0, -10, 10],
  ]
    .map(([x, y, r]) => circle(x, y, r, white))
    .join('') +
  ellipse(17, -17, 6.5, 7.5, dusk) +
  circle(19, -18, 1.2, white) +
  ellipse(12, -21, 4, 2.2, dusk);
export const cow = () =>
  shadow(38) +
  line('M-12 -8V0M-4 -8V0M10 -8V0M16 -8V0', '#5A4636', 4) +
  rect(-18, -28, 38, 22, white, 9) +
  path('M-10 -28Q-12 -16 -2 -18T4 -28ZM8 -6Q8 -16 18 -14V-10Q18 -6 12 -6Z', '#5A4636') +
  rect(16, -36, 15, 19, white, 6) +
  rect(17, -24, 15, 9, '#FFB7AD', 4.5) +
  circle(22, -30, 1.6, '#5A4636') +
  line('M17 -36L14 -40M30 -36L33 -40', '#E9C9A0', 3);
export const duck = () =>
  shadow(24) +
  path('M-16 -10Q-8 -4 0 -10Q2 -18 10 -17L9 -4Q6 1 -4 1Q-14 1 -16 -10Z', amberLight) +
  circle(8, -17, 7.5, amberLight) +
  soft('M14 -18L20 -16L14 -14Z', orange, 1.5) +
  circle(10, -19, 1.4, dusk);
export const owl = () =>
  rect(-13, -32, 26, 32, '#8C6A52', 13) +
  soft('M-11 -30L-13 -37L-4 -32ZM11 -30L13 -37L4 -32Z', '#8C6A52', 2) +
  ellipse(0, -10, 8, 9, '#D9B891') +
  circle(-5, -23, 6, white) +
  circle(5, -23, 6, white) +
  circle(-4, -23, 2.8, dusk) +
  circle(4, -23, 2.8, dusk) +
  soft('M-2 -18H2L0 -14Z', amber, 1.4);
/**
 * The tail comes first so that the body covers its root, and the head comes after the body and
 * legs for the same reason. The face details depend on being last.
 */
export const fox = () =>
  shadow(36) +
  path('M-14 -6Q-34 -4 -30 -24Q-22 -12 -10 -14Z', orange) +
  path('M-30 -24Q-32 -16 -28 -11Q-24 -14 -25 -18Z', white) +
  rect(-15, -20, 28, 17, orange, 8) +
  line('M-9 -4V0M8 -4V0', '#8A3F14', 4) +
  soft('M4 -18L6 -34L12 -28H18L24 -34L26 -20L15 -10Z', '#FF9A4D', 2) +
  path('M7 -20L15 -10L23 -20L15 -17Z', white) +
  circle(11, -22, 1.6, dusk) +
  circle(19, -22, 1.6, dusk) +
  circle(15, -11, 2, dusk);
export const fish = (body: string = amber) =>
  soft('M-16 -12L-26 -20V-4Z', body, 3) +
  ellipse(-4, -12, 14, 9, body) +
  line('M-6 -19Q-2 -12 -6 -5', '#FFFFFF99', 3) +
  circle(4, -14, 2, dusk);
/**
 * The whale is drawn off centre, from -54 at the tail to 42 at the nose. Moving it by 6 makes that
 * -48 to 48, centred on the base point and 96 wide.
 */
export const whale = () =>
  at(
    6,
    0,
    line('M6 -44Q2 -58 -6 -58M6 -44Q10 -58 18 -58', '#FFFFFFCC', 3.5) +
      path(
        'M-40 -24Q-44 -40 -54 -42Q-44 -48 -36 -40Q-30 -48 -22 -45Q-26 -36 -30 -26Q-22 -40 6 -42Q42 -42 42 -16Q42 0 8 0Q-34 0 -40 -24Z',
        '#0C62C4',
      ) +
      path('M41 -12Q40 0 8 0Q-12 0 -24 -6Q10 -4 41 -12Z', '#CDEBFF') +
      circle(26, -20, 2.6, white) +
      line('M30 -9Q34 -9 37 -12', '#5B93D6', 2.4) +
      soft('M2 -10Q-6 2 -14 0Q-10 -8 -4 -12Z', '#084C9C', 3),
  );
/**
 * The head and feet are painted before the shell, which covers the places where they join it.
 */
export const turtle = () =>
  shadow(34) +
  ellipse(20, -10, 7, 6, '#7FE0AE') +
  circle(22, -12, 1.4, dusk) +
  ellipse(-14, -3, 6, 4, '#7FE0AE') +
  ellipse(10, -3, 6, 4, '#7FE0AE') +
  path('M-18 -5Q-16 -24 0 -24T17 -5Z', '#179C74') +
  line('M-8 -6L-4 -16H5L9 -6', '#4FDBA9', 2.4);
export const jellyfish = () =>
  line('M-9 -14Q-12 -7 -8 0M-3 -14Q-5 -5 -2 3M4 -14Q7 -5 3 2M10 -14Q12 -6 9 0', '#FFD5F0', 2.6) +
  path('M-15 -14Q-15 -34 0 -34T15 -14Q8 -10 0 -14T-15 -14Z', '#FF9FD6') +
  path('M-10 -20Q-9 -29 -1 -30Q-8 -26 -10 -20Z', '#FFFFFF99');
export const penguin = () =>
  shadow(22) +
  ellipse(-5, -1, 5, 2.4, amber) +
  ellipse(5, -1, 5, 2.4, amber) +
  rect(-13, -36, 26, 35, dusk, 13) +
  rect(-9, -26, 18, 24, white, 9) +
  circle(-4, -26, 5, white) +
  circle(4, -26, 5, white) +
  circle(-4, -26, 1.7, dusk) +
  circle(4, -26, 1.7, dusk) +
  soft('M-2.5 -22H2.5L0 -18Z', amber, 1.4);
export const camel = () =>
  shadow(48) +
  line('M-16 -14V0M-8 -14V0M8 -14V0M15 -14V0', '#B97632', 4.6) +
  path(
    'M-24 -16Q-26 -30 -15 -30Q-12 -42 -5 -31Q0 -28 4 -31Q10 -42 16 -28Q22 -24 25 -40L27 -50H40V-42L33 -40Q33 -12 12 -11H-16Q-24 -11 -24 -16Z',
    '#E09A4A',
  ) +
  circle(34, -46, 1.5, dusk) +
  rect(-7, -34, 13, 10, red, 3) +
  line('M-24 -24L-28 -14', '#B97632', 3);
export const bee = () =>
  ellipse(-2, -16, 5, 7, '#FFFFFFC0') +
  ellipse(6, -16, 5, 7, '#FFFFFFC0') +
  ellipse(0, -8, 11, 7, amber) +
  line('M-3 -14V-2M3 -14V-2', dusk, 2.6) +
  circle(7.5, -9, 1.3, dusk);

// Houses and places

const window = (x: number, y: number, size = 8, fill = glass) => rect(x - size / 2, y - size / 2, size, size, fill, 2);

/**
 * The chimney goes in before the roof so that the roof hides its foot. At the chimney's right
 * side, x = 22, the roof edge lies at about -38.6 and the chimney ends at -38, so lifting it even
 * a little opens a gap. The window helper takes a centre, not a corner: (-15, -17) at size 9
 * starts at (-19.5, -21.5).
 */
export const cottage = (roof: string = orange, wall = '#FFF4E3') =>
  shadow(60) +
  rect(14, -56, 8, 18, wood, 2) +
  rect(-25, -32, 50, 33, wall, 3) +
  shade('M10 -32H25V1H10Z') +
  soft('M-32 -30L-4 -54Q0 -57 4 -54L32 -30Z', roof, 4) +
  rect(-5, -20, 12, 21, wood, 5) +
  circle(4, -9, 1.1, amberLight) +
  window(-15, -17, 9, '#8BDDF5') +
  window(17, -17, 9, '#8BDDF5');
/**
 * One sail is drawn pointing up from the hub, with its cloth on one side only, and then turned.
 * Taking 18 from each angle gives 27, 117, 207 and 297 degrees, which keeps the sails 90 apart but
 * off the exact diagonal. The hub is last, to cover their inner ends.
 */
export const windmill = () =>
  shadow(40) +
  soft('M-15 0L-10 -50H10L15 0Z', '#FFF4E3', 4) +
  shade('M3 -50H10L16 1H6Z') +
  path('M-14 -49Q-12 -68 0 -68T14 -49Z', red) +
  rect(-5, -17, 10, 18, wood, 5) +
  window(0, -34, 7, '#8BDDF5') +
  [45, 135, 225, 315]
    .map((turn) =>
      at(0, -56, rect(-1.5, -36, 3, 36, woodDark, 1.5) + rect(1, -35, 9, 24, '#FFFFFFE6', 2), 1, turn - 18),
    )
    .join('') +
  circle(0, -56, 4, amber);
export const barn = () =>
  shadow(66) +
  soft('M-30 0V-30L-20 -46L0 -56L20 -46L30 -30V0Z', '#E5533D', 3) +
  shade('M10 -51L20 -46L32 -30V1H12Z') +
  line('M-32 -30L-21 -47L0 -58L21 -47L32 -30', white, 4.5) +
  rect(-12, -26, 24, 27, '#FFF4E3', 2) +
  line('M-10 -24L10 -2M10 -24L-10 -2', '#E5533D', 3) +
  window(0, -40, 9);
export const haystack = () =>
  shadow(40) +
  path('M-20 1Q-20 -26 0 -26T20 1Z', amber) +
  line('M-12 -12Q-4 -6 4 -12T16 -10M-8 -19Q0 -14 8 -19', '#E08E12', 2.4);
/**
 * Both wheels touch the same level although they differ in size: -11 + 12 and -7 + 8 are both 1.
 * Keep that sum when changing a radius, or one wheel floats.
 */
export const tractor = () =>
  shadow(52) +
  rect(-6, -40, 24, 24, '#8BDDF5', 3) +
  line('M-7 -41H20', red, 5) +
  rect(-28, -22, 48, 13, red, 4) +
  rect(-22, -32, 4, 12, dusk, 2) +
  circle(10, -11, 12, dusk) +
  circle(10, -11, 5.5, amber) +
  circle(-19, -7, 8, dusk) +
  circle(-19, -7, 3.4, amber);
export const tent = (cloth: string = orange) =>
  shadow(56) +
  soft('M-28 0L0 -38L28 0Z', cloth, 4) +
  shade('M0 -40L30 1H4Z') +
  path('M-9 1L0 -24L9 1Z', '#7A3A12') +
  line('M0 -40V-47', woodDark, 3) +
  soft('M1 -47L10 -44L1 -41Z', amberLight, 1.4);
export const campfire = () =>
  shadow(28) +
  line('M-10 -1L10 -6M10 -1L-10 -6', woodDark, 5) +
  soft('M-8 -6Q-10 -18 0 -28Q10 -18 8 -6Z', orange, 2) +
  soft('M-4 -6Q-5 -13 0 -18Q5 -13 4 -6Z', amberLight, 2);
/**
 * The log lines run the full width of the wall, and the door and windows painted afterwards
 * interrupt them.
 */
export const cabin = () =>
  shadow(62) +
  rect(-27, -30, 54, 31, '#A9764A', 3) +
  line('M-26 -22H26M-26 -14H26M-26 -6H26', '#8A5C36', 2) +
  soft('M-34 -28L-2 -52Q2 -54 6 -51L34 -28Z', '#2A7C57', 4) +
  rect(-6, -21, 13, 22, '#6E4526', 3) +
  window(-17, -15, 10) +
  window(17, -15, 10);
/**
 * The red bands have to follow the taper of the tower. At y = -24 the wall is 10.1 wide on either
 * side of the middle and the band 10.2, just enough to cover the white edge. If the slope changes,
 * work the band corners out again. The light beam is translucent and reaches right to x = 40.
 */
export const lighthouse = () =>
  path('M-22 1Q-18 -10 0 -10T22 1Z', '#7E95A8') +
  soft('M-11 -6L-8 -66H8L11 -6Z', white, 2) +
  path('M-10.2 -24L-9.6 -38H9.6L10.2 -24ZM-8.9 -52L-8.2 -66H8.2L8.9 -52Z', red) +
  rect(-11, -70, 22, 5, dusk, 2) +
  rect(-7, -82, 14, 13, amberLight, 2) +
  path('M-10 -81Q0 -94 10 -81Z', red) +
  path('M8 -78L40 -88V-64Z', '#FFE9A84D');
/**
 * The mast runs down to -8 and the hull starts at -12, so the hull must be painted after it to
 * hide the foot. The mast stands in the gap between the two sails.
 */
export const sailboat = () =>
  soft('M0 -16V-58Q26 -40 26 -16Z', white, 2) +
  soft('M-5 -16V-48Q-22 -34 -22 -16Z', redLight, 2) +
  line('M-2 -8V-62', woodDark, 3) +
  path('M-29 -12H29Q24 3 12 3H-12Q-24 3 -29 -12Z', wood) +
  line('M-26 5Q-18 0 -10 5T6 5T22 5', '#FFFFFFB0', 2.4);
export const submarine = () =>
  rect(-8, -44, 22, 18, '#F09A1A', 5) +
  line('M8 -42V-50H15', '#F09A1A', 4) +
  rect(-32, -32, 64, 30, amber, 15) +
  path('M30 -24L40 -30V-4L30 -10Z', '#F09A1A') +
  [-16, 0, 16].map((x) => circle(x, -17, 6, white) + circle(x, -17, 4, '#56C8F5')).join('') +
  line('M-26 -24Q-20 -29 -10 -29', '#FFE9A8', 2.6);
export const treasure = () =>
  shadow(34) +
  rect(-17, -16, 34, 17, wood, 3) +
  path('M-17 -15Q-17 -28 0 -28T17 -15Z', '#D2A06F') +
  rect(-17, -17, 34, 4, amber, 1) +
  rect(-4, -18, 8, 9, amberLight, 2) +
  circle(-10, -29, 3, amber) +
  circle(8, -31, 3.4, amberLight);
/**
 * Reuses the palm at 0.8 of its size, with the palm's own shadow included, so any change to palm
 * shows here as well.
 */
export const island = () =>
  path('M-34 1Q-30 -12 0 -12T34 1Z', '#FFE3A0') + at(-4, -8, palm(), 0.8) + circle(18, -7, 4, red);
export const igloo = () =>
  shadow(52) +
  path('M-26 1Q-26 -34 0 -34T26 1Z', '#EAF3FF') +
  line('M-23 -12H23M-17 -23H17M-8 -33V-23M8 -33V-23M-14 -23V-12M14 -23V-12', '#B7CBF5', 2) +
  path('M-10 1V-8Q-10 -17 0 -17T10 -8V1Z', '#3B4BB8');
export const snowman = () =>
  shadow(28) +
  circle(0, -11, 13, white) +
  circle(0, -31, 9.5, white) +
  rect(-8, -47, 16, 9, dusk, 2) +
  line('M-11 -38H11', dusk, 3) +
  circle(-3, -32, 1.4, dusk) +
  circle(3, -32, 1.4, dusk) +
  soft('M0 -29L8 -27L0 -26Z', orange, 1) +
  line('M-9 -23Q0 -19 9 -23M5 -22V-13', red, 4);
export const observatory = () =>
  shadow(50) +
  rect(-22, -24, 44, 25, '#DDE4FF', 3) +
  path('M-24 -23Q-24 -48 0 -48T24 -23Z', white) +
  at(4, -36, rect(-5, -22, 10, 26, '#8075FF', 4), 1, 32) +
  rect(-5, -14, 10, 15, '#6474D8', 4) +
  window(-14, -11) +
  window(14, -11);
/**
 * The halo is larger than the disc but shares its centre, so it reaches 8 units below the base
 * point while the disc stops at -2.
 */
export const moon = () =>
  faded(0.2, circle(0, -24, 32, '#FFF3C4')) +
  circle(0, -24, 22, '#FFE9A8') +
  circle(-7, -30, 4.5, '#F5D67B') +
  circle(8, -18, 6, '#F5D67B') +
  circle(6, -34, 2.6, '#F5D67B');
/**
 * The pale stone lines end at x = 6 and 2, short of the dark face, whose edge at those heights is
 * at about 6.9 and 3.9.
 */
export const pyramid = () =>
  shadow(84) +
  soft('M-42 0L0 -58L42 0Z', '#F2B84B', 4) +
  path('M0 -60L44 1H10Z', '#D9962B') +
  line('M-26 -18H6M-14 -36H2', '#FFD98C', 3);
/**
 * Each tower is 14 wide with three battlements 3.2 wide, centred by taking off 1.6: the last one
 * on the right tower starts at 20 + 5 - 1.6 = 23.4. Both levels need join(''), since an array
 * added to a string would put commas into the markup.
 */
export const sandcastle = () =>
  shadow(48) +
  rect(-22, -22, 44, 23, '#F6C25B', 2) +
  [-20, 0, 20]
    .map(
      (x) =>
        rect(x - 7, -36, 14, 37, '#FFD27A', 2) +
        [-5, 0, 5].map((d) => rect(x + d - 1.6, -40, 3.2, 6, '#FFD27A')).join(''),
    )
    .join('') +
  path('M-5 1V-7Q-5 -12 0 -12T5 -7V1Z', '#B97632') +
  line('M0 -40V-56', woodDark, 2.4) +
  soft('M1 -56L12 -52L1 -48Z', red, 1.4);
/**
 * The first argument of clipped is only the outline of the canopy, so it carries no fill. The
 * white panel and the stripes may run past it; the panel has to cover it fully, here from -34 to
 * 42 around an outline from -32 to 38.
 */
export const parasol = (a: string = red) =>
  shadow(50) +
  line('M0 0L4 -50', white, 3.6) +
  clipped(
    '<path d="M-32 -34Q-24 -64 6 -62Q36 -58 38 -28Q2 -42 -32 -34Z"/>',
    rect(-34, -66, 76, 42, white) + soft('M6 -64L-20 -34L-4 -34ZM6 -64L10 -30L26 -30Z', a, 3),
  ) +
  ellipse(24, -3, 16, 3.4, blue);
/**
 * The three wedges meet at the centre (0, -9), and their arcs use the ball's own radius of 9, so
 * resizing the ball means changing the circle and the arcs together.
 */
export const ball = () =>
  shadow(16) +
  circle(0, -9, 9, white) +
  path('M0 -9L-8 -13A9 9 0 0 1 0 -18ZM0 -9L9 -8A9 9 0 0 1 3 -0.5ZM0 -9L-6 -2A9 9 0 0 1 -9 -9Z', red);
/**
 * The long hand points up and the short one right, so the clock shows three. The hands start at
 * the centre of the dial, (0, -81), and have to move with it.
 */
export const clockTower = () =>
  shadow(36) +
  rect(-13, -78, 26, 79, '#F5DDB4', 2) +
  shade('M5 -78H13V1H5Z') +
  rect(-16, -92, 32, 22, '#E7C48E', 3) +
  soft('M-13 -92L0 -114L13 -92Z', '#3E6B77', 3) +
  circle(0, -81, 8, white) +
  line('M0 -81V-86M0 -81H3.6', dusk, 1.8) +
  [-6, 0, 6].map((x) => rect(x - 1.2, -62, 2.4, 44, '#D7B27A', 1)).join('') +
  rect(-5, -13, 10, 14, woodDark, 4) +
  line('M0 -113V-119', amber, 2.6);
/**
 * The bars across the glass repeat the red of the box so that they read as its frame. Change both
 * places together.
 */
export const phoneBox = () =>
  shadow(24) +
  rect(-12, -50, 24, 51, '#E5382F', 4) +
  rect(-9, -46, 18, 5, '#FFF4E3', 1.4) +
  rect(-8, -38, 16, 34, '#BDEBFF', 1.4) +
  line('M0 -38V-4M-8 -30H8M-8 -21H8M-8 -12H8', '#E5382F', 1.8) +
  shade('M6 -50H8Q12 -50 12 -46V1H6Z');
/**
 * The upper windows come from two rows and two columns: row -46 with column -9 gives a pane
 * starting at (-13, -51). The ground floor is placed by hand because the door takes the left side.
 */
export const townhouse = (wall: string = redLight) =>
  shadow(38) +
  rect(-18, -58, 36, 59, wall, 2) +
  shade('M8 -58H18V1H8Z') +
  soft('M-20 -57L-10 -74H10L20 -57Z', '#4A5672', 3) +
  rect(8, -80, 6, 14, '#B5574A', 1) +
  [-46, -30].map((y) => [-9, 8].map((x) => rect(x - 4, y - 5, 8, 11, glass, 1.6)).join('')).join('') +
  rect(-12, -17, 10, 18, '#2F6FDE', 2) +
  rect(4, -16, 9, 10, glass, 1.6);
/**
 * The lower deck has three windows against four above, because the door stands at x = 18 in the
 * fourth place.
 */
export const doubleDecker = () =>
  shadow(68) +
  rect(-34, -46, 66, 42, '#E5382F', 6) +
  [-27, -12, 3, 18].map((x) => rect(x, -41, 11, 10, '#BDEBFF', 2)).join('') +
  [-27, -12, 3].map((x) => rect(x, -24, 11, 10, '#BDEBFF', 2)).join('') +
  rect(18, -25, 11, 20, '#FFD7D2', 2) +
  line('M-33 -28H31', '#FFC2BA', 2.4) +
  [-19, 13].map((x) => circle(x, -4, 6.5, dusk) + circle(x, -4, 2.6, '#C9D2E3')).join('');
/**
 * The tyres are darker than the usual dusk because the body itself is dusk and would swallow them.
 */
export const taxi = () =>
  shadow(46) +
  path('M-14 -14Q-10 -26 -2 -26H8Q14 -26 17 -14Z', dusk) +
  path('M-10 -14Q-7 -22 -2 -22H1V-14ZM4 -14V-22H8Q11 -22 13 -14Z', '#BDEBFF') +
  rect(-24, -16, 48, 12, dusk, 5) +
  rect(-4, -31, 10, 5, amber, 2) +
  circle(22, -11, 2, amberLight) +
  [-13, 13].map((x) => circle(x, -4, 5.4, '#111827') + circle(x, -4, 2.2, white)).join('');
export const lamp = () =>
  line('M0 0V-44', dusk, 3.4) +
  faded(0.35, circle(0, -50, 13, '#FFF3C4')) +
  soft('M-4 -46H4L6 -55H-6Z', amberLight, 2) +
  line('M-6 -58H6M-4 0H4', dusk, 3.4);
/**
 * The deck and cables are painted before the towers, which hide the cable ends at x = 22 and 14 on
 * either side. Shifting a tower means shifting those ends too.
 */
export const bridgeTower = () =>
  line('M-44 -18H44', '#6B8FA8', 6) +
  line('M-42 -20Q-34 -26 -22 -52M22 -52Q34 -26 42 -20M-14 -44Q0 -34 14 -44', '#56C8F5', 3) +
  [-20, 20]
    .map(
      (x) =>
        rect(x - 8, -60, 16, 61, '#D9E4EC', 2) +
        shade(`M${x + 3} -60H${x + 8}V1H${x + 3}Z`) +
        soft(`M${x - 8} -60L${x} -74L${x + 8} -60Z`, '#5B87A6', 2) +
        window(x, -46, 6, '#5B87A6'),
    )
    .join('') +
  line('M-44 2Q-34 -3 -24 2T-4 2T16 2T36 2', '#FFFFFFB0', 2.6);
/**
 * The number of floors is the height less 16, divided by 13 and rounded down: 96 gives 6, 62 gives
 * 3, and less than 29 gives no windows. Dim panes follow a fixed pattern and not chance, so
 * repeated calls agree: the middle pane on the top floor, the right one on the next, none on the
 * third. The mast adds 10 above the given height.
 */
export const skyscraper = (wall = '#5B7BF0', height = 96) =>
  shadow(36) +
  rect(-16, -height, 32, height + 1, wall, 4) +
  shade(`M5 ${-height}H12Q16 ${-height} 16 ${4 - height}V1H5Z`) +
  Array.from({ length: Math.floor((height - 16) / 13) }, (_, i) =>
    [-9, 0, 9]
      .map((x, j) => rect(x - 2.6, 9 - height + i * 13, 5.2, 7, (i * 3 + j) % 4 === 1 ? '#FFFFFF55' : glass, 1))
      .join(''),
  ).join('') +
  line(`M0 ${-height}V${-height - 10}`, '#8AA0F5', 2.4);
/**
 * The rim is written as raw markup because it needs an outline with no fill; a filled disc would
 * cover the legs painted before it.
 */
export const ferrisWheel = () =>
  shadow(54) +
  line('M-20 0L0 -50L20 0', '#E9EDF7', 5) +
  `<circle cx="0" cy="-50" r="38" fill="none" stroke="${white}" stroke-width="4"/>` +
  Array.from({ length: 8 }, (_, i) => {
    // Eight steps of 45 degrees, turned by a further 0.2 radians, about 11 degrees, so that no
    // spoke lies exactly level or upright.
    const a = (i * Math.PI) / 4 + 0.2;
    // A cabin's point on the rim, around the hub at (0, -50). For the first, 38 × cos 0.2 and -50
    // + 38 × sin 0.2 give about (37.2, -42.5). The cabin is moved there without being turned, so
    // it hangs upright, and cabins opposite each other share a colour because the colours repeat
    // every four.
    const [x, y] = [38 * Math.cos(a), -50 + 38 * Math.sin(a)];
    return (
      line(`M0 -50L${x.toFixed(1)} ${y.toFixed(1)}`, '#FFFFFF99', 2) +
      at(x, y, rect(-6, -2, 12, 11, [red, amber, blue, violet][i % 4], 4))
    );
  }).join('') +
  circle(0, -50, 5.5, amber);
export const circusTent = () =>
  shadow(68) +
  rect(-28, -26, 56, 27, '#FFF4E3', 3) +
  [-21, -3.5, 14].map((x) => rect(x, -26, 7, 27, red)).join('') +
  soft('M-34 -25Q-6 -36 0 -56Q6 -36 34 -25Z', red, 3) +
  path('M-12 -25Q-2 -38 0 -54Q2 -38 12 -25Z', '#FFF4E3') +
  path('M-7 1V-9Q-7 -17 0 -17T7 -9V1Z', '#7A2A22') +
  line('M0 -56V-66', woodDark, 2.6) +
  soft('M1 -66L12 -62L1 -58Z', amber, 1.4);
/**
 * The awning is five strips of 9.6, from -24 to 24, violet at both ends. The starting points, the
 * width and its half, 4.8, belong together: change one alone and the strips gap or overlap.
 */
export const stall = () =>
  shadow(46) +
  rect(-20, -16, 40, 17, '#FFF4E3', 3) +
  line('M-18 -16V-36M18 -16V-36', wood, 3) +
  [-24, -14.4, -4.8, 4.8, 14.4]
    .map((x, i) => path(`M${x} -46H${x + 9.6}V-34Q${x + 4.8} -28 ${x} -34Z`, i % 2 ? white : violet))
    .join('') +
  circle(-9, -19, 5, '#FF9FD6') +
  circle(1, -20, 5, amberLight) +
  circle(11, -19, 5, '#8BDDF5');
/**
 * The flame ends at y = 14 and the fins at 2, so this drawing reaches below the base point and
 * needs some room there.
 */
export const rocket = () =>
  soft('M-10 -14L-20 2V-18L-11 -34ZM10 -14L20 2V-18L11 -34Z', red, 3) +
  soft('M-6 -8Q-8 4 0 14Q8 4 6 -8Z', amber, 3) +
  path('M-13 -12Q-18 -58 0 -82Q18 -58 13 -12Q0 -6 -13 -12Z', white) +
  path('M0 -82Q18 -58 13 -12Q8 -9 4 -9Q10 -50 0 -82Z', '#06324A1A') +
  path('M-8.6 -66Q-5 -76 0 -82Q5 -76 8.6 -66Q0 -62 -8.6 -66Z', red) +
  circle(0, -46, 7.5, blueDark) +
  circle(0, -46, 4.8, '#BDEBFF');
/**
 * The ring is an open curve that starts and ends at the sides of the disc, x = -19 and 19, and
 * crosses only its lower part. The gap at the top makes it seem to pass behind. Without
 * fill="none" the curve would be filled in black.
 */
export const planet = (body = '#FFB35C', ring = '#FFE0A6') =>
  circle(0, -26, 19, body) +
  path('M-17 -33Q0 -26 17 -33M-19 -24Q0 -16 19 -24', '#FFFFFF40') +
  `<g transform="rotate(-18 0 -26)"><path d="M-19 -27C-40 -24 -36 -15 0 -17S40 -24 19 -27" fill="none" stroke="${ring}" stroke-width="5" stroke-linecap="round"/></g>`;
/**
 * The parts are laid out around their own centre, so the final -20 tilts the satellite in place.
 * The earlier -20 is its height above the base point.
 */
export const satellite = () =>
  at(
    0,
    -20,
    rect(-30, -6, 18, 12, blue, 2) +
      rect(12, -6, 18, 12, blue, 2) +
      rect(-9, -10, 18, 20, '#E9EDF7', 4) +
      line('M-12 0H12M0 -10V-18', '#C9D2E3', 3) +
      circle(0, -20, 3.4, amber),
    1,
    -20,
  );

// Journey and learning

export const balloon = (a: string = red, b: string = amberLight) =>
  line('M-11 -30L-6 -12M11 -30L6 -12', woodDark, 1.8) +
  rect(-8, -13, 16, 12, wood, 3) +
  clipped(
    '<path d="M-12 -30Q-28 -44 -28 -58A28 28 0 0 1 28 -58Q28 -44 12 -30Z"/>',
    rect(-30, -90, 60, 62, a) +
      path('M-8 -28Q-20 -58 -6 -88H6Q20 -58 8 -28Z', b) +
      ellipse(-16, -70, 5, 10, '#FFFFFF50'),
  );
/**
 * The string starts at the base point and ends at (2, -42), just inside the kite's lowest corner
 * at (2, -40).
 */
export const kite = () =>
  line('M0 0Q-18 -14 -4 -26T2 -42', '#FFFFFFB0', 1.8) +
  soft('M2 -74L18 -58L2 -40L-12 -58Z', violet, 3) +
  path('M2 -74L18 -58H-12Z', '#FFFFFF55') +
  soft('M-10 -22L-4 -26L-6 -18ZM0 -30L6 -34L4 -26Z', amber, 1.5);
/**
 * The board keeps its size whatever the word is, unlike the bubble made by speech. It suits words
 * of about three letters, such as 'ABC'; longer ones run over its edges.
 */
export const signpost = (word: string, board: string = amber) =>
  shadow(20) +
  rect(-2.5, -44, 5, 45, woodDark, 2) +
  soft('M-22 -44H16L25 -35L16 -26H-22Z', board, 4) +
  text(word, -1, -30, 13, white);
export const bench = () =>
  shadow(40) +
  line('M-15 -10V0M15 -10V0', dusk, 3) +
  rect(-20, -13, 40, 4.6, wood, 2) +
  rect(-20, -24, 40, 4.6, wood, 2) +
  rect(-20, -18.4, 40, 3, '#D2A06F', 1.5);
export const postbox = () =>
  shadow(20) +
  rect(-9, -36, 18, 37, '#E5382F', 7) +
  rect(-6, -27, 12, 3, dusk, 1.5) +
  rect(-6, -20, 12, 8, '#FFF4E3', 1.4);
/**
 * A row gives the middle of a block's bottom edge. C at y = -22 therefore rests on A and B, which
 * are 22 high and stand 2 apart. The as const keeps each column's own type; without it the numbers
 * and letters would merge into one union and the sums would not compile.
 */
export const blocks = () =>
  shadow(48) +
  (
    [
      [-12, 0, blue, 'A'],
      [12, 0, amber, 'B'],
      [0, -22, red, 'C'],
    ] as const
  )
    .map(
      ([x, y, fill, letter]) =>
        rect(x - 11, y - 22, 22, 22, fill, 4) +
        shade(
          `M${x + 6} ${y - 22}H${x + 7}Q${x + 11} ${y - 22} ${x + 11} ${y - 18}V${y - 4}Q${x + 11} ${y} ${x + 7} ${y}H${x + 6}Z`,
        ) +
        text(letter, x, y - 5.5, 15, white),
    )
    .join('');
/**
 * Each book starts where the one below ends, at -10 and -20, so a change in thickness has to be
 * carried up the pile and into the page lines.
 */
export const books = () =>
  shadow(46) +
  rect(-21, -10, 42, 11, blueDark, 3) +
  rect(-17, -20, 38, 10, red, 3) +
  rect(-21, -29, 34, 9, amber, 3) +
  line('M-14 -4.5H14M-10 -15H14M-14 -24.5H6', '#FFFFFF80', 1.8);
export const globe = () =>
  shadow(30) +
  line('M0 -2V-9M-9 0H9', wood, 4) +
  line('M-17 -34A20 20 0 0 0 12 -13', amber, 3.4) +
  circle(0, -29, 16, blue) +
  path('M-10 -38Q-2 -44 2 -36Q-2 -30 -8 -30Q-14 -32 -10 -38ZM2 -26Q10 -30 13 -24Q8 -14 2 -16Z', '#55C95F') +
  ellipse(-7, -36, 3, 5, '#FFFFFF55');
/**
 * The bubble is centred on x = 0 with its tail near there, so the caller only has to move it above
 * the speaker's head.
 */
const speech = (word: string, fill: string = white, ink: string = colour.text) => {
  // An estimate of the text width, as a string cannot be measured here: 'Hello!' gives 6 × 7.4 +
  // 20 = 64.4. The ellipsis in 'Shh…' counts as one character, but an emoji counts as two or more
  // and gets a wider bubble.
  const width = word.length * 7.4 + 20;
  return (
    rect(-width / 2, -34, width, 24, fill, 12) + soft('M-6 -13L-9 -3L4 -12Z', fill, 2) + text(word, 0, -17.5, 12.5, ink)
  );
};
/**
 * The caller's look is spread last, so it can replace the waving arms and happy eyes as well as
 * add a hat. The bubble's top is at -78 - 34 = -112. Being 4 right of centre, it stays within 48
 * on either side for words of up to nine letters.
 */
export const friend = (word: string, look: Parameters<typeof robot>[0] = {}) =>
  at(0, -46, robot({ arms: 'wave', eyes: 'happy', ...look }), 0.5) + at(4, -78, speech(word));
/**
 * The rod is behind the robot and the hull in front, so the boat hides the robot's lower part and
 * it seems to sit inside.
 */
export const fisher = () =>
  line('M20 -34L44 -58Q50 -40 48 -6', '#FFFFFFD0', 2) +
  at(0, -40, robot({ arms: 'point', hat: 'cap', accent: orange }), 0.44) +
  path('M-24 -8H26Q22 5 12 5H-10Q-20 5 -24 -8Z', wood) +
  line('M-26 7Q-18 2 -10 7T6 7T22 7', '#FFFFFFB0', 2.4);
/**
 * The translucent disc is the helmet; it is painted first and lies behind the head, leaving the
 * face at full strength.
 */
export const astronaut = () =>
  faded(0.35, circle(0, -28, 27, white)) + at(0, -24, robotHead({ eyes: 'happy', accent: violet }), 0.48);
/**
 * White at about 69% opacity by default, so the ground tints it; a solid colour such as '#FFE9A8'
 * gives a warmer star.
 */
export const sparkle = (fill = '#FFFFFFB0') => star(0, -7, 6, fill, 4, 0.38);
export const dots = (fill = '#FFFFFF66') =>
  circle(-5, -3, 2.4, fill) + circle(3, -6, 1.8, fill) + circle(8, -1, 1.4, fill);
