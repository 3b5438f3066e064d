import { beforeEach, describe, expect, test, vi } from 'vitest';
import { Account } from '@/packages/account';
import { fakeHost } from '@/platform/testing';
import { HomeMapNode, HomeMapNodeType, HomeMilestoneMap, LessonMapNodeId } from '@/protocol/common';
import { companionsAt, courseMap, courseNodes } from '../testing';
import { LearnLessonAni } from './avatar/learn_lesson_ani';
import { LearnMapDataCenter } from './learn_map_data_center';
import { getNodeIdKey, type LearnInfo } from './map_nodes';

const isLogin = vi.fn<() => boolean>();
const session = vi.fn<() => number>();
let center: LearnMapDataCenter;

beforeEach(() => {
  fakeHost();
  Account.forget();
  LearnMapDataCenter.forget();
  vi.spyOn(Account.instance, 'isLogin', 'get').mockImplementation(isLogin.mockReturnValue(true));
  vi.spyOn(Account.instance, 'session', 'get').mockImplementation(session.mockReturnValue(1));
  center = LearnMapDataCenter.instance;
});

/** Milestones 20000, 21010 and 21020 with 9, 19 and 9 lessons: 40 nodes and the end above them. */
const nodes = courseNodes([9, 19, 9]);
const fromTop = (place: number) => nodes.length - place;
const ranks = (info: LearnInfo) =>
  info.nodes.map(({ rank, rankOffset }) => (rank === undefined ? null : rank + rankOffset));

test('orders nodes from top to bottom under the end node, each with its parent ids', () => {
  const { HOME_MAP_NODE_TYPE_MILESTONE, HOME_MAP_NODE_TYPE_UNIT, HOME_MAP_NODE_TYPE_LESSON } = HomeMapNodeType;
  const ids = [
    LessonMapNodeId.from({ nodeType: HOME_MAP_NODE_TYPE_MILESTONE, milestoneId: 5n }),
    LessonMapNodeId.from({ nodeType: HOME_MAP_NODE_TYPE_UNIT, unitId: 7n }),
    LessonMapNodeId.from({ nodeType: HOME_MAP_NODE_TYPE_LESSON, lessonId: 123n }),
    LessonMapNodeId.from({ nodeType: HomeMapNodeType.HOME_MAP_NODE_TYPE_STUDY_PLAN }),
    new LessonMapNodeId(),
  ];
  center.buildLearnInfo(
    HomeMilestoneMap.from({ mapNodes: ids.map((nodeId) => HomeMapNode.from({ nodeId })) }),
    undefined,
    true,
  );
  const info = center.curInfo!;
  const seen = info.nodes.map((node) => [node.key, node.milestoneId, node.unitId]);
  expect(seen).toEqual([
    ['3-24000', 24000n, undefined],
    ['0', 5n, 7n],
    ['5', 5n, 7n],
    ['1-123', 5n, 7n],
    ['2-7', 5n, 7n],
    ['3-5', 5n, undefined],
  ]);
  expect(info.nodes[0]!.milestoneTitle).toBe('后续课程即将上线');
  expect([...info.milestoneIndexMap]).toEqual([
    [5n, 5],
    [24000n, 0],
  ]);
  expect(getNodeIdKey(undefined)).toBeUndefined();

  center.buildLearnInfo(new HomeMilestoneMap(), undefined, true);
  expect(center.curInfo!.nodes).toEqual([]);
});

test('milestones without states are requested from the bottom up, two at a time', () => {
  center.buildLearnInfo(courseMap(nodes, { at: 32, statesOf: [21020n] }), undefined, true);
  expect(center.needLoadIdList).toEqual([20000n, 21010n]);
  expect(center.needLoadIds([])).toEqual([20000n, 21010n]);
  expect(center.needLoadIds([21010n, 3n])).toEqual([21010n]);
  expect(center.curInfo!.nodes[fromTop(3)]!.nodeInfo).toBeUndefined();
  expect([center.hasLoadIds([]), center.hasLoadIds([20000n]), center.hasLoadIds([4n])]).toEqual([false, false, true]);

  center.buildLearnInfo(courseMap(nodes, { at: 32, statesOf: [20000n], reviews: { 3: 2 } }), undefined, false);
  expect(center.needLoadIdList).toEqual([21010n]);
  expect(center.curInfo!.nodes[fromTop(3)]!.reviewCount).toBe(2);
  expect(center.curInfo!.nodes[fromTop(31)]!.isShowLearned(undefined, center.curInfo!)).toBe(true);
});

