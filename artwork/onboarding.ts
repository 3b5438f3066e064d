// Pictures of login, onboarding, the learning plan and the level test.
import { tone } from './badges';
import { welcome } from './classroom';
import { bubble, cloud } from './general';
import * as glyph from './icons';
import { discIcon, icon, quotationMark, stamp, tick } from './icons';
import { robotAvatar } from './lesson';
import { colour } from './palette';
import { robot, robotHead } from './robot';
import {
  at,
  circle,
  clipped,
  ellipse,
  faded,
  gradient,
  line,
  type Picture,
  type Pictures,
  path,
  picture,
  rect,
  soft,
  star,
  text,
} from './svg';

/**
 * Builds at load time one table that maps an image path to the picture drawn for it. Four smaller
 * tables are filled first, through helpers that fix the size and layout of a family of pictures,
 * and the exported table then copies their entries and adds its own. Shapes are painted in the
 * order they are listed, so a later one covers an earlier one. The gradient helper is given bare
 * hex digits, with two more for opacity where needed, while plain fills carry a leading hash.
 */
const { white, ink, text: dark, greyMiddle, greyLight, green, greenPale, amber, red, blue, violet, orange } = colour;

/**
 * In the login background the sky rectangle stops at 400, although the picture is 812 high. That
 * leaves no gap, because the first hill's edge stays above 336 and its shape is filled down to
 * 812. Keep the hills above 400 if they are redrawn, and keep the robot last so that it stands in
 * front of them. The empty selection ring just fits its 16 by 16 picture: a radius of 7.3 plus
 * half the stroke, 0.6, reaches 7.9 of the 8 available.
 */
const login: Pictures = {
  // The page's white close icon needs a deep sky. Its greeting takes the left, its dark band the lower half.
  'images/login/login_back.png': picture(
    375,
    812,
    rect(0, 0, 375, 400, gradient('27B5DE', 'C4F7EA')),
    ...[168, 128, 88].map((radius) => circle(268, 200, radius, '#FFFFFF24')),
    cloud(70, 150, 1.2, '#FFFFFFD9'),
    cloud(160, 92, 0.7, '#FFFFFF99'),
    star(140, 214, 8, colour.amberLight),
    star(346, 122, 6, white),
    path('M0 296Q80 248 190 292T375 276V812H0Z', gradient('8BEBC4', '3ED9A0')),
    path('M0 350Q140 284 260 298T375 316V812H0Z', gradient('3ED9A0', '00875C')),
    at(280, 170, robot({ arms: 'wave', eyes: 'happy', glasses: true }), 1.5),
  ),
  'images/login/login_tip_avatar.png': robotAvatar(40),
  'images/login/login_close.png': icon(glyph.cross, dark),
  'images/login/login_apple.png': icon(glyph.apple, ink),
  'images/login/login_wechat.png': icon(glyph.messenger, '#12C26B'),
  'images/login/login_apple_B_test.png': discIcon(glyph.apple, ink, 48, { icon: 0.54 }),
  'images/login/login_wechat_B_test.png': discIcon(glyph.messenger, gradient('3FE38C', '12C26B', 60)),
  'images/login/login_mobile_B_test.png': discIcon(glyph.mobile, gradient('5CC8FF', '2C8CFF', 60), 48, { icon: 0.54 }),
  'images/login/login_history.png': picture(
    64,
    33,
    rect(0, 0, 64, 27, '#1F2229CC', 13.5),
    soft('M27 26H37L32 31.5Z', '#1F2229CC', 1),
  ),
  'images/login/account_conflict_selected.png': tick(16),
  'images/login/account_conflict_unselected.png': picture(
    16,
    16,
    `<circle cx="8" cy="8" r="7.3" fill="none" stroke="${greyLight}" stroke-width="1.2"/>`,
  ),
  'images/login/account_conflict_switch.png': icon(glyph.swap, green, 16, 2.2),
  'images/login/account_conflict_canceled.png': stamp('已注销', greyMiddle, 54),
};

/**
 * The look is spread after the happy eyes, so a caller may replace them. Its type is taken from
 * robotHead's parameter, so a new option there can be used here without a change. The head sits at
 * 42, below the middle of the 68 high square, to leave room above for an antenna or hat: the
 * graduate's cap rises 58 above the head's centre, which at a scale of 0.62 is 36 and ends at
 * about 6 from the top.
 */
const role = (look: Parameters<typeof robotHead>[0], from: string, to: string) =>
  picture(68, 68, rect(0, 0, 68, 68, gradient(from, to, 60)), at(34, 42, robotHead({ eyes: 'happy', ...look }), 0.62));

