/*
 * Follows a learner through the course by calling the server's answer handlers directly, without
 * HTTP. Lesson answers and tester orders move the position kept with the user; the home answers
 * then show it as a map and a card. Steps within a test build on each other, so they must pass the
 * same user and keep their order.
 */
import { expect, test } from 'vitest';
import {
  HomeCardType,
  HomeMapNodeStatus,
  IMLessonType,
  LessonID,
  ReqOfCompleteLesson,
  ReqOfGetHomeMilestoneMap,
  ReqOfHome,
} from '@/protocol/common';
import { answers as lessonAnswers } from '../lessons';
import { World } from '../world';
import { answers as courseAnswers, steerCourse } from '.';
import { HOME_OFFERS } from './offer_names';
import { progress } from './progress';

const account = { id: '7', name: '小明', avatarUrl: '', gender: 0, phone: '13800000001', isNew: false };
const { HOME_MAP_NODE_STATUS_COMPLETED, HOME_MAP_NODE_STATUS_UNLOCKED, HOME_MAP_NODE_STATUS_LOCKED } =
  HomeMapNodeStatus;

/**
 * Each call makes a new world, so tests share no progress. The phone number decides where the
 * learner starts.
 */
const learner = (phone = account.phone) => new World().user({ ...account, phone });
const home = (user = learner(), homeMapHash = '') => courseAnswers.HomeV2!(ReqOfHome.from({ homeMapHash }), user);
/**
 * At a milestone test the lesson id is falsy, so the milestone's id is returned instead.
 */
const place = (user = learner()) => {
  const { userPosition, isOnEdge } = home(user).milestoneMap;
  return [userPosition.lessonId || userPosition.milestoneId, isOnEdge];
};

test("the map sends the node list once, and only the requested milestones' states", () => {
  const user = learner();
  const { milestoneMap } = home(user);
  // Ids are compared in encoded form as text, because a set would treat equal message objects as
  // different.
  expect(new Set(milestoneMap.mapNodes.map(({ nodeId }) => String(nodeId.encode()))).size).toBe(148);
  // Without a request for others, only the milestone where the user stands has states.
  expect([...milestoneMap.milestoneNodeInfos.keys()]).toEqual([21020n]);

  const { homeMapHash } = milestoneMap;
  // Sending the hash back says that the app already has this node list, so the list comes back
  // empty.
  expect(home(user, homeMapHash).milestoneMap.mapNodes).toEqual([]);
  // One milestone lies before the user's position and one after it, so their first nodes must be
  // completed and locked.
  const request = ReqOfGetHomeMilestoneMap.from({ milestoneIds: [20000n, 21030n], homeMapHash });
  const { homeMilestoneMap } = courseAnswers.GetHomeMilestoneMap!(request, user);
  const states = [...homeMilestoneMap.milestoneNodeInfos.values()].map(({ nodeInfos }) => nodeInfos[0]!.nodeStatus);
  expect(states).toEqual([HOME_MAP_NODE_STATUS_COMPLETED, HOME_MAP_NODE_STATUS_LOCKED]);
  expect([homeMilestoneMap.mapNodes, homeMilestoneMap.homeMapHash]).toEqual([[], homeMapHash]);
});

test('completing lessons advances a user through unit reviews and milestone tests', () => {
  const user = learner();
  const complete = (id: string, type: IMLessonType) =>
    lessonAnswers.CompleteLesson!(ReqOfCompleteLesson.from({ lessonId: LessonID.from({ id, type }) }), user);
  const { LESSON_TYPE_MAIN, LESSON_TYPE_REVIEW } = IMLessonType;
  expect(place(user)).toEqual([210200202n, false]);

  // This lesson lies before the current position, so completing it again must not move the user.
  complete('210200201', LESSON_TYPE_MAIN);
  expect(place(user)).toEqual([210200202n, false]);
  for (const lesson of ['210200202', '210200203', '210200204']) complete(lesson, LESSON_TYPE_MAIN);
  // After the unit's last lesson the user stays on it with `isOnEdge` true, because the review is
  // still due. The review has the same id and differs only in type.
  expect(place(user)).toEqual([210200204n, true]);
  expect(home(user).card.lessonCard.lessonId.type).toBe(LESSON_TYPE_REVIEW);
  expect(complete('210200204', LESSON_TYPE_REVIEW).reportSummary.partKps).toHaveLength(4);
  expect(place(user)).toEqual([210200301n, false]);
  const states = home(user)
    .milestoneMap.milestoneNodeInfos.get(21020n)!
    .nodeInfos.map(({ nodeStatus }) => nodeStatus);
  // The first unlocked node must directly follow the last completed one, with no gap between them.
  expect(states.indexOf(HOME_MAP_NODE_STATUS_UNLOCKED)).toBe(states.lastIndexOf(HOME_MAP_NODE_STATUS_COMPLETED) + 1);

  // Five orders finish the remaining lessons before the test; the position is then a milestone id.
  for (let i = 0; i < 5; i++) steerCourse(user, { complete: true });
  expect(place(user)).toEqual([21030n, false]);
  expect(home(user).card.cardType).toBe(HomeCardType.HOME_CARD_TYPE_MILESTONE_TEST);

  for (let i = 0; i < 201; i++) steerCourse(user, { complete: true });
  expect(home(user).card.cardType).toBe(HomeCardType.HOME_CARD_TYPE_LESSON_END);
  // One more order at the end of the course must change nothing.
  steerCourse(user, { complete: true });
  expect(home(user).card.cardType).toBe(HomeCardType.HOME_CARD_TYPE_LESSON_END);
});

test('users have their own start positions, and a tester can order a thousand nodes', () => {
  expect([place(learner('13800000002')), place(learner('13900000000'))]).toEqual([
    [220200104n, true],
    [200000001n, false],
  ]);
  const user = learner();
  // Lengthening the course must keep the learner's position, and the offer replaces the lesson
  // card.
  steerCourse(user, { length: 'long', offer: 'level_test' });
  expect(home(user).milestoneMap.mapNodes).toHaveLength(1000);
  expect(home(user).card.cardType).toBe(HomeCardType.HOME_CARD_TYPE_LEVEL_TEST);
  expect(place(user)).toEqual([210200202n, false]);
});

test('every offer gives a card when the user stands at a test instead of a lesson', () => {
  const user = learner();
  const state = progress(user);
  // Moves the user by writing to the state itself, which works only as long as `progress` returns
  // the stored object.
  state.at = state.stops.findIndex((stop) => !stop.lesson);
  for (const offer of HOME_OFFERS) {
    steerCourse(user, { offer });
    // The offer's name is the failure message, since the loop would otherwise hide which one gave
    // no card.
    expect(home(user).has('card'), offer).toBe(true);
  }
});
