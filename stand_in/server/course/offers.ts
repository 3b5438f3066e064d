/** The cards that a tester can put in place of the next lesson's. */
import {
  Button,
  CampReportCard,
  HomeCard,
  HomeCardType,
  HomeLevelTestCard,
  HomeStudyPlanCard,
  IMLessonType,
  LessonCardLevelTest,
  LessonID,
  LessonSummary,
  LevelOverflowCard,
  SkipLessonCard,
  UserVIPInfo,
} from '@/protocol/common';
import { pageRoute, pictureUrl } from '../addresses';
import type { User } from '../world';
import { currentCard, endCard, testCard } from './cards';
import type { HomeOffer } from './offer_names';
import { progress } from './progress';

const levelTestNotice = () =>
  LessonCardLevelTest.from({
    title: '这节课适合你吗？',
    desc: '花几分钟测一测，从最适合你的课程开始',
    lessonTitle: '为你推荐的课程',
    lessonDesc: '也可以直接开始学习',
  });

/** A variant of the user's current lesson card. At a test or at the course's end, the card stays as it is. */
const lessonWith = (change: (card: HomeCard) => void) => (user: User) => {
  // The change is applied in place to the card that currentCard returns.
  const card = currentCard(user);
  if (card.has('lessonCard')) change(card);
  return card;
};

/**
 * The Record type demands an entry for each name in HOME_OFFERS, so a new offer does not compile
 * until it has a card here. The entries are functions, called on each request, so that cards which
 * depend on progress follow the user's current stop.
 */
const cards: Record<HomeOffer, (user: User) => HomeCard> = {
  first_lesson: lessonWith(({ lessonCard }) => {
    lessonCard.isFirstLesson = true;
    lessonCard.cardUpperNotice = '从这里开始你的第一节课';
  }),
  first_lesson_from_ad: lessonWith((card) => {
    // Takes the whole card, since the VIP info sits beside the lesson card and not inside it.
    card.vipInfo = UserVIPInfo.from({ isFromAd: true });
    card.lessonCard.isFirstLesson = true;
    card.lessonCard.levelTestNotice = levelTestNotice();
  }),
  lesson_or_test: lessonWith(({ lessonCard }) => {
    lessonCard.levelTestNotice = levelTestNotice();
  }),
  special_button: lessonWith((card) => {
    const schema = pageRoute('camp', { title: '训练营' });
    card.specialBtn = Button.from({ text: '加入训练营', schema, btnCode: 'join_camp' });
  }),
  review: lessonWith(({ lessonCard }) => {
    // Keeps the lesson's id and changes only the type, so the card opens the same lesson as a
    // review.
    lessonCard.lessonId = LessonID.from({ id: lessonCard.lessonId.id, type: IMLessonType.LESSON_TYPE_REVIEW });
  }),
  level_test: () =>
    HomeCard.from({
      cardType: HomeCardType.HOME_CARD_TYPE_LEVEL_TEST,
      levelTestCard: HomeLevelTestCard.from({
        title: '水平测试',
        description: '测一测，从最适合你的课程开始',
        predictCostSec: 480,
      }),
    }),
  // Uses the milestone of the current stop, whether the user is at its test or at one of its
  // lessons.
  milestone_test(user) {
    const { stops, at } = progress(user);
    return testCard(stops[at]!.milestone);
  },
  study_plan: () =>
    HomeCard.from({
      cardType: HomeCardType.HOME_CARD_TYPE_STUDY_PLAN,
      studyPlanCard: HomeStudyPlanCard.from({
        title: '制定学习计划',
        description: '定一个目标，每天进步一点点',
        predictCostSec: 60,
      }),
    }),
  skip_lessons: skipCard,
  lesson_end: endCard,
  level_overflow: () =>
    HomeCard.from({
      cardType: HomeCardType.HOME_CARD_TYPE_LEVEL_OVERFLOW,
      levelOverflowCard: LevelOverflowCard.from({
        title: '你的英语已经很棒了',
        description: '下载进阶版，挑战更高级别的课程',
        icon: pictureUrl('gift'),
      }),
    }),
  camp_report: () =>
    HomeCard.from({
      cardType: HomeCardType.HOME_CARD_TYPE_CAMP_REPORT,
      campReportCard: CampReportCard.from({
        title: '训练营结营报告',
        subtitle: '看看这些天你的进步',
        reportSchema: pageRoute('camp', { title: '训练营' }),
      }),
    }),
};

/**
 * Besides creating the empty state, this function is what setOffer, withdrawOffer and offeredCard
 * all pass to `user.part` to reach the same object. An inline copy in one of them would not be the
 * same function.
 */
const newWish = (): { offer?: HomeOffer } => ({});

export function setOffer(user: User, offer: HomeOffer | undefined): void {
  user.part(newWish).offer = offer;
}

/** The learner has done what the card asks for. */
export function withdrawOffer(user: User, offer: HomeOffer): void {
  // Compares first, so that finishing one task leaves a different offer in place.
  if (user.part(newWish).offer === offer) setOffer(user, undefined);
}

/**
 * Undefined without an offer, which lets HomeV2 fall back to the current card.
 */
export function offeredCard(user: User): HomeCard | undefined {
  const { offer } = user.part(newWish);
  return offer && cards[offer](user);
}

/** Offers to skip the next two lessons. */
function skipCard(user: User): HomeCard {
  const { stops, at } = progress(user);
  // Starts with the current lesson, not the one after it, and leaves out tests, so the next two
  // lessons may lie on either side of one.
  const ahead = stops.slice(at).flatMap(({ lesson }) => lesson ?? []);
  // Preparation lessons have no unit and so no simple title. At the last lesson of the course
  // there is only one summary.
  const lessonSummaries = ahead.slice(0, 2).map(({ english, chinese, unit, index }) =>
    LessonSummary.from({
      title: english,
      simpleTitle: unit && `U${unit.index}-${index}`,
      description: `听懂并说出「${chinese}」这个场景里的常用句子。`,
      knowledgePoints: [english, 'Can I ...? 提出请求', '可数名词的单复数'],
    }),
  );
  // The target is the lesson after the two summarised ones: from U2-2 the card lists U2-2 and U2-3
  // and leads to U2-4. With fewer than three lessons left, it is the last one. AckSkipLesson looks
  // this id up among the stops.
  const skipLessonCard = SkipLessonCard.from({
    title: '表现优异！这些课程你已经掌握了',
    tips: '跳过的课程随时可以在地图上找到',
    lessonSummaries,
    toLessonId: (ahead[2] ?? ahead.at(-1))?.id,
  });
  return HomeCard.from({ cardType: HomeCardType.HOME_CARD_TYPE_SKIP_LESSON, skipLessonCard });
}
