/** Which script each lesson of the course plays. A few are written in full; the others are made from their titles. */
import { IMLessonType, LessonID } from '@/protocol/common';
import { type Course, findLesson, type Lesson, sampleCourse } from '../course/course';
import type { Script } from './builders';
import { giftForMum } from './scripts/gift_for_mum';
import { niceToMeetYou } from './scripts/nice_to_meet_you';
import { experienceReview, unitReview } from './scripts/reviews';
import { smallerSize } from './scripts/smaller_size';
import { topicScript } from './scripts/topic';
import { tryItOn } from './scripts/try_it_on';

const { LESSON_TYPE_MAIN, LESSON_TYPE_REVIEW, LESSON_TYPE_EXPERIENCE_REVIEW, LESSON_TYPE_ADVANCE_TEST_REVIEW } =
  IMLessonType;

/** The scripts that are written in full, by their lesson's title. */
export const mainScripts = new Map([
  ['Nice to Meet You', niceToMeetYou],
  ['Can I Try It On?', tryItOn],
  ['A Smaller Size', smallerSize],
  ['A Gift for Mum', giftForMum],
]);

const WRONG_ANSWERS = 2;

/** Topic scripts are added on first use. The course's first lesson greets the learner, so it shares that script. */
const scriptsByTitle = new Map([...mainScripts, ['Hello, English!', niceToMeetYou]]);

function scriptOf({ english, chinese, index, unit, milestone }: Lesson): Script {
  let script = scriptsByTitle.get(english);
  if (!script) {
    const others = new Map((unit ?? milestone).lessons.map((other) => [other.english, other.chinese]));
    others.delete(english);
    script = topicScript([english, chinese], [...others].slice(0, WRONG_ANSWERS), index + (unit?.index ?? 0));
    scriptsByTitle.set(english, script);
  }
  return script;
}

export function allScripts(): Script[] {
  const ofLessons = sampleCourse.milestones.flatMap(({ lessons }) => lessons.map(scriptOf));
  return [...new Set([...mainScripts.values(), unitReview, experienceReview, ...ofLessons])];
}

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
    return { id, lesson, title: '综合复习', isReview: true, script: unitReview };
  }
  return { id, lesson, title: lesson.english, isReview: false, script: scriptOf(lesson) };
}

/** The review after a unit's last lesson. The course's first one is the experience review. */
export function reviewAfter(lesson: Lesson): Playable {
  const isFirst = lesson.milestone.id === 21010n && lesson.unit?.index === 1;
  return playable(lesson, isFirst ? LESSON_TYPE_EXPERIENCE_REVIEW : LESSON_TYPE_REVIEW);
}

/** The developer tools open this lesson's handout by a fixed id. */
const ALIASES = new Map([['6815855836640887054', '210200202']]);

export function findPlayable(course: Course, { id: asked, type }: LessonID): Playable | undefined {
  const id = ALIASES.get(asked) ?? asked;
  const lesson = /^\d+$/.test(id) ? findLesson(course, BigInt(id)) : undefined;
  return lesson && playable(lesson, type || LESSON_TYPE_MAIN);
}
