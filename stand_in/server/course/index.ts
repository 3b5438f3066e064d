/** The home page's learning map with what stands on it. */
import {
  CalendarEntrance,
  MapCompanions,
  RespOfAckSkipLesson,
  RespOfGetHomeMilestoneMap,
  RespOfGetMapNodeCardInfo,
  RespOfHome,
} from '@/protocol/common';
import type { OrderHandlers } from '../control';
import { homeNotice } from '../home_notices';
import { companionSetting } from '../mine/companions';
import type { Answers } from '../operations';
import type { User } from '../world';
import { currentCard, nodeCard } from './cards';
import { companionsOf, mapOf, nodeIdOf } from './map';
import type { HomeOffer } from './offer_names';
import { offeredCard, setOffer } from './offers';
import { beginCourse, learnedLessons, moveOn, progress } from './progress';
import { addStudyTime, CHECK_IN_SECONDS, isRecordDay, studiedToday } from './study_time';

/** What a tester can change about a user's course. */
export interface CourseOrder {
  /** Completes the user's current lesson, reviews or test. */
  complete?: boolean;
  /** Restarts the course with about 150 or with 1000 nodes. */
  length?: 'sample' | 'long';
  /** Replaces the next lesson's card; 'lesson' restores it. */
  offer?: HomeOffer | 'lesson';
}

/**
 * Stays below CHECK_IN_SECONDS: one completed stop adds 420 of the 600 seconds, a second brings
 * the day to 840 and makes it a check-in.
 */
const SKIPPED_LESSON_SECONDS = 7 * 60;

/**
 * The order of the steps matters when one order carries several fields. A restart comes first, so
 * that `complete` applies to the new course.
 */
export function steerCourse(user: User, { complete, length, offer }: CourseOrder): void {
  if (length) beginCourse(user, length === 'long');
  if (complete) {
    moveOn(progress(user));
    addStudyTime(user, SKIPPED_LESSON_SECONDS);
  }
  if (offer) setOffer(user, offer === 'lesson' ? undefined : offer);
}

/**
 * Merges the course area into the interface of the control module; the key must match the one in
 * `orders`.
 */
declare module '../control' {
  interface AreaOrders {
    course: CourseOrder;
  }
}

export const orders: OrderHandlers = { course: steerCourse };

export const answers: Answers = {
  HomeV2({ homeMapHash, userPosition }, user) {
    const state = progress(user);
    const here = state.stops[state.at]!;
    // The position that the app still shows; the walk starts there.
    const before = state.stops.find((stop) => nodeIdOf(stop).equals(userPosition)) ?? here;
    // Both the milestone that the app shows and the current one get node states. If they are the
    // same, mapOf still yields one entry.
    const home = RespOfHome.from({
      errNo: 0,
      milestoneMap: mapOf(state, [before.milestone.id, here.milestone.id], homeMapHash),
      mapCompanions: companionSetting(user).isOpen ? companionsOf(state) : new MapCompanions(),
      notice: homeNotice(user),
      userStudyLessonCount: learnedLessons(state),
      calendarEntrance: CalendarEntrance.from({
        userStudyDuration: studiedToday(user),
        clockInThreshold: CHECK_IN_SECONDS,
        newRecord: isRecordDay(user),
      }),
    });
    // An offer takes precedence for guests too. Without one, a guest gets no card at all.
    const offer = offeredCard(user);
    // Without a card the app shows a login prompt.
    if (offer) home.card = offer;
    else if (user !== user.guest) home.card = currentCard(user);
    return home;
  },

  GetHomeMilestoneMap({ milestoneIds, homeMapHash }, user) {
    const homeMilestoneMap = mapOf(progress(user), milestoneIds, homeMapHash);
    return RespOfGetHomeMilestoneMap.from({ errNo: 0, homeMilestoneMap });
  },

  AckSkipLesson({ accept, toLessonId }, user) {
    const state = progress(user);
    // An unknown lesson gives -1, which is below any position, so the next check refuses it just
    // like an earlier lesson. The current lesson itself passes.
    const at = state.stops.findIndex(({ lesson }) => lesson?.id === toLessonId);
    if (accept && at < state.at) return RespOfAckSkipLesson.from({ errNo: 1, errTips: '不能跳到这节课' });
    // Changes the stored progress in place. The edge flag is cleared because the lesson skipped to
    // is not done yet.
    if (accept) Object.assign(state, { at, isOnEdge: false });
    // Declining also clears the offer, so the next HomeV2 falls back to the current lesson's card.
    // A refused skip returns earlier and keeps it.
    setOffer(user, undefined);
    return RespOfAckSkipLesson.from({ errNo: 0 });
  },

  GetMapNodeCardInfo({ nodeId }, user) {
    const card = nodeCard(user, nodeId);
    return RespOfGetMapNodeCardInfo.from(card ? { errNo: 0, card } : { errNo: 1, errTips: '没有这节课' });
  },
};
