// Pictures that many screens share: bars, tabs, loading, errors, launch, sharing and the mine area.
import * as glyph from './icons';
import { discIcon, icon, tick } from './icons';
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
  type Pictures,
  path,
  picture,
  rect,
  resized,
  soft,
  star,
  text,
} from './svg';

/**
 * Builds a table from asset path to vector picture for artwork that no single screen owns. Small
 * helpers return SVG markup as strings, `picture` wraps them into a sized picture, and themed
 * groups file the results under their paths before one exported table merges them. Everything is
 * computed once, when the module loads, so a constant must stand above the group that uses it.
 * Within a picture the arguments are in paint order, and later ones cover earlier ones. The
 * palette's `text` is renamed to `dark` because `text` here is the function that draws words.
 */
const { white, ink, text: dark, greyMiddle, greyLight, green, amber } = colour;

/**
 * The outline is drawn round its own origin with its flat base at y 8, and `at` then moves and
 * scales it. So x and y name a point inside the cloud, not a corner: at scale 0.5 the base lies 4
 * units below y.
 */
export const cloud = (x: number, y: number, scale = 1, fill = '#FFFFFF') =>
  at(x, y, path('M-26 8A9 9 0 0 1 -22 -9Q-18 -21 -5 -18Q5 -28 15 -15Q28 -16 27 -2A7 7 0 0 1 25 8Z', fill), scale);

/**
 * The two faded circles run past the edge (80 + 34 is 114 on a width of 96), so they are clipped
 * to a shape that repeats the background's size and radius of 22. Change the radius in both
 * places, or the circles will show outside the corners or stop short of them. The head comes last,
 * to lie over them.
 */
const appIcon = picture(
  96,
  96,
  rect(0, 0, 96, 96, gradient('00E586', '00B578', 60), 22),
  clipped('<rect width="96" height="96" rx="22"/>', faded(0.18, circle(80, 10, 34, white), circle(8, 96, 30, white))),
  at(48, 54, robotHead({ eyes: 'happy', accent: amber }), 0.84),
);

/**
 * Seven full-width characters at size 18 with 0.5 spacing take 7 * 18.5 = 129.5 units. Starting at
 * x 31 they end at 160.5, just inside the logo's width of 161, so a longer name needs a wider
 * logo.
 */
const brandName = '晴砚英语启航版';

/**
 * The icon fills the first 24 units and the words start at 31, which leaves a gap of 7. The nested
 * icon is passed as its `svg` markup, since `picture` takes markup as content.
 */
const logo = picture(
  161,
  24,
  resized(appIcon, 24, 24).svg,
  text(brandName, 31, 19, 18, ink, { anchor: 'start', weight: 700, spacing: 0.5 }),
);

/**
 * x and y are the top left corner of the body, which is 32 high with fully round ends; the tail
 * hangs 8 lower. A positive `tail` puts it near the left end, and zero or less near the right.
 * With x 44, width 78 and tail -1 its tip is at 44 + 78 - 14 = 108. The width isn't measured from
 * the words, so the caller must choose one that holds them.
 */
export const bubble = (x: number, y: number, width: number, words: string, fill: string, ink = white, tail = 1) =>
  rect(x, y, width, 32, fill, 16) +
  soft(
    tail > 0
      ? `M${x + 18} ${y + 28}L${x + 14} ${y + 40}L${x + 30} ${y + 30}Z`
      : `M${x + width - 18} ${y + 28}L${x + width - 14} ${y + 40}L${x + width - 30} ${y + 30}Z`,
    fill,
    2,
  ) +
  text(words, x + width / 2, y + 21.5, 15, ink);

/**
 * Paints from back to front: sky disc, clouds, hills, path, signpost, robot, then bubbles and
 * sparks. The hill shapes reach down to y 640, and the ellipse clip, which ends at 476 + 104 =
 * 580, gives them their rounded lower edge. As a function declaration it could be called from
 * anywhere, but it reads constants such as `cloud` and `bubble`, so the call must come after
 * those.
 */
function launchScreen() {
  // Drawn round the top of its post, so that moving the sign means changing just the two numbers
  // given to `at`. The board comes after the post and covers its upper part.
  const sign = at(
    262,
    402,
    rect(-3, 0, 6, 60, '#B98A5E', 3) + soft('M-26 4H22L34 14L22 24H-26Z', amber, 4) + text('A1', 0, 20, 15, white),
  );
  return picture(
    375,
    620,
    circle(187, 300, 170, gradient('E9FBF4', 'C9F4E4')),
    cloud(96, 216, 0.9),
    cloud(296, 244, 0.8),
    clipped(
      '<ellipse cx="187" cy="476" rx="187" ry="104"/>',
      path('M0 452Q90 400 190 436T375 436V640H0Z', gradient('8BEBC4', '3ED9A0')) +
        path('M0 524Q110 462 220 494T375 480V640H0Z', gradient('3ED9A0', '0CCC8C')),
    ),
    line('M170 574Q150 540 214 514T244 464', '#FFFFFFB3', 12),
    sign,
    at(166, 352, robot({ arms: 'wave', eyes: 'happy' }), 1.35),
    bubble(44, 236, 78, 'Hello!', colour.blue, white, -1),
    bubble(238, 288, 92, 'Let’s go!', colour.violet),
    star(300, 190, 8, amber),
    star(66, 330, 6, colour.redLight),
    circle(330, 340, 5, colour.blue),
  );
}

