/** The card under the map: what a user can do at a place of the course. */
import {
  AllLessonEndCard,
  HomeCard,
  HomeCardType,
  HomeLessonCard,
  HomeLevelTestCard,
  HomeMapNodeType,
  IMLessonType,
  LessonID,
  type LessonMapNodeId,
  LessonTagType,
  LevelOverflowCard,
  MilestoneTestCard,
} from '@/protocol/common';
import { pictureUrl } from '../addresses';
import { findLesson, type Lesson, type Milestone } from './course';
import type { Progress } from './progress';

/** What the home page offers in place of the next lesson. */
export type HomeOffer = 'level_test' | 'level_overflow';

export function offerCard(offer: HomeOffer): HomeCard {
  if (offer === 'level_test') {
    const levelTestCard = HomeLevelTestCard.from({
      title: '水平测试',
      description: '测一测，从最适合你的课程开始',
      predictCostSec: 480,
    });
    return HomeCard.from({ cardType: HomeCardType.HOME_CARD_TYPE_LEVEL_TEST, levelTestCard });
  }
  const levelOverflowCard = LevelOverflowCard.from({
    title: '你的英语已经很棒了',
    description: '更高级别的课程正在准备中',
    icon: pictureUrl('level-overflow'),
  });
  return HomeCard.from({ cardType: HomeCardType.HOME_CARD_TYPE_LEVEL_OVERFLOW, levelOverflowCard });
}

/** For the user's own place. */
export function currentCard(state: Progress): HomeCard {
  const { stops, at, isOnEdge } = state;
  const { lesson, milestone } = stops[at]!;
  if (at === stops.length - 1 && isOnEdge) return endCard();
  return lesson ? lessonCard(state, lesson, isOnEdge) : testCard(milestone);
}

/** For any node of the map; none for one that is not in the course. */
export function nodeCard(state: Progress, { nodeType, lessonId, milestoneId }: LessonMapNodeId): HomeCard | undefined {
  if (nodeType === HomeMapNodeType.HOME_MAP_NODE_TYPE_LESSON) {
    const lesson = findLesson(state.course, lessonId);
    return lesson && lessonCard(state, lesson, false);
  }
  const milestone = state.course.milestones.find(({ id }) => id === milestoneId);
  return milestone && testCard(milestone);
}

function lessonCard({ stops, at, isOnEdge }: Progress, lesson: Lesson, isReview: boolean): HomeCard {
  const place = stops.findIndex((stop) => stop.lesson === lesson);
  const isLearned = place < at || (place === at && isOnEdge);
  const { LESSON_TAG_TYPE_NEW, LESSON_TAG_TYPE_LEARNED, LESSON_TAG_TYPE_REVIEW } = LessonTagType;
  const type = isReview ? IMLessonType.LESSON_TYPE_REVIEW : IMLessonType.LESSON_TYPE_MAIN;
  const card = HomeLessonCard.from({
    title: isReview ? `复习：${lesson.unit?.theme ?? lesson.chinese}` : lesson.english,
    lessonId: LessonID.from({ id: String(lesson.id), type }),
    tagType: isReview ? LESSON_TAG_TYPE_REVIEW : isLearned ? LESSON_TAG_TYPE_LEARNED : LESSON_TAG_TYPE_NEW,
    predictCostSec: isReview ? 300 : 900,
    description: isReview ? '巩固这个单元的重点' : lesson.chinese,
    isLocked: place > at,
    firstStudy: !isLearned || isReview,
    unitIndex: lesson.unit?.index ?? 0,
    lessonIndex: lesson.unit ? lesson.index : 0,
  });
  return HomeCard.from({ cardType: HomeCardType.HOME_CARD_TYPE_LESSON, lessonCard: card });
}

function testCard({ level, stage }: Milestone): HomeCard {
  const milestoneTestCard = MilestoneTestCard.from({
    title: `${level}·${stage}级测试`,
    description: '通过测试，进入下一阶段',
    predictCostSec: 600,
  });
  return HomeCard.from({ cardType: HomeCardType.HOME_CARD_TYPE_MILESTONE_TEST, milestoneTestCard });
}

function endCard(): HomeCard {
  const allLessonEndCard = AllLessonEndCard.from({ title: '你学完了全部课程', tips: '新的课程即将上线' });
  return HomeCard.from({ cardType: HomeCardType.HOME_CARD_TYPE_LESSON_END, allLessonEndCard });
}
