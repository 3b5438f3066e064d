import { type Activity, type ExerciseAnswer, UserFeedBack } from '@/protocol/common';
import { judge } from '../lessons/run';
import type { TestResult } from '../web/test_result';
import { describe } from './questions';

let lastId = BigInt(Date.now());

/** One sitting of a test. */
export class Attempt {
  readonly id = ++lastId;
  /** Whether each answered question was right, in the order of answering. */
  readonly verdicts = new Map<Activity, boolean>();

  record(question: Activity, answer: ExerciseAnswer): void {
    this.verdicts.set(question, judge(answer).isCorrect);
  }

  get rightCount(): number {
    return [...this.verdicts.values()].filter(Boolean).length;
  }

  /** A question without an answer counts as wrong. */
  answersTo(asked: Iterable<Activity>): TestResult['answers'] {
    return [...asked].map((question) => ({ ...describe(question), isCorrect: this.verdicts.get(question) ?? false }));
  }
}

export const exitReasons = UserFeedBack.from({
  feedQuestId: 1,
  feedBacks: ['题目太难', '题目太简单', '题目太多', '现在没时间', '不方便开口', '听不到声音', '只是看看'],
});
