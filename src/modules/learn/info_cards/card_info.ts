/** The model of the card under the map. The map has a `LearnInfo` of its own (`../map/map_nodes.ts`). */
import { AppStatus } from '@/modules/service/app_status';
import {
  type AllLessonEndCard,
  type Button,
  type CampReportCard,
  type HomeCard,
  HomeCardType,
  type HomeLessonCard,
  type HomeLevelTestCard,
  type HomeStudyPlanCard,
  IMLessonType,
  type LessonCardLevelTest,
  type LevelOverflowCard,
  type MilestoneTestCard,
  type SkipLessonCard,
  type UserVIPInfo,
} from '@/protocol/common';
import { learnMapLevelNotifier } from '../learn_notifier';

/** The names cross: the server's level test is `gradingTest` here, and its milestone test is `levelTest`. */
export type LearnInfo =
  | { type: 'lesson'; data: LearnInfoLesson }
  | { type: 'gradingTest'; data: HomeLevelTestCard }
  | { type: 'levelTest'; data: MilestoneTestCard }
  | { type: 'makePlan'; data: HomeStudyPlanCard }
  | { type: 'skipLessons'; data: SkipLessonCard }
  | { type: 'runOut'; data: AllLessonEndCard }
  | { type: 'highLevel'; data: LevelOverflowCard }
  | { type: 'campReport'; data: CampReportCard }
  | { type: 'notLogin' };

export type LearnInfoType = LearnInfo['type'];

const MAP_LEVELS: Partial<Record<LearnInfoType, number>> = { gradingTest: 1, highLevel: 2 };

export const LearnInfo = {
  /** Also sets `learnMapLevelNotifier` for the card. Returns undefined for a logged-in user's unknown card. */
  card(card: HomeCard): LearnInfo | undefined {
    const info = infoOf(card);
    if (info) learnMapLevelNotifier.value = MAP_LEVELS[info.type] ?? 0;
    return info;
  },
};

function infoOf(card: HomeCard): LearnInfo | undefined {
  switch (card.cardType) {
    case HomeCardType.HOME_CARD_TYPE_LESSON: {
      const specialBtn = card.specialBtn.schema ? card.specialBtn : undefined;
      return { type: 'lesson', data: new LearnInfoLesson(card.lessonCard, card.vipInfo, specialBtn) };
    }
    case HomeCardType.HOME_CARD_TYPE_LEVEL_TEST:
      return { type: 'gradingTest', data: card.levelTestCard };
    case HomeCardType.HOME_CARD_TYPE_STUDY_PLAN:
      return { type: 'makePlan', data: card.studyPlanCard };
    case HomeCardType.HOME_CARD_TYPE_SKIP_LESSON:
      return { type: 'skipLessons', data: card.skipLessonCard };
    case HomeCardType.HOME_CARD_TYPE_LESSON_END:
      return { type: 'runOut', data: card.allLessonEndCard };
    case HomeCardType.HOME_CARD_TYPE_MILESTONE_TEST:
      return { type: 'levelTest', data: card.milestoneTestCard };
    case HomeCardType.HOME_CARD_TYPE_LEVEL_OVERFLOW:
      return { type: 'highLevel', data: card.levelOverflowCard };
    case HomeCardType.HOME_CARD_TYPE_CAMP_REPORT:
      return { type: 'campReport', data: card.campReportCard };
    default:
      return AppStatus.instance.getLocalAppStatusWithLogin() ? undefined : { type: 'notLogin' };
  }
}

const REVIEWS = [
  IMLessonType.LESSON_TYPE_REVIEW,
  IMLessonType.LESSON_TYPE_EXPERIENCE_REVIEW,
  IMLessonType.LESSON_TYPE_ADVANCE_TEST_REVIEW,
];

export class LearnInfoLesson {
  constructor(
    readonly card: HomeLessonCard,
    readonly vipInfo: UserVIPInfo,
    /** Replaces all other buttons. */
    readonly specialBtn?: Button,
  ) {}

  /** Names the module at which the learner stopped. */
  get unFinishInfo(): string {
    return this.card.uncompletedModule;
  }

  get hasUnFinishInfo(): boolean {
    return this.unFinishInfo !== '';
  }

  get enable(): boolean {
    return !this.card.isLocked;
  }

  /** Set when the server proposes the placement test. */
  get levelTestNotice(): LessonCardLevelTest | undefined {
    return this.card.has('levelTestNotice') ? this.card.levelTestNotice : undefined;
  }

  get isFirstLessonAndNotFromAd(): boolean {
    return this.card.isFirstLesson && !this.vipInfo.isFromAd;
  }

  /** Such as "U3-2 ", with the blank that separates it from the title. */
  get lessonCoordinate(): string | undefined {
    const { unitIndex, lessonIndex } = this.card;
    return unitIndex > 0 && lessonIndex > 0 ? `U${unitIndex}-${lessonIndex} ` : undefined;
  }

  get lessonStatus(): 'learned' | 'locked' | 'resume' | 'new' {
    if (!this.card.firstStudy) return 'learned';
    if (this.card.isLocked) return 'locked';
    return this.hasUnFinishInfo ? 'resume' : 'new';
  }

  get isAIReview(): boolean {
    return REVIEWS.includes(this.card.lessonId.type);
  }
}
