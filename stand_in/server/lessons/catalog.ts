/** Which script each lesson of the course plays. There are a few scripts and many lessons, so they share them. */
import { IMLessonType, LessonID } from '@/protocol/common';
import { type Course, findLesson, type Lesson } from '../course/course';
import type { Script } from './builders';
import { giftForMum } from './scripts/gift_for_mum';
import { niceToMeetYou } from './scripts/nice_to_meet_you';
import { experienceReview, unitReview } from './scripts/reviews';
import { smallerSize } from './scripts/smaller_size';
import { tryItOn } from './scripts/try_it_on';

const { LESSON_TYPE_MAIN, LESSON_TYPE_REVIEW, LESSON_TYPE_EXPERIENCE_REVIEW, LESSON_TYPE_ADVANCE_TEST_REVIEW } =
  IMLessonType;

/** In the order of a unit's lessons, with the id of the lesson that each was written for. */
export const mainScripts = new Map([
  [210100101n, niceToMeetYou],
  [210200202n, tryItOn],
  [210200203n, smallerSize],
  [210200204n, giftForMum],
]);

export const allScripts = [...mainScripts.values(), unitReview, experienceReview];

/** A lesson of the course, or a review that follows it. */
export interface Playable {
  id: LessonID;
  lesson: Lesson;
  title: string;
  isReview: boolean;
  script: Script;
}

export function playable(lesson: Lesson, type = LESSON_TYPE_MAIN): Playable {
  const id = LessonID.from({ id: String(lesson.id), type });
  if (type === LESSON_TYPE_EXPERIENCE_REVIEW) {
    return { id, lesson, title: '体验复习课', isReview: true, script: experienceReview };
  }
  if (type === LESSON_TYPE_REVIEW || type === LESSON_TYPE_ADVANCE_TEST_REVIEW) {
    return { id, lesson, title: `复习：${lesson.unit?.theme ?? lesson.chinese}`, isReview: true, script: unitReview };
  }
  const script = [...mainScripts.values()][(lesson.index - 1) % mainScripts.size];
  return { id, lesson, title: lesson.english, isReview: false, script };
}

/** The review after a unit's last lesson. The course's first one is the experience review. */
export function reviewAfter(lesson: Lesson): Playable {
  const isFirst = lesson.milestone.id === 21010n && lesson.unit?.index === 1;
  return playable(lesson, isFirst ? LESSON_TYPE_EXPERIENCE_REVIEW : LESSON_TYPE_REVIEW);
}

export function findPlayable(course: Course, { id, type }: LessonID): Playable | undefined {
  const lesson = /^\d+$/.test(id) ? findLesson(course, BigInt(id)) : undefined;
  return lesson && playable(lesson, type || LESSON_TYPE_MAIN);
}
