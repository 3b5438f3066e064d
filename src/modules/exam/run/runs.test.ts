/*
 * Drives both kinds of run against a fake server, a page that remembers its last view, and fake
 * timers, so that minutes of retries pass at once and every delay is exact. A test answers the
 * current question, lets time pass, and compares the view and the requests with what it expects.
 * Server delays, error codes and the network flag sit in mutable objects, which a test changes
 * between two answers. The later groups lose, delay or reject messages at chosen moments and check
 * that a single test is started and that no answer goes missing.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { Account, Learner } from '@/packages/account';
import { switchUser } from '@/packages/account/testing';
import { type FakeHost, fakeHost } from '@/platform/testing';
import { fakeServer } from '@/protocol/client/testing';
import {
  AdvanceTestPart,
  AdvanceTestPartType,
  ExerciseAnswer,
  IMLessonType,
  LessonID,
  LevelTestAnswerType,
  RespOfAdvanceTestPreview,
  RespOfGetAdvanceTestInfo,
  RespOfGetLevelTestHome,
  RespOfGetLevelTestInfoV2,
  RespOfSubmitUserAnswer,
  TestPartStatus,
} from '@/protocol/common';
import { StudyStopwatch } from '../../activity/main/study_stopwatch';
import { AnsweredTest } from '../answered_test';
import { levelUpTest, placementTest } from '../exam_config';
import { textQuestion } from '../testing';
import type { ExamRun } from './exam_run';
import { LevelUpRun } from './level_up_run';
import { PlacementRun } from './placement_run';

/**
 * `vi.mock` is moved above the imports, so the flag that its factory uses has to be hoisted as
 * well. The whole module shares it, hence the reset before each test.
 */
const network = vi.hoisted(() => ({ isUp: true }));
vi.mock('@/infra/util/net_util', () => ({ isOnline: async () => network.isUp }));

beforeEach(() => {
  vi.useFakeTimers();
  network.isUp = true;
});
afterEach(() => void vi.useRealTimers());

/**
 * Even with 0 ms this lets pending promises and timers that are due run, which is why `answer`
 * ends with it.
 */
const wait = (ms = 0) => vi.advanceTimersByTimeAsync(ms);
/**
 * For 0 it returns the number itself and sets no timer, so awaiting it costs no fake time.
 */
const sleep = (ms: number) => ms && new Promise((resolve) => setTimeout(resolve, ms));

/**
 * The page needs the run's current question and the run needs the page. The callback breaks the
 * circle by reading `run` only when a question is shown; a `create` that showed one at once would
 * fail, because `run` is not yet assigned.
 */
function setUp<Run extends ExamRun>(create: (page: ReturnType<typeof fakePage>) => Run) {
  const page = fakePage(() => run.current?.id);
  const run: Run = create(page);
  run.load();
  const answer = async (delayMs: number) => {
    run.submitAnswer(delayMs, true, [ExerciseAnswer.from({ activityId: run.current!.id })]);
    await wait();
  };
  return { run, page, answer };
}

/**
 * Each callback overwrites `shown`, so a late timer that replaces the right view is noticed. Both
 * ways to open a result write the same word, which lets one assertion serve both kinds of run.
 */
function fakePage(currentId: () => string | undefined) {
  const page = {
    shown: '',
    spans: 0,
    stopwatch: new StudyStopwatch((): void => void page.spans++),
    setLoadingState: (): void => void (page.shown = 'loading'),
    setNormalState: (): void => void (page.shown = `question ${currentId()}`),
    setNetErrorState: (): void => void (page.shown = 'no network'),
    setServerErrorState: (): void => void (page.shown = 'server error'),
    close: (): void => void (page.shown = 'closed'),
    openResultSchema: (): void => void (page.shown = 'result'),
    openUpgradeResult: (): void => void (page.shown = 'result'),
    onNoChanceLeft: (): void => void (page.shown = 'camp'),
    onDebugData() {},
  };
  return page;
}

