/** The card under the map: the actions available at a position in the course. */
import {
  AllLessonEndCard,
  HomeCard,
  HomeCardType,
  HomeLessonCard,
  HomeMapNodeType,
  type LessonMapNodeId,
  LessonTagType,
  MilestoneTestCard,
  NewLessonReleaseEntry,
} from '@/protocol/common';
import { type Playable, playable } from '../lessons/catalog';
import { expectedSeconds } from '../lessons/detail';
import { currentLesson, openRun } from '../lessons/record';
import type { User } from '../world';
import { findLesson, type Milestone } from './course';
import { isLearned, progress } from './progress';

/** Returns the card for the user's current position. */
export function currentCard(user: User): HomeCard {
  const { stops, at, isOnEdge } = progress(user);
  const { lesson, milestone } = stops[at]!;
  // Both conditions matter: on reaching the last stop the user still has its lesson or test to do,
  // and only `isOnEdge` tells that it is behind them.
  if (at === stops.length - 1 && isOnEdge) return endCard();
  // `currentLesson` can return the unit's review instead of the stop's own lesson, so the card
  // follows what is to be played next. A stop without a lesson is a milestone test.
  return lesson ? lessonCard(user, currentLesson(user)) : testCard(milestone);
}

/** Returns the card for any map node, or undefined if the node isn't in the course. */
export function nodeCard(user: User, { nodeType, lessonId, milestoneId }: LessonMapNodeId): HomeCard | undefined {
  // Looks in the user's own course, since a tester can change its length.
  const { course } = progress(user);
  if (nodeType === HomeMapNodeType.HOME_MAP_NODE_TYPE_LESSON) {
    const lesson = findLesson(course, lessonId);
    return lesson && lessonCard(user, playable(lesson));
  }
  const milestone = course.milestones.find(({ id }) => id === milestoneId);
  return milestone && testCard(milestone);
}

/**
 * `id` identifies what is played, while `lesson` is the course lesson behind it. A review shares
 * its lesson with the main run, so progress is looked up by `lesson` and the open run by `id`.
 */
function lessonCard(user: User, { id, lesson, title, isReview, script }: Playable): HomeCard {
  const state = progress(user);
  const wasLearned = isLearned(state, lesson);
  // Learned lessons and the one at the current stop are open; others are locked. The comparison is
  // by identity, so `lesson` must be the very object that the stops hold, not a copy.
  const isLocked = !wasLearned && state.stops[state.at]!.lesson !== lesson;
  const run = openRun(user, id);
  const { LESSON_TAG_TYPE_NEW, LESSON_TAG_TYPE_LEARNED, LESSON_TAG_TYPE_REVIEW } = LessonTagType;
  // The review tag wins over the learned one, and a review counts as a first study even when its
  // lesson was learned. `uncompletedModule` stays undefined without an open run; the index is
  // clamped, so a run at module 5 of a 5-module script names the last one, index 4. A lesson
  // outside any unit gets 0 for both indexes.
  const card = HomeLessonCard.from({
    title,
    lessonId: id,
    tagType: isReview ? LESSON_TAG_TYPE_REVIEW : wasLearned ? LESSON_TAG_TYPE_LEARNED : LESSON_TAG_TYPE_NEW,
    predictCostSec: expectedSeconds(script.modules),
    description: isReview ? script.goal : lesson.chinese,
    isLocked,
    uncompletedModule: run && script.modules[Math.min(run.currentModule, script.modules.length - 1)].title,
    firstStudy: !wasLearned || isReview,
    showLessonProfile: wasLearned && !isReview,
    unitIndex: lesson.unit?.index ?? 0,
    lessonIndex: lesson.unit ? lesson.index : 0,
  });
  return HomeCard.from({ cardType: HomeCardType.HOME_CARD_TYPE_LESSON, lessonCard: card });
}

/**
 * The estimate of 600 seconds is the same for each milestone, unlike a lesson's, which is computed
 * from its modules.
 */
export function testCard({ level, stage }: Milestone): HomeCard {
  const milestoneTestCard = MilestoneTestCard.from({
    title: `${level}·${stage}级测试`,
    description: '通过测试，进入下一阶段',
    predictCostSec: 600,
  });
  return HomeCard.from({ cardType: HomeCardType.HOME_CARD_TYPE_MILESTONE_TEST, milestoneTestCard });
}

/**
 * Takes no user because its content is fixed.
 */
export function endCard(): HomeCard {
  const entries = [
    NewLessonReleaseEntry.from({ level: 'B2', milestone: '初级', lessonInfo: 'Unit 1-3', releaseTime: '下月上线' }),
    NewLessonReleaseEntry.from({ level: 'C1', lessonInfo: 'Unit 1-12', releaseTime: '敬请期待' }),
  ];
  const allLessonEndCard = AllLessonEndCard.from({ title: '你学完了全部课程', tips: '新的课程即将上线', entries });
  return HomeCard.from({ cardType: HomeCardType.HOME_CARD_TYPE_LESSON_END, allLessonEndCard });
}
