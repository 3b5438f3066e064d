import type { ReactNode } from 'react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { SpKeys } from '@/constants/sp_keys';
import { routerHooks } from '@/infra/router/router_hooks';
import { RouterUtil } from '@/infra/router/router_util';
import { SpUtil } from '@/infra/util/sp_util';
import { Account } from '@/packages/account';
import { switchUser } from '@/packages/account/testing';
import { device, type LifecycleState } from '@/platform';
import {
  type Activity,
  ActivityType,
  AdvanceTestPart,
  AdvanceTestPartType,
  ExerciseTypeV2,
  LessonID,
  LevelTestAnswerType,
  RespOfAdvanceTestPreview,
  RespOfAdvanceTestResult,
  RespOfGetABSettings,
  RespOfGetAdvanceTestInfo,
  RespOfGetLevelTestInfoV2,
  RespOfSubmitUserAnswer,
  TestPartStatus,
  UserFeedBack,
} from '@/protocol/common';
import { PageRoute } from '@/toolkit';
import { holdTime, tap, wait } from '@/toolkit/testing';
import { withSpeech } from '../activity/oral/testing';
import { showLessonApp } from '../activity/testing';
import { UpgradeResult } from '../upgrade/upgrade_result';
import { UpgradeTestPreview } from '../upgrade/upgrade_test_preview';
import { AnsweredTest } from './answered_test';
import { isListenTestIntro } from './choice/listen_intro';
import { levelUpTest, placementTest } from './exam_config';
import { ExamMain } from './exam_main';
import {
  audioQuestion,
  clozeQuestion,
  matchQuestion,
  oralQuestion,
  pictureQuestion,
  spellingQuestion,
  textQuestion,
} from './testing';

holdTime();

type App = Awaited<ReturnType<typeof withSpeech>>;

/** Lets a long time pass without rendering its frames. */
async function skipTime(ms: number): Promise<void> {
  vi.advanceTimersByTime(ms - 1000);
  await wait(1000);
}

async function push(app: App, page: ReactNode): Promise<void> {
  const route = new PageRoute(() => page, { name: 'exam' });
  void app.navigator.push(route);
  route.animation.value = 1;
  await wait(50);
}

/** A level-up test over these questions and one more. */
async function showQuestions(...activities: Activity[]) {
  const app = await withSpeech(showLessonApp);
  app.server.answer({ SubmitUserAnswer: () => RespOfSubmitUserAnswer.from({ errNo: 0 }) });
  const userFeedBack = UserFeedBack.from({ feedBacks: ['太难', '太多'] });
  const config = levelUpTest({
    isDebug: true,
    activities: [...activities, textQuestion('last')],
    userFeedBack,
    level: 'A2',
    testId: 9n,
    lessonId: LessonID.from({ id: 'T1' }),
  });
  await push(app, <ExamMain {...config} />);
  const answers = () => app.server.requestsOf('SubmitUserAnswer').flatMap((request) => request.answers);
  const choices = () => answers().map((one) => [one.optionAnswer.userOptAnswer, one.uncertainOption]);
  return { ...app, answers, choices };
}

async function showPlacement(activities: Activity[], options = {}, response = {}) {
  const app = await withSpeech(showLessonApp);
  await (await SpUtil.getInstance()).putBool(SpKeys.listenTestIntro, true);
  app.server.answer({
    GetABSettings: () => RespOfGetABSettings.from({ errNo: 0, abConfig: new Map([['enable', 'true']]) }),
    GetLevelTestInfoV2: ({ exerciseSeq }) =>
      RespOfGetLevelTestInfoV2.from({
        errNo: 0,
        exerciseSeq: exerciseSeq + 1,
        exercise: activities[exerciseSeq],
        ...response,
      }),
  });
  await push(app, <ExamMain {...placementTest(options)} />);
  return app;
}

const clockOf = (app: App) =>
  /(\d+)'/.exec([...app.element.querySelectorAll('.tk-text')].map((one) => one.textContent).join(' '))?.[1];

