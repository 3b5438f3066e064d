import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { SpUtil } from '@/infra/util/sp_util';
import { serialize } from '@/infra/util/stored_requests';
import { Learner } from '@/packages/account';
import { debugPrinter } from '@/platform';
import { fakeHost } from '@/platform/testing';
import {
  IMLessonType,
  LessonID,
  ReqOfCompleteLesson,
  ReqOfReportStudyProgress,
  RespOfReportStudyProgress,
} from '@/protocol/common';
import { lessonServer } from '../testing_lessons';
import { AnswerDataManager } from './answer_data_manager';
import { PendingCompletion } from './pending_completion';
import { discardProgress, resendReports, sendProgress } from './progress_outbox';
import {
  clearVideoPausePosition,
  getSuspendPresentVideo,
  getVideoPausePositionInMilliSecond,
  saveSuspendPresentVideo,
  saveVideoPausePosition,
} from './video_stores';

beforeEach(() => void vi.spyOn(debugPrinter, 'print').mockImplementation(() => {}));
afterEach(() => void vi.useRealTimers());

describe('the answer counters', () => {
  const lesson = LessonID.from({ id: 'L1', type: IMLessonType.LESSON_TYPE_MAIN });
  const record = (id: string, run: unknown, longest: unknown) => ({
    user_id: 0,
    lesson_id: id,
    lesson_type: 1,
    study_progress_id: '7',
    continus_correct_num: run,
    max_continus_correct_num: longest,
  });
  const open = (stored: unknown) => {
    fakeHost({}, { preferences: { lesson_data: JSON.stringify(stored) } });
    return new AnswerDataManager();
  };
  const stored = async () => (await SpUtil.getInstance()).getString('lesson_data');

  it('are found by a read that comes before the store has loaded, among those of other runs', async () => {
    const others = [{ user_id: 8 }, { study_progress_id: '8' }, { lesson_type: 2 }, { lesson_id: 'L2' }];
    const answer = [record('L1', 2, 5), ...others.map((other) => ({ ...record('L1', 9, 9), ...other }))];
    const data = await open({ answer }).answerData(lesson, 7n);
    expect(data).toMatchObject({ continuesCorrectNum: 2, maxContinuesCorrectNum: 5 });
  });

  it('keep the stored records, damaged ones as far as they can be read', async () => {
    const manager = open({ answer: [record('L0', '2', 5)] });
    await manager.record(lesson, 7n, 1, 3);
    expect(await stored()).toBe(JSON.stringify({ answer: [record('L0', null, null), record('L1', 1, 3)] }));
  });

  it('replace an unreadable store', async () => {
    await open([]).clear(lesson, 7n);
    expect(await stored()).toBe('{"answer":[]}');
  });
});

describe('progress that did not reach the server', () => {
  const report = (moduleId: bigint, activityId: string, studyProgressId = 7n) =>
    ReqOfReportStudyProgress.from({ studyProgressId, moduleId, activityId });

  /** Plays an activity of another run and three of this one offline, then restarts the app online. */
  async function playOffline() {
    const host = fakeHost({ mirel: { mirel_info: () => null } });
    lessonServer(host).answer({ ReportStudyProgress: () => undefined });
    const reports = [report(1n, 'other', 6n), report(1n, 'a'), report(1n, 'b'), report(2n, 'c')];
    for (const one of reports) await sendProgress(new Learner(), one);
    const { key, value } = host.argsOf('preferences', 'set').at(-1);
    const server = lessonServer(fakeHost({ mirel: { mirel_info: () => null } }, { preferences: { [key]: value } }));
    return () => server.requestsOf('ReportStudyProgress').map(({ activityId }) => activityId);
  }

  it('survives a restart and is sent once, the latest of each module and run', async () => {
    const received = await playOffline();
    await Promise.all([resendReports(), resendReports()]);
    await resendReports();
    expect(received()).toEqual(['other', 'b', 'c']);
  });

  it('goes out with the next report', async () => {
    const received = await playOffline();
    await sendProgress(new Learner(), report(2n, 'd'));
    expect(received()).toEqual(['other', 'b', 'd']);
  });

  it('is waited for if it is still on its way', async () => {
    const server = lessonServer(fakeHost({ mirel: { mirel_info: () => null } }));
    let arrive = () => {};
    const arrival = new Promise<void>((resolve) => (arrive = resolve));
    server.answer({ ReportStudyProgress: () => arrival.then(() => new RespOfReportStudyProgress()) });
    void sendProgress(new Learner(), report(1n, 'a'));
    await vi.waitUntil(() => server.calls.length > 0);
    const onResent = vi.fn();
    const resent = resendReports().then(onResent);
    await new Promise((resolve) => setTimeout(resolve, 50));
    expect(onResent).not.toHaveBeenCalled();
    arrive();
    await resent;
    expect(server.calls).toEqual(['ReportStudyProgress']);
  });

  it('expires: the learner may have gone on with another device', async () => {
    const received = await playOffline();
    vi.useFakeTimers({ now: Date.now() + 8 * 24 * 60 * 60 * 1000, toFake: ['Date'] });
    await resendReports();
    expect(received()).toEqual([]);
  });

  it.each([
    ['list', ['?', 'AAAA', '@']],
    ['text', 'damaged'],
  ])('replaces a damaged store: %s', async (_, stored) => {
    const host = fakeHost({ mirel: { mirel_info: () => null } }, { preferences: { unsent_progress_0: stored } });
    const server = lessonServer(host);
    server.answer({ ReportStudyProgress: () => undefined });
    await sendProgress(new Learner(), report(1n, 'a'));
    await resendReports();
    expect(server.requestsOf('ReportStudyProgress').map(({ activityId }) => activityId)).toEqual(['a', 'a']);
  });

  it('is sent from a store of an older version, which kept no times', async () => {
    const preferences = { unsent_progress_0: [serialize(report(1n, 'a'))] };
    const host = fakeHost({ mirel: { mirel_info: () => null } }, { preferences });
    const server = lessonServer(host);
    await resendReports();
    await resendReports();
    expect(server.requestsOf('ReportStudyProgress').map(({ activityId }) => activityId)).toEqual(['a']);
  });

  it('is dropped when the lesson has been completed', async () => {
    const received = await playOffline();
    await discardProgress(new Learner(), 7n);
    await resendReports();
    expect(received()).toEqual(['other']);
  });
});

