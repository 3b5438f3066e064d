// Pictures of the lessons: the map's card and marks, lesson pages, answers, videos and the words book.
import { cloud } from './general';
import * as glyph from './icons';
import { discIcon, icon, quotationMark, stamp, tick } from './icons';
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
  soft,
  star,
  text,
} from './svg';

/**
 * Builds a table from asset path to vector picture for the learning screens, from the course map
 * through answers and video controls to the words book. Simple marks are shared glyphs set in a
 * given colour and size, while scenes are composed here from shapes, clouds and the robot. Each
 * area has its own group, and the last statement merges them. The pictures are made once, at load,
 * and some are filed under two paths, so editing one changes both places. Coordinates are local to
 * each picture, and content is painted in the order it is given.
 */
const { white, ink, text: dark, grey, greyMiddle, greyLight, green, amber, red } = colour;

/** The robot in a round window: the AI teacher's avatar. */
export const robotAvatar = (size: number) =>
  picture(
    size,
    size,
    at(
      0,
      0,
      circle(28, 28, 28, white) +
        circle(28, 28, 26, gradient('7FF0CF', '0CCC8C', 60)) +
        clipped('<circle cx="28" cy="28" r="26"/>', at(28, 32, robotHead({ eyes: 'happy', accent: amber }), 0.5)),
      size / 56,
    ),
  );

/**
 * The disc fills the whole picture and the mark is laid over it. A smaller disc as the mark makes
 * a ring: radius 4.4 on 6 leaves a border of 1.6.
 */
const dot = (fill: string, mark = '') => picture(12, 12, circle(6, 6, 6, fill), mark);

/**
 * The very small icons ask for thick strokes because the width shrinks with the grid: 3.8 at size
 * 10 comes out near 1.6. In the level test the steps stand at x 92, 188 and 284 with tops at y
 * 342, 296 and 250. Each is as much taller as it starts higher, so all end at y 462, below the
 * picture's 420, and their lower corners stay out of sight. The robot and the flag are placed on
 * the first and last step by fixed numbers and must be moved along with them. The snow cap of the
 * high-level picture repeats the mountain's summit points.
 */