/** Three dots of which one has jumped. */
const loadingFrame = (frame: number, rest: string) =>
  picture(
    28,
    28,
    ...[0, 1, 2].map((i) => circle(5 + i * 9, i === frame ? 10 : 15, i === frame ? 4 : 3, i === frame ? green : rest)),
  );

/**
 * Gives the error pictures one canvas of 180 by 140, one backdrop and one ground shadow. The
 * content is spread after these, so it lies over them; its coordinates are those of the whole
 * canvas.
 */
const errorScene = (...content: string[]) =>
  picture(180, 140, circle(90, 66, 60, gradient('F1FBF7', 'DDF4EB')), ellipse(90, 130, 62, 7, '#E4EFEB'), ...content);

/**
 * Order matters inside each scene. The red stroke comes last to cross out the signal arcs, and the
 * box without data comes after the robot to hide its lower half. The three server units start at y
 * 60, 83 and 106; each is 20 high, which leaves gaps of 3, and the middle one (i is 1) gets the
 * red lamp.
 */
const errors: Pictures = {
  'images/error/error_no_network.png': errorScene(
    cloud(136, 38, 0.7, white),
    at(78, 72, robot({ eyes: 'sad', arms: 'down' }), 0.68),
    line('M108 104Q124 120 132 106T152 112', greyLight, 4),
    at(154, 112, rect(0, -6, 12, 12, greyMiddle, 3) + line('M12 -3H16M12 3H16', greyMiddle, 2.4)),
    line('M122 64Q134 54 146 64M128 72Q134 67 140 72', colour.greyLight, 4),
    circle(134, 79, 3, greyLight),
    line('M122 82L147 52', colour.red, 4),
  ),
  'images/error/error_no_server.png': errorScene(
    at(64, 70, robot({ eyes: 'sad', arms: 'point' }), 0.68),
    ...[0, 1, 2].map((i) =>
      at(
        112,
        60 + i * 23,
        rect(0, 0, 46, 20, gradient('B9C9D6', '8FA4B5', 60), 5) +
          circle(10, 10, 3, i === 1 ? colour.red : '#7FF0C4') +
          line('M20 10H38', '#FFFFFF80', 3),
      ),
    ),
    line('M126 50Q122 44 128 40T126 30M142 50Q138 44 144 40T142 30', greyLight, 3),
  ),
  'images/error/error_no_data.png': errorScene(
    at(90, 58, robot({ eyes: 'asleep', arms: 'down' }), 0.6),
    soft('M44 88H136L126 124H54Z', gradient('FFD66B', 'FFAE25', 60), 5),
    soft('M44 88L30 98L54 104L62 90ZM136 88L150 98L126 104L118 90Z', '#FFC547', 4),
    text('z', 134, 50, 16, greyLight),
    text('z', 146, 36, 12, greyLight),
  ),
};

/**
 * Unselected tabs use the shared line glyphs, while the selected ones are filled shapes drawn
 * here. The selected book repeats the outline of `glyph.book` by hand, so a change to that glyph
 * must be copied here or the tab will seem to jump when it is tapped.
 */
const tabs: Pictures = {
  'images/tabbar/tab_1.png': picture(24, 24, glyph.book(greyMiddle, 1.8)),
  'images/tabbar/tab_1_selected.png': picture(
    24,
    24,
    soft('M12 7Q9 4.6 3.5 5V18Q9 17.6 12 20Q15 17.6 20.5 18V5Q15 4.6 12 7Z', gradient('00EDB3', '0CCC8C', 60), 2),
    line('M12 8V19', white, 1.6),
    line('M6.2 9.2L9.2 9.8M6.2 12.6L9.2 13.2M17.8 9.2L14.8 9.8', '#FFFFFFCC', 1.4),
  ),
  'images/tabbar/tab_2.png': picture(24, 24, glyph.person(greyMiddle, 1.8)),
  'images/tabbar/tab_2_selected.png': picture(
    24,
    24,
    circle(12, 7.8, 4.9, gradient('00EDB3', '0CCC8C', 60)),
    soft('M4.5 20Q4.7 14 12 14T19.5 20Z', gradient('00EDB3', '0CCC8C', 60), 2),
    line('M9.8 8.6Q12 10.8 14.2 8.6', white, 1.4),
  ),
};