describe('a placement run', () => {
  // The server answers sequence number n with question n + 1: the opening request counts as 0 and
  // brings question 1, and the answer to question 3 finishes the test.
  async function start(options = {}) {
    const behaviour = { delayMs: 0, errNo: 0 };
    const server = fakeServer(fakeHost(), {
      async GetLevelTestInfoV2({ exerciseSeq }) {
        await sleep(behaviour.delayMs);
        const next = { testId: 9n, exerciseSeq: exerciseSeq + 1, exercise: textQuestion(String(exerciseSeq + 1)) };
        return RespOfGetLevelTestInfoV2.from({ errNo: behaviour.errNo, ...next, finished: exerciseSeq === 3 });
      },
    });
    const parts = setUp((page) => new PlacementRun(placementTest(options), page));
    await wait();
    // Gives `false` for a request without an answer, and otherwise the sequence number and the
    // question's id, such as '2:2'.
    const sent = () =>
      server
        .requestsOf('GetLevelTestInfoV2')
        .map((one) => one.has('answer') && `${one.exerciseSeq}:${one.answer.activityId}`);
    return { ...parts, behaviour, server, sent };
  }

  test('moves on when both the feedback and the request have ended, but shows the result at once', async () => {
    const options = { testId: 5n, scene: 'camp', showOralIntroSkip: false };
    const { page, answer, behaviour, sent, server, run } = await start(options);
    await answer(1000);
    // Comes while the first feedback still plays. The list of sent requests below has no entry for
    // it.
    await answer(0);
    await wait(999);
    expect(page.shown).toBe('question 1');
    await wait(1);
    expect(page.shown).toBe('question 2');

    // Now the request outlasts the feedback: loading shows from 1000 ms on, and the question
    // appears at 3000 ms.
    behaviour.delayMs = 3000;
    await answer(1000);
    await wait(1000);
    expect(page.shown).toBe('loading');
    await wait(2000);
    expect(page.shown).toBe('question 3');

    // The finishing response arrives during the feedback and cancels its timer. The 5 s wait
    // afterwards proves that the timer doesn't replace the result.
    behaviour.delayMs = 0;
    await answer(1000);
    expect(page.shown).toBe('result');
    await wait(5000);
    expect(page.shown).toBe('result');
    expect(sent()).toEqual([false, '1:1', '2:2', '3:3']);
    const always = { enterFrom: 'my', scene: 'camp', answerStatus: LevelTestAnswerType.LEVEL_TEST_RESUME_ORAL };
    expect(server.requestsOf('GetLevelTestInfoV2').slice(0, 2)).toEqual([
      { ...always, testId: 5n },
      { ...always, testId: 9n, exerciseSeq: 1, answer: { activityId: '1' } },
    ]);
    // Four requests for questions share one lookup: `??=` repeats it only for null or undefined,
    // and a failed lookup already gives `false`.
    expect(server.requestsOf('GetABSettings')).toHaveLength(1);
    expect([run.continueCount(true), run.continueCount(false)]).toEqual([3, 0]);
  });

  // The last column lists all requests of a case. Offline, the answer isn't sent before the retry.
  // A server error adds two entries: the rejected '1:1', then `false` for the question whether the
  // test has moved on, and the retry sends '1:1' again.
  test.each([
    ['no network', 0, [false, '1:1']],
    ['no network', 1000, [false, '1:1']],
    ['server error', 0, [false, '1:1', false, '1:1']],
    ['server error', 1000, [false, '1:1', false, '1:1']],
  ])('keeps "%s" past a feedback of %i ms; the retry resends the answer once', async (error, delayMs, requests) => {
    const { run, page, answer, behaviour, sent } = await start();
    network.isUp = error !== 'no network';
    behaviour.errNo = 1;
    await answer(delayMs);
    await wait(5000);
    expect(page.shown).toBe(error);

    network.isUp = true;
    behaviour.errNo = 0;
    run.load();
    // The first call has left the 'load_error' state, so this one must return without sending
    // anything.
    run.load();
    await wait();
    expect(page.shown).toBe('question 2');
    expect(sent()).toEqual(requests);
  });

  // The answer to question 1 is rejected, and the follow-up request without an answer reports
  // number 3. As 3 is greater than 1, the run drops its answer and continues there.
  test('goes on where another device has left the test', async () => {
    const { page, answer, server } = await start();
    server.answer({
      GetLevelTestInfoV2: (request) =>
        RespOfGetLevelTestInfoV2.from(
          request.has('answer') ? { errNo: 1 } : { errNo: 0, testId: 9n, exerciseSeq: 3, exercise: textQuestion('3') },
        ),
    });
    await answer(0);
    expect(page.shown).toBe('question 3');
  });

  test('tells the server when it belongs to the onboarding', async () => {
    const { server } = await start({ isLanding: true });
    expect(server.requestsOf('GetLevelTestInfoV2')[0]!.enterFrom).toBe('landing');
  });

  test('leaves for the camp when the chances are used up', async () => {
    const { page, answer, behaviour } = await start();
    // Equals `NO_CHANCE_LEFT` in the run, the one error code that ends the test without an error
    // view. The feedback of 1000 ms must not bring the loading view back afterwards.
    behaviour.errNo = 16001;
    await answer(1000);
    await wait(1000);
    expect(page.shown).toBe('camp');
  });

  test('in debug mode asks for no questions and closes after the last', async () => {
    const { page, answer, sent } = await start({ isDebug: true, activities: [textQuestion('a'), textQuestion('b')] });
    await answer(0);
    expect(page.shown).toBe('question b');
    await answer(0);
    expect([page.shown, sent()]).toEqual(['closed', []]);
  });
});

