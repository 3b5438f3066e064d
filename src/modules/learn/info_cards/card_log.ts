/** Analytics events of the card under the map. */
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { logLessonType } from '@/modules/lesson/lesson_entry';
import type { LearnInfo, LearnInfoLesson, LearnInfoType } from './card_info';

const CARD = { target_type: 'card', position: 'home_card' };
const HOME_CARD = { page_name: 'home', ...CARD };

/** The other types are not reported. */
const SHOW_CONTENTS: Partial<Record<LearnInfoType, string>> = {
  gradingTest: 'test',
  levelTest: 'advance_test',
  makePlan: 'study_plan',
  skipLessons: 'skip_lesson',
  campReport: 'camp_report',
};

export function logCardShow(info: LearnInfo): void {
  // Undefined for a lesson as well, whose parameters depend on its state, so that type has to be
  // tested first.
  const content = SHOW_CONTENTS[info.type];
  if (info.type === 'lesson') void TallyoUtil.onEventV3('show', lessonShowParams(info.data));
  else if (content) void TallyoUtil.onEventV3('show', { ...CARD, content });
}

export function logCardClick(content: string): void {
  void TallyoUtil.onEventV3('click', { ...CARD, content });
}

/**
 * Sends the lesson type as `content` and not as `lesson_type`, unlike the show event, so the two
 * values are picked by name instead of being spread.
 */
export function logStudyClick(lesson: LearnInfoLesson): void {
  const { lesson_id, lesson_type } = lessonParams(lesson);
  void TallyoUtil.onEventV3('click', { ...HOME_CARD, content: lesson_type, lesson_id, status: lesson.lessonStatus });
}

export function logFirstLessonClick(lesson: LearnInfoLesson, content: string): void {
  void TallyoUtil.onEventV3('click', firstLessonParams(lesson, content));
}

/** A tap on one of the two buttons of a level-test notice. */
export function logLevelTestNoticeClick(lesson: LearnInfoLesson, content: string): void {
  // A first lesson's click carries the lesson's id and type and `is_true_level`; for other lessons
  // the event tells just which button was tapped.
  if (lesson.card.isFirstLesson) logFirstLessonClick(lesson, content);
  else {
    const params = { page_name: 'home', target_type: 'button', content, position: 'lesson_match' };
    void TallyoUtil.onEventV3('click', params);
  }
}

/**
 * The order of the checks matters: a first lesson from an ad that also has a notice reports
 * `study_test_combine`, not `lesson_match`, and a notice wins over a special button's code.
 */
function lessonShowParams(lesson: LearnInfoLesson) {
  if (lesson.card.isFirstLesson) {
    return firstLessonParams(lesson, lesson.vipInfo.isFromAd ? 'study_test_combine' : 'begin_study');
  }
  if (lesson.levelTestNotice) return { ...HOME_CARD, content: 'lesson_match' };
  const params = lessonParams(lesson);
  // An empty `btnCode` is sent as it is, since `??` falls back to the lesson type just for a
  // missing one.
  const content = lesson.specialBtn?.btnCode ?? params.lesson_type;
  return { ...HOME_CARD, ...params, content, status: lesson.lessonStatus };
}

function firstLessonParams(lesson: LearnInfoLesson, content: string) {
  const is_true_level = lesson.levelTestNotice ? '0' : '1';
  // The status is fixed here: a first lesson with an unfinished module is reported as 'new', where
  // `lessonStatus` could say 'resume'.
  return { ...HOME_CARD, ...lessonParams(lesson), content, status: 'new', is_true_level };
}

function lessonParams({ card: { lessonId } }: LearnInfoLesson) {
  return { lesson_id: lessonId.id, lesson_type: logLessonType(lessonId) };
}