const map: Pictures = {
  'images/learn/ic_textbook.png': picture(
    44,
    44,
    at(
      22,
      23,
      soft('M0 -8Q-6 -12 -13 -11V8Q-6 7 0 11Q6 7 13 8V-11Q6 -12 0 -8Z', gradient('5CF2C4', '0CCC8C', 60), 2.4) +
        line('M0 -7V10', white, 1.8) +
        line('M-9.5 -6L-4 -4.8M-9.5 -1.6L-4 -0.4M9.5 -6L4 -4.8', white, 1.8),
    ),
  ),
  'images/learn/learn_pos.png': icon(glyph.locate, green),
  'images/learn/learn_aireview_avatar.png': picture(
    56,
    56,
    circle(28, 28, 28, gradient('3FCEFB', '6236FF', 120)),
    circle(28, 28, 25.6, white),
  ),
  'images/lesson/reivew_avatar.png': picture(
    20,
    20,
    circle(10, 10, 10, gradient('3FCEFB', '6236FF', 60)),
    at(10, 11.6, robotHead(), 0.17),
  ),
  'images/learn/ic_check_finish.png': tick(20, 0.85),
  'images/learn/ic_check_mark.png': picture(
    20,
    20,
    soft('M5 4H15V9Q15 13.6 10 13.6T5 9Z', amber, 1.6),
    line('M4.6 5.4H2.4Q2.4 9.6 5.6 10M15.4 5.4H17.6Q17.6 9.6 14.4 10M10 14V17M6.6 17.4H13.4', '#EE9A12', 1.8),
    star(10, 8.4, 2.4, white),
  ),
  'images/learn/ic_tick.png': icon(glyph.check, white, 10, 3.8),
  'images/learn/home_card_ai_background.png': picture(
    343,
    180,
    rect(0, 0, 343, 180, gradient('F1F5FF', 'E3F8F4', 30), 16),
    clipped(
      '<rect width="343" height="180" rx="16"/>',
      faded(0.5, circle(320, 16, 70, '#D7DCFF'), circle(10, 176, 60, '#C9F4E4')),
    ),
  ),
  'images/learn/home_card_aireview.png': picture(
    60,
    20,
    rect(0, 0, 60, 20, gradient('3AACFF', '6236FF', 20), 10),
    at(11, 11.4, robotHead(), 0.17),
    text('AI复习', 38, 13.8, 10.5, white, { weight: 700 }),
  ),
  'images/learn/home_card_position.png': icon(glyph.flag, green, 20),
  'images/learn/learn_info_clock.png': icon(glyph.clock, white, 12, 2.8),
  'images/learn/learn_info_file.png': icon(glyph.document, white, 12, 2.6),
  'images/learn/learn_info_sign.png': icon(glyph.flag, white, 12, 2.6),
  'images/learn/learn_info_congratulation.png': picture(
    24,
    24,
    soft('M3.5 20.5L8.5 8.5L15.5 15.5Z', amber, 2),
    line('M6 16L9 19M7.4 12L12 16.6', '#FFE9A8', 1.6),
    line('M13 8Q13 4.6 16 4.4M16.5 11Q19 8 21 10', colour.blue, 1.9),
    circle(18.6, 5, 1.5, red),
    circle(20.4, 15, 1.4, green),
    star(11, 4.6, 1.8, colour.violet),
  ),
  'images/learn/learn_material_lock.png': icon(glyph.lock, greyLight, 20),
  'images/learn/learn_material_unlock.png': tick(20, 0.82),
  'images/learn/learn_material_last_unlocked.png': discIcon(glyph.play, amber, 20, { icon: 0.65, disc: 0.82 }),
  'images/learn/learn_material_play.png': discIcon(glyph.play, colour.greenPale, 20, {
    icon: 0.65,
    disc: 0.82,
    ink: green,
  }),
  'images/learn/learn_material_point.png': icon(glyph.document, green, 20),
  'images/learn/learn_material_unfold_down.png': icon(glyph.chevronDown, greyMiddle, 16),
  'images/learn/teacher_bubble_avatar.png': picture(
    48,
    44,
    ellipse(24, 41, 15, 2.6, '#00332918'),
    at(24, 26, robotHead({ eyes: 'happy', glasses: true }), 0.5),
  ),
  'images/learn/map_level_test.png': picture(
    375,
    420,
    circle(188, 236, 150, '#FFFFFF1F'),
    circle(188, 236, 108, '#FFFFFF24'),
    cloud(62, 150, 0.9, '#FFFFFFB0'),
    cloud(318, 196, 0.8, '#FFFFFFB0'),
    ...['A1', 'A2', 'B1'].map((name, i) =>
      at(
        92 + i * 96,
        342 - i * 46,
        rect(
          -44,
          0,
          88,
          120 + i * 46,
          gradient(['8BEBC4', 'FFD66B', 'FF9C8F'][i], ['2FD39B', 'FFAE25', 'FF6262'][i], 70),
          14,
        ) + text(name, 0, 38, 26, white, { weight: 900 }),
      ),
    ),
    at(92, 272, robot({ arms: 'wave', eyes: 'happy', hat: 'cap', accent: colour.blue }), 0.78),
    at(
      284,
      214,
      line('M0 34V-22', white, 4) +
        soft('M2 -21Q16 -29 26 -19T44 -19V5Q32 13 22 4T2 5Z', red, 2) +
        star(22, -8, 6, white),
    ),
    star(176, 210, 9, amber),
    star(222, 146, 7, '#FFFFFFCC'),
  ),
  'images/learn/map_high_level.png': picture(
    260,
    260,
    circle(130, 130, 116, '#FFFFFF24'),
    cloud(42, 92, 0.8, '#FFFFFFB0'),
    cloud(222, 140, 0.8, '#FFFFFFB0'),
    soft('M52 246L112 150Q130 128 148 150L208 246Z', gradient('8BEBC4', '2FB98A', 70), 6),
    soft('M96 176L112 150Q130 128 148 150L164 176Q146 166 130 178Q114 166 96 176Z', white, 4),
    at(130, 82, robot({ arms: 'up', eyes: 'happy', hat: 'graduate', accent: amber }), 0.72),
    star(60, 52, 8, amber),
    star(204, 66, 10, '#FFFFFFCC'),
  ),
};

