// Pictures of the pop-ups: companions, check-in, camp, coupons, ratings.
import { cloud } from './general';
import * as glyph from './icons';
import { icon } from './icons';
import { colour } from './palette';
import { robot } from './robot';
import {
  at,
  circle,
  ellipse,
  faded,
  gradient,
  line,
  type Pictures,
  path,
  picture,
  rect,
  soft,
  star,
  text,
} from './svg';

/**
 * Builds at load time a table from image path to picture for cards, icons and dialog parts. Wide
 * cards share one ground, onto which a title, a group of robots or stars are laid, and tall ones
 * share a ground of rays. Whatever is passed later is painted on top. The helpers are constants,
 * so they must stand above the table that calls them.
 */
const { white, green, amber, amberLight, red, violet, orange, greyLight } = colour;

/** The head of a pop-up card, 295 by 148, with its things on a lively ground. */
const head = (from: string, to: string, ...things: string[]) =>
  picture(
    295,
    148,
    rect(0, 0, 295, 148, gradient(from, to, 50)),
    faded(0.2, circle(262, 18, 64, white), circle(24, 140, 50, white)),
    ...things,
  );

/**
 * The title starts at 20, and y is its baseline. Six Chinese characters at size 23 take about 138
 * and end near 158, just before the robots, which begin near 173; a longer title would run into
 * them.
 */
const titled = (title: string, y: number) => text(title, 20, y, 23, white, { anchor: 'start', weight: 700 });

/** A tall card for good news; light rays rise behind its upper edge. */
const goodNews = (from: string, to: string) =>
  picture(
    295,
    334,
    rect(0, 0, 295, 334, gradient(from, to)),
    ...Array.from({ length: 9 }, (_, i) => at(147, -20, path('M-14 0L-44 420H44L14 0Z', '#FFFFFF17'), 1, (i - 4) * 26)),
    ...[
      [30, 66],
      [262, 58],
      [52, 300],
      [246, 292],
      [20, 216],
      [276, 204],
    ].map(([x, y], i) =>
      i % 2 ? star(x, y, 7, amberLight) : circle(x, y, 5, ['#FF9C8F', '#8BDDF5', '#FFFFFF'][i % 3]),
    ),
  );

/**
 * The origin is the middle robot's head, and the group reaches about 98 to either side before
 * scaling. At 228 with a scale of 0.56 that is roughly 173 to 283, inside the card's 295. The
 * middle robot comes last so that it stands in front.
 */
const companions = (x: number, y: number, scale: number) =>
  at(
    x,
    y,
    at(-60, 8, robot({ eyes: 'happy', accent: orange, hat: 'cap' }), 0.8) +
      at(60, 8, robot({ eyes: 'wink', accent: violet, hat: 'beret' }), 0.8) +
      at(0, 0, robot({ arms: 'up', eyes: 'happy' })),
    scale,
  );

/**
 * In the rating card the middle star is raised to 16 because the robot's antenna reaches up to
 * about 29; at 30 the star would cover it. The coupon's notches span 73 to 87, and its stretched
 * part begins right at 87, so moving a notch means moving that limit too. Its dashed line appends
 * 80 to the grey for half opacity, which works only while that colour has six hex digits.
 */
export const popups: Pictures = {
  'images/partner/notice_companion.png': head(
    '00D68F',
    '00B578',
    titled('学习同伴来啦', 58),
    companions(228, 74, 0.56),
  ),
  'images/partner/notice_stimulation.png': head(
    '2CBCFF',
    '1393FF',
    titled('同伴正在前进', 46),
    companions(228, 74, 0.56),
  ),
  'images/partner/partner_alert_come.png': goodNews('FFD66B', 'FFAE25'),
  'images/partner/partner_alert_share.png': goodNews('FFD66B', 'FFAE25'),
  'images/partner/partner_alert_rise.png': icon(glyph.arrowRight, green),
  'images/partner/partner_alert_timing.png': icon(glyph.clock, green, 12, 2.8),
  'images/partner/excess_up.png': picture(
    72,
    72,
    ellipse(36, 60, 20, 3.4, '#B9700026'),
    soft('M36 12L56 33H45V55H27V33H16Z', gradient('5CF2C4', '0CCC8C'), 5),
    line('M28 32L36 23L44 32', white, 4),
  ),
  'images/partner/excess_done.png': picture(
    72,
    72,
    ellipse(36, 62, 20, 3.4, '#B9700026'),
    rect(14, 16, 44, 42, white, 9),
    path('M14 30V25Q14 16 23 16H49Q58 16 58 25V30Z', red),
    line('M25 11V20M47 11V20', '#D94A4A', 5),
    line('M26 43L34 50L47 37', green, 5.5),
  ),
  'images/others/team_clockin_logo.png': head(
    '8075FF',
    '5567FF',
    companions(148, 70, 0.66),
    star(44, 42, 8, amber),
    star(254, 52, 6, amberLight),
    at(28, 86, glyph.calendar(white, 1.8), 1.5),
  ),
  'images/others/appstore_favourable_logo.png': head(
    'FFC65C',
    'FF9A3C',
    at(148, 68, robot({ arms: 'up', eyes: 'happy', accent: red }), 0.74),
    ...[-2, -1, 0, 1, 2].map((i) => star(148 + i * 46, i === 0 ? 16 : 30 + Math.abs(i) * 10, 10, white)),
  ),
  'images/dialog/dialog_camp_background.png': picture(
    343,
    180,
    faded(0.16, circle(300, 20, 80, white), circle(20, 130, 60, white)),
    cloud(40, 60, 0.6, '#FFFFFF59'),
    cloud(306, 90, 0.6, '#FFFFFF59'),
    star(288, 36, 6, amberLight),
    star(56, 24, 5, amberLight),
  ),
  'images/dialog/dialog_camp_title.png': picture(
    233,
    43,
    text('训练营学习目标', 116.5, 32.5, 30, white, { weight: 700, spacing: 1, outline: ['#00A05E', 4] }),
  ),
  // Strokes that frame the hint texts of the coach marks.
  'images/dialog/loop_up_word_intro_bubble1.png': picture(26, 34, line('M22 8L15 3M18 17L5 14M19 26L10 31', white, 3)),
  'images/dialog/loop_up_word_intro_bubble2.png': picture(19, 16, line('M3 5L8 2M4 11L16 12', white, 3)),
  // Stretched between (30, 87) and (230, 92): the head's rounded corners and the notches keep their shape.
  'images/coupon/coupon_background.png': picture(
    260,
    179,
    `<filter id="soft" x="-10%" y="-10%" width="120%" height="125%"><feDropShadow dx="0" dy="2" stdDeviation="2.6" flood-color="#1F2229" flood-opacity=".09"/></filter>`,
    '<path filter="url(#soft)" d="M18 8H242Q252 8 252 18V73A7 7 0 0 0 252 87V161Q252 171 242 171H18Q8 171 8 161V87A7 7 0 0 0 8 73V18Q8 8 18 8Z" fill="#FFFFFF"/>',
    `<path d="M22 80H238" stroke="${greyLight}80" stroke-dasharray="4 4"/>`,
  ),
  'images/pay_record/experience_time.png': picture(
    54,
    20,
    rect(0, 1, 54, 18, gradient('FFD9A0', 'F6B95C', 20), 9),
    text('赠送时长', 27, 14, 10.5, '#7A4A00', { weight: 700 }),
  ),
};