test.each([
  { kind: 'text', question: textQuestion, seconds: 40, taps: [], right: [0], sent: [[], true] },
  { kind: 'audio', question: audioQuestion, seconds: 60, taps: [], right: [0], sent: [[], true] },
  { kind: 'audio', question: audioQuestion, seconds: 60, taps: ['B.'], right: [0], sent: [[1], false] },
  {
    kind: 'spelling',
    question: spellingQuestion,
    seconds: 30,
    taps: ['x'],
    right: [0, 1, 2],
    sent: [[3, -1, -1], true],
  },
  {
    kind: 'cloze',
    question: clozeQuestion,
    seconds: 40,
    taps: ['x', 'o', 'f'],
    right: [0, 1, 2],
    sent: [[3, 0, 2], false],
  },
  { kind: 'match', question: matchQuestion, seconds: 60, taps: ['cat', '猫'], right: [1, 0], sent: [[], true] },
  {
    kind: 'match',
    question: matchQuestion,
    seconds: 60,
    taps: ['狗', 'cat', 'dog', '猫'],
    right: [1, 0],
    sent: [[0, 1], false],
  },
  // The last pair is taken back.
  {
    kind: 'match',
    question: matchQuestion,
    seconds: 60,
    taps: ['狗', 'cat', 'dog', '猫', '猫'],
    right: [1, 0],
    sent: [[], true],
  },
])('a $kind question hands in $sent when its time is up', async ({ question, seconds, taps, right, sent }) => {
  const app = await showQuestions(question('1'));
  for (const text of taps) await app.tapText(text);
  await skipTime(seconds * 1000 - 1000);
  expect(app.answers()).toEqual([]);
  await wait(3100);
  expect(app.choices()).toEqual([sent]);
  expect(app.answers()[0]!.optionAnswer.refOptAnswer).toEqual(right);
  expect(app.text()).toContain('Question last');
});

test('a choice takes one answer, and a second right one shows the banner', async () => {
  vi.setSystemTime(1_700_000_000_000);
  const app = await showQuestions(textQuestion('1'), textQuestion('2'));
  await wait(2000);
  for (const text of ['right', 'wrong', '不清楚答案']) await app.tapText(text);
  expect(app.choices()).toEqual([[[0], false]]);
  const question = textQuestion('1').exerciseActivity.exercise;
  expect(app.answers()[0]).toEqual({
    exerciseId: 7n,
    activityId: '1',
    exerciseType: ExerciseTypeV2.EXERCISE_TYPE_SINGLE_CHOICE,
    activityType: ActivityType.ACTIVITY_TYPE_EXERCISE,
    answerTime: 1,
    answerTimestampUnixSec: 1_700_000_002n,
    optionAnswer: { options: question.singleTextChoice.options, refOptAnswer: [0], userOptAnswer: [0] },
    uncertainOption: false,
  });
  expect(app.server.requestsOf('ReportLessonStudyDuration')).toEqual([
    { studyDurations: [{ lessonId: 'T1', testId: 9n, startTime: 1_700_000_000n, endTime: 1_700_000_002n }] },
  ]);
  await wait(2000);
  await app.tapText('right');
  await wait(50);
  expect(app.element.innerHTML).toContain('exam_great_2');
});

test("a double tap on the don't-know button answers one question", async () => {
  const app = await showQuestions(textQuestion('1'), textQuestion('2'));
  await wait(700);
  await app.tapText('不清楚答案');
  await wait(200);
  await app.tapText('不清楚答案');
  expect([app.answers().length, app.text().includes('Question 2')]).toEqual([1, true]);
  await wait(700);
  await app.tapText('不清楚答案');
  expect(app.answers()).toHaveLength(2);
});

test("setting the device's clock forward takes no time from a question", async () => {
  const app = await showQuestions(textQuestion('1'));
  vi.setSystemTime(Date.now() + 3_600_000);
  await wait(2000);
  expect([app.answers(), clockOf(app)]).toEqual([[], '38']);
});

test('an emptied blank is filled first, and the confirm button waits for all of them', async () => {
  const app = await showQuestions(spellingQuestion('1'));
  for (const text of ['x', 'f', '选好了', 'x', 'o', '选好了']) await app.tapText(text);
  expect(app.answers()).toEqual([]);
  await skipTime(30_000);
  expect(app.choices()).toEqual([[[0, 2, -1], true]]);
});