/**
 * `keyPoints` is called here although it is declared further down. This works because function
 * declarations are hoisted and it reads just imports and constants set above; turned into an arrow
 * constant in the same place it would throw at load. In the review scene the star radius is 3 + i
 * % 3, so the six stars get 3, 4, 5, 3, 4, 5. A star passed as `(c) => star(...)` acts as a glyph,
 * which lets `icon` scale it from the 24-unit grid.
 */
const page: Pictures = {
  'images/lesson/lesson_ai_avatar.png': robotAvatar(56),
  'images/lesson/ic_lesson_robot.png': picture(20, 20, at(10, 12, robotHead({ accent: amber }), 0.21)),
  'images/lesson/ic_lesson_complete.png': tick(12),
  'images/lesson/ic_lesson_studying.png': dot(colour.greenPale, circle(6, 6, 3.4, green)),
  'images/lesson/ic_lesson_uncompleted.png': dot(green, circle(6, 6, 4.4, white)),
  'images/lesson/ic_lesson_locked.png': dot(colour.line, circle(6, 6, 2, white)),
  'images/lesson/lesson_detail_done.png': stamp('已完成', green, 48),
  'images/lesson/lesson_detail_feedback_white.png': icon(glyph.pencil, white, 16),
  'images/lesson/lesson_detail_feedback_black.png': icon(glyph.pencil, ink, 16),
  'images/lesson/lesson_detail_tag_new.png': icon((c) => star(12, 12.6, 8.6, c), white, 12),
  'images/lesson/lesson_detail_tag_learned.png': icon(glyph.check, white, 12, 3.4),
  'images/lesson/ic_lesson_match.png': icon(glyph.target, amber, 12, 2.6),
  'images/lesson/lesson_switch.png': icon(glyph.swap, white, 16, 2.2),
  'images/lesson/ic_lesson_decor_left.png': picture(32, 32, path('M0 32V32Q0 0 32 0V32Z', white)),
  'images/lesson/ic_lesson_decor_right.png': picture(32, 32, path('M32 32V32Q32 0 0 0V32Z', white)),
  'images/lesson/lesson_intro_quotation.png': quotationMark('#BDF3DE'),
  'images/lesson/lesson_ending_dialog_replay.png': icon(glyph.replay, ink),
  'images/lesson/lesson_ending_dialog_study.png': icon(glyph.book, ink),
  'images/lesson/lesson_ending_dialog_knowledge.png': icon(glyph.bulb, ink),
  'images/lesson/black_right_arr.png': icon(glyph.chevronRight, ink, 16),
  'images/lesson/green_right_arr.png': icon(glyph.chevronRight, green, 16),
  'images/lesson/increase_icon.png': picture(13, 12, soft('M6.5 2L11 7H8.4V10H4.6V7H2Z', green, 1.4)),
  'images/lesson/decrease_icon.png': picture(12, 12, soft('M6 10L1.8 5.4H4.2V2H7.8V5.4H10.2Z', red, 1.4)),
  // The screens turn this arrow by 225 degrees, so that it points up.
  'images/lesson/ic_intro_arr.png': picture(44, 44, line('M28 5Q12 18 22 38M12 29L22 39L31 28', white, 2.6)),
  'images/lesson/ic_intro_calendar.png': icon(glyph.calendar, white, 28),
  'images/lesson/ic_intro_textbook.png': icon(glyph.book, white, 28),
  'images/lesson/ic_message_black_pause.png': icon(glyph.pause, ink),
  'images/lesson/ic_message_black_play.png': icon(glyph.play, ink),
  'images/lesson/ic_message_show_all.png': icon(glyph.list, ink, 18),
  'images/lesson/ic_oral_eye_open.png': icon(glyph.eye, ink, 16),
  'images/lesson/ic_oral_eye_close.png': icon(glyph.eyeClosed, ink, 16),
  'images/lesson/ic_oral_eye_open_disable.png': icon(glyph.eye, greyMiddle, 16),
  'images/lesson/ic_oral_eye_close_disable.png': icon(glyph.eyeClosed, greyMiddle, 16),
  'images/lesson/ic_oral_tip_able.png': icon(glyph.bulb, ink, 15),
  'images/lesson/ic_oral_tip_unable.png': icon(glyph.bulb, greyMiddle, 15),
  'images/lesson/speaker_disabled.png': icon(glyph.speaker, greyMiddle, 14),
  'images/lesson/ic_record.png': icon(glyph.microphone, white, 32),
  'images/lesson/ic_replay.png': icon(glyph.replay, white),
  'images/lesson/ic_skip.png': icon(glyph.skip, white),
  'images/lesson/ic_voice_tube.png': icon(glyph.microphone, white),
  'images/lesson/review_lesson_ground.png': picture(
    375,
    280,
    // Ends in the page's colour.
    rect(0, 0, 375, 280, gradient('4A59E0', '161C3B', 90)),
    faded(0.1, circle(310, 70, 110, white)),
    ...[
      [30, 60],
      [120, 40],
      [200, 90],
      [350, 140],
      [80, 130],
      [250, 30],
    ].map(([x, y], i) => star(x, y, 3 + (i % 3), '#FFFFFF99', 4, 0.4)),
    `<g fill="none" stroke="#FFFFFF33" stroke-width="1.6"><ellipse cx="286" cy="172" rx="86" ry="26" transform="rotate(-18 286 172)"/></g>`,
    at(286, 150, robot({ arms: 'wave', eyes: 'happy', accent: '#3FCEFB' }), 0.98),
  ),
  'images/lesson/review_ground.png': picture(343, 72, rect(0, 0, 343, 72, gradient('6474FF', '6236FF', 10), 36)),
  'images/lesson/review_experience_pop.png': picture(
    295,
    148,
    rect(0, 0, 295, 148, gradient('D9E3FF', 'B9F3E2', 40)),
    faded(0.6, circle(240, 20, 70, white)),
    at(232, 66, robot({ arms: 'up', eyes: 'happy', accent: colour.violet }), 0.78),
    star(180, 34, 6, amber),
    star(278, 96, 5, colour.violet),
  ),
  ...keyPoints(),
};

