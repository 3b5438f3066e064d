/** What a learner did in a completed lesson, for the report page. */
import { IMMERSIVE, pageRoute } from '../addresses';
import { checkInDays, studiedToday } from '../course/study_time';
import type { User } from '../world';
import { runsOf } from './record';
import type { MasteryChange, Run } from './run';

export interface LessonReport {
  title: string;
  goal: string;
  isReview: boolean;
  completedAt: Date;
  seconds: number;
  /** The number of questions that were answered. */
  answered: number;
  /** Percent. */
  accuracy: number;
  longestStreak: number;
  /** The sentences that the learner said, with their latest scores. */
  spoken: { sentence: string; score: number }[];
  mastery: MasteryChange[];
  secondsToday: number;
  checkInDays: number;
}

/** The report page gets the run's id as its query parameter "run". */
export const reportRoute = (run: Run) =>
  pageRoute(`report?run=${run.id}`, { ...IMMERSIVE, title: '学习报告', back_btn_style: 'close' });

/** The report of this run, or without an id that of the latest completed one. */
export function lessonReport(user: User, runId?: string | null): LessonReport | undefined {
  const run = runsOf(user)
    .filter(({ id, completion }) => completion && (!runId || String(id) === runId))
    .at(-1);
  if (!run?.completion) return undefined;
  const { title, script, isReview } = run.playable;
  const spoken = [...run.results.values()].flatMap(({ question, score }) => {
    const { readAfter, oralCloze, listeningRepeat } = question.exerciseActivity.exercise;
    const sentence =
      question.oralDialogueActivity.englishAnswer ||
      readAfter.englishStem ||
      oralCloze.englishRefAnswer ||
      listeningRepeat.englishStem;
    return score === undefined ? [] : [{ sentence, score }];
  });
  return {
    title,
    goal: script.goal,
    isReview,
    completedAt: run.completion.at,
    seconds: run.seconds,
    answered: run.results.size,
    accuracy: run.accuracy,
    longestStreak: run.completion.longestStreak,
    spoken,
    mastery: run.completion.mastery,
    secondsToday: studiedToday(user),
    checkInDays: checkInDays(user).length,
  };
}