test('the exit sheet stops the clock, also of a question that arrives under it, and reports the reasons', async () => {
  const app = await showQuestions(textQuestion('1'), textQuestion('2'));
  await app.tapText('wrong');
  await app.navigator.maybePop();
  await wait(1000);
  await skipTime(60_000);
  expect([app.answers().length, clockOf(app)]).toEqual([1, '40']);
  app.navigator.pop();
  await skipTime(5100);
  expect(clockOf(app)).toBe('35');

  await app.navigator.maybePop();
  await wait(300);
  for (const text of ['提交反馈', '太多', '太难', '提交反馈']) await app.tapText(text);
  await wait(500);
  expect(app.events('click')).toMatchObject([
    { feedback_problem: '太难 太多 ', position: 'advance_result', level: 'A2', excise_id: '2', order: 1 },
  ]);
  expect(app.routeNames()).toEqual(['home']);
});

test('on iOS a question that arrives while the app is inactive waits for the learner', async () => {
  vi.spyOn(device, 'isIOS', 'get').mockReturnValue(true);
  const app = await showQuestions(textQuestion('1'), textQuestion('2'));
  await app.tapText('wrong');
  await enter(app, 'inactive');
  await wait(2000);
  await skipTime(60_000);
  expect([app.answers().length, clockOf(app)]).toEqual([1, '40']);
  await enter(app, 'resumed');
  await skipTime(5100);
  expect(clockOf(app)).toBe('35');
  vi.restoreAllMocks();
});

test('the oral intro keeps the clock off across a dialog, and shows once', async () => {
  const app = await showQuestions(oralQuestion('1'), oralQuestion('2'));
  await app.navigator.maybePop();
  await wait(300);
  await app.tapText('继续测试');
  await skipTime(60_000);
  expect([app.answers(), clockOf(app)]).toEqual([[], undefined]);
  await app.speak(10);
  await wait(600);
  expect(clockOf(app)).toBe('30');
  await app.speak(90);
  await wait(1500);
  expect(app.text()).toContain('Say 2');
  await app.startRecording();
  await skipTime(31_000);
  const oral = { exerciseId: 7n, exerciseType: ExerciseTypeV2.EXERCISE_TYPE_READ_AFTER, answerTime: 1 };
  expect(app.answers()).toMatchObject([
    { ...oral, activityId: '1', audioAnswer: { refText: 'Say 1', sorvexResultJson: '90' } },
    { ...oral, activityId: '2', audioAnswer: { refText: '', sorvexResultJson: '' } },
  ]);
});

test('the exit sheet ends a recording without judging it', async () => {
  const app = await showQuestions(oralQuestion('1'));
  await app.speak(90);
  await wait(600);
  app.engine.score = 10;
  await app.startRecording();
  await app.navigator.maybePop();
  await wait(1000);
  app.navigator.pop();
  await wait(1000);
  expect([app.answers(), app.host.argsOf('voice_test_plugin', 'stop').length]).toEqual([[], 2]);
  await app.speak(90);
  expect(app.answers()).toMatchObject([{ audioAnswer: { sorvexResultJson: '90' } }]);
});

test('an oral question shows the banner of a wrong streak only with its own verdict', async () => {
  const app = await showQuestions(textQuestion('1'), textQuestion('2'), oralQuestion('3'));
  for (let wrong = 0; wrong < 2; wrong++) {
    await wait(700);
    await app.tapText('不清楚答案');
  }
  await wait(400);
  await app.speak(90);
  await wait(600);
  expect(app.element.innerHTML).not.toContain('exam_come_on');
  await app.speak(10);
  expect(app.element.innerHTML).toContain('exam_come_on');
});

test('the oral part is skipped once, and the header returns', async () => {
  const app = await showPlacement([oralQuestion('1'), textQuestion('2')]);
  await wait(3100);
  await app.tapText('跳过，查看当前定级结果');
  await app.tapText('跳过，查看当前定级结果');
  await wait(1500);
  await wait(300);
  const statuses = app.server.requestsOf('GetLevelTestInfoV2').map(({ answerStatus }) => answerStatus);
  expect(statuses).toEqual([LevelTestAnswerType.LEVEL_TEST_DEFAULT_ANSWER, LevelTestAnswerType.LEVEL_TEST_SKIP_ORAL]);
  expect(clockOf(app)).toBe('40');
  await app.navigator.maybePop();
  await wait(300);
  expect(app.text()).toContain('为什么要退出测试？');
});

