/** The course as a textbook: milestones with their units, and each lesson's handout. */
import {
  BubbleList,
  BubbleType,
  CourseMilestoneSummary,
  RespOfGetLessonProfile,
  RespOfGetUserMilestone,
  UserCourseLessonSummary,
  UserCourseUnit,
  UserLessonStatus,
} from '@/protocol/common';
import { pictureUrl } from '../addresses';
import { type Lesson, unitsOf } from '../course/course';
import { isLearned, progress } from '../course/progress';
import type { Answers } from '../operations';
import type { User } from '../world';
import { activitiesOf, type Script } from './builders';
import { playable } from './catalog';
import { NO_SUCH_LESSON } from './playing';
import { lessonFor, openRun } from './record';

const LONGEST_READING_PAUSE_SEC = 60;
/**
 * The order in which the handout shows its sections. Cards of any other type are left out.
 */
const HANDOUT_SECTIONS = [
  BubbleType.BUBBLE_TYPE_VOCABULARY,
  BubbleType.BUBBLE_TYPE_GRAMMAR,
  BubbleType.BUBBLE_TYPE_SENTENCE,
];

export const material: Answers = {
  GetUserMilestone({ milestoneId }, user) {
    const { course, stops, at } = progress(user);
    // The stop at `at` is where the learner stands now.
    const current = stops[at].milestone;
    // A milestone id of 0 is falsy and means the current milestone. An unknown id is not replaced
    // by it but refused.
    const asked = milestoneId ? course.milestones.find(({ id }) => id === milestoneId) : current;
    if (!asked) return RespOfGetUserMilestone.from({ errNo: 1, errTips: '没有这个级别' });
    // The full list of milestones goes along with each reply; only the units depend on the one
    // asked for.
    const milestones = course.milestones.map(({ id, level, stage }) => {
      return CourseMilestoneSummary.from({ id, level, milestone: stage });
    });
    const userUnits = unitsOf(asked).map(({ id, index, theme, lessons }) => {
      return UserCourseUnit.from({
        id,
        index,
        title: theme,
        coverImage: pictureUrl(`unit-${id}`),
        lessons: lessons.map((one) => rowOf(user, one)),
      });
    });
    // `milestoneId` tells where the learner stands, not which milestone was asked for; the two
    // differ when another one is being looked at.
    return RespOfGetUserMilestone.from({ errNo: 0, milestones, milestoneId: current.id, userUnits });
  },

  GetLessonProfile({ lessonId }, user) {
    const lesson = lessonFor(user, lessonId);
    if (!lesson) return RespOfGetLessonProfile.from(NO_SUCH_LESSON);
    return RespOfGetLessonProfile.from({
      errNo: 0,
      lessonTitle: lesson.title,
      bubbleLists: handoutOf(lesson.script),
      maxStudyDurationSec: LONGEST_READING_PAUSE_SEC,
    });
  },
};

/**
 * The status is worked out anew for each row and nothing is stored, so it follows the learner's
 * progress by itself.
 */
function rowOf(user: User, lesson: Lesson): UserCourseLessonSummary {
  const { id, title } = playable(lesson);
  const state = progress(user);
  let status = UserLessonStatus.USER_LESSON_STATUS_LOCKED;
  // Asked before `isLearned`, so the current lesson shows as learning or last unlocked in either
  // case. The run is looked up by the lesson's own id; an open review of it does not count.
  if (state.stops[state.at].lesson === lesson) {
    status = openRun(user, id)
      ? UserLessonStatus.USER_LESSON_STATUS_LEARNING
      : UserLessonStatus.USER_LESSON_STATUS_LAST_UNLOCKED;
  } else if (isLearned(state, lesson)) status = UserLessonStatus.USER_LESSON_STATUS_UNLOCKED;
  // The handout opens for the current lesson and the learned ones, while a locked lesson hides it.
  const showLessonProfile = status !== UserLessonStatus.USER_LESSON_STATUS_LOCKED;
  return UserCourseLessonSummary.from({ lessonId: id, title, status, showLessonProfile });
}

/** The knowledge cards that the teacher shows in the lesson, by kind. */
function handoutOf(script: Script): BubbleList[] {
  // Reads both parts from each activity whatever its kind, so even an exercise has to carry them,
  // if only as empty lists.
  const bubbles = activitiesOf(script)
    .flatMap((one) => [...one.presentVideoActivity.teachSegment.bubbleGroups, ...one.presentNotesActivity.noteEntries])
    .flatMap(({ msgs }) => msgs);
  // A section without cards is still sent, with an empty list, so the reply has one entry per
  // section in a fixed order.
  return HANDOUT_SECTIONS.map((type) => BubbleList.from({ type, msgs: bubbles.filter((one) => one.type === type) }));
}