/**
 * The accent colours the ears and also the cap and the beret, but the graduate's hat has colours
 * of its own, so the student's green shows only on the ears. The worker wears no hat and therefore
 * keeps the antenna.
 */
const roles: Pictures = {
  'images/role/user_role_worker.png': role({ accent: '#3E6BD8', glasses: true }, 'BFE0FF', '6FB3FF'),
  'images/role/user_role_freelancers.png': role({ accent: violet, hat: 'beret' }, 'E1D9FF', 'A99BFF'),
  'images/role/user_role_university_student.png': role({ accent: green, hat: 'graduate' }, 'C9F4E4', '5CDCB0'),
  'images/role/user_role_schoolchildren.png': role({ accent: orange, hat: 'cap' }, 'FFE9BF', 'FFC45C'),
};

/** A big icon on a soft round ground. */
const tile = (size: number, draw: glyph.Glyph, from: string, to: string) =>
  discIcon(draw, gradient(from, to, 60), size, { icon: 0.48, disc: 0.84 });

/**
 * The two pale circles reach beyond the sides, for example 330 + 120 = 450 on a width of 375, and
 * are meant to be cut by the picture's edge. The things come last and lie over them. Both callers
 * pass FFFFFF00 as the second colour, so the ground fades to full transparency and whatever lies
 * behind the picture shows through.
 */
const planGround = (from: string, to: string, ...things: string[]) =>
  picture(
    375,
    453,
    rect(0, 0, 375, 453, gradient(from, to)),
    faded(0.45, circle(330, 60, 120, white), circle(20, 210, 84, white)),
    ...things,
  );

/**
 * The small labels overlap their pointers a little so that no seam shows: the top tag's body ends
 * at 21 and its pointer begins at 20.5. In the AI background the clip repeats the card's size and
 * radius of 16, since the circle would otherwise spill over the rounded corner; change both
 * together. The chart's area runs from 12 to 331 on a width of 343, which leaves 12 on either
 * side. The one pixel wide line is filled for 3 of its 6 rows, so copies stacked on each other
 * make a dashed line.
 */