test('back during the start count-down leaves without asking for reasons', async () => {
  const app = await showPlacement([textQuestion('1')]);
  await wait(1000);
  const open = vi.spyOn(RouterUtil(), 'navigator').mockResolvedValue(undefined);
  await app.navigator.maybePop();
  await wait(100);
  expect(open.mock.calls.map(([, url]) => url)).toEqual(['//grading_test']);
  open.mockRestore();
});

test('a listening question is introduced, starts its clock after the clip and allows two plays', async () => {
  const app = await showPlacement([textQuestion('1', 'clip')], { showOralIntroSkip: false });
  expect(app.text()).toContain('听力题即将开始');
  for (const ms of [1600, 2700, 100, 2000]) await wait(ms);
  expect(clockOf(app)).toBe('40');
  const clip = app.players.find(({ source }) => source === 'clip');
  clip!.complete();
  await wait(1100);
  expect(clockOf(app)).toBe('39');
  const button = () => app.element.querySelector('[alt="播放"]')!;
  await tap(button());
  await wait(100);
  clip!.complete();
  await wait(100);
  await tap(button());
  await wait(300);
  expect([clip!.isPlaying, app.text().includes('每段音频仅能播放2次')]).toEqual([false, true]);
});

test('the listening intro of a question that arrives in the background waits for the learner', async () => {
  const app = await showPlacement([textQuestion('1'), textQuestion('2', 'clip')], { showOralIntroSkip: false });
  await app.tapText('wrong');
  await enter(app, 'paused');
  await wait(1000);
  await skipTime(60_000);
  await enter(app, 'resumed');
  expect(app.text()).toContain('听力题即将开始');
  await wait(1600);
  expect(app.text()).toContain('Question 2');
});

async function enter(app: App, state: LifecycleState): Promise<void> {
  app.host.emit('platform/lifecycle', state);
  await wait(20);
}

async function stayInBackground(app: App): Promise<void> {
  await enter(app, 'paused');
  await skipTime(61_000);
  await enter(app, 'resumed');
}

const tapping = (text: string) => (app: App) => app.tapText(text);

test.each([
  { kind: 'text', question: textQuestion, steps: [tapping('right')] },
  { kind: 'unknown', question: textQuestion, steps: [tapping('不清楚答案')] },
  { kind: 'timed-out', question: textQuestion, steps: [() => skipTime(41_000)] },
  { kind: 'picture', question: pictureQuestion, steps: [(app: App) => app.tapLabel('选项 A')] },
  { kind: 'audio', question: audioQuestion, steps: ['A.', '选好了'].map(tapping) },
  { kind: 'spelling', question: spellingQuestion, steps: ['x', 'o', 'f', '选好了'].map(tapping) },
  { kind: 'cloze', question: clozeQuestion, steps: ['x', 'o', 'f', '选好了'].map(tapping) },
  { kind: 'match', question: matchQuestion, steps: ['狗', 'dog', 'cat', '猫', '选好了'].map(tapping) },
  { kind: 'oral', question: oralQuestion, steps: [(app: App) => app.speak(90)] },
])('a $kind answer outlasts the background before, during and after it, and a failed request', async (row) => {
  const app = await showPlacement([row.question('1')], { showOralIntroSkip: false });
  const received: string[] = [];
  const line = { isDown: true };
  app.server.answer({
    GetLevelTestInfoV2({ exerciseSeq, answer }) {
      if (line.isDown) return undefined;
      received.push(`${exerciseSeq}:${answer.activityId}`);
      return RespOfGetLevelTestInfoV2.from({ errNo: 0, exerciseSeq: 2, exercise: textQuestion('next') });
    },
  });
  // The intros.
  if (row.kind === 'oral') await app.speak(90);
  if (row.kind === 'oral' || row.kind === 'audio') await wait(1500);

  for (const step of row.steps) {
    await stayInBackground(app);
    expect(app.server.requestsOf('GetLevelTestInfoV2')).toHaveLength(1);
    await step(app);
  }
  await stayInBackground(app);
  line.isDown = false;
  await enter(app, 'paused');
  await app.tapText('点击重试');
  await stayInBackground(app);
  expect([received, clockOf(app)]).toEqual([['1:1'], '40']);
});