/** Headings of the key-point card, centred on its light green strip, and the card's ornaments. */
function keyPoints(): Pictures {
  // Each character takes 18 for its size plus 1 of spacing, so the star sits 10 units after the
  // words: four characters put it at 4 * 19 + 10 = 86, five at 105. This holds for full-width
  // characters; Latin letters are narrower and would leave a wide gap. Six characters are the most
  // that fit, since seven would put the star at 143 on a width of 130.
  const heading = (words: string) =>
    picture(
      130,
      48,
      text(words, 0, 31, 18, white, { anchor: 'start', weight: 700, spacing: 1 }),
      star(words.length * 19 + 10, 18, 3.4, '#D2F250'),
    );
  // The headings are white and carry no ground, so they depend on the strip behind them. The book
  // ornament is enlarged 3.4 times, which turns its stroke of 2 into 6.8; the fading keeps such
  // heavy lines in the background.
  return {
    'images/lesson/ic_kp_decor_title.png': heading('核心知识点'),
    'images/lesson/important_word.png': heading('重点词汇'),
    'images/lesson/key_grammar.png': heading('重点语法'),
    'images/lesson/useful_sentence.png': heading('实用句型'),
    'images/lesson/ic_kp_decor.png': picture(72, 66, at(36, 38, robotHead({ eyes: 'happy', glasses: true }), 0.72)),
    'images/lesson/ic_kp_decor_1.png': picture(96, 72, faded(0.16, at(2, 6, glyph.book(white, 2), 3.4))),
  };
}

