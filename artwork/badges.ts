// Award artwork: milestone badges, user levels, medals and ranks.
import { lands } from './map/lands';
import { colour } from './palette';
import {
  at,
  circle,
  clipped,
  faded,
  gradient,
  line,
  type Picture,
  type Pictures,
  path,
  picture,
  rect,
  resized,
  soft,
  star,
  text,
} from './svg';

const { white } = colour;

/** Mixes a colour with white (amount above 0) or black (below 0). */
export function tone(hex: string, amount: number) {
  // Each channel moves the given share of the way to 255 or 0, so `amount` must lie between -1 and
  // 1. For '#808080', 0.5 gives '#c0c0c0' and -0.5 gives '#404040'; 0 leaves the colour as it is.
  const goal = amount > 0 ? 255 : 0;
  const parts = [1, 3, 5].map((i) => Number.parseInt(hex.slice(i, i + 2), 16));
  // Channels below 16 have a single hex digit; without the padding the colour would come out too
  // short.
  return `#${parts
    .map((part) =>
      Math.round(part + (goal - part) * Math.abs(amount))
        .toString(16)
        .padStart(2, '0'),
    )
    .join('')}`;
}

const stages = ['初级', '中级', '高级'];
/**
 * userLevel picks a code by its position, so the order of the keys in `lands` decides which level
 * a number stands for.
 */
const codes = Object.keys(lands);
const level = (code: string) => code.slice(0, 2);
/**
 * 'A12' splits into level 'A1' and stage 2. Stages count from 1, so lookups in `stages` subtract
 * 1.
 */
const stage = (code: string) => Number(code[2]);

/** A shield with the level and a star for each stage of it. */
export function milestoneBadge(name: string, ground = lands[`${name}1`].ground, stars = 3) {
  // The same outline is used twice: filled as the shield, and as a clip that keeps the pale left
  // half inside it.
  const shield = 'M16 2.5Q21 6 28 6V16Q28 25 16 30Q4 25 4 16V6Q11 6 16 2.5Z';
  // The row of stars is centred on x = 16 for any number of them: three stand at 10, 16 and 22,
  // two at 13 and 19.
  return picture(
    32,
    32,
    soft(shield, gradient(tone(ground, 0.18), tone(ground, -0.12), 60), 2),
    clipped(`<path d="${shield}"/>`, path('M0 0H16V32H0Z', '#FFFFFF2E')),
    text(name, 16, 18, 10.5, white, { weight: 900 }),
    ...Array.from({ length: stars }, (_, i) => star(16 + (i - (stars - 1) / 2) * 6, 23, 2, '#FFE9A8')),
  );
}

const levelFace = (code: string, ground: string) =>
  picture(
    44,
    44,
    circle(22, 22, 22, white),
    circle(22, 22, 20, gradient(tone(ground, 0.15), tone(ground, -0.12), 60)),
    clipped(circle(22, 22, 20, white), faded(0.16, circle(14, 12, 14, white))),
    text(level(code), 22, 23, 15, white, { weight: 900 }),
    text(stages[stage(code) - 1], 22, 34, 9.5, white, { weight: 700 }),
  );

const milestones: Pictures = {
  'images/learn/A0E.png': picture(
    32,
    32,
    circle(16, 16, 14, gradient('5CF2C4', '00B883', 60)),
    soft('M12 10.5Q12 8 14.5 9.3L22 14Q24 16 22 18L14.5 22.7Q12 24 12 21.5Z', white, 1),
  ),
};
// Each code gets three pictures: the shield in the land's colour (E), the same shield in grey (D)
// and the round face (L). The loop has to run before `badges` copies `milestones`, or these
// entries would be left out.
for (const code of codes) {
  milestones[`images/learn/${code}E.png`] = milestoneBadge(level(code), lands[code].ground, stage(code));
  milestones[`images/learn/${code}D.png`] = milestoneBadge(level(code), '#B4B9C2', stage(code));
  milestones[`images/learn/${code}L.png`] = levelFace(code, lands[code].ground);
}