test('neither the clock nor the clip starts in the background, although the coach mark closes there', async () => {
  const app = await showPlacement([textQuestion('1'), textQuestion('2', 'clip')]);
  await (await SpUtil.getInstance()).putBool(SpKeys.listenTestIntro, false);
  await isListenTestIntro();
  await enter(app, 'resumed');
  for (const ms of [3100, 500]) await wait(ms);
  expect(app.text()).toContain('测试结果的准确性哦～');
  await enter(app, 'paused');
  await wait(2500);
  await stayInBackground(app);
  await wait(1000);
  expect(clockOf(app)).toBe('39');

  await app.tapText('wrong');
  await enter(app, 'paused');
  for (const ms of [1000, 3000, 100]) await wait(ms);
  const isPlaying = () => app.players.some((player) => player.source === 'clip' && player.isPlaying);
  expect(isPlaying()).toBe(false);
  await enter(app, 'resumed');
  for (const ms of [3000, 100]) await wait(ms);
  expect(isPlaying()).toBe(true);
});

test.each([
  ['the test is the only page', ''],
  // The page beneath would only lead back to the same test.
  ['the camp has a plain web address', 'https://camp.test'],
])("the error view's back leads on with onboarding when %s", async (_, campUrl) => {
  const app = await showPlacement([textQuestion('1')], { showOralIntroSkip: false, isLanding: true, campUrl });
  if (!campUrl) app.navigator.removeRoute(app.navigator.routes[0]!);
  app.server.answer({ GetLevelTestInfoV2: () => RespOfGetLevelTestInfoV2.from({ errNo: 1 }) });
  await app.tapText('right');
  await wait(3000);
  const open = vi.spyOn(RouterUtil(), 'navigator').mockResolvedValue(undefined);
  await app.tapText('点击返回');
  await wait(50);
  expect(open.mock.calls.map(([, url]) => url)).toEqual(['//skip_test']);
  open.mockRestore();
});

test('a resumed test that is finished, but has no result to open, leads back to the entrance', async () => {
  const open = vi.spyOn(RouterUtil(), 'navigator').mockResolvedValue(undefined);
  await showPlacement([], { testId: 5n, showOralIntroSkip: false }, { finished: true });
  await wait(100);
  expect(open.mock.calls.map(([, url]) => url)).toEqual(['//grading_test']);
  open.mockRestore();
});

test.each([
  ['shown', 0, '很遗憾未通过'],
  ['refused again', 1, '你访问的页面加载失败'],
])(
  'a level-up test whose result was refused leads to it once more, and can be repeated when that is %s',
  async (...row) => {
    const [, errNo, text] = row;
    const app = await withSpeech(showLessonApp);
    const lessonId = LessonID.from({ id: 'T1' });
    const parts = [AdvanceTestPart.from({ partStatus: TestPartStatus.TestPartStatusFinish })];
    const result = { response: RespOfAdvanceTestResult.from({ errNo: 1 }) };
    app.server.answer({
      AdvanceTestPreview: () => RespOfAdvanceTestPreview.from({ errNo: 0, testId: 9n, lessonId, parts }),
      GetAdvanceTestInfo: () => RespOfGetAdvanceTestInfo.from({ errNo: 0, testId: 9n, exercises: [textQuestion('1')] }),
      SubmitUserAnswer: () => RespOfSubmitUserAnswer.from({ errNo: 0 }),
      AdvanceTestResult: () => result.response,
    });
    const start = async () => {
      await push(app, <UpgradeTestPreview enterFrom="" />);
      await app.tapText('开始测试');
      await vi.dynamicImportSettled();
      for (const ms of [100, 400, 400]) await wait(ms);
    };
    await start();
    await app.tapText('right');
    for (const ms of [1000, 1000, 400]) await wait(ms);
    await app.tapText('点击返回');
    await wait(400);
    expect(app.routeNames()).toEqual(['home']);

    result.response = RespOfAdvanceTestResult.from({ errNo, correctRate: 40 });
    await start();
    expect(app.text()).toContain(text);
    app.navigator.pop();
    await wait(400);
    await start();
    expect(app.text()).toContain('Question 1');
    expect(app.server.requestsOf('GetAdvanceTestInfo')).toHaveLength(2);
  },
);

test('a result whose report cannot be opened can be left after the count-down', async () => {
  const app = await withSpeech(showLessonApp);
  app.server.answer({ AdvanceTestResult: () => RespOfAdvanceTestResult.from({ errNo: 0, correctRate: 40 }) });
  await push(app, <UpgradeResult testId={9n} />);
  expect(app.text()).toContain('查看测试结果（3s）');
  await wait(3500);
  await app.navigator.maybePop();
  expect(app.routeNames()).toEqual(['home', 'exam']);
  await wait(600);
  await app.navigator.maybePop();
  expect(app.routeNames()).toEqual(['home']);
});

