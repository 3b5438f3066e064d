/** What the lesson pages share with the rest of the app. Importing it loads no page. */
import { RouterUtil } from '@/infra/router/router_util';
import { IMLessonType, type LessonID, LessonTagType, type UserLessonDetail } from '@/protocol/common';
import { type BuildContext, ChangeNotifier } from '@/toolkit';

/** The badge above a lesson's title. */
export enum TagType {
  NEW_LESSON,
  LEARNED,
  REVIEW,
  TEST,
}

/** Notifies when a completed lesson goes on to its report; open lesson detail pages then remove themselves. */
export const learnDetailNotifier = new ChangeNotifier();

/** Notifies when the server has completed a lesson, also if the learner had left it by then. The map then refreshes. */
export const lessonCompletedNotifier = new ChangeNotifier();

/** The lesson types that have a detail page, with their analytics names. */
const LOG_NAMES = new Map([
  [IMLessonType.LESSON_TYPE_MAIN, 'standard_lesson'],
  [IMLessonType.LESSON_TYPE_REVIEW, 'comprehensive_review'],
  [IMLessonType.LESSON_TYPE_ADVANCE_TEST_REVIEW, 'advance_fail_review'],
  [IMLessonType.LESSON_TYPE_EXPERIENCE_REVIEW, 'experience_review'],
]);

export function logLessonType(id: LessonID): string {
  return LOG_NAMES.get(id.type) ?? '';
}

/** Parses the route's `lesson_type`. Anything unknown is a main lesson. */
export function parseLessonType(name: string): IMLessonType {
  return [...LOG_NAMES.keys()].find((type) => IMLessonType[type] === name) ?? IMLessonType.LESSON_TYPE_MAIN;
}

export function isNewLesson(lesson: UserLessonDetail): boolean {
  return lesson.tagType === LessonTagType.LESSON_TAG_TYPE_NEW;
}

/** Resolves when the page closes. */
export function navigatorToLessonDetail(
  context: BuildContext,
  lessonId: LessonID,
  enterFrom: string,
): Promise<unknown> {
  const params = { lesson_id: lessonId.id, lesson_type: IMLessonType[lessonId.type], log_enter_from: enterFrom };
  return RouterUtil().navigator(context, '//lesson_detail', { params });
}