/**
 * Returns the tick first and the cross second, as markup without a picture round it. The points
 * are fractions of `size`, but `width` is used as it stands, so a larger mark needs a larger width
 * as well. For size 16 the tick runs from 3.52, 8.32 through 6.72, 11.52 to 12.48, 4.8.
 */
const answerMarks = (right: string, wrong: string, size: number, width: number): [string, string] => [
  line(`M${size * 0.22} ${size * 0.52}L${size * 0.42} ${size * 0.72}L${size * 0.78} ${size * 0.3}`, right, width),
  line(
    `M${size * 0.28} ${size * 0.28}L${size * 0.72} ${size * 0.72}M${size * 0.72} ${size * 0.28}L${size * 0.28} ${size * 0.72}`,
    wrong,
    width,
  ),
];
/**
 * The small marks have no disc, so the cross carries the red itself.
 */
const [smallRight, smallWrong] = answerMarks(white, '#FF7272', 16, 2.2);
/**
 * Both large marks are white, because the red of a wrong answer comes from the disc that
 * `wrongPicture` puts under the cross.
 */
const [bigRight, bigWrong] = answerMarks(white, white, 32, 4);
/**
 * Just the white tick on a clear ground: unlike `wrongPicture` it brings no disc, so it needs a
 * coloured surface behind it.
 */
const rightPicture = picture(32, 32, bigRight);
/**
 * The disc has to come before the cross, or it would cover it.
 */
const wrongPicture = picture(32, 32, circle(16, 16, 16, '#FF7272'), bigWrong);

/** The animated speaker at rest. */
const stillSpeaker = (tint: string) =>
  picture(
    24,
    24,
    soft('M4.5 9.8H7.5L12 6V18L7.5 14.2H4.5Z', tint, 1.8),
    line('M14.64 8.49A5.5 5.5 0 0 1 14.64 15.51M17.72 5.94A9.5 9.5 0 0 1 17.72 18.06', tint),
  );

/**
 * Messages and exams share the same two large marks, so a change to `rightPicture` or
 * `wrongPicture` shows in both. The resting speakers are drawn by `stillSpeaker` rather than with
 * `glyph.speaker`, because their waves are true arcs and differ from the glyph's curves; swapping
 * one for the other would change the shape.
 */
const answers: Pictures = {
  'images/message/message_answer_true.png': picture(16, 16, smallRight),
  'images/message/message_answer_false.png': picture(16, 16, smallWrong),
  'images/message/message_picture_answer_true.png': rightPicture,
  'images/message/message_picture_answer_false.png': wrongPicture,
  'images/exam/exam_picture_true.png': rightPicture,
  'images/exam/exam_picture_false.png': wrongPicture,
  'images/message/message_answer_quotation_mark.png': quotationMark(green, 16, 12),
  'images/message/message_feedback_quotation_mark.png': quotationMark(green, 16, 12),
  'images/message/message_arrow_up.png': icon(glyph.chevronUp, grey, 16),
  'images/message/message_dialog_close.png': icon(glyph.cross, greyMiddle),
  'images/message/message_several_correct_x.png': picture(11, 11, line('M2 2L9 9M9 2L2 9', '#FF5728', 2.6)),
  'flare/speaker_still.png': stillSpeaker(green),
  'flare/speaker_black_still.png': stillSpeaker(ink),
  'images/audio/hornplay_white.png': icon(glyph.speaker, white),
  'images/audio/hornplay_red.png': icon(glyph.speaker, '#FF7272'),
};

