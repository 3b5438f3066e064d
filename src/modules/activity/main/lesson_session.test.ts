import { afterEach, beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { lessonCompletedNotifier } from '@/modules/lesson/lesson_entry';
import { Account } from '@/packages/account';
import { switchUser } from '@/packages/account/testing';
import { debugPrinter } from '@/platform';
import { fakeHost } from '@/platform/testing';
import {
  ActivityType,
  AdaptiveModel,
  ExerciseAnswer,
  IMLessonType,
  LessonModuleType,
  RespOfCompleteLesson,
  RespOfReportLessonStudyDuration,
  RespOfReportStudyProgress,
  RespOfSubmitUserAnswerV2,
} from '@/protocol/common';
import { ActivityModel, type LessonRun } from '../data/activity_model';
import { resendReports } from '../data/progress_outbox';
import { StudyType } from '../data/resume_point';
import { adaptiveResponse, lessonOf, lessonServer, moduleOf } from '../testing_lessons';
import { LessonSession } from './lesson_session';
import { StudyStopwatch } from './study_stopwatch';

let runs = 0n;

function newApp() {
  const host = fakeHost({ tallyo: { onEventV3: () => null }, mirel: { mirel_info: () => null } });
  return { host, server: lessonServer(host) };
}

async function start(
  modules: Parameters<typeof lessonOf>[0],
  run: Partial<LessonRun> = {},
  { host, server } = newApp(),
) {
  const view = {
    onChange: vi.fn(),
    preload: vi.fn(),
    showModuleEnding: vi.fn(async (_name: string) => {}),
    askRetry: vi.fn(async () => false),
    onEnd: vi.fn(),
  };
  const model = new ActivityModel({
    data: lessonOf(modules),
    studyProgressId: ++runs,
    isNew: true,
    enterFrom: 'test',
    ...run,
  });
  const stopwatch = new StudyStopwatch((from, to) => session.reportStudyTime(from, to));
  const session = new LessonSession(model, stopwatch, view);
  await session.start();
  const current = () => model.currentActivity()!;
  return {
    server,
    view,
    session,
    model,
    current,
    async next(afterMs = 0) {
      await vi.advanceTimersByTimeAsync(afterMs);
      await session.next(current());
      await vi.advanceTimersByTimeAsync(0);
    },
    answer: (isCorrect: boolean, options = {}) =>
      session.submitAnswer(new ExerciseAnswer(), { isCorrect, isFinal: true, ...options }),
    reports: () => server.requestsOf('ReportStudyProgress').map((one) => [one.activityId, one.isModuleComplete]),
    events: () =>
      host.argsOf('tallyo', 'onEventV3').map(({ event, extJsonStr }) => ({ event, ...JSON.parse(extJsonStr) })),
  };
}

beforeEach(() => {
  vi.spyOn(debugPrinter, 'print').mockImplementation(() => {});
  vi.useFakeTimers({ now: 1_000_000 });
});
afterEach(() => void vi.useRealTimers());

it('reports progress for its own activities and study time for all, then completes the lesson', async () => {
  const [type, video] = [LessonModuleType.LESSON_MODULE_TYPE_DIALOGUE, LessonModuleType.LESSON_MODULE_TYPE_SCENE_VIDEO];
  const modules = [moduleOf(['a', 'b']), moduleOf(['c'], { type: video })];
  const { server, view, model, next, answer } = await start(modules);
  server.answer({ SubmitUserAnswerV2: () => adaptiveResponse(AdaptiveModel.ADAPTIVE_MODEL_NEXT, 'extra') });
  await answer(false, { isAdaptiveExercise: true });
  for (const ms of [2000, 3000, 500, 1000]) await next(ms);

  const { studyProgressId } = model;
  const run = { lessonId: { id: 'L1', type: IMLessonType.LESSON_TYPE_MAIN }, studyProgressId };
  expect(server.requestsOf('SubmitUserAnswerV2')).toEqual([
    { ...run, answer: {}, isAdaptiveExercise: true, isLastChance: true },
  ]);
  expect(server.requestsOf('ReportStudyProgress')).toEqual([
    { ...run, activityId: 'a', moduleType: type, moduleId: 1n, isModuleComplete: false },
    { ...run, activityId: 'b', moduleType: type, moduleId: 1n, isModuleComplete: true },
    { ...run, activityId: 'c', moduleType: video, moduleId: 2n, isModuleComplete: true },
  ]);
  const span = { lessonId: 'L1', studyProgressId, activityType: ActivityType.ACTIVITY_TYPE_EXERCISE };
  expect(server.requestsOf('ReportLessonStudyDuration')).toEqual([
    { studyDurations: [{ ...span, activityId: 'a', startTime: 1000n, endTime: 1002n }] },
    { studyDurations: [{ ...span, activityId: 'extra', startTime: 1002n, endTime: 1005n }] },
    { studyDurations: [{ ...span, activityId: 'c', startTime: 1005n, endTime: 1006n }] },
  ]);
  expect(server.calls.at(-1)).toBe('CompleteLesson');
  expect(server.requestsOf('CompleteLesson')).toEqual([{ ...run, continuousAcc: 0 }]);
  expect(view.preload.mock.calls.map(([{ id }]) => id)).toEqual(['b', 'c']);
  expect(view.onEnd).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ kind: 'completed' }));
});

