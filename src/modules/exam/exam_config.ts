/** What the test page is opened with. */
import { Learner } from '@/packages/account';
import { type Activity, type AdvanceTestPartType, LessonID, UserFeedBack } from '@/protocol/common';
import type { Answered } from './answered_test';

interface CommonOptions {
  /** Whose test it is. Defaults to the current user. */
  learner: Learner;
  /** 0 starts a new test. */
  testId: bigint;
  lessonId: LessonID;
  /** The reasons that the exit sheet offers. */
  userFeedBack: UserFeedBack;
  /** The number of questions answered before this page opened. */
  preIndex: number;
  totalCount: number;
  /** The `enter_from` of analytics events. */
  enterFrom: string;
  /** Runs `activities` instead of asking the server for questions. */
  isDebug: boolean;
  activities: readonly Activity[];
}

export interface PlacementOptions extends CommonOptions {
  campUrl: string;
  /** The test is part of onboarding. */
  isLanding: boolean;
  scene?: string;
  /** The unfinished test that this one replaces. */
  replacedTestId: bigint;
  /** False for a resumed test, which has neither the start count-down nor the link that skips the oral part. */
  showOralIntroSkip: boolean;
}

export interface LevelUpOptions extends CommonOptions {
  /** The part to begin with; unset runs the whole test as one list. */
  type?: AdvanceTestPartType;
  /** All questions were answered on an earlier visit, which ended before the result. */
  answered?: Answered;
  /** The level's name, for analytics. */
  level: string;
}

export type PlacementConfig = PlacementOptions & { isAdvance: false };
export type LevelUpConfig = LevelUpOptions & { isAdvance: true };
export type ExamConfig = PlacementConfig | LevelUpConfig;

const defaults: Omit<CommonOptions, 'learner'> = {
  testId: 0n,
  lessonId: LessonID.empty,
  userFeedBack: UserFeedBack.empty,
  preIndex: 0,
  totalCount: 0,
  enterFrom: '',
  isDebug: false,
  activities: [],
};

export function placementTest(options: Partial<PlacementOptions> = {}): PlacementConfig {
  const own = { campUrl: '', isLanding: false, replacedTestId: 0n, showOralIntroSkip: true };
  return { ...defaults, ...own, learner: new Learner(), ...options, isAdvance: false };
}

export function levelUpTest(options: Partial<LevelUpOptions> = {}): LevelUpConfig {
  return { ...defaults, level: '', learner: new Learner(), ...options, isAdvance: true };
}