const guide: Pictures = {
  'images/guide/learn_plan_bg.png': planGround(
    'C4F5E3',
    'FFFFFF00',
    cloud(150, 70, 0.6, '#FFFFFFD9'),
    at(306, 78, robot({ arms: 'wave', eyes: 'happy' }), 0.46),
    star(248, 68, 6, amber),
    star(344, 66, 4, '#FF9C8F'),
  ),
  'images/guide/guide_plan_background.png': planGround(
    'FFE9BF',
    'FFFFFF00',
    // The page hides the top 94, and its back arrow and titles take the left.
    star(216, 176, 6, amber),
    star(330, 176, 9, amber),
    star(280, 166, 5, '#FF9C8F'),
    circle(160, 166, 3, green),
    circle(340, 226, 3, blue),
  ),
  'images/guide/choose_learn_plan_ai_background.png': picture(
    327,
    106,
    rect(0, 0, 327, 106, gradient('EAFBF5', 'D9F5EC', 30), 16),
    clipped('<rect width="327" height="106" rx="16"/>', faded(0.5, circle(300, 10, 44, white))),
  ),
  'images/guide/ic_ai_guide_eye_square.png': picture(
    38,
    37,
    at(19, 21, robotHead({ eyes: 'wink', accent: amber }), 0.4),
  ),
  'images/guide/guide_chat_edit.png': icon(glyph.pencil, green, 17),
  'images/guide/guide_indicator.png': picture(
    50,
    26,
    rect(1, 2, 48, 23, '#06324A1A', 11.5),
    rect(1, 1, 48, 23, white, 11.5),
    line('M19 9L15.5 12.5L19 16M31 9L34.5 12.5L31 16', green, 2.2),
    line('M25 9V16', greenPale, 2.2),
  ),
  'images/guide/guide_level_head.png': tile(36, glyph.flag, 'FFD66B', 'FFAE25'),
  'images/guide/guide_vacation_head.png': tile(36, glyph.person, '5CF2C4', '0CCC8C'),
  'images/guide/guide_vacation_login.png': icon(glyph.chevronRight, green, 16),
  'images/guide/guide_vacation_select.png': tick(20, 0.9, white, green),
  'images/guide/guide_video_path_ic.png': icon(glyph.arrowRight, white, 12, 3),
  'images/guide/guide_teacher.png': picture(
    60,
    60,
    circle(30, 30, 25, gradient('5CF2C4', '0CCC8C', 60)),
    at(30, 35, robotHead({ eyes: 'happy', glasses: true }), 0.5),
  ),
  'images/guide/guide_test.png': tile(60, glyph.document, '7FD4FF', '2CA4FF'),
  'images/guide/guide_isdiscount.png': tile(60, glyph.ticket, 'FFB09C', 'FF6262'),
  'images/guide/guide_spoken.png': tile(60, glyph.microphone, 'C3B5FF', '8075FF'),
  'images/guide/guide_wechat_lesson_start.png': picture(
    343,
    343,
    rect(0, 0, 343, 343, gradient('00E586', '00BE70', 60)),
    faded(0.2, circle(300, 40, 90, white), circle(20, 300, 80, white)),
    text('英语水平小测试', 172, 62, 27, white, { weight: 700, spacing: 1 }),
    text('花 5 分钟，找到你的起点', 172, 90, 14, '#FFFFFFD9', { weight: 500 }),
    at(172, 162, robot({ arms: 'up', eyes: 'happy', accent: amber }), 0.84),
    bubble(34, 140, 62, 'A1?', blue, white, -1),
    bubble(246, 120, 62, 'B1?', violet),
  ),
  // The area under the chart's curve, which runs between the outer lines.
  'images/guide/learn_plan_level_selector_bg.png': picture(
    343,
    175,
    path('M12 175Q251 136 331 20V175Z', gradient('0CCC8C47', '0CCC8C00')),
  ),
  'images/guide/learn_plan_level_selector_arrow_0.png': upwardArrow(112, 30),
  'images/guide/learn_plan_level_selector_arrow_1.png': upwardArrow(150, 70),
  'images/guide/recommend_cell.png': picture(
    20,
    23,
    rect(0, 2.5, 20, 20, amber, 6),
    soft('M7 3.5L10 0.8L13 3.5Z', amber, 0.8),
  ),
  'images/guide/tag_cell_top.png': picture(
    46,
    25,
    rect(0, 0, 46, 21, green, 7),
    soft('M19 20.5H27L23 24.2Z', green, 0.8),
  ),
  'images/guide/tag_cell_left.png': picture(
    47,
    23,
    rect(0, 1, 43, 21, green, 7),
    soft('M42 8L46.2 11.5L42 15Z', green, 0.8),
  ),
  'images/line.png': picture(1, 6, rect(0, 0, 1, 3, greyLight)),
};

/**
 * This has to stay a function declaration: the guide table above calls it while the module loads,
 * and a const arrow function would not be initialised by then. The curve's control point lies only
 * 1 above its start, so the line leaves almost level and steepens towards the tip.
 */
function upwardArrow(width: number, height: number): Picture {
  // The tip of the arrow, set in from the right and upper edges so that the stroke is not cut. For
  // 112 by 30 it is (104, 6), with the curve starting at (4, 25) and bending around (67.2, 24).
  const [x, y] = [width - 8, 6];
  // Dashes of 1 with round caps on a stroke of 3 come out as dots about 4 long with gaps of 4. The
  // head is drawn separately and undashed, with its two strokes measured from the tip, so it
  // follows when the size changes.
  return picture(
    width,
    height,
    `<path d="M4 ${height - 5}Q${width * 0.6} ${height - 6} ${x} ${y}" fill="none" stroke="#0CCC8C80" stroke-width="3" stroke-dasharray="1 7" stroke-linecap="round"/>`,
    line(`M${x - 11} ${y - 1.5}L${x} ${y}L${x - 5} ${y + 9}`, '#0CCC8CB0', 3),
  );
}

/**
 * The skew moves a point left by about 0.14 of its y, so the words would drift off centre; adding
 * 0.08 of the height makes up for it. At a height of 58 the middle moves 4.1 to the left and the
 * correction is 4.6 to the right. The baseline lies 0.36 of the font size below the middle, which
 * centres capitals and digits: size 25 gives 29 + 9 = 38.
 */
const cheer = (words: string, width: number, height: number, size: number, from: string, to: string) =>
  picture(
    width,
    height,
    `<g transform="skewX(-8)">${text(words, width / 2 + height * 0.08, height / 2 + size * 0.36, size, gradient(from, to), { weight: 900, outline: ['#FFFFFF', 4] })}</g>`,
  );