/** The pill beside a learner's name: level and stage; the upper levels have no stages. */
function userLevel(number: number): Picture {
  const code = codes[number - 1];
  // Numbers 1 to 9 take their level from `codes`; 10 to 12 use the short fixed lists below,
  // indexed by number - 10.
  const single = number > 9;
  // The first nine numbers are treated as three levels of three stages. Number 5 gives index 1 and
  // so a width of 53; its label comes from (5 - 1) % 3 = 1, the second stage.
  const width = single ? 38 : [50, 53, 51][Math.floor((number - 1) / 3)];
  const ground = single ? ['#AE8AF9', '#F2688A', '#E8A23A'][number - 10] : lands[code].ground;
  const name = single ? ['B2', 'C1', 'C2'][number - 10] : level(code);
  return picture(
    width,
    20,
    rect(0, 1, width, 18, gradient(tone(ground, -0.04), tone(ground, -0.2), 20), 9),
    circle(9.5, 10, 7, '#FFFFFF40'),
    star(9.5, 10.4, 4.2, white),
    text(name, 18.5, 13.8, 10.5, white, { anchor: 'start', weight: 800 }),
    single ? '' : text(stages[(number - 1) % 3][0], width - 6, 13.8, 10, white, { anchor: 'end', weight: 700 }),
  );
}

/**
 * `light` to `middle` shades the outer disc and `middle` to `dark` the inner one; `dark` alone
 * forms the edge around them. The right-hand tail uses a darkened `ribbon`.
 */
interface Metal {
  light: string;
  middle: string;
  dark: string;
  ribbon: string;
}

const metals = {
  gold: { light: '#FFF0B8', middle: '#FFC93C', dark: '#EE9A12', ribbon: '#FF6262' },
  silver: { light: '#FFFFFF', middle: '#C9D6E6', dark: '#8FA5BF', ribbon: '#2CBCFF' },
  bronze: { light: '#FFE0C7', middle: '#F0A070', dark: '#C96F3D', ribbon: '#0CCC8C' },
} satisfies Record<string, Metal>;

/** A medal on its ribbon, 24 by 24, for the first three places. */
export function rankMedal(place: 1 | 2 | 3) {
  // Places count from 1, so place 1 picks gold. The result is bare SVG text rather than a Picture,
  // which is why callers wrap it in a 24 by 24 `picture`.
  const metal = [metals.gold, metals.silver, metals.bronze][place - 1];
  return (
    soft('M5.5 2.5H10.5L14 9.5L9.5 12Z', metal.ribbon, 1.4) +
    soft('M18.5 2.5H13.5L10 9.5L14.5 12Z', tone(metal.ribbon, -0.16), 1.4) +
    circle(12, 14.6, 8.4, metal.dark) +
    circle(12, 14.2, 8.2, gradient(metal.light, metal.middle, 60)) +
    circle(12, 14.2, 6.1, gradient(metal.middle, metal.dark, 60)) +
    text(String(place), 12, 18, 10.5, white, { weight: 900 })
  );
}

const places: Pictures = Object.fromEntries(
  ([1, 2, 3] as const).flatMap((place) => [
    [`images/learn/rank_${place}.png`, picture(24, 24, rankMedal(place))],
    [`images/partner/partner_${['1st', '2ed', '3th'][place - 1]}.png`, picture(24, 24, rankMedal(place))],
  ]),
);

/** The plan's medals, 140 by 140. The screen writes level and stage onto the middle. */
function planMedal(rim: string, face: string, ribbon: string) {
  // Twenty circles in steps of 18 degrees close the ring around (70, 64). The 53-unit disc painted
  // later covers their inner halves, which leaves a scalloped edge.
  const teeth = Array.from({ length: 20 }, (_, i) => at(70, 64, circle(0, -53, 8, rim), 1, i * 18)).join('');
  // `side` is -1 for the left tail and 1 for the right. They hang at x = 44 and x = 96, tilted 14
  // degrees in opposite directions so that they spread outwards.
  const tails = [-1, 1].map((side) =>
    at(
      70 + side * 26,
      106,
      soft('M-13 -8H13V26L0 18L-13 26Z', side < 0 ? ribbon : tone(ribbon, -0.15), 3),
      1,
      side * -14,
    ),
  );
  // Painted from back to front, so the tails vanish behind the disc. The two face gradients run
  // opposite ways, dark to light and then light to dark, which gives the middle a raised rim.
  return picture(
    140,
    140,
    ...tails,
    teeth,
    circle(70, 64, 53, gradient(tone(rim, 0.35), tone(rim, -0.12), 60)),
    circle(70, 64, 46, gradient(tone(face, -0.18), tone(face, 0.08), 60)),
    circle(70, 65, 43, gradient(tone(face, 0.12), tone(face, -0.1), 60)),
    clipped('<circle cx="70" cy="65" r="43"/>', path('M20 70L70 10H96L30 110Z', '#FFFFFF26')),
    ...[-1, 0, 1].map((i) => star(70 + i * 15, 29 - (i ? 0 : 3), i ? 3.4 : 4.8, '#FFFFFFCC')),
  );
}

