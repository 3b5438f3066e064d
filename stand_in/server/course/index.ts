/** The home page's learning map with what stands on it, and the end of a lesson. */
import {
  CalendarEntrance,
  IMLessonType,
  KnowledgePointMasterDegree,
  LessonStudyReportSummary,
  RespOfCompleteLesson,
  RespOfGetHomeMilestoneMap,
  RespOfGetMapNodeCardInfo,
  RespOfHome,
} from '@/protocol/common';
import { pageRoute } from '../addresses';
import type { OrderHandlers } from '../control';
import type { Answers } from '../operations';
import type { User } from '../world';
import { currentCard, type HomeOffer, nodeCard, offerCard } from './cards';
import { companionsOf, mapOf, nodeIdOf } from './map';
import { beginCourse, learnedLessons, moveOn, progress } from './progress';

/** What a tester can change about a user's course. */
export interface CourseOrder {
  /** Ends what the user is at: a lesson, its reviews or a test. */
  complete?: boolean;
  /** Starts the course anew, with about 150 or with 1000 nodes. */
  length?: 'sample' | 'long';
  /** In place of the next lesson, or that again. */
  offer?: HomeOffer | 'lesson';
}

export function steerCourse(user: User, { complete, length, offer }: CourseOrder): void {
  if (length) beginCourse(user, length === 'long');
  if (complete) moveOn(progress(user));
  if (offer) user.part(newWish).offer = offer === 'lesson' ? undefined : offer;
}

declare module '../control' {
  interface AreaOrders {
    course: CourseOrder;
  }
}

export const orders: OrderHandlers = { course: steerCourse };

const newWish = (): { offer?: HomeOffer } => ({});

/** The day's study that counts as a check-in, and the most that the user has done so far. Seconds. */
const CLOCK_IN = 10 * 60;
const RECORD = 18 * 60;

export const answers: Answers = {
  HomeV2({ homeMapHash, userPosition }, user) {
    const state = progress(user);
    const here = state.stops[state.at]!;
    // Where the app still shows the user: it walks on from there.
    const before = state.stops.find((stop) => nodeIdOf(stop).equals(userPosition)) ?? here;
    const home = RespOfHome.from({
      errNo: 0,
      milestoneMap: mapOf(state, [before.milestone.id, here.milestone.id], homeMapHash),
      mapCompanions: companionsOf(state),
      userStudyLessonCount: learnedLessons(state),
      calendarEntrance: CalendarEntrance.from({
        userStudyDuration: state.studiedToday,
        clockInThreshold: CLOCK_IN,
        newRecord: state.studiedToday > RECORD,
      }),
    });
    const { offer } = user.part(newWish);
    // Without a card the app invites to log in.
    if (offer) home.card = offerCard(offer);
    else if (user !== user.guest) home.card = currentCard(state);
    return home;
  },

  GetHomeMilestoneMap({ milestoneIds, homeMapHash }, user) {
    const homeMilestoneMap = mapOf(progress(user), milestoneIds, homeMapHash);
    return RespOfGetHomeMilestoneMap.from({ errNo: 0, homeMilestoneMap });
  },

  GetMapNodeCardInfo({ nodeId }, user) {
    const card = nodeCard(progress(user), nodeId);
    return RespOfGetMapNodeCardInfo.from(card ? { errNo: 0, card } : { errNo: 1, errTips: '没有这节课' });
  },

  CompleteLesson({ lessonId, continuousAcc }, user) {
    const state = progress(user);
    const isReview = lessonId.type === IMLessonType.LESSON_TYPE_REVIEW;
    const isCurrent = String(state.stops[state.at]!.lesson?.id) === lessonId.id && isReview === state.isOnEdge;
    if (isCurrent) moveOn(state);
    const h5ReportSchema = pageRoute('report', { title: '学习报告' });
    const report = { errNo: 0, accuracy: 90, continuousAcc, studyTimeSec: 420, h5ReportSchema };
    if (!isReview) return RespOfCompleteLesson.from(report);
    return RespOfCompleteLesson.from({ ...report, reportSummary: reviewSummary(continuousAcc) });
  },
};

function reviewSummary(continuousAcc: number): LessonStudyReportSummary {
  const points: [string, number, number][] = [
    ['Can I …?', 60, 85],
    ['a smaller size', 40, 70],
    ['How much …?', 80, 65],
    ['try on', 90, 75],
  ];
  const partKps = points.map(([knowledgePoint, previousDegree, degree]) => {
    return KnowledgePointMasterDegree.from({ knowledgePoint, previousDegree, degree });
  });
  return LessonStudyReportSummary.from({ accuracy: 90, continuousAcc, studyDurationSec: 300, partKps });
}