describe('after a lesson', () => {
  const lesson = (before: number, after: number) => {
    center.buildLearnInfo(courseMap(nodes, { at: before }), companionsAt(nodes, { [before]: ['a'] }), true);
    center.buildLearnInfo(courseMap(nodes, { at: after }), companionsAt(nodes, { [after]: ['a', 'b'] }), true);
  };

  test('keeps the previous map and avatar position for the walk', () => {
    lesson(12, 13);
    const { prevInfo, curInfo } = center;
    expect([prevInfo!.currentIndex, curInfo!.currentIndex]).toEqual([fromTop(12), fromTop(13)]);
    const [below, current, above] = [11, 12, 13].map((place) => prevInfo!.nodes[fromTop(place)]!);
    expect(below!.isLocked(current, prevInfo!)).toBe(false);
    expect(above!.isLocked(current, prevInfo!)).toBe(true);
    // Mid-walk, the avatar has reached the next node.
    expect(current!.isShowLearned(above, prevInfo!)).toBe(true);
    expect(LearnLessonAni.lessonAniPath()).toEqual({ pathLength: 1, prevOffset: 0, curOffset: 0 });
  });

  test('milestones that arrive meanwhile do not move the avatar', () => {
    lesson(12, 13);
    center.buildLearnInfo(courseMap(nodes, { at: 13, statesOf: [20000n] }), undefined, false);
    expect(center.prevInfo!.getCurrentNode()!.key).toBe(center.curInfo!.nodes[fromTop(12)]!.key);
    expect(center.curInfo!.getCurrentNode()!.companions).toHaveLength(2);
    expect(LearnLessonAni.lessonAniPath()?.pathLength).toBe(1);
  });

  test.each([
    { before: 12, after: 22, walks: true, jumps: false },
    { before: 12, after: 23, walks: false, jumps: true },
    { before: 12, after: 12, walks: false, jumps: false },
    { before: 23, after: 12, walks: false, jumps: false },
  ])('from $before to $after: walks $walks, jumps $jumps', ({ before, after, walks, jumps }) => {
    lesson(before, after);
    expect([LearnLessonAni.lessonAniPath() !== undefined, center.curInfo!.needScrollToCurrent]).toEqual([walks, jumps]);
  });

  test("a login or logout clears the previous user's data", () => {
    lesson(12, 13);
    session.mockReturnValue(2);
    center.buildLearnInfo(courseMap(nodes, { at: 32, statesOf: [21020n] }), undefined, true);
    expect(center.prevInfo).toBeUndefined();
    expect(center.curInfo!.nodes[fromTop(3)]!.nodeInfo).toBeUndefined();
    isLogin.mockReturnValue(false);
    center.buildLearnInfo(undefined, undefined, true);
    expect(center.curInfo!.nodes).toEqual([]);
    center.buildLearnInfo(courseMap(nodes, { at: 1 }), undefined, true);
    center.buildLearnInfo(courseMap(nodes, { at: 1 }), undefined, true);
    expect([center.prevInfo, center.curInfo!.isLogin]).toEqual([undefined, false]);
  });
});

test('ranks count who is further up the map', () => {
  const few = courseNodes([5]);
  const friends = companionsAt(few, { 4: ['a'], 2: ['b', 'c'], 1: ['d'] });
  center.buildLearnInfo(courseMap(few, { at: 2 }), friends, true);
  expect(ranks(center.curInfo!)).toEqual([null, null, 0, null, 1, 4, null]);
  center.buildLearnInfo(courseMap(few, { at: 2, isOnEdge: true }), friends, true);
  expect(ranks(center.curInfo!)).toEqual([null, null, 0, null, 2, 5, null]);
  expect(ranks(center.prevInfo!)).toEqual([null, null, 0, null, 1, 4, null]);
});
