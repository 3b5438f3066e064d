/** One pass of a learner through a lesson: where it stands and what was answered. */
import { type Activity, type ExerciseAnswer, ExerciseScene, ExerciseTypeV2 } from '@/protocol/common';
import { activitiesOf, questionsOf } from './builders';
import type { Playable } from './catalog';

export const ORAL_PASS_SCORE = 60;

export interface Result {
  question: Activity;
  isCorrect: boolean;
  attempts: number;
  /** 0 to 100, for an oral answer. */
  score?: number;
}

/** The app keeps its counters by this id, so ids must not repeat after a restart of the server. */
let lastId = BigInt(Date.now());

export class Run {
  /** The app's `studyProgressId`. */
  readonly id = ++lastId;
  /** The id of the last completed activity of each module; empty for a module not begun. */
  readonly lastCompleted: string[];
  /** The latest result of each question, by activity id. */
  readonly results = new Map<string, Result>();
  /** Ids of the activities whose follow-up exercises were sent. */
  readonly followedUp = new Set<string>();
  seconds = 0;
  /** Right final answers in a row. As in the app, questions inside a video don't count. */
  streak = 0;
  /** Set once the lesson is completed. */
  completion?: { at: Date; longestStreak: number; mastery: MasteryChange[] };

  constructor(readonly playable: Playable) {
    this.lastCompleted = playable.script.modules.map(() => '');
  }

  /** Ignores an activity that the lesson does not have. */
  completeActivity(activityId: string): void {
    const at = this.playable.script.modules.findIndex(({ activities }) =>
      activities.some(({ id }) => id === activityId),
    );
    if (at >= 0) this.lastCompleted[at] = activityId;
  }

  /** Marks everything before this activity, counted from 0, as completed. */
  skipTo(index: number): void {
    for (const { id } of activitiesOf(this.playable.script).slice(0, index)) this.completeActivity(id);
  }

  /** The index of the module that the learner is in. Skipping oral practice can leave earlier ones unfinished. */
  get currentModule(): number {
    const begun = this.lastCompleted.reduce((last, id, at) => (id ? at : last), 0);
    return this.lastCompleted[begun] === this.playable.script.modules[begun].activities.at(-1)?.id ? begun + 1 : begun;
  }

  /** Returns undefined for an answer to a question that the lesson does not have. */
  record(answer: ExerciseAnswer, isFinal: boolean): Result | undefined {
    const question = questionsOf(this.playable.script).find(({ id }) => id === answer.activityId);
    if (!question) return undefined;
    const result = { question, attempts: Math.max(1, answer.answerTime), ...judge(answer) };
    this.results.set(question.id, result);
    const isInVideo = answer.exerciseScene === ExerciseScene.EXERCISE_SCENE_EXPLAIN;
    if (isFinal && !isInVideo) this.streak = result.isCorrect ? this.streak + 1 : 0;
    return result;
  }

  /** The percentage of questions that were answered right in the end; 0 without any. */
  get accuracy(): number {
    const right = [...this.results.values()].filter(({ isCorrect }) => isCorrect);
    return Math.round((right.length * 100) / Math.max(1, this.results.size));
  }
}

/** Percentages before and after a run. */
export interface MasteryChange {
  point: string;
  before: number;
  after: number;
}

export function judge(answer: ExerciseAnswer): Pick<Result, 'isCorrect' | 'score'> {
  if (answer.uncertainOption) return { isCorrect: false };
  if (answer.exerciseType === ExerciseTypeV2.EXERCISE_TYPE_SELECT_ANY) return { isCorrect: true };
  const recording = answer.audioAnswer.chivoxResultJson || answer.audioAnswer.sorvexResultJson;
  if (recording) {
    const score = Number(JSON.parse(recording).overall) || 0;
    return { isCorrect: score >= ORAL_PASS_SCORE, score };
  }
  const { options, refOptAnswer, userOptAnswer } = answer.optionAnswer;
  // Two tiles with the same text can stand in for each other.
  const fits = (right: number, given: number) =>
    right === given || (!!options[right]?.text && options[right].text === options[given]?.text);
  return { isCorrect: refOptAnswer.length > 0 && refOptAnswer.every((right, at) => fits(right, userOptAnswer[at])) };
}