/**
 * In the upgrade picture the four steps rise by 32, and their heights grow by the same amount, so
 * all of them end at 314, below the cut at 280. The robot's feet lie 92 below its origin, so at
 * half size they land on 104 + 46 = 150, the top of the third step. The flagpole stands at 118,
 * the top of the fourth. Move the robot and the flag whenever the steps change. In the clipboard
 * picture the ticks use relative strokes, so a row needs only its y.
 */
const exam: Pictures = {
  'images/Union.png': picture(121, 28, rect(0, 0, 121, 28, '#FFAE25', 14)),
  'images/rectangle.png': picture(10, 6, soft('M1.5 1H8.5L5 4.8Z', '#FFAE25', 1)),
  'images/exam/exam_time_clock.png': icon(glyph.clock, '#9A9DAA', 14, 2.4),
  'images/exam/exam_time_clock_warn.png': icon(glyph.clock, '#F85959', 14, 2.4),
  'images/exam/exam_countdown_quotation.png': quotationMark(green),
  'images/exam/exam_feedback_close.png': icon(glyph.cross, greyMiddle),
  'images/exam/exam_start_enter.png': icon(glyph.chevronRight, green, 16),
  'images/exam/slogan_icon_1.png': tile(24, glyph.list, 'FFD66B', 'FFAE25'),
  'images/exam/slogan_icon_2.png': tile(24, glyph.target, '5CF2C4', '0CCC8C'),
  'images/exam/bg_decoration.png': picture(
    375,
    260,
    star(146, 96, 6, amber),
    star(210, 46, 5, '#FF9C8F'),
    circle(352, 180, 5, blue),
  ),
  'images/exam/decoration_bg.png': picture(
    180,
    240,
    ellipse(100, 206, 56, 8, '#00A87426'),
    rect(46, 44, 108, 148, green, 14),
    rect(54, 56, 92, 128, white, 9),
    rect(78, 34, 44, 22, amber, 8),
    ...[84, 118, 152].map((y) => line(`M68 ${y}l6 7 11-13`, green, 5) + line(`M98 ${y}H132`, greyLight, 6)),
  ),
  'images/exam/ic_play.png': picture(48, 48, at(6, 6, glyph.speaker(green, 2), 1.5)),
  'images/exam/bingo.png': picture(
    80,
    80,
    circle(40, 40, 40, gradient('00C67B', '00EDB3', 0)),
    line('M24 41L36 53L57 29', white, 6.5),
  ),
  'images/exam/wrong.png': picture(
    80,
    80,
    circle(40, 40, 40, gradient('FF8A8A', 'FF6262', 0)),
    line('M27 27L53 53M53 27L27 53', white, 6.5),
  ),
  'images/exam/listen_guide.png': picture(
    220,
    180,
    circle(110, 90, 84, gradient('E9FBF4', 'C9F4E4')),
    at(110, 82, robot({ eyes: 'happy', hat: 'headphones', accent: violet }), 0.9),
    at(180, 52, line('M0 0V-26L16 -30V-5', violet, 4) + circle(-4, 1, 5, violet) + circle(12, -4, 5, violet)),
    at(34, 82, line('M0 0V-22', amber, 4) + circle(-4, 1, 5, amber)),
  ),
  'images/exam/oral_guide.png': picture(
    220,
    180,
    circle(110, 90, 84, gradient('E9FBF4', 'C9F4E4')),
    at(92, 82, robot({ arms: 'point', eyes: 'happy' }), 0.9),
    at(158, 84, glyph.microphone(colour.text, 2), 2.2),
    bubble(128, 24, 84, 'Let’s go', green),
  ),
  'images/exam/exam_great.png': cheer('Great', 74, 58, 25, 'FFC93C', 'FF852E'),
  'images/exam/exam_come_on.png': cheer('Come on!', 103, 24, 21, '7FD4FF', '2C8CFF'),
  'images/exam/Vector.png': picture(128, 13, text('别灰心，下一题再试试', 64, 10.8, 11.5, blue, { weight: 700 })),
  'images/upgrade/upgrade_process.png': picture(
    82,
    82,
    circle(41, 41, 41, '#FFFFFF24'),
    `<circle cx="41" cy="41" r="31" fill="none" stroke="#FFFFFF40" stroke-width="5"/>`,
  ),
  'images/upgrade/upgrade_test.jpg': picture(
    375,
    280,
    rect(0, 0, 375, 280, gradient('5CC8FF', '6B3BFF', 60)),
    faded(0.18, circle(320, 40, 110, white), circle(30, 250, 90, white)),
    ...[0, 1, 2, 3].map((i) => rect(170 + i * 46, 214 - i * 32, 46, 100 + i * 32, tone('#DCE4FF', -i * 0.07))),
    at(278, 104, robot({ arms: 'up', eyes: 'happy', accent: blue }), 0.5),
    at(330, 118, line('M0 0V-52', white, 4) + soft('M2 -51Q14 -58 23 -50T38 -50V-30Q28 -23 20 -30T2 -30Z', red, 2)),
  ),
};
// Adds the digits 0 to 9 in the colours and the height of 58 used for the word Great, so that they
// match when set beside it. The loop must run before the export below, which copies the entries
// that exist at that moment.
for (let digit = 0; digit < 10; digit++)
  exam[`images/exam/exam_great_${digit}.png`] = cheer(String(digit), 18, 58, 27, 'FFC93C', 'FF852E');