/**
 * The fourth argument of `icon` is a stroke width on the 24-unit grid and shrinks with the icon.
 * The calendar arrows at size 16 ask for 2.6 and get 2.6 * 16 / 24, about 1.7, where the default
 * of 2 would give 1.3. The small right arrow is scaled to 0.66 instead, with an offset of 4 that
 * keeps it centred in a full 24-unit picture.
 */
const bars: Pictures = {
  'images/appbar/back_arr.png': icon(glyph.chevronLeft, white),
  'images/appbar/back_arr_black.png': icon(glyph.chevronLeft, dark),
  'images/appbar/back_close.png': icon(glyph.cross, white),
  'images/appbar/back_close_black.png': icon(glyph.cross, dark),
  'images/appbar/share.png': icon(glyph.share, dark),
  'images/appbar/share_white.png': icon(glyph.share, white),
  'images/back_arr_wechat.png': icon(glyph.chevronLeft, white),
  'images/ic_oral_next.png': icon(glyph.chevronDown, ink),
  'images/ic_share.png': icon(glyph.share, dark),
  'images/ic_white_close_48.png': icon(glyph.cross, white, 48, 1.7),
  'images/others/close_white.png': icon(glyph.cross, white),
  'images/others/appstore_favourable_close.png': icon(glyph.cross, white),
  'images/ic_arrow_right_small.png': picture(24, 24, at(4, 4, glyph.chevronRight(greyLight, 2), 0.66)),
  'images/ic_attendance_right.png': icon(glyph.chevronRight, greyMiddle, 16),
  'images/ic_right.png': icon(glyph.chevronRight, colour.red, 16),
  'images/green_arrow.png': icon(glyph.chevronRight, green, 16),
  'images/arrow_down.png': picture(10, 8, soft('M1.6 2H8.4L5 6.2Z', colour.grey, 1.2)),
  'images/coupon/coupon_arrow_down.png': icon(glyph.chevronDown, greyMiddle, 16),
  'images/calendar/calendar_next.png': icon(glyph.chevronRight, dark, 16, 2.6),
  'images/calendar/calendar_next_light.png': icon(glyph.chevronRight, greyLight, 16, 2.6),
  'images/calendar/calendar_previous.png': icon(glyph.chevronLeft, dark, 16, 2.6),
  'images/calendar/calendar_previous_light.png': icon(glyph.chevronLeft, greyLight, 16, 2.6),
  'images/icon_add.webp': icon(glyph.plus, greyMiddle),
  'images/close_pic.png': discIcon(glyph.cross, '#1F222999', 16, { icon: 0.65, strokeWidth: 3.2 }),
  'images/icon_check.png': tick(16),
  'images/icon_check_b_test.png': picture(8, 6, line('M1 3.1L3.1 5L7 1', green, 1.6)),
  'images/icon_check_light.png': tick(14, 1, colour.greenPale, green),
  'images/hint_frame.png': picture(108, 32, rect(0, 2, 108, 28, '#414349', 8)),
  'images/hint_arrow.png': picture(14, 10, soft('M1 9L7 1.5L13 9Z', '#414349', 1.5)),
  'images/ic_lock.png': icon(glyph.lock, greyLight),
  'images/ic_unlock.png': icon(glyph.unlock, '#0CCC8C'),
  'images/image_loading.png': icon(glyph.replay, greyLight, 20),
};

/**
 * Takes just a size because this glyph is filled and ignores stroke width; the disc and its mark
 * grow together.
 */
const messenger = (size: number) => discIcon(glyph.messenger, gradient('3FE38C', '12C26B', 60), size);
/**
 * The thinner stroke keeps the eight petals apart. At size 48 the glyph is scaled by 48 * 0.6 / 24
 * = 1.2, so 1.6 comes out as 1.92.
 */
const feed = (size: number) => discIcon(glyph.feed, gradient('FFC65C', 'FF9A3C', 60), size, { strokeWidth: 1.6 });

/**
 * The day line and day point are white with no ground of their own, so they show up only on a
 * darker surface.
 */
const sharing: Pictures = {
  'images/ic_share_wechat.png': messenger(48),
  'images/ic_share_moment.png': feed(48),
  'images/ic_share_wechat_cut.png': messenger(56),
  'images/ic_share_moment_cut.png': feed(56),
  'images/ic_share_day_line.png': picture(15, 15, line('M2 14H14', white, 2)),
  'images/ic_share_day_point.png': picture(10, 16, circle(5, 11, 3, white)),
  'images/wxIcon.png': messenger(24),
};

/** A line icon with a soft coloured shape behind it. */
const duotone = (draw: glyph.Glyph, tint: string) => picture(24, 24, circle(14.5, 14.5, 7.5, tint), draw(dark, 1.7));