it('counts only final answers outside videos, and carries the runs into a continued lesson', async () => {
  const modules = [moduleOf(['a', 'b'], { lastCompletedActivityId: 'a' })];
  const first = await start(modules);
  const severalCorrectCallback = vi.fn();
  await first.answer(true, { severalCorrectCallback });
  await first.answer(false, { severalCorrectCallback, isFinal: false });
  await first.answer(false, { severalCorrectCallback, isVideoInsert: true });
  await first.answer(true, { severalCorrectCallback });
  await first.answer(true, { severalCorrectCallback });
  await first.answer(false, { severalCorrectCallback });
  await first.answer(true, { severalCorrectCallback });
  await first.next();

  const second = await start(modules, {
    studyProgressId: first.model.studyProgressId,
    studyType: StudyType.continueStudy,
  });
  await second.answer(true, { severalCorrectCallback });
  expect(severalCorrectCallback.mock.calls).toEqual([[1], [2], [3], [0], [1], [2]]);
  await second.next();
  expect(second.server.requestsOf('CompleteLesson')).toMatchObject([{ continuousAcc: 3 }]);
});

it('ignores a repeated `next` during the module ending, and a late one after it', async () => {
  const grammar = moduleOf(['a'], { type: LessonModuleType.LESSON_MODULE_TYPE_GRAMMAR });
  const { session, view, current, reports } = await start([grammar, moduleOf(['b', 'c'], { title: '句型' })]);
  const entry = current();
  await Promise.all([session.next(entry), session.next(entry)]);
  await session.next(entry);
  await vi.advanceTimersByTimeAsync(0);
  expect(view.showModuleEnding).toHaveBeenCalledExactlyOnceWith('句型');
  expect(current().activity.id).toBe('b');
  expect(reports()).toEqual([['a', true]]);
});

it('logs each activity with its rank, and its close with the seconds spent on it', async () => {
  const { session, next, current, events } = await start([moduleOf(['a', 'b'])]);
  await next(5000);
  await vi.advanceTimersByTimeAsync(3000);
  session.closeLogActivity(current(), { selectedAnswer: 'Hi', result: 1 });
  await vi.advanceTimersByTimeAsync(0);
  expect(events()).toMatchObject([
    { event: 'show', activity_id: 'a', rank: 1, activity_type: 'single_choice_text', lesson_type: 'standard_lesson' },
    { event: 'show', activity_id: 'b', rank: 2 },
    { event: 'close', activity_id: 'b', duration: 3, question_answer: 'Hi', result: 1 },
  ]);
});

it('raises one alarm when an activity is shown a fourth time without being closed', async () => {
  const alarms = [];
  for (let i = 0; i < 5; i++) {
    const { events } = await start([moduleOf(['stuck'])]);
    await vi.advanceTimersByTimeAsync(1000);
    alarms.push(events().filter(({ event }) => event === 'show_close_count_exception').length);
  }
  expect(alarms).toEqual([0, 0, 0, 1, 0]);
});

