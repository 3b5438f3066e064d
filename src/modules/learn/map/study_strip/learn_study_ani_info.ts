/** Computes which parts of a node's strip animate when its content changes. */
import type { StudyCompanion } from '@/protocol/common';
import { sameValue } from '@/toolkit';
import type { LearnStudyInfo } from './learn_study_info';

type Change = 'hide' | 'show' | 'change';

export interface LearnStudyAniInfo {
  /** A changed title counts as 'show'. */
  title?: 'hide' | 'show';
  rank?: Change;
  companions?: Change;
}

type Companions = readonly StudyCompanion[] | undefined;

/** Returns true if both render the same. */
export function compareInfo(a: LearnStudyInfo | undefined, b: LearnStudyInfo | undefined): boolean {
  if (!a || !b) return a === b;
  const samePlace = a.place || b.place ? a.ranking === b.ranking : true;
  return a.lessonName === b.lessonName && samePlace && sameCompanions(a.companions, b.companions);
}

function sameCompanions(a: Companions, b: Companions): boolean {
  return a === b || (a?.length === b?.length && (a?.every((one, i) => sameValue(one, b?.[i])) ?? false));
}

/** Returns undefined if nothing changes. */
export function genAniInfo(from: LearnStudyInfo, to: LearnStudyInfo): LearnStudyAniInfo | undefined {
  const info: LearnStudyAniInfo = {
    title: to.lessonName !== undefined ? 'show' : from.lessonName !== undefined ? 'hide' : undefined,
    rank: changeOf(from.ranking, to.ranking, from.ranking !== to.ranking),
    companions: changeOf(from.companions, to.companions, hasNewCompanions(from.companions, to.companions)),
  };
  return Object.values(info).some(Boolean) ? info : undefined;
}

function changeOf(from: unknown, to: unknown, isOther: boolean): Change | undefined {
  if (from === undefined) return to === undefined ? undefined : 'show';
  if (to === undefined) return 'hide';
  return isOther ? 'change' : undefined;
}

function hasNewCompanions(from: Companions = [], to: Companions = []): boolean {
  return from.length !== to.length || to.some(({ userId }) => !from.some((known) => known.userId === userId));
}
