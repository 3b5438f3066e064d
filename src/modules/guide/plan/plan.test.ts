/*
 * Checks the calculations behind the plan pages without rendering anything. The cases share the
 * course from `levelInfo`, with single fields replaced, and cover lessons and durations, study
 * days, the selector's start and geometry, and the choice of medals.
 */
import { expect, test } from 'vitest';
import { PlanStudyMode, StudyPlanMedal } from '@/protocol/common';
import { aimDaysOf, calculateLesson, estimateDuration } from './plan_estimate';
import { badgeModelOf } from './plan_guide/badge_looks';
import { lastMedalIndex, medalShowList } from './plan_guide/mission';
import { levelInfo } from './testing';
import { LevelChoices, SelectorGeometry } from './widgets/level_selector_model';

// Pairs are level and milestone. The start is counted and the target isn't. A target behind the
// learner is passed before counting begins, so nothing stops the count.
test.each([
  ['up to the target', [2, 1], [2, 3], 20],
  ['from the start without a position', [0, 0], [2, 2], 11],
  ['to the end for a target behind the learner', [2, 2], [1, 0], 120],
  ['from a level without milestones, whatever the milestone', [1, 9], [3, 0], 31],
  ['nothing from an unknown position', [9, 9], [3, 0], 0],
] as const)('counts lessons %s', (_, from, to, count) => {
  const at = ([levelId, stoneId]: readonly [number, number]) => ({ levelId, stoneId });
  expect(calculateLesson(at(from), at(to), levelInfo().levelIntro)).toBe(count);
});

// 21 lessons make 5 weeks, and 5 / 4 rounds to 1 month; 30 make 6 weeks, and 1.5 rounds up to 2.
test('estimates weeks, and months from five weeks on', () => {
  const texts = [0, 20, 21, 30, 50].map((lessons) => Object.values(estimateDuration(lessons, 5)).join(''));
  expect(texts).toEqual(['0周', '4周', '1个月', '2个月', '3个月']);
});

const recommended = PlanStudyMode.from({ modeTagUrl: 'tag', days: 4 });
const selected = (days: number) => PlanStudyMode.from({ selected: true, days });

// A selected mode beats the stored 6 days, which beat the recommended 4. A 0 from the source that
// wins gives the default 5 and doesn't pass on to the next source.
test.each([
  [{}, 5],
  [{ studyMode: [recommended] }, 4],
  [{ aimLevel: 3, aimDays: 6, studyMode: [recommended] }, 6],
  [{ aimLevel: 3, aimDays: 0, studyMode: [recommended] }, 5],
  [{ aimLevel: 3, aimDays: 6, studyMode: [selected(2)] }, 2],
  [{ studyMode: [selected(0)] }, 5],
])('study days, case %#', (fields, days) => {
  expect(aimDaysOf(levelInfo(fields))).toBe(days);
});

// Indexes start at 0, so 4 is the last of five items.
test.each([
  ['the recommended item', {}, 3],
  ['the recommended item if the stored level is 0', { aimLevel: 0 }, 3],
  ['the stored target', { aimLevel: 3, aimMileStone: 7 }, 4],
  ['the next item for a target that was reached', { aimLevel: 2, aimMileStone: 1 }, 2],
  ['the next item for an unknown target', { aimLevel: 2, aimMileStone: 9 }, 2],
  ['the last item for a learner who is there', { userLevel: 3 }, 4],
])('the selector starts at %s', (_, fields, index) => {
  expect(new LevelChoices(levelInfo(fields)).initialIndex).toBe(index);
});

test('the lines rise along the curve, and the handle stays ahead of the learner', () => {
  const geometry = new SelectorGeometry(new LevelChoices(levelInfo()), 343);
  expect([0, 2, 4].map((index) => Math.round(geometry.topOf(index)))).toEqual([47, 88, 202]);
  // The handle may go 10 beyond the outermost choices, 2 and 4; the items before them can't be
  // reached.
  expect([-999, 999].map((x) => geometry.clampHandle(x))).toEqual([
    geometry.handleAt(2) - 10,
    geometry.handleAt(4) + 10,
  ]);
  expect([-999, geometry.handleAt(3) + 20, 999].map((x) => geometry.choiceAt(x))).toEqual([2, 3, 4]);
});

// The row shows up to seven medals: from index 7 of 12 only five are left. With all earned, the
// wall opens at the first medal.
test.each([
  [0, 0, 0],
  [2, 0, 1],
  [8, 3, 7],
  [12, 7, 0],
])('with %i of 12 medals the row starts at %i and the wall at %i', (earned, first, page) => {
  const medals = Array.from({ length: 12 }, (_, i) => StudyPlanMedal.from({ milestoneId: i, isFinished: i < earned }));
  expect(medalShowList(medals)).toEqual(medals.slice(first, first + 7));
  expect(lastMedalIndex(medals)).toBe(page);
});

test('an unearned medal is grey without changing the earned one, and an unknown one has no text', () => {
  // The grey badge is built first, so a change it made to a shared look would show in the earned
  // one.
  expect([false, true].map((isEarned) => badgeModelOf(22020, isEarned).look.imagePath.at(-5))).toEqual(['4', '2']);
  expect(badgeModelOf(22020, true)).toMatchObject({ title: { text: ' A2 ' }, subtitle: { text: '中级' } });
  expect(badgeModelOf(7, true).title).toBeUndefined();
});
