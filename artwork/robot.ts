// Marlo, the small robot that teaches, cheers and keeps the learner company in every picture.
import { colour } from './palette';
import { at, circle, ellipse, gradient, line, path, rect, soft } from './svg';

/**
 * Assembles the robot as a string of SVG shapes around the centre of its head, for callers to
 * place and scale. The full figure paints shadow, feet, arms and body, then hands the same look to
 * the head, which adds face, glasses and hat. Later shapes cover earlier ones, so the order of the
 * lists matters.
 */
type Eyes = 'open' | 'happy' | 'wink' | 'sad' | 'asleep';
type Arms = 'down' | 'wave' | 'up' | 'hold' | 'point';

/**
 * The head alone ignores the arms.
 */
interface RobotLook {
  eyes?: Eyes;
  arms?: Arms;
  /** Colour of the ears, the belly light and the scarf. */
  accent?: string;
  glasses?: boolean;
  hat?: 'none' | 'cap' | 'graduate' | 'beret' | 'headphones';
}

const screen = '#17443C';
const light = '#5CFFCF';

/** The head, about 84 wide and 80 high with the antenna, centred on the origin. */
export function robotHead({ eyes = 'open', accent = colour.green, glasses = false, hat = 'none' }: RobotLook = {}) {
  // Cap, graduate's hat and beret replace the antenna; the headphones keep it, since their band
  // merely crosses its stem.
  const antenna =
    hat === 'none' || hat === 'headphones'
      ? line('M0 -34V-44', '#C9DDD6', 4) + circle(0, -47, 6, colour.amber) + circle(-2, -49, 2, '#FFE3A0')
      : '';
  // The ears come before the shell, which hides their inner half.
  return [
    antenna,
    rect(-44, -10, 12, 24, accent, 6),
    rect(32, -10, 12, 24, accent, 6),
    rect(-38, -34, 76, 66, gradient('FFFFFF', 'D5ECE4', 60), 28),
    rect(-29, -21, 58, 42, screen, 18),
    path('M-21 -14Q-14 -20 -4 -19L-16 -3Q-26 -4 -21 -14Z', '#FFFFFF1C'),
    face(eyes),
    glasses ? spectacles() : '',
    hats[hat](accent),
  ].join('');
}

/** The whole robot, about 96 wide and 142 high, the head's centre on the origin. */
export function robot(look: RobotLook = {}) {
  // The accent's default repeats the head's, because the look is passed on unchanged; keep both
  // equal or the ears and scarf will differ.
  const { arms = 'down', accent = colour.green } = look;
  const sleeve = '#B9DDD0';
  const poses: Record<Arms, [string, string]> = {
    down: ['M-24 46Q-38 52 -37 66', 'M24 46Q38 52 37 66'],
    wave: ['M-24 46Q-38 52 -37 66', 'M24 48Q42 44 46 26'],
    up: ['M-24 48Q-42 42 -46 24', 'M24 48Q42 42 46 24'],
    hold: ['M-24 48Q-32 62 -16 64', 'M24 48Q32 62 16 64'],
    point: ['M-24 46Q-38 52 -37 66', 'M24 50Q40 50 54 42'],
  };
  // The hand sits where the arm ends, read from the path's last two numbers: M24 48Q42 44 46 26
  // gives (46, 26). A pose must therefore end in x and y parted by a space.
  const hand = (d: string) => {
    const [x, y] = d.split(/[ MQ]/).slice(-2).map(Number);
    return circle(x, y, 6, accent);
  };
  return [
    ellipse(0, 93, 30, 5, '#00332918'),
    rect(-17, 78, 13, 14, accent, 6),
    rect(4, 78, 13, 14, accent, 6),
    ...poses[arms].map((d) => line(d, sleeve, 9) + hand(d)),
    rect(-27, 34, 54, 50, gradient('FFFFFF', 'CDE7DE', 60), 22),
    circle(0, 62, 9, gradient('B8FFE9', '0CCC8C', 60)),
    soft('M-21 35Q0 44 21 35L18 43Q0 50 -18 43Z', accent, 3),
    robotHead(look),
  ].join('');
}

function face(eyes: Eyes) {
  // The drawing is shifted, not mirrored, so it should be symmetrical.
  const both = (draw: (x: number) => string) => draw(-13) + draw(13);
  const looks: Record<Eyes, string> = {
    open:
      both((x) => ellipse(x, -3, 5, 6.5, light) + circle(x - 1.5, -5.5, 1.8, '#FFFFFF')) +
      line('M-5 9Q0 13 5 9', light, 3),
    happy: both((x) => line(`M${x - 6} 0Q${x} -9 ${x + 6} 0`, light, 4)) + path('M-7 6H7Q6 15 0 15T-7 6Z', light),
    wink: ellipse(-13, -3, 5, 6.5, light) + line('M7 -3Q13 -8 19 -3', light, 4) + line('M-5 8Q1 13 6 8', light, 3),
    sad: both((x) => ellipse(x, -2, 4.5, 5.5, light)) + line('M-5 12Q0 8 5 12', light, 3),
    asleep: both((x) => line(`M${x - 5} -2Q${x} 3 ${x + 5} -2`, light, 3.5)) + line('M-3 10H3', light, 3),
  };
  // The factor 1.65 puts the cheeks at about 21 from the middle, inside the screen's 29.
  const cheeks = eyes === 'sad' ? '' : both((x) => ellipse(x * 1.65, 6, 4, 2.6, '#FF9C8F99'));
  return looks[eyes] + cheeks;
}

/**
 * The rings share the eyes' centres, 13 to either side.
 */
const spectacles = () =>
  [-13, 13]
    .map((x) => `<circle cx="${x}" cy="-3" r="11" fill="#FFFFFF1A" stroke="${colour.amber}" stroke-width="3"/>`)
    .join('') + line('M-2 -4Q0 -6 2 -4', colour.amber, 3);

const hats: Record<NonNullable<RobotLook['hat']>, (accent: string) => string> = {
  none: () => '',
  cap: (accent) =>
    path('M-31 -23Q-30 -45 0 -45T31 -23Q0 -31 -31 -23Z', accent) +
    soft('M6 -29Q30 -31 46 -22Q30 -21 8 -25Z', accent, 4),
  graduate: () =>
    soft('M-22 -32V-44H22V-32Q0 -26 -22 -32Z', '#2B3A55', 4) +
    soft('M0 -58L42 -45L0 -32L-42 -45Z', '#3B4E70', 4) +
    line('M0 -45L32 -38V-24', colour.amber, 3) +
    circle(32, -21, 4, colour.amber),
  beret: (accent) =>
    soft('M-30 -26Q-38 -48 -6 -48Q34 -48 32 -27Q0 -36 -30 -26Z', accent, 5) + line('M-2 -49V-54', accent, 4),
  // The cups are larger than the ears' visible parts and cover them.
  headphones: (accent) =>
    line('M-40 -4Q-40 -40 0 -40T40 -4', colour.text, 6) +
    at(0, 0, rect(-47, -12, 14, 28, accent, 7) + rect(33, -12, 14, 28, accent, 7)),
};
