/*
 * Plays both tests from the first request to the result, through the ask function of a test
 * learner. The placement cases carry testId and exerciseSeq from each reply into the next request,
 * while the level-up case fetches one part at a time and submits its questions singly. orders.exam
 * sets up the state that a case needs, and progress(user) shows where the learner ended up.
 * Requests within a case build on each other, so their order matters.
 */
import { expect, test } from 'vitest';
import {
  type Activity,
  AdvanceTestPartType,
  ExerciseAnswer,
  LevelTestAnswerType,
  OptionAnswer,
  TestPartStatus,
} from '@/protocol/common';
import { progress } from '../course/progress';
import { testLearner } from '../testing';
import { orders } from '.';

/**
 * The reference answer is always 1; choosing 0 makes the answer wrong.
 */
const answerTo = ({ id }: Activity, isRight: boolean) =>
  ExerciseAnswer.from({
    activityId: id,
    optionAnswer: OptionAnswer.from({ refOptAnswer: [1], userOptAnswer: [isRight ? 1 : 0] }),
  });

test.each([
  [true, 'B1'],
  [false, 'A1'],
])('a placement test asks 22 different questions of all kinds; all right: %s', (isRight, level) => {
  const { ask, user } = testLearner({ phone: '1', isNew: true });
  const asked: Activity[] = [];
  let step = ask('GetLevelTestInfoV2');
  // The reply that ends the test is not added to asked, so the list holds just the questions that
  // were put.
  while (!step.finished) {
    const { testId, exerciseSeq, exercise } = step;
    asked.push(exercise);
    step = ask('GetLevelTestInfoV2', { testId, exerciseSeq, answer: answerTo(exercise, isRight) });
  }
  expect(new Set(asked.map(({ id }) => id)).size).toBe(22);
  expect(new Set(asked.map(({ exerciseActivity }) => exerciseActivity.exercise.exerciseType)).size).toBe(9);
  expect(progress(user).stops[progress(user).at].lesson?.milestone.level).toBe(level);
  expect(ask('GetLevelTestHome')).toMatchObject({ hasHistory: true, remainChance: 2, unFinishTestId: 0n });
});

test('a placement test resumes, rejects a repeated answer, ends on a skip and runs out of chances', () => {
  const { ask, user } = testLearner();
  const { testId, exercise } = ask('GetLevelTestInfoV2');
  const first = { testId, exerciseSeq: 1, answer: answerTo(exercise, true) };
  const second = ask('GetLevelTestInfoV2', first);
  // Number 1 has already been answered, so the same request is refused. The two checks after it
  // show that the refusal neither counted as an answer nor changed the open question.
  expect(ask('GetLevelTestInfoV2', first).errNo).toBe(1);
  expect(ask('GetLevelTestHome')).toMatchObject({ unFinishTestId: testId, answerProgress: 1 });
  expect(ask('GetLevelTestInfoV2', { testId }).exercise.id).toBe(second.exercise.id);
  const answerStatus = LevelTestAnswerType.LEVEL_TEST_SKIP_ORAL;
  expect(ask('GetLevelTestInfoV2', { ...first, exerciseSeq: 2, answerStatus }).finished).toBe(true);
  expect(ask('GetLevelTestInfoV2', { ...first, exerciseSeq: 2, answerStatus }).errNo).toBe(1);
  expect(ask('GetLevelTestInfoV2', { testId }).finished).toBe(true);
  orders.exam!(user, { remainChance: 0 });
  expect(ask('GetLevelTestInfoV2').errNo).toBe(16001);
});

test.each([true, false])('a level-up test moves the learner only if it is passed: %s', (passes) => {
  const { ask, user } = testLearner();
  // A certificate is given just for a test that opens a level, so the learner has to stand at such
  // a test for the last check of the result.
  orders.exam!(user, { reach: 'level_test' });
  const before = progress(user).at;
  const written = ask('GetAdvanceTestInfo', { partType: AdvanceTestPartType.PartTypeWritingTest });
  const { testId } = written;
  const submit = (question: Activity) =>
    ask('SubmitUserAnswer', { testId, answers: [answerTo(question, passes)] }).errNo;
  expect(written.exercises.map(submit)).toEqual(Array(8).fill(0));
  // The question already has a verdict and so is no longer among the unanswered ones.
  expect(submit(written.exercises[0])).toBe(1);
  const statuses = ask('AdvanceTestPreview').parts.map(({ partStatus }) => partStatus);
  expect(statuses).toEqual([TestPartStatus.TestPartStatusFinish, TestPartStatus.TestPartStatusDoing]);
  ask('GetAdvanceTestInfo', { testId, partType: AdvanceTestPartType.PartTypeOralTest }).exercises.forEach(submit);

  // The result is asked for twice on purpose: the second request must return the stored result and
  // not move the learner a second time.
  ask('AdvanceTestResult', { testId });
  const result = ask('AdvanceTestResult', { testId });
  expect([result.testResult, result.correctRate, result.has('certificate')]).toEqual([
    passes,
    passes ? 100 : 0,
    passes,
  ]);
  expect(progress(user).at).toBe(before + (passes ? 1 : 0));
  expect(ask('AdvanceTestPreview').has('testId')).toBe(false);
});
