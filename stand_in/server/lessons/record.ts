/** What each learner has played, and how well they master the knowledge points. */
import { IMLessonType, type LessonID } from '@/protocol/common';
import { moveOn, progress } from '../course/progress';
import { hashOf } from '../hash';
import type { User } from '../world';
import { pointsOf } from './builders';
import { findPlayable, type Playable, playable, reviewAfter } from './catalog';
import { type MasteryChange, Run } from './run';

const newRecord = () => ({ runs: [] as Run[], mastery: new Map<string, MasteryChange>() });

/** Oldest first. */
export const runsOf = (user: User): readonly Run[] => user.part(newRecord).runs;

export const findRun = (user: User, id: bigint) => runsOf(user).find((run) => run.id === id);

const runsOfLesson = (user: User, id: LessonID) => runsOf(user).filter((run) => run.playable.id.equals(id));

/** The run to continue: the lesson's latest, unless that is completed. */
export function openRun(user: User, id: LessonID): Run | undefined {
  const latest = runsOfLesson(user, id).at(-1);
  return latest?.completion ? undefined : latest;
}

export function lastCompletedRun(user: User, id: LessonID): Run | undefined {
  return runsOfLesson(user, id)
    .filter((run) => run.completion)
    .at(-1);
}

export function startRun(user: User, lesson: Playable): Run {
  const run = new Run(lesson);
  user.part(newRecord).runs.push(run);
  return run;
}

/** What the map offers now. At a level-up test it is the lesson before the test. */
export function currentLesson(user: User): Playable {
  const { stops, at, isOnEdge } = progress(user);
  const lesson = stops[at].lesson ?? stops[at - 1].lesson!;
  return isOnEdge ? reviewAfter(lesson) : playable(lesson);
}

/** An empty id means the current lesson. */
export function lessonFor(user: User, id: LessonID): Playable | undefined {
  return id.id ? findPlayable(progress(user).course, id) : currentLesson(user);
}

/** The latest change of a point. One that was never practised here has faded a little since its lesson. */
export function masteryOf(user: User, point: string): MasteryChange {
  const after = 45 + (hashOf(point) % 6) * 5;
  return user.part(newRecord).mastery.get(point) ?? { point, before: after + 10, after };
}

/** Completes the run and moves the learner on if it was the lesson on offer. A repeated request changes nothing. */
export function completeRun(user: User, run: Run, longestStreak: number): void {
  if (run.completion) return;
  const mastery = pointsOf(run.playable.script).map((point) => {
    const before = masteryOf(user, point).after;
    return { point, before, after: Math.max(0, Math.min(100, before + gain(run, point))) };
  });
  for (const change of mastery) user.part(newRecord).mastery.set(change.point, change);
  run.completion = { at: new Date(), longestStreak, mastery };

  const state = progress(user);
  const { id, lesson } = run.playable;
  if (state.stops[state.at].lesson === lesson && currentLesson(user).id.equals(id)) moveOn(state);
  else if (id.type === IMLessonType.LESSON_TYPE_REVIEW) state.reviews.delete(lesson);
}

/** A right first try counts most. In a review, a point that was not practised fades. */
function gain(run: Run, point: string): number {
  const results = [...run.results.values()].filter(({ question }) => {
    return question.exerciseActivity.exercise.knowledgePoints.includes(point);
  });
  if (results.length === 0) return run.playable.isReview ? -5 : 0;
  const gains = results.map(({ isCorrect, attempts }) => (isCorrect ? (attempts === 1 ? 25 : 10) : -15));
  return Math.round(gains.reduce((sum, one) => sum + one, 0) / gains.length);
}