/**
 * The last two digits of the fill are its opacity: hex 99 is 153 of 255, or 0.6, so the video
 * shows through the disc. The triangle keeps the default white.
 */
const playButton = discIcon(glyph.play, '#1F222999', 56);

/**
 * Both paths ending in `video_pause.png` hold the same picture, and it shows the play triangle,
 * not two bars. Controls drawn in white are meant for a dark ground, while the others use the
 * palette's darker tones.
 */
const video: Pictures = {
  'images/video/video_pause.png': playButton,
  'images/video_pause.png': playButton,
  'images/video/video_refresh.png': icon(glyph.refresh, ink),
  'images/video/video_setting_close.png': icon(glyph.cross, dark, 20),
  'images/video/setting_more.png': icon(glyph.sliders, white),
  'images/video/next_arrow.png': icon(glyph.chevronRight, greyMiddle, 12, 2.6),
};

/**
 * The disc takes 0.75 of 48, so it is 36 across with a clear margin of 6 on each side. The mark
 * takes 0.45, or 21.6, and sits 13.2 from the edge. Play and pause share these numbers, so the
 * button doesn't shift when one replaces the other.
 */
const player = (mark: glyph.Glyph) => discIcon(mark, gradient('00EDB3', '00C67B', 60), 48, { icon: 0.45, disc: 0.75 });

/**
 * The selected tick has a radius of 24 * 0.75 / 2 = 9, and the empty ring reaches 8.4 + 0.7 = 9.1
 * with half its stroke, so an entry keeps its size when it is selected. The two delete icons for
 * editing differ in colour alone. The saved star is filled and the unsaved one is an outline with
 * its own path, so a change of shape has to be made in both.
 */
const wordsBook: Pictures = {
  'images/words_book/words_book_selected.png': tick(24, 0.75),
  'images/words_book/words_book_unselected.png': picture(
    24,
    24,
    `<circle cx="12" cy="12" r="8.4" fill="none" stroke="${greyLight}" stroke-width="1.4"/>`,
  ),
  'images/words_book/words_book_delete.png': icon(glyph.bin, white),
  'images/words_book/words_book_edit_delete_on.png': icon(glyph.bin, red),
  'images/words_book/words_book_edit_delete_off.png': icon(glyph.bin, greyLight),
  'images/words_book/words_book_more.png': icon(glyph.more, dark),
  'images/words_book/words_book_unplayed.png': icon(glyph.play, green),
  'images/words_book/words_book_player_play.png': player(glyph.play),
  'images/words_book/words_book_player_pause.png': player(glyph.pause),
  'images/words_book/words_book_player_close.png': icon(glyph.cross, greyMiddle, 16),
  'images/words_book/words_book_to_lesson.png': icon(glyph.chevronRight, greyMiddle, 20),
  'images/words_book/words_book_hint_selected.png': picture(64, 64, path('M60 32L46 18A20 20 0 1 0 46 46Z', green)),
  'images/dialog/word_card_save.png': icon((c) => star(12, 12.6, 9, c), amber),
  'images/dialog/word_card_unsave.png': picture(
    24,
    24,
    line('M12 3.8L14.6 9.2L20.5 10L16.2 14.1L17.3 20L12 17.2L6.7 20L7.8 14.1L3.5 10L9.4 9.2Z', greyMiddle, 1.8),
  ),
};

/**
 * Later groups win when a path repeats, so each path should appear in one group only. The same
 * holds one level up, where the index spreads this table after the general one: a path used in
 * both would take its picture from here.
 */
export const lesson: Pictures = { ...map, ...page, ...answers, ...video, ...wordsBook };
