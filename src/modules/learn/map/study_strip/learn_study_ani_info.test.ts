import { expect, test } from 'vitest';
import { StudyCompanion } from '@/protocol/common';
import { compareInfo, genAniInfo } from './learn_study_ani_info';
import { LearnStudyInfo } from './learn_study_info';

const people = (...ids: number[]) => ids.map((id) => StudyCompanion.from({ userId: BigInt(id), name: `n${id}` }));
const info = (title?: string, ranking?: number, ...ids: number[]) =>
  new LearnStudyInfo(title, ids.length ? people(...ids) : undefined, ranking);

test.each([
  [info('1-1', 0, 1, 2), info('1-1', 0, 1, 2), true, { title: 'show' }],
  [info(undefined, 1, 1), info(undefined, 1, 1), true, undefined],
  [info('1-1', 1), info('1-2', 2), false, { title: 'show', rank: 'change' }],
  [info('1-1'), info(undefined, 0), false, { title: 'hide', rank: 'show' }],
  [info(undefined, 4, 1, 2), info(undefined, 5, 1, 2), true, { rank: 'change' }],
  [info(undefined, undefined, 1, 2), info(undefined, undefined, 2, 1), false, undefined],
  [info(undefined, undefined, 1, 2), info(undefined, undefined, 1, 3), false, { companions: 'change' }],
  [info(undefined, undefined, 1), info(undefined, 2), false, { companions: 'hide', rank: 'show' }],
])('case %#: compares two contents and derives the transition', (from, to, isSame, moves) => {
  expect(compareInfo(from, to)).toBe(isSame);
  expect(genAniInfo(from, to)).toEqual(moves);
});