const medals: Pictures = {
  'images/guide/badge_1.png': planMedal('#B9C7D6', '#8496AB', colour.green),
  'images/guide/badge_2.png': planMedal('#FFC545', '#DE9A1E', colour.red),
  'images/guide/badge_3.png': planMedal('#FF9C6B', '#DB5F36', colour.violet),
  'images/guide/badge_4.png': planMedal('#D5D8DE', '#A9AEB8', '#C3C6CB'),
  'images/guide/badge_background.png': picture(
    240,
    240,
    '<defs><radialGradient id="halo"><stop stop-color="#FFE9A8" stop-opacity=".55"/><stop offset="1" stop-color="#FFE9A8" stop-opacity="0"/></radialGradient></defs>',
    circle(120, 120, 120, 'url(#halo)'),
    ...Array.from({ length: 12 }, (_, i) => at(120, 120, path('M-7 -60L0 -116L7 -60Z', '#FFF3C426'), 1, i * 30)),
  ),
  'images/guide/badge_blur_shadow.png': picture(
    90,
    47,
    '<defs><radialGradient id="shade"><stop stop-color="#00A874" stop-opacity=".4"/><stop offset="1" stop-color="#00A874" stop-opacity="0"/></radialGradient></defs><ellipse cx="45" cy="30" rx="45" ry="17" fill="url(#shade)"/>',
  ),
};

/** The seal of a passed level test. */
const seal = (name: string, ground: string) =>
  picture(
    96,
    96,
    ...Array.from({ length: 16 }, (_, i) => at(48, 48, rect(-9, -46, 18, 18, ground, 5), 1, i * 22.5)),
    circle(48, 48, 38, gradient(tone(ground, 0.2), tone(ground, -0.12), 60)),
    `<circle cx="48" cy="48" r="32" fill="none" stroke="#FFFFFFB0" stroke-width="1.6" stroke-dasharray="4 4"/>`,
    text(name, 48, 55, 27, white, { weight: 900 }),
    text('PASSED', 48, 68, 8.5, white, { spacing: 1 }),
    ...[-1, 0, 1].map((i) => star(48 + i * 11, 28, i ? 3 : 4, '#FFE9A8')),
  );

/**
 * `side` mirrors the curve: 1 draws the right branch and -1 the left, both around (22, 10), close
 * to the middle of the 45 by 20 tag.
 */
const laurel = (side: number) => at(22, 10, line(`M${side * 8} 6Q${side * 15} 0 ${side * 12} -7`, '#FFE9A8', 1.4));

/**
 * User levels are numbered from 1, as userLevel expects. Twelve is also its limit, because its
 * lists for the upper levels have three entries.
 */
export const badges: Pictures = {
  ...milestones,
  ...Object.fromEntries(
    Array.from({ length: 12 }, (_, i) => [`images/user/user_level_${i + 1}.png`, userLevel(i + 1)]),
  ),
  ...places,
  ...medals,
  'images/upgrade/pass_A1.png': seal('A1', '#7B5CFF'),
  'images/upgrade/pass_A2.png': seal('A2', '#FF8300'),
  'images/upgrade/pass_B1.png': seal('B1', '#00C47A'),
  'images/user/user_vip_tag.png': picture(
    45,
    20,
    rect(0, 1, 45, 18, gradient('4A3B22', '1F1A12', 20), 9),
    laurel(-1),
    laurel(1),
    text('VIP', 22.5, 14, 11, '#FFD98C', { weight: 900, spacing: 0.5 }),
  ),
  'images/progress_vip.png': picture(
    31,
    21,
    soft('M4 18L2 7L9 11L15.5 3L22 11L29 7L27 18Z', gradient('FFE08A', 'F0A020', 60), 2),
    text('VIP', 15.5, 17, 8, '#7A4A00', { weight: 900 }),
  ),
  'images/progress_finish.png': resized(picture(24, 24, rankMedal(1)), 20.54, 20.54),
};