describe('a level-up run', () => {
  // `prepare` runs before the run is created, so that a user can be logged in by then. The writing
  // part has two questions and the oral part one.
  async function start(prepare?: (host: FakeHost) => Promise<void>) {
    const behaviour = { delayMs: 0, errNo: 0 };
    const host = fakeHost();
    await prepare?.(host);
    const server = fakeServer(host, {
      GetAdvanceTestInfo({ partType }) {
        const ids = partType === AdvanceTestPartType.PartTypeWritingTest ? ['w1', 'w2'] : ['o1'];
        return RespOfGetAdvanceTestInfo.from({ errNo: 0, testId: 9n, exercises: ids.map((id) => textQuestion(id)) });
      },
      async SubmitUserAnswer() {
        await sleep(behaviour.delayMs);
        return RespOfSubmitUserAnswer.from({ errNo: behaviour.errNo });
      },
    });
    const lessonId = LessonID.from({ id: 'T1', type: IMLessonType.LESSON_TYPE_ADVANCE_TEST });
    const config = levelUpTest({ type: AdvanceTestPartType.PartTypeWritingTest, lessonId, preIndex: 1, totalCount: 4 });
    const parts = setUp((page) => new LevelUpRun(config, page));
    await wait();
    const uploads = () => server.requestsOf('SubmitUserAnswer').map(({ answers }) => answers[0]!.activityId);
    return { ...parts, behaviour, server, uploads };
  }

  test('waits for uploads in flight before the oral part and the result', async () => {
    const { run, page, answer, behaviour, server } = await start();
    expect(run.progress).toBe(0.25);
    await wait(2000);
    await answer(0);
    behaviour.delayMs = 2000;
    await answer(0);
    expect(page.shown).toBe('loading');
    await wait(2000);
    // The third question has index 2, and with preIndex 1 the progress is 3 / 4. Two questions
    // were answered, the second with no time passed since it appeared, and one span is expected.
    expect([page.shown, run.progress, page.spans]).toEqual(['question o1', 0.75, 1]);
    expect(server.requestsOf('GetAdvanceTestInfo')).toEqual([
      { partType: AdvanceTestPartType.PartTypeWritingTest, testId: 0n },
      { partType: AdvanceTestPartType.PartTypeOralTest, testId: 9n },
    ]);
    const lessonId = { id: 'T1', type: IMLessonType.LESSON_TYPE_ADVANCE_TEST };
    expect(server.requestsOf('SubmitUserAnswer')[0]).toEqual({
      lessonId,
      answers: [{ activityId: 'w1' }],
      testId: 9n,
      studyProgressId: 0n,
    });
    await answer(0);
    expect(page.shown).toBe('loading');
    await wait(2000);
    expect(page.shown).toBe('result');
  });

  test('loses no answer offline, and a retry repeats the step that was waiting', async () => {
    const { run, page, answer, uploads, server } = await start();
    network.isUp = false;
    await answer(0);
    await answer(0);
    // Four retries exceed the three tries an answer has. Being offline must not use up any of
    // them, or the answers would be at risk.
    for (let retry = 0; retry < 4; retry++) {
      run.load();
      await wait();
      expect(page.shown).toBe('no network');
    }
    network.isUp = true;
    run.load();
    // One pass over a queue of two sends only the first answer: after it, `step` is 1 and the
    // list's length is 1 too. The second answer follows in the next pass, 3 s later.
    await wait(3000);
    expect(page.shown).toBe('question o1');

    network.isUp = false;
    await answer(0);
    expect(page.shown).toBe('no network');
    network.isUp = true;
    run.load();
    await wait();
    expect([page.shown, uploads()]).toEqual(['result', ['w1', 'w2', 'o1']]);
    expect(server.requestsOf('GetAdvanceTestInfo')).toHaveLength(2);
  });

  // The uploads of w2 start at 0, 3 and 6 s. The pass at 9 s finds three refused tries, drops the
  // answer and lets the oral part load, well within the 30 s limit for waiting.
  test('uploads a refused answer three times, 3 s apart, and then goes on without it', async () => {
    const { page, answer, behaviour, uploads } = await start();
    await answer(0);
    behaviour.errNo = 1;
    await answer(1000);
    await wait(30_000);
    expect([page.shown, uploads()]).toEqual(['question o1', ['w1', 'w2', 'w2', 'w2']]);
  });

  describe('whose learner is logged out', () => {
    const [ann, ben] = [7, 8];
    let host: FakeHost;
    /** Answers the first question. The server refuses it because the session has expired; the host logs out later. */
    async function expire() {
      Account.forget();
      const test = await start(async (newHost) => {
        host = newHost;
        await switchUser(host, ann);
      });
      test.behaviour.errNo = 10016;
      await test.answer(0);
      // Shorter than the 3 s before the next pass, so the logout happens while the refused answer
      // is queued with one try used.
      await wait(100);
      await switchUser(host);
      test.behaviour.errNo = 0;
      return test;
    }

    test('uploads every answer once the same learner is back', async () => {
      const { run, page, answer, uploads } = await expire();
      await answer(0);
      await wait(10_000);
      expect(page.shown).toBe('server error');
      run.load();
      await wait(10_000);
      expect([page.shown, uploads()]).toEqual(['server error', ['w1']]);
      await switchUser(host, ann);
      run.load();
      await wait(10_000);
      // w1 appears twice, once for the refused upload and once for the accepted one. While the
      // learner was logged out nothing was sent and no try was counted.
      expect([page.shown, uploads().sort()]).toEqual(['question o1', ['w1', 'w1', 'w2']]);
      await answer(0);
      await wait(10_000);
      expect([page.shown, uploads().at(-1)]).toEqual(['result', 'o1']);
    });

    test('uploads nothing for another user, on the page or after it', async () => {
      const { run, page, answer, uploads, server } = await expire();
      await switchUser(host, ben);
      await answer(0);
      await wait(10_000);
      run.load();
      await wait(10_000);
      expect([page.shown, uploads()]).toEqual(['server error', ['w1']]);
      run.dispose();
      await wait(10_000);
      // The single request is the one for the writing part: with answers still queued, the oral
      // part must not be fetched for the other user either.
      expect([uploads(), server.requestsOf('GetAdvanceTestInfo').length]).toEqual([['w1'], 1]);
    });
  });

  test('keeps an answer that got no response, and shows the error view', async () => {
    const { run, page, answer, server } = await start();
    await answer(0);
    server.answer({ SubmitUserAnswer: () => undefined });
    await answer(0);
    // Without a response an answer counts as tried but not as refused. After three tries, at 9 s,
    // the queue therefore stops with 'failed' instead of dropping w2, and the retry has to deliver
    // it.
    await wait(60_000);
    expect(page.shown).toBe('server error');
    const accept = vi.fn(() => RespOfSubmitUserAnswer.from({ errNo: 0 }));
    server.answer({ SubmitUserAnswer: accept });
    run.load();
    await wait();
    expect(page.shown).toBe('question o1');
    expect(accept).toHaveBeenCalledOnce();
  });

  test('shows the error view if the answers take too long, and goes on once they have arrived', async () => {
    const { page, answer, behaviour } = await start();
    behaviour.delayMs = 20_000;
    await answer(0);
    await answer(0);
    // w1 is in flight until 20 s, and w2 starts 3 s later and ends at 43 s. The wait began at 0
    // and hits its limit at 30 s, so the error shows at 35 s although the uploads go on. At 45 s
    // the queue is empty and the oral part has loaded.
    await wait(35_000);
    expect(page.shown).toBe('server error');
    await wait(10_000);
    expect(page.shown).toBe('question o1');
    await wait(60_000);
    expect(page.shown).toBe('question o1');
  });

  describe('whose last question was answered', () => {
    const { TestPartStatusFinish: finished, TestPartStatusDoing: doing } = TestPartStatus;
    const lessonId = LessonID.from({ id: 'T1', type: IMLessonType.LESSON_TYPE_ADVANCE_TEST });
    const previewOf = (testId: bigint, oralPart: TestPartStatus, lesson = lessonId) => {
      const parts = [finished, oralPart].map((partStatus) => AdvanceTestPart.from({ partStatus }));
      return RespOfAdvanceTestPreview.from({ errNo: 0, testId, lessonId: lesson, parts });
    };
    // Uses a new object, as a later visit would, so that the outcome can't rest on what the run's
    // own instance holds in memory.
    const find = (preview: RespOfAdvanceTestPreview) => new AnsweredTest(new Learner()).find(preview);

    async function answerAll({ isSent }: { isSent: boolean }) {
      const { server, ...test } = await start();
      for (let i = 0; i < 2; i++) await test.answer(0);
      await wait(3000);
      // Before the last question is answered nothing may be found, even with a preview that
      // reports both parts as finished.
      expect([test.page.shown, await find(previewOf(9n, finished))]).toEqual(['question o1', undefined]);
      if (!isSent) network.isUp = false;
      await test.answer(0);
      // Disposing empties the queue in memory. If the answer wasn't sent, the saved copy is the
      // only way for it to reach the next visit.
      test.run.dispose();
      network.isUp = true;
      return server;
    }

    // Test 9 is the one that was just answered. The last column is the number of answers still to
    // be sent, and undefined means that the visit must not lead to a result at all.
    test.each([
      ['the result', 'is complete on the server', true, previewOf(9n, finished), 0],
      ['the result', 'has a result that never arrived', true, previewOf(0n, doing), 0],
      ['the result', 'misses an answer', false, previewOf(9n, doing), 1],
      ['no result', 'is taken on another device', true, previewOf(9n, doing), undefined],
      ['no result', 'was followed by another test', true, previewOf(10n, finished), undefined],
      ['no result', 'belongs to another milestone', true, previewOf(0n, doing, LessonID.from({ id: 'T2' })), undefined],
    ])('leads to %s on the next visit if it %s', async (_result, _condition, isSent, preview, unsent) => {
      const server = await answerAll({ isSent });
      const answered = await find(preview);
      expect(answered?.unsent.length).toBe(unsent);
      if (!answered) return;

      const before = server.calls.length;
      const { page } = setUp((fake) => new LevelUpRun(levelUpTest({ lessonId, testId: 9n, answered }), fake));
      await wait();
      // A config with `answered` starts at the result step, so no questions are requested. The
      // only call allowed is the upload of the answer that was left, if there is one.
      expect([page.shown, server.calls.slice(before)]).toEqual(['result', unsent ? ['SubmitUserAnswer'] : []]);
      await new AnsweredTest(new Learner()).clear(9n);
      expect(await find(preview)).toBeUndefined();
    });
  });

  test('drops the queued answers when it is left', async () => {
    const { run, answer, behaviour, uploads } = await start();
    behaviour.errNo = 1;
    await answer(0);
    run.dispose();
    // The pass that was scheduled after the refusal still fires, but finds an empty list.
    await wait(30_000);
    expect(uploads()).toEqual(['w1']);
  });
});