test('the report waits until the learner has seen the result', async () => {
  const app = await withSpeech(showLessonApp);
  const response = { errNo: 0, correctRate: 40, resultDetailSchema: 'qvschema3024://report' };
  app.server.answer({ AdvanceTestResult: () => RespOfAdvanceTestResult.from(response) });
  const open = vi.spyOn(RouterUtil(), 'navigator').mockResolvedValue(undefined);
  onTestFinished(() => open.mockRestore());
  await enter(app, 'paused');
  await push(app, <UpgradeResult testId={9n} />);
  await skipTime(60_000);
  await enter(app, 'resumed');
  await wait(2500);
  expect(open).not.toHaveBeenCalled();
  await wait(2500);
  expect(open).toHaveBeenCalledOnce();
});

test('a test waits for its learner, and closes for another one', async () => {
  Account.forget();
  const app = await withSpeech(showLessonApp);
  await switchUser(app.host, 7);
  await push(app, <ExamMain {...levelUpTest({ isDebug: true, activities: [textQuestion('1')] })} />);
  for (const [userID, routes] of [
    [undefined, ['home', 'exam']],
    [7, ['home', 'exam']],
    [8, ['home']],
  ] as const) {
    await switchUser(app.host, userID);
    await wait(50);
    expect([userID, app.routeNames()]).toEqual([userID, routes]);
    if (userID !== 8) expect(app.text()).toContain('Question 1');
  }
});

test('leaving a placement test after a logout leads back, and not to a test for the guest', async () => {
  const app = await withSpeech(showLessonApp);
  await switchUser(app.host, 7);
  app.server.answer({
    GetLevelTestInfoV2: () => RespOfGetLevelTestInfoV2.from({ errNo: 0, testId: 9n, exercise: textQuestion('1') }),
  });
  const open = vi.spyOn(RouterUtil(), 'navigator').mockResolvedValue(undefined);
  onTestFinished(() => open.mockRestore());
  await push(app, <ExamMain {...placementTest({ testId: 9n, showOralIntroSkip: false })} />);
  await switchUser(app.host);
  await app.navigator.maybePop();
  await wait(300);
  await app.tapText('跳过反馈');
  await wait(500);
  expect([app.routeNames(), open.mock.calls.length]).toEqual([['home'], 0]);
});

test.each([
  ['placement', ['home', 'exam'], ['//grading_test']],
  ['level-up', ['home'], []],
])("opens no learner's %s result for the one who logs in meanwhile", async (kind, routes, urls) => {
  Account.forget();
  const app = await withSpeech(showLessonApp);
  await (await SpUtil.getInstance()).putBool(SpKeys.listenTestIntro, true);
  await switchUser(app.host, 7);
  let respond = () => {};
  const held = () => new Promise<void>((resolve) => (respond = resolve));
  app.server.answer({
    GetAdvanceTestInfo: () => RespOfGetAdvanceTestInfo.from({ errNo: 0, testId: 9n, exercises: [textQuestion('1')] }),
    SubmitUserAnswer: () => held().then(() => RespOfSubmitUserAnswer.from({ errNo: 0 })),
    GetLevelTestInfoV2: (request) =>
      request.has('answer')
        ? held().then(() =>
            RespOfGetLevelTestInfoV2.from({ errNo: 0, finished: true, testResultSchema: 'qvschema3024://result' }),
          )
        : RespOfGetLevelTestInfoV2.from({ errNo: 0, testId: 9n, exercise: textQuestion('1') }),
  });
  const open = vi.spyOn(RouterUtil(), 'navigator').mockResolvedValue(undefined);
  onTestFinished(() => open.mockRestore());
  await push(app, <ExamMain {...(kind === 'placement' ? placementTest({ testId: 9n }) : levelUpTest())} />);
  for (const ms of [3100, 500]) await wait(ms);
  await app.tapText('right');
  await wait(1000);
  const login = new PageRoute(() => null, { name: 'login' });
  void app.navigator.push(login);
  await switchUser(app.host, 8);
  respond();
  await wait(400);
  login.close();
  for (const ms of [400, 400]) await wait(ms);
  expect([app.routeNames(), open.mock.calls.map(([, url]) => url)]).toEqual([routes, urls]);
});