describe('when the session expires during a lesson', () => {
  const EXPIRED = { errNo: 10016 };
  const [ann, ben] = [7, 8];

  async function startAs(userID: number, modules = [moduleOf(['a', 'b'])], run: Partial<LessonRun> = {}) {
    const app = newApp();
    Account.forget();
    await switchUser(app.host, userID);
    return { ...(await start(modules, run, app)), app };
  }

  it("sends the learner's work when they are back, and never as somebody else's", async () => {
    const { server, next, answer, app } = await startAs(ann);
    server.answer({
      SubmitUserAnswerV2: () => RespOfSubmitUserAnswerV2.from(EXPIRED),
      ReportStudyProgress: () => RespOfReportStudyProgress.from(EXPIRED),
      ReportLessonStudyDuration: () => RespOfReportLessonStudyDuration.from(EXPIRED),
      CompleteLesson: () => RespOfCompleteLesson.from(EXPIRED),
    });
    await answer(true);
    await next(1000);
    // The host logs out only now.
    await switchUser(app.host);
    await answer(true);
    await next(1000);
    const before = server.calls.length;
    await switchUser(app.host, ben);
    await answer(true);
    await resendReports();
    expect(server.calls.length).toBe(before);

    server.answer({
      SubmitUserAnswerV2: () => new RespOfSubmitUserAnswerV2(),
      ReportStudyProgress: () => new RespOfReportStudyProgress(),
      ReportLessonStudyDuration: () => new RespOfReportLessonStudyDuration(),
    });
    await switchUser(app.host, ann);
    await resendReports();
    await resendReports();
    const received = server.calls.slice(before).sort();
    expect(received).toEqual([
      'ReportLessonStudyDuration',
      'ReportLessonStudyDuration',
      'ReportStudyProgress',
      'SubmitUserAnswerV2',
      'SubmitUserAnswerV2',
      'SubmitUserAnswerV2',
    ]);
    expect(server.requestsOf('ReportStudyProgress').at(-1)).toMatchObject({ activityId: 'b', isModuleComplete: true });
  });

  it('keeps the work if the learner comes back without a network', async () => {
    const { server, next, answer, app } = await startAs(ann);
    await switchUser(app.host);
    await answer(true);
    await next(1000);
    expect(server.calls).toEqual([]);
    app.host.answer({ platform: { getConnection: () => 'none' } });
    server.answer({ SubmitUserAnswerV2: () => undefined, ReportLessonStudyDuration: () => undefined });
    await switchUser(app.host, ann);
    await resendReports();
    const before = server.calls.length;

    app.host.answer({ platform: { getConnection: () => 'wifi' } });
    await resendReports();
    expect(server.calls.slice(before)).toEqual(
      expect.arrayContaining(['SubmitUserAnswerV2', 'ReportLessonStudyDuration']),
    );
  });

  it('completes the lesson on the next visit of its learner, not of another user or in another run', async () => {
    const { server, view, next, app, model } = await startAs(ann, [moduleOf(['a'])]);
    server.answer({ CompleteLesson: () => RespOfCompleteLesson.from(EXPIRED) });
    await next();
    expect(view.onEnd).toHaveBeenCalledExactlyOnceWith({ kind: 'abandoned' });
    server.answer({ CompleteLesson: () => new RespOfCompleteLesson() });
    const visit = (studyProgressId = model.studyProgressId) => start([moduleOf(['a'])], { studyProgressId }, app);
    await switchUser(app.host, ben);
    expect((await visit()).view.onEnd).not.toHaveBeenCalled();
    await switchUser(app.host, ann);
    expect((await visit(++runs)).view.onEnd).not.toHaveBeenCalled();
    expect((await visit()).view.onEnd).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ kind: 'completed' }));
  });
});

