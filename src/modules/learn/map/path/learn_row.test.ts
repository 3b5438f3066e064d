import { beforeEach, describe, expect, test, vi } from 'vitest';
import { Account } from '@/packages/account';
import { fakeHost } from '@/platform/testing';
import { type CoursePlace, companionsAt, courseMap, courseNodes } from '../../testing';
import type { LearnLessonAni } from '../avatar/learn_lesson_ani';
import { LearnMapDataCenter } from '../learn_map_data_center';
import { studyInfoOf } from '../study_strip/learn_study_info';
import { LearnRow } from './learn_row';
import { avatarPlace, placeOnPath, unlitHeight } from './row_places';

beforeEach(() => {
  fakeHost();
  Account.forget();
  LearnMapDataCenter.forget();
  vi.spyOn(Account.instance, 'isLogin', 'get').mockReturnValue(true);
});

const nodes = courseNodes([3, 5]);
const LAST = nodes.length;

function show(place: CoursePlace, friends: Record<number, string[]> = {}): void {
  LearnMapDataCenter.instance.buildLearnInfo(courseMap(nodes, place), companionsAt(nodes, friends), true);
}

/** Returns the row of the node at a course position, on a 375 px screen. */
function rowAt(place: number, ani?: Partial<LearnLessonAni>): LearnRow {
  const { prevInfo, curInfo } = LearnMapDataCenter.instance;
  return new LearnRow(ani ? prevInfo! : curInfo!, curInfo!, LAST - place, ani as LearnLessonAni, 375, 300);
}

const middleOf = (at: { x: number; y: number } | undefined, size: number) => at && [at.x + size / 2, at.y + size / 2];

describe('the user', () => {
  test('is on the node; the lowest node is left of centre', () => {
    show({ at: 2 });
    expect([0, 1, 2].map((place) => rowAt(place).column)).toEqual([163.5, 211.5, 163.5]);
    expect(middleOf(avatarPlace(rowAt(2)), 56)).toEqual([163.5, 46]);
    expect([1, 3].map((place) => avatarPlace(rowAt(place)))).toEqual([undefined, undefined]);
    expect(unlitHeight(rowAt(3))).toBeUndefined();
  });

  test('is halfway up the path, or higher if reviews are pending below', () => {
    show({ at: 2, isOnEdge: true });
    expect(middleOf(avatarPlace(rowAt(3)), 56)).toEqual([187.5, 196]);
    expect(unlitHeight(rowAt(3))).toBe(150);
    show({ at: 2, isOnEdge: true, reviews: { 2: 1 } });
    const up = (share: number) => 46 + (1 - share) * 300;
    expect(middleOf(avatarPlace(rowAt(3)), 56)![1]).toBeCloseTo(up((244 * 0.66 + 28 + 16 / 6) / 300), 9);
    expect(middleOf(placeOnPath(rowAt(3), 'review'), 20)![1]).toBeCloseTo(up((244 * 0.34 + 28 - 92 / 6) / 300), 9);
    // On other rows, pending reviews are halfway.
    expect(middleOf(placeOnPath(rowAt(2), 'review'), 20)).toEqual([187.5, 196]);
  });

  test('is in the badge of a milestone', () => {
    show({ at: 4 });
    expect(avatarPlace(rowAt(4))).toBeUndefined();
  });
});

test('nodes and path below the walking avatar are unlocked and lit', () => {
  show({ at: 1 });
  show({ at: 3 });
  const pathInfo = { pathLength: 2, prevOffset: 0, curOffset: 0 };
  const walk = { pathInfo, pathValue: 1.25, prevHeaderOpacityValue: 0 };
  expect([1, 2, 3].map((place) => rowAt(place, walk).isLocked)).toEqual([false, true, true]);
  expect([1, 2, 3].map((place) => rowAt(place, walk).getPathColor())).toEqual([0xccffffff, 0xccffffff, 0x33ffffff]);
  expect([2, 3, 4].map((place) => unlitHeight(rowAt(place, walk)))).toEqual([undefined, 225, undefined]);
  expect(avatarPlace(rowAt(1, walk))).toMatchObject({ opacity: 0, arrives: false });
  const arrival = { pathInfo, pathValue: 2, currentHeaderOpacityValue: 0.5, headerSizeValue: 1.1 };
  expect(avatarPlace(rowAt(3, arrival))).toMatchObject({ opacity: 0.5, scale: 1.1, arrives: true });
});

test('a short walk along the path is continuous', () => {
  show({ at: 2, isOnEdge: true });
  show({ at: 2, isOnEdge: true, reviews: { 2: 3 } });
  const pathInfo = { pathLength: 0.16, prevOffset: 0.5, curOffset: 0.66 };
  const ys = [0, 0.16].map((pathValue) => avatarPlace(rowAt(3, { pathInfo, pathValue, prevHeaderOpacityValue: 0 }))!);
  expect(ys.map(({ opacity, glides }) => [opacity, glides])).toEqual([
    [1, true],
    [1, true],
  ]);
  expect(ys[0]!.y + 28).toBeCloseTo(196, 9);
  expect(ys[1]!.y + 28).toBeCloseTo(46 + (1 - (244 * 0.66 + 28 + 16 / 6) / 300) * 300, 9);
});

describe('the strip at a node', () => {
  const stripAt = (place: number, ani?: Partial<LearnLessonAni>) => {
    const study = studyInfoOf(rowAt(place, ani));
    const { lessonName, companions, place: rank } = study?.info ?? {};
    return study && { lessonName, companions: companions?.length, rank, changes: study.from !== undefined };
  };

  test("shows the lesson and the user's rank, or else the companions", () => {
    show({ at: 3 }, { 1: ['a', 'b'], 5: ['c', 'd', 'e', 'f'] });
    expect(stripAt(3)).toEqual({ lessonName: '3', companions: undefined, rank: undefined, changes: false });
    expect(stripAt(1)).toEqual({ lessonName: undefined, companions: 2, rank: undefined, changes: false });
    expect(stripAt(2)).toBeUndefined();
    show({ at: 3 }, { 5: ['c'] });
    expect(stripAt(3)).toEqual({ lessonName: '3', companions: undefined, rank: 2, changes: false });
  });

  test('transitions to its post-lesson content', () => {
    show({ at: 2 }, { 2: ['a'] });
    show({ at: 3 }, { 2: ['a'], 3: ['b'] });
    const pathInfo = { pathLength: 1, prevOffset: 0, curOffset: 0 };
    expect(stripAt(2, { pathInfo, pathValue: 0 })).toMatchObject({ companions: 1, changes: true });
    expect(stripAt(3, { pathInfo, pathValue: 1, currentHeaderOpacityValue: 0.2 })).toMatchObject({
      lessonName: '3',
      rank: 1,
    });
    // The rank moves with the user, even if they only advance to the path above.
    show({ at: 3 }, { 5: ['a'] });
    show({ at: 3, isOnEdge: true }, { 5: ['a'] });
    const left = { lessonName: undefined, companions: undefined, rank: undefined, changes: true };
    expect(stripAt(3, { pathInfo: { pathLength: 0.5, prevOffset: 0, curOffset: 0.5 }, pathValue: 0 })).toEqual(left);
  });
});
