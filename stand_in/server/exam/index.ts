/** The placement test and the level-up test. */
import { RespOfGetTestExercises } from '@/protocol/common';
import type { OrderHandlers } from '../control';
import { progress } from '../course/progress';
import type { Answers } from '../operations';
import { levelUpAnswers, nextTestStop, questionsOfMilestone } from './level_up';
import { Placement, placementAnswers, placementRecord, QUESTION_COUNT } from './placement';

export interface ExamOrder {
  /** Leaves an unfinished placement test at this question, counted from 1, with every other answer right. */
  placementAt?: number;
  remainChance?: number;
  /** Moves the learner to the next level-up test, or to the next that opens a level and so earns a certificate. */
  reach?: 'test' | 'level_test';
}

declare module '../control' {
  interface AreaOrders {
    exam: ExamOrder;
  }
}

export const orders: OrderHandlers = {
  exam(user, { placementAt, remainChance, reach }) {
    const record = placementRecord(user);
    if (remainChance !== undefined) record.remainChance = remainChance;
    if (placementAt !== undefined) {
      const test = new Placement();
      while (test.exerciseSeq < Math.min(placementAt, QUESTION_COUNT)) {
        test.verdicts.set(test.question!, test.exerciseSeq % 2 === 1);
      }
      record.unfinished = test;
    }
    if (reach) {
      const course = progress(user);
      const from = nextTestStop(user);
      const opensLevel = course.stops.findIndex(
        (stop, at) => at >= from && !stop.lesson && stop.milestone.stage === '初',
      );
      Object.assign(course, { at: reach === 'level_test' ? Math.max(from, opensLevel) : from, isOnEdge: false });
    }
  },
};

export const answers: Answers = {
  ...placementAnswers,
  ...levelUpAnswers,

  /** Both tests draw on the same questions. */
  GetTestExercises({ milestoneId }, user) {
    const milestone = progress(user).course.milestones.find(({ id }) => id === milestoneId);
    return RespOfGetTestExercises.from({ errNo: 0, activities: milestone ? questionsOfMilestone(milestone) : [] });
  },
};