describe('the end', () => {
  it.each([
    [{ enterFrom: 'cms' }, 'previewed'],
    [{ studyType: StudyType.moduleStudy, moduleIndex: 1 }, 'incomplete'],
    [{ studyType: StudyType.moduleStudy, moduleIndex: 9 }, 'failed'],
  ])('of a run with %o is "%s", without a completion', async (run, kind) => {
    const { server, view, next } = await start([moduleOf([]), moduleOf(['a'])], run);
    await next();
    expect(view.onEnd).toHaveBeenCalledExactlyOnceWith({ kind });
    expect(server.calls).not.toContain('CompleteLesson');
  });

  it('repeats a refused completion for as long as the learner retries', async () => {
    const { server, view, next } = await start([moduleOf(['a'])]);
    server.answer({ CompleteLesson: () => RespOfCompleteLesson.from({ errNo: 1 }) });
    view.askRetry.mockResolvedValueOnce(true);
    await next();
    expect(server.requestsOf('CompleteLesson')).toHaveLength(2);
    expect(view.onEnd).toHaveBeenCalledExactlyOnceWith({ kind: 'abandoned' });
  });

  it('is tried again after three seconds, also while the progress reports get no response', async () => {
    const { server, view, next } = await start([moduleOf(['a'])]);
    server.answer({ ReportStudyProgress: () => undefined, CompleteLesson: () => undefined });
    view.askRetry.mockImplementationOnce(async () => {
      server.answer({ ReportStudyProgress: () => new Promise(() => {}) });
      return true;
    });
    void next();
    await vi.advanceTimersByTimeAsync(2999);
    expect(server.requestsOf('CompleteLesson')).toHaveLength(1);
    await vi.advanceTimersByTimeAsync(1);
    expect(server.requestsOf('CompleteLesson')).toHaveLength(2);
  });

  it.each([
    ['accepted', () => new RespOfCompleteLesson(), 'completed', false],
    ['unanswered', () => undefined, 'abandoned', true],
    ['refused', () => RespOfCompleteLesson.from({ errNo: 1 }), 'abandoned', false],
  ])('of a run that was left uncompleted is repeated on the next visit: %s', async (_name, answer, kind, isKept) => {
    const app = newApp();
    const run = { studyProgressId: ++runs, studyType: StudyType.continueStudy };
    const visit = () => start([moduleOf(['a'], { lastCompletedActivityId: 'a' })], run, app);
    app.server.answer({ CompleteLesson: () => undefined });
    const first = await visit();
    await first.answer(true);
    await first.next();

    app.server.answer({ CompleteLesson: answer });
    const { view } = await visit();
    expect(view.onChange).not.toHaveBeenCalled();
    expect(view.onEnd).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ kind }));
    expect(app.server.requestsOf('CompleteLesson')).toMatchObject([{ continuousAcc: 1 }, { continuousAcc: 1 }]);

    const third = await visit();
    expect(third.session.isPlaying(third.current())).toBe(!isKept);
  });

  it.each([
    ['NEXT', {}, true],
    ['END', {}, true],
    ['END', { studyType: StudyType.moduleStudy, moduleIndex: 1 }, false],
    ['END', { enterFrom: 'cms' }, false],
  ] as const)('is due from the first exercise that was inserted after it (%s, %o): %s', async (place, run, isDue) => {
    const app = newApp();
    const studyProgressId = ++runs;
    const modules = (lastCompletedActivityId?: string) => [
      moduleOf(['a'], { lastCompletedActivityId }),
      moduleOf(['b'], { lastCompletedActivityId: lastCompletedActivityId && 'b' }),
    ];
    const first = await start(modules(), { studyProgressId, ...run }, app);
    if (first.current().activity.id === 'a') await first.next();
    app.server.answer({
      SubmitUserAnswerV2: () => adaptiveResponse(AdaptiveModel[`ADAPTIVE_MODEL_${place}`], 'x', 'y'),
    });
    await first.answer(false);
    app.server.answer({ SubmitUserAnswerV2: () => new RespOfSubmitUserAnswerV2() });
    await first.next();
    await first.answer(true);
    await first.next();
    expect(first.current().activity.id).toBe('y');
    first.session.close();

    const { view, server } = await start(modules('a'), { studyProgressId, studyType: StudyType.continueStudy }, app);
    expect(server.requestsOf('CompleteLesson')).toMatchObject(isDue ? [{ studyProgressId, continuousAcc: 1 }] : []);
    expect(view.onEnd).toHaveBeenCalledTimes(isDue ? 1 : 0);
  });

  it('comes with a completion that succeeds after its time limit, which leaves nothing to send', async () => {
    const app = newApp();
    const { server, view, next, model } = await start([moduleOf(['a'])], {}, app);
    const late = new Promise<RespOfCompleteLesson>((resolve) =>
      setTimeout(resolve, 40_000, new RespOfCompleteLesson()),
    );
    server.answer({ CompleteLesson: () => late, ReportStudyProgress: () => undefined });
    view.askRetry.mockReturnValue(new Promise(() => {}));
    void next();
    await vi.advanceTimersByTimeAsync(35_000);
    expect(view.askRetry).toHaveBeenCalledOnce();
    await vi.advanceTimersByTimeAsync(10_000);
    expect(view.onEnd).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ kind: 'completed' }));

    await resendReports();
    const again = await start([moduleOf(['a'])], { studyProgressId: model.studyProgressId }, app);
    expect(again.session.isPlaying(again.current())).toBe(true);
    expect(server.calls.filter((call) => call !== 'ReportLessonStudyDuration')).toEqual([
      'ReportStudyProgress',
      'CompleteLesson',
    ]);
  });

  it('of a lesson without activities leaves no completion for a later visit', async () => {
    const app = newApp();
    app.server.answer({ CompleteLesson: () => undefined });
    const studyProgressId = ++runs;
    const empty = await start([moduleOf([])], { studyProgressId }, app);
    expect(empty.view.onEnd).toHaveBeenCalledExactlyOnceWith({ kind: 'failed' });
    const { session, current } = await start([moduleOf(['a'])], { studyProgressId }, app);
    expect(session.isPlaying(current())).toBe(true);
  });

  it.each([
    ['succeeded', new RespOfCompleteLesson(), 1],
    ['failed', undefined, 0],
  ])('is not announced to a page that closed before the completion %s', async (_name, response, refreshes) => {
    const { server, session, view, next } = await start([moduleOf(['a'])]);
    const refreshMap = vi.fn();
    onTestFinished(lessonCompletedNotifier.listen(refreshMap));
    server.answer({
      CompleteLesson: () => {
        session.close();
        return response;
      },
    });
    await next();
    expect(view.askRetry).not.toHaveBeenCalled();
    expect(view.onEnd).not.toHaveBeenCalled();
    expect(refreshMap).toHaveBeenCalledTimes(refreshes);
  });
});
