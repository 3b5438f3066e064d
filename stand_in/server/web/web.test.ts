/*
 * Checks the web pages without a server: each test calls a page function or a step handler
 * directly with a test learner, then reads the HTML text or asks the API what changed. The result
 * and camp tests depend on state kept with the user, so their calls must stay in order.
 */
import { expect, test } from 'vitest';
import { JsBridgeMethods } from '@/infra/web/jsbridge/js_bridge_methods';
import { JoinCampStatus, NewUserProgress } from '@/protocol/common';
import { testLearner } from '../testing';
import { bridgePages } from './bridge';
import { takeCampStep } from './camp';
import { recordTestResult, testResultPages } from './test_result';

test('the bridge page has a button for every method', () => {
  const { body } = bridgePages.bridge!(testLearner().user, new URLSearchParams());
  // Filtering for the absent names, instead of testing each one, makes a failure list exactly
  // which methods have no button.
  expect(Object.keys(JsBridgeMethods).filter((name) => !body.text.includes(`>${name}<`))).toEqual([]);
});

test('a recorded test result is shown at its route, with its texts escaped', () => {
  const { user } = testLearner();
  const answers = [
    { skill: '听力', isCorrect: true, stem: 'Easy' },
    { skill: '听力', isCorrect: false, stem: '<script>' },
  ];
  const result = { testName: '升级测试', verdict: '未通过', teacherMessage: '', takenAt: new Date(), answers };
  const route = recordTestResult(user, result);
  // A second result must not change what the first route shows, because the route carries the
  // number of its own result.
  recordTestResult(user, { ...result, verdict: '已通过' });
  // The page's own address is nested in the `url` parameter of the route, hence the two parsing
  // steps.
  const { searchParams } = new URL(new URL(route).searchParams.get('url')!);
  const { text } = testResultPages['test-result']!(user, searchParams).body;
  for (const shown of ['未通过', '50%', '1/2', '&#60;script&#62;']) expect(text).toContain(shown);
  // This question was answered correctly, so it counts in 1/2 but its stem stays out of the list
  // of mistakes.
  expect(text).not.toContain('Easy');
  // Without "test" the index is 0 - 1 = -1, which picks the last result.
  expect(testResultPages['test-result']!(user, new URLSearchParams()).body.text).toContain('已通过');
});

test("the camp pages' steps move onboarding forward, never back", () => {
  const { user, ask } = testLearner({ isNew: true });
  const step = (name: string) => {
    takeCampStep(user, new URLSearchParams({ step: name }));
    return [ask('GetNewUserLabel').progress, ask('CanJoinCamp').campStatus];
  };
  expect(ask('CanJoinCamp').campStatus).toBe(JoinCampStatus.JoinCampJoin);
  expect(step('join')).toEqual([NewUserProgress.ProgressJoinGroup, JoinCampStatus.JoinCampAddWx]);
  expect(step('finish')).toEqual([NewUserProgress.ProgressFinish, JoinCampStatus.JoinCampNot]);
  // Repeating an earlier step after the last one must leave the progress at its end.
  expect(step('join')[0]).toBe(NewUserProgress.ProgressFinish);
});