/**
 * The tints repeat across entries and carry no state. The envelope is cropped rather than scaled:
 * it spans 3 to 21 by 5 to 19 on the grid, and the shift of -2 and -3.5 moves it to 1 to 19 by 1.5
 * to 15.5, which leaves room for half the stroke inside 20 by 17.
 */
const mine: Pictures = {
  'images/mine/mine_partner.png': duotone(glyph.people, '#BDF3DE'),
  'images/mine/mine_test.png': duotone(glyph.target, '#FFE0A6'),
  'images/mine/mine_wordsbook.png': duotone(glyph.book, '#BFE9FF'),
  'images/mine/mine_plan.png': duotone(glyph.list, '#D6D1FF'),
  'images/mine/mine_remind.png': duotone(glyph.bell, '#FFE0A6'),
  'images/mine/mine_coupon.png': duotone(glyph.ticket, '#FFD2CB'),
  'images/mine/mine_feedback.png': duotone(glyph.chat, '#BDF3DE'),
  'images/mine/mine_info.png': duotone(glyph.info, '#BFE9FF'),
  'images/mine/mine_clockin.png': duotone(glyph.calendar, '#BDF3DE'),
  'images/mine/mine_reward.png': duotone(glyph.gift, '#FFD2CB'),
  'images/mine/mine_group.png': duotone(glyph.flagOutline, '#D6D1FF'),
  'images/mine/mine_arrow.png': icon(glyph.chevronRight, greyLight, 16),
  'images/mine/internal_message_black.png': picture(20, 17, at(-2, -3.5, glyph.envelope(dark, 1.8))),
  'images/mine_avatar_modify_icon.png': icon(glyph.pencil, white),
  'images/timeIcon.png': duotone(glyph.clock, '#BDF3DE'),
};

/**
 * The shoulders' ellipse reaches y 74 + 24 = 98 on a picture 80 high, hence the clip. The head
 * ends at y 47 and the shoulders start at 50, so a strip of background parts them. The corners are
 * left square.
 */
const avatar = picture(
  80,
  80,
  rect(0, 0, 80, 80, gradient('C8F6E5', '8FE8C6', 60)),
  clipped('<rect width="80" height="80"/>', circle(40, 32, 15, white) + ellipse(40, 74, 29, 24, white)),
  line('M34 34Q40 39 46 34', '#8FE8C6', 2.6),
);

/**
 * One `appIcon` serves four sizes here, so a change to it reaches them all as well as the launch
 * logo. In the upgrade banner the two flames, 7 units either side of the robot's centre at 148,
 * are painted first so that the robot covers their tops.
 */
const brand: Pictures = {
  'images/app_icon.png': resized(appIcon, 30, 30),
  'images/appIcon.png': resized(appIcon, 24, 24),
  'images/about_icon.png': resized(appIcon, 64, 64),
  'images/login/app_login_icon.png': resized(appIcon, 89, 89),
  'images/about_name_icon.png': picture(110, 26, text('英语学习', 55, 21, 22, ink, { weight: 700, spacing: 2 })),
  'images/launch/launch_logo.png': logo,
  'images/launch/launch_screen.png': launchScreen(),
  'images/user/user_avatar.png': avatar,
  'images/ic_upgrade_top.png': picture(
    295,
    148,
    rect(0, 0, 295, 148, gradient('00E586', '00BE70', 60)),
    faded(0.2, circle(250, 10, 60, white), circle(30, 140, 50, white)),
    cloud(62, 46, 0.8, '#FFFFFFCC'),
    cloud(236, 66, 0.6, '#FFFFFFCC'),
    ...[-7, 7].map((x) =>
      at(148 + x, 118, soft('M-4 0Q-5 12 0 22Q5 12 4 0Z', amber, 3) + soft('M-1 1Q-2 7 0 12Q2 7 1 1Z', '#FFE9A8', 2)),
    ),
    at(148, 56, robot({ arms: 'up', eyes: 'happy', accent: colour.blue }), 0.66),
  ),
};

/**
 * On a repeated path the later spread wins, without any warning. `flatMap` removes one level of
 * nesting and leaves the path and picture pairs that `Object.fromEntries` needs. Frames count from
 * 0 but file names from 1, so frame 0 becomes `loading_dark_1` and `loading_light_1`.
 */
export const general: Pictures = {
  ...bars,
  ...tabs,
  ...errors,
  ...sharing,
  ...mine,
  ...brand,
  ...Object.fromEntries(
    [0, 1, 2].flatMap((frame) => [
      [`images/loading_dark_${frame + 1}.png`, loadingFrame(frame, '#FFFFFF99')],
      [`images/loading_light_${frame + 1}.png`, loadingFrame(frame, greyLight)],
    ]),
  ),
};