describe('a test whose first request got no response', () => {
  /** The server starts a test although its response is lost, and comes to know the old one that it replaces. */
  function lossyServer({ isStarted }: { isStarted: boolean }) {
    const record = { unfinished: 3n, started: 0 };
    // Only the id 0n starts a test; any other request continues the unfinished one. The first
    // start gives 11n and a second would give 12n, so an accidental restart shows in both the
    // count and the id.
    const begin = (testId: bigint) => {
      if (testId === 0n) record.unfinished = BigInt(++record.started + 10);
      return { errNo: 0, testId: record.unfinished };
    };
    const server = fakeServer(fakeHost(), {
      GetLevelTestHome: () => RespOfGetLevelTestHome.from({ errNo: 0, unFinishTestId: record.unfinished }),
      AdvanceTestPreview: () => RespOfAdvanceTestPreview.from({ errNo: 0, testId: record.started ? 11n : 0n }),
    });
    // Returns undefined in both cases, so the run can't tell whether its request has arrived.
    const lose = (testId: bigint) => void (isStarted && begin(testId));
    server.answer({
      GetLevelTestInfoV2: ({ testId }) => lose(testId),
      GetAdvanceTestInfo: ({ testId }) => lose(testId),
    });
    const recover = () =>
      server.answer({
        GetLevelTestInfoV2: ({ testId }) =>
          RespOfGetLevelTestInfoV2.from({ ...begin(testId), exerciseSeq: 1, exercise: textQuestion('1') }),
        GetAdvanceTestInfo: ({ testId }) =>
          RespOfGetAdvanceTestInfo.from({ ...begin(testId), exercises: [textQuestion('1')] }),
      });
    return { record, recover };
  }

  // If the request arrived, the retry has to find test 11 and continue it. If it didn't, the
  // placement server still reports test 3, which `findStartedTest` turns into 0n because it is the
  // one to be replaced, and the retry starts test 11. Both ways end with one start.
  test.each([
    ['placement', true],
    ['placement', false],
    ['level-up', true],
    ['level-up', false],
  ] as const)('of a %s test starts one test in all (the request arrived: %s)', async (mode, isStarted) => {
    const { record, recover } = lossyServer({ isStarted });
    const { run, page } = setUp<ExamRun>((fake) =>
      mode === 'placement'
        ? new PlacementRun(placementTest({ replacedTestId: 3n }), fake)
        : new LevelUpRun(levelUpTest(), fake),
    );
    await wait(1000);
    expect(page.shown).toBe('server error');
    recover();
    run.load();
    await wait(1000);
    expect([page.shown, record.started, run.testId]).toEqual(['question 1', 1, 11n]);
  });
});

