import { inherited } from '@/toolkit';
import type { ExamRun } from './run/exam_run';

/** How a question view reaches the test page. Every value is read at the time of use. */
export interface ExamInherited {
  readonly run: Pick<ExamRun, 'submitAnswer' | 'continueCount' | 'answerStatus'>;
  readonly isAdvance: boolean;
  /** Turns on the placement test's hint bubble, don't-know intro, skip link and long banner. */
  readonly abEnableDefineTest: boolean;
  readonly showOralIntroSkip: boolean;
  /** The start count-down covers the question. */
  readonly isCutDown: boolean;
  /** These two happen at most once on a page. */
  hasShowOralIntro: boolean;
  hadShowTripleWrong: boolean;
  /** The oral intro is on screen, so leaving asks for a confirmation instead of a reason. */
  showOralIntro: boolean;
  /** Sets the header's clock. */
  progress(warning: boolean, time: number): void;
  /** False hides the header's progress line and clock; true shows them again. */
  hideHint(isShown: boolean): void;
}

export const ExamInherited = inherited<ExamInherited>(() => false);