/**
 * On equal paths the later entry would win without a warning, so keep the keys distinct across the
 * tables. The extension is just part of the key: webp and jpeg entries are built by the same
 * picture call as the png ones. The report's bars start at 58 minus their height, which puts them
 * all on one baseline at 58. The diagonal stripes repeat every 14, and 24 of them are needed
 * because 23 would end at 321 of the 330.
 */
export const onboarding: Pictures = {
  'video/oral_video_cover.png': robotAvatar(120),
  'video/oral_video_cover_photo.png': welcome(0),
  ...login,
  ...roles,
  ...guide,
  ...exam,
  'images/plan_learn_back.png': picture(
    295,
    380,
    rect(0, 0, 295, 380, gradient('E3F1FF', 'FFFFFF', 80), 16),
    clipped('<rect width="295" height="380" rx="16"/>', faded(0.7, circle(270, 10, 84, '#D5F5EA'))),
  ),
  'images/robot_pop.png': picture(50, 66, at(25, 28, robot({ arms: 'wave', eyes: 'happy' }), 0.42)),
  'images/study_report.webp': picture(
    70,
    70,
    rect(14, 8, 42, 54, gradient('FFFFFF', 'D9F5EC', 60), 6),
    rect(14, 8, 42, 12, green, 6),
    line('M22 30H40M22 38H34', greyLight, 3),
    ...[8, 14, 20].map((h, i) => rect(36 + i * 8, 58 - h, 5, h, [blue, amber, green][i], 2)),
    star(58, 18, 7, amber),
  ),
  'images/studyReportText.webp': picture(
    153,
    28,
    text('STUDY REPORT', 0, 20.5, 19, '#DDF4EB', { anchor: 'start', weight: 900, spacing: 0.2 }),
  ),
  'images/share_place_image.jpeg': picture(
    320,
    520,
    rect(0, 0, 320, 520, gradient('5CDCB0', '0C9C74', 70)),
    faded(0.16, circle(270, 70, 110, white), circle(30, 420, 120, white)),
    cloud(230, 190, 1, '#FFFFFF66'),
    path('M0 390Q90 330 180 372T320 350V520H0Z', '#FFFFFF2E'),
    path('M0 446Q110 396 220 430T320 418V520H0Z', '#FFFFFF33'),
    at(232, 340, robot({ arms: 'up', eyes: 'happy' }), 0.7),
  ),
  'images/others/plan_progress.png': picture(
    36,
    34,
    line('M5 28L13 19L19 24L30 10', green, 4),
    line('M22 8.5L31 8.5L31 17.5', green, 4),
    circle(13, 19, 3.4, white),
    circle(13, 19, 2, green),
  ),
  'images/others/plan_reward.png': picture(
    36,
    34,
    rect(7, 15, 22, 16, '#F6B95C', 3),
    rect(5, 10, 26, 8, '#FFD08A', 3),
    rect(16, 10, 4, 21, '#E5533D', 1),
    line('M18 9Q10 9 11 4.5Q14 2 18 9Q22 2 25 4.5Q26 9 18 9', '#E5533D', 2.4),
  ),
  'images/progress_cell.png': picture(54, 40, rect(1, 1, 52, 30, green, 12), soft('M22 30H32L27 37Z', green, 2)),
  'images/diagonal_stripe.webp': picture(
    330,
    13,
    ...Array.from({ length: 24 }, (_, i) =>
      path(`M${i * 14} 13L${i * 14 + 7} 0H${i * 14 + 13}L${i * 14 + 6} 13Z`, '#FFFFFF2E'),
    ),
  ),
  'images/others/ic_position.png': picture(9, 3, path('M0 0H9L5.4 2.6Q4.5 3.2 3.6 2.6Z', green)),
};