it('finds and clears a pending completion only for its own lesson and run', async () => {
  fakeHost();
  const lessonOf = (id: string) => LessonID.from({ id, type: IMLessonType.LESSON_TYPE_MAIN });
  const pending = (id: string, run: bigint) => new PendingCompletion(new Learner(), lessonOf(id), run);
  const request = ReqOfCompleteLesson.from({ lessonId: lessonOf('L1'), studyProgressId: 7n });
  await pending('L1', 7n).save(request);
  for (const other of [pending('L2', 7n), pending('L1', 8n)]) {
    expect(await other.read()).toBeUndefined();
    await other.clear();
  }
  expect(await pending('L1', 7n).read()).toEqual(request);
  await pending('L1', 7n).clear();
  expect(await pending('L1', 7n).read()).toBeUndefined();
});

it('stores one video position, at most every two seconds', async () => {
  fakeHost();
  vi.useFakeTimers({ toFake: ['Date'] });
  const positions = () => Promise.all(['v1', 'v2'].map((vid) => getVideoPausePositionInMilliSecond(vid)));
  await saveVideoPausePosition('v1', 900);
  vi.advanceTimersByTime(1999);
  await saveVideoPausePosition('v2', 100);
  expect(await positions()).toEqual([900, 0]);
  vi.advanceTimersByTime(1);
  await saveVideoPausePosition('v2', 100);
  expect(await positions()).toEqual([0, 100]);
  await clearVideoPausePosition();
  expect(await positions()).toEqual([0, 0]);
});

it('stores a video position after the clock was set back', async () => {
  fakeHost();
  vi.useFakeTimers({ now: Date.now() + 60_000, toFake: ['Date'] });
  await saveVideoPausePosition('v', 900);
  vi.setSystemTime(Date.now() - 3_600_000);
  await saveVideoPausePosition('v', 1900);
  expect(await getVideoPausePositionInMilliSecond('v')).toBe(1900);
});

describe('the place in a video', () => {
  const [guest, ann, ben] = [undefined, 7n, 8n].map((userID) => ({ userID, isCurrent: true }) as Learner);
  const places = (learner?: Learner) =>
    Promise.all([getVideoPausePositionInMilliSecond('v', learner), getSuspendPresentVideo('t', learner)]);

  it('is resumed by the learner who left it; that of a guest, by whoever logs in', async () => {
    fakeHost();
    vi.useFakeTimers({ now: Date.now() + 60_000, toFake: ['Date'] });
    const leave = async (learner?: Learner) => {
      vi.advanceTimersByTime(2000);
      await Promise.all([saveVideoPausePosition('v', 900, learner), saveSuspendPresentVideo('t', learner)]);
    };
    await leave(guest);
    expect(await places(ben)).toEqual([900, true]);
    await leave(ann);
    expect([await places(ann), await places(ben)]).toEqual([
      [900, true],
      [0, false],
    ]);
  });

  it('is read from the store of an older version, which kept no user', async () => {
    fakeHost({}, { preferences: { video_pause_data: 'v@900', present_video_data: 't' } });
    expect(await places(ben)).toEqual([900, true]);
  });
});
