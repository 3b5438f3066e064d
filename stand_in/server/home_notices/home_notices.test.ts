/*
 * Checks that notices and course cards reach the home data and go away when they should. Each test
 * takes its own learner, brings about a state through an order or `steerCourse`, and then looks
 * only at what `ask` returns. Acknowledgements go through the same path, so sending and clearing
 * are tested together.
 */
import { expect, test } from 'vitest';
import { HomeCardType, HomePopUpType } from '@/protocol/common';
import { steerCourse } from '../course';
import { HOME_OFFERS } from '../course/offer_names';
import { testLearner } from '../testing';
import { orders } from '.';
import { POP_UPS } from './pop_up_names';

test('every pop-up type can be ordered, and is sent until it is acknowledged', () => {
  const { user, ask } = testLearner();
  const types = POP_UPS.map((popUp) => {
    // From the second round on, this also proves that the previous acknowledgement cleared all
    // three notices.
    expect(ask('HomeV2').has('notice')).toBe(false);
    orders.homeNotices!(user, { popUp, topNotice: true, teacherMessage: true });
    ask('PopUpAck', { popKey: 'another' });
    const { popUp: sent, imNotice, topNotice } = ask('HomeV2').notice;
    ask('PopUpAck', { popKey: sent.popKey, imKey: imNotice.imKey, topNoticeKey: topNotice.topNoticeKey });
    return sent.popType;
  });
  // Sixteen names cover twelve types. A Set keeps the order of first appearance, so `POP_UPS` must
  // stay in the order of the type numbers.
  expect([...new Set(types)]).toEqual(Array.from({ length: 12 }, (_, i) => i + 1));
});

test("reaching the day's study time brings one check-in pop-up", () => {
  const { user, ask } = testLearner();
  // This first request fixes how many check-ins count as celebrated. Without it the count would be
  // taken after the lesson, and no pop-up would come.
  ask('HomeV2');
  steerCourse(user, { complete: true });
  const { popType, popKey } = ask('HomeV2').notice.popUp;
  expect(popType).toBe(HomePopUpType.HomeCLockInPop);
  ask('PopUpAck', { popKey });
  expect(ask('HomeV2').has('notice')).toBe(false);
});

test('every card type can be offered, and skipping moves on to the named lesson', () => {
  const { user, ask } = testLearner();
  const offered = (offer: (typeof HOME_OFFERS)[number]) => {
    steerCourse(user, { offer });
    return ask('HomeV2').card;
  };
  expect(new Set(HOME_OFFERS.map((offer) => offered(offer).cardType)).size).toBe(8);
  const { toLessonId } = offered('skip_lessons').skipLessonCard;
  ask('AckSkipLesson', { accept: true, toLessonId });
  const { cardType, lessonCard } = ask('HomeV2').card;
  expect([cardType, lessonCard.lessonId.id]).toEqual([HomeCardType.HOME_CARD_TYPE_LESSON, String(toLessonId)]);
});