test('the preview asks for the login once its learner has been logged out', async () => {
  Account.forget();
  const app = await withSpeech(showLessonApp);
  await switchUser(app.host, 7);
  const parts = [AdvanceTestPart.from({ partStatus: TestPartStatus.TestPartStatusDoing })];
  app.server.answer({ AdvanceTestPreview: () => RespOfAdvanceTestPreview.from({ errNo: 0, parts }) });
  await push(app, <UpgradeTestPreview enterFrom="" />);
  const requestLogin = vi.spyOn(routerHooks, 'requestLogin').mockResolvedValue(undefined);
  await switchUser(app.host);
  await app.tapText('开始测试');
  await wait(100);
  expect([requestLogin.mock.calls.length, app.routeNames()]).toEqual([1, ['home', 'exam']]);
  expect(app.server.calls).not.toContain('GetAdvanceTestInfo');
  requestLogin.mockRestore();
});

test('the preview opens no test if its learner is logged out while the tap waits', async () => {
  Account.forget();
  const app = await withSpeech(showLessonApp);
  await switchUser(app.host, 7);
  const parts = [AdvanceTestPart.from({ partStatus: TestPartStatus.TestPartStatusDoing })];
  app.server.answer({ AdvanceTestPreview: () => RespOfAdvanceTestPreview.from({ errNo: 0, testId: 9n, parts }) });
  await push(app, <UpgradeTestPreview enterFrom="" />);
  let readStored = () => {};
  const reading = vi.spyOn(AnsweredTest.prototype, 'find');
  onTestFinished(() => reading.mockRestore());
  reading.mockReturnValue(new Promise((resolve) => (readStored = () => resolve(undefined))));
  await app.tapText('继续「01.」');
  await switchUser(app.host);
  readStored();
  await wait(500);
  expect(app.server.calls).not.toContain('GetAdvanceTestInfo');
});

test('with no part in progress, the preview starts the part that its button names, and shows that it loads', async () => {
  const app = await withSpeech(showLessonApp);
  const { PartTypeWritingTest, PartTypeOralTest } = AdvanceTestPartType;
  const parts = [
    AdvanceTestPart.from({ partType: PartTypeWritingTest, partStatus: TestPartStatus.TestPartStatusFinish }),
    AdvanceTestPart.from({ partType: PartTypeOralTest, partName: '口语' }),
  ];
  app.server.answer({ AdvanceTestPreview: () => RespOfAdvanceTestPreview.from({ errNo: 0, testId: 9n, parts }) });
  await push(app, <UpgradeTestPreview enterFrom="" />);
  let readStored = () => {};
  const reading = vi.spyOn(AnsweredTest.prototype, 'find');
  reading.mockReturnValue(new Promise((resolve) => (readStored = () => resolve(undefined))));
  await app.tapText('继续「02.口语」');
  await wait(600);
  expect(app.element.querySelector('[role=progressbar]')).not.toBeNull();
  readStored();
  reading.mockRestore();
  await vi.dynamicImportSettled();
  await wait(100);
  expect(app.server.requestsOf('GetAdvanceTestInfo')).toMatchObject([{ testId: 9n, partType: PartTypeOralTest }]);
});

test.each([
  ['继续测试', '//webview'],
  ['退出', '//grading_test'],
])('a result that arrives under the question whether to leave waits for the answer %s', async (answer, url) => {
  const app = await showPlacement([oralQuestion('1')]);
  await wait(3100);
  let respond = () => {};
  const held = new Promise<void>((resolve) => (respond = resolve));
  const result = RespOfGetLevelTestInfoV2.from({ errNo: 0, finished: true, testResultSchema: 'qvschema3024://result' });
  app.server.answer({ GetLevelTestInfoV2: () => held.then(() => result) });
  const open = vi.spyOn(RouterUtil(), 'navigator').mockResolvedValue(undefined);
  onTestFinished(() => open.mockRestore());
  await app.tapText('跳过，查看当前定级结果');
  await app.navigator.maybePop();
  await wait(400);
  respond();
  await wait(2000);
  expect(open).not.toHaveBeenCalled();
  await app.tapText(answer);
  await wait(400);
  expect(open.mock.calls.map(([, opened]) => opened)).toEqual([url]);
});