describe('the server records every answer exactly once', () => {
  const QUESTIONS = ['1', '2', '3'];
  const TROUBLES = ['no network', 'slow', 'timed out', 'rejecting', 'request lost', 'response lost'] as const;
  type Trouble = (typeof TROUBLES)[number];

  /** A server that rejects an answer it already has, behind a line with the given trouble. */
  function strictServer() {
    const recorded: string[] = [];
    const line: { trouble?: Trouble; repeats: number } = { repeats: 0 };
    // `push` returns the new length, so a first delivery always gives true. A repeated one is
    // counted and gives false, which the handlers turn into a rejection.
    const record = ({ activityId }: ExerciseAnswer) => {
      if (!recorded.includes(activityId)) return recorded.push(activityId) > 0;
      line.repeats++;
      return false;
    };
    async function transmit<T>(rejection: T, handle: () => T | undefined): Promise<T | undefined> {
      const { trouble } = line;
      if (trouble === 'request lost') return undefined;
      if (trouble === 'rejecting') return rejection;
      // The answer is recorded before the delay, so a response lost afterwards leaves an answer
      // that the server has but the run believes unsent.
      const response = handle() ?? rejection;
      await sleep(trouble === 'timed out' ? 40_000 : trouble === 'slow' ? 8000 : 200);
      // Reads the trouble again instead of the copy taken at the start: it may have begun while
      // the request was under way, and then the response is lost.
      return line.trouble === 'response lost' || !network.isUp ? undefined : response;
    }
    fakeServer(fakeHost(), {
      GetLevelTestInfoV2: (request) =>
        transmit(RespOfGetLevelTestInfoV2.from({ errNo: 1 }), () => {
          if (request.has('answer') && !record(request.answer)) return undefined;
          // The number of recorded answers picks the question. After one answer it is '2' with
          // sequence number 2; after three there is none left and the test is finished.
          const next = QUESTIONS[recorded.length];
          const step = next ? { exercise: textQuestion(next) } : { finished: true };
          return RespOfGetLevelTestInfoV2.from({ errNo: 0, testId: 9n, exerciseSeq: recorded.length + 1, ...step });
        }),
      GetAdvanceTestInfo: ({ partType }) =>
        transmit(RespOfGetAdvanceTestInfo.from({ errNo: 1 }), () => {
          // The ids are those of the placement questions, so that both kinds of run go through the
          // same loop and the same assertions.
          const ids = partType === AdvanceTestPartType.PartTypeWritingTest ? ['1', '2'] : ['3'];
          return RespOfGetAdvanceTestInfo.from({ errNo: 0, testId: 9n, exercises: ids.map((id) => textQuestion(id)) });
        }),
      SubmitUserAnswer: ({ answers }) =>
        transmit(RespOfSubmitUserAnswer.from({ errNo: 1 }), () =>
          record(answers[0]!) ? RespOfSubmitUserAnswer.from({ errNo: 0 }) : undefined,
        ),
    });
    const setTrouble = (trouble?: Trouble) => {
      line.trouble = trouble;
      network.isUp = trouble !== 'no network';
    };
    return { recorded, line, setTrouble };
  }

  const RUNS = {
    placement: (page) => new PlacementRun(placementTest(), page),
    'level-up': (page) => new LevelUpRun(levelUpTest({ type: AdvanceTestPartType.PartTypeWritingTest }), page),
  } satisfies Record<string, (page: ReturnType<typeof fakePage>) => ExamRun>;

  /** When the trouble begins, counted from the answer: before it, while its request runs, and after the response. */
  const ONSETS_MS = [0, 100, 300];

  describe.each(['placement', 'level-up'] as const)('in a %s test', (mode) => {
    test.each(TROUBLES)('%s for two seconds, around any answer, with or without feedback', async (trouble) => {
      // Three questions, three onsets and two feedback lengths make 18 cases for each trouble.
      // Each gets its own server and run, and the label tells which one failed.
      const cases = QUESTIONS.flatMap((at) =>
        ONSETS_MS.flatMap((onsetMs) => [0, 1000].map((feedbackMs) => ({ at, onsetMs, feedbackMs }))),
      );
      for (const { at, onsetMs, feedbackMs } of cases) {
        const label = JSON.stringify({ at, onsetMs, feedbackMs });
        const { recorded, line, setTrouble } = strictServer();
        const { run, page, answer } = setUp<ExamRun>(RUNS[mode]);
        await wait(1000);
        for (const id of QUESTIONS) {
          expect(page.shown, label).toBe(`question ${id}`);
          // An onset of 0 has to be set before the answer, because `submitAnswer` starts the
          // request at once. A normal response takes 200 ms, so an onset of 100 falls into the
          // request and one of 300 after it.
          if (id === at && onsetMs === 0) setTrouble(trouble);
          await answer(feedbackMs);
          await wait(onsetMs);
          if (id === at) setTrouble(trouble);
          await wait(2000);
          setTrouble(undefined);
          // Long enough for a response of 40 s and for the queue's own retries. Only a run that
          // has stopped at an error view needs the retry below.
          await wait(60_000);
          if (['no network', 'server error'].includes(page.shown)) run.load();
          await wait(60_000);
        }
        // Sorted because the level-up queue moves a failed answer to the back, so the order of
        // arrival isn't part of the rule.
        expect([page.shown, [...recorded].sort()], label).toEqual(['result', QUESTIONS]);
        // Only an answer whose fate is unknown may be sent again.
        if (['slow', 'rejecting', 'request lost'].includes(trouble)) expect(line.repeats, label).toBe(0);
      }
    });
  });

  test('a placement answer that never arrived is kept although its resend is rejected', async () => {
    const behaviour = { isLost: false, errNo: 0 };
    const server = fakeServer(fakeHost(), {
      GetLevelTestInfoV2(request) {
        if (behaviour.isLost) return undefined;
        const exerciseSeq = request.exerciseSeq + 1;
        const errNo = request.has('answer') ? behaviour.errNo : 0;
        return RespOfGetLevelTestInfoV2.from({ errNo, exerciseSeq, exercise: textQuestion(String(exerciseSeq)) });
      },
    });
    const { run, page, answer } = setUp(RUNS.placement);
    await wait();
    behaviour.isLost = true;
    await answer(0);
    Object.assign(behaviour, { isLost: false, errNo: 1 });
    run.load();
    await wait();
    // The resend is rejected, but the follow-up request reports sequence number 1, which isn't
    // greater than that of the answer. The test hasn't moved on, so the run keeps the answer, and
    // the next retry delivers it.
    expect(page.shown).toBe('server error');
    behaviour.errNo = 0;
    run.load();
    await wait();
    expect([page.shown, server.requestsOf('GetLevelTestInfoV2').at(-1)!.answer.activityId]).toEqual([
      'question 2',
      '1',
    ]);
  });
});
