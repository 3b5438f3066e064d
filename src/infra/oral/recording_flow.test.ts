/*
 * Drives a `RecordingFlow` through its phases on a fake clock, with a fake host in place of the
 * speech engine. `setUp` builds the flow and records what its delegate receives; `record` taps the
 * button, and `reply` settles an engine start that stays pending until then. A test can thus place
 * a reply before or after a timeout, a pause or a newer recording. The steps wait for pending
 * promises, so their order matters.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { MediaStatus, mediaNotifier } from '@/infra/audio/media_notifier';
import { Util } from '@/infra/util/util';
import { fakeSpeechEngine } from '@/packages/oral_engine/testing';
import { type FakeHostOptions, fakeHost } from '@/platform/testing';
import { type RecordingDelegate, RecordingFlow, SCORING_FAILED_MESSAGE } from './recording_flow';

const usable = (raw = 'raw') => JSON.stringify({ rawJsonText: raw, words: [] });
/**
 * With 0 ms it only lets pending promises and due timers run, without moving the clock.
 */
const pass = (ms = 0) => vi.advanceTimersByTimeAsync(ms);
let flow: RecordingFlow;

beforeEach(() => void vi.useFakeTimers());
// Disposed while the clock is still fake, because the flow's timers were created on it.
afterEach(() => {
  flow.dispose();
  vi.useRealTimers();
  vi.restoreAllMocks();
});

async function setUp(overrides: Partial<RecordingDelegate> = {}, options?: FakeHostOptions) {
  // One entry per engine start, oldest first, so a test can answer an older recording after a
  // newer one.
  const replies: { resolve(reply: string): void; reject(error: Error): void }[] = [];
  const start = () => new Promise((resolve, reject) => replies.push({ resolve, reject }));
  const host = fakeHost({}, options);
  fakeSpeechEngine(host);
  host.answer({ voice_test_plugin: { start } });
  const seen = { alarms: [] as unknown[], toasts: [] as string[], results: [] as unknown[] };
  flow = new RecordingFlow({
    referenceText: () => 'Good morning',
    reqRecordPermission: async () => true,
    onPhaseChanged() {},
    onEngineResult: async ({ rawJsonText }) => void seen.results.push(rawJsonText),
    trackTap() {},
    // Steps carry an `action` and failures an `error_code`, so one list shows both in order.
    reportAlarm: (_, { action, error_code }) => seen.alarms.push(action ?? error_code),
    showToast: (message) => seen.toasts.push(message),
    ...overrides,
  });
  // The constructor doesn't await its engine set-up; this lets the choice of engine arrive before
  // the first recording.
  await pass();
  const record = async () => {
    flow.toggle();
    await pass();
  };
  const reply = async (value: string | Error, index = replies.length - 1) => {
    if (value instanceof Error) replies[index].reject(value);
    else replies[index].resolve(value);
    await pass();
  };
  const requests = () => host.argsOf('voice_test_plugin', 'start').map(({ request }) => JSON.parse(request));
  return { ...seen, host, record, reply, requests, stops: () => host.argsOf('voice_test_plugin', 'stop').length };
}

test('a recording starts once however often it is tapped, and its result is handed on', async () => {
  const { record, reply, requests, alarms, results } = await setUp();
  flow.toggle();
  // The first tap has already led to `checking`, so this one is ignored. The next ends the
  // recording, and the one after it falls into `evaluating`.
  await record();
  expect(flow.phase).toBe('recording');
  await record();
  await record();
  expect(flow.phase).toBe('evaluating');
  await reply(usable());

  expect(requests()).toMatchObject([{ refText: 'Good morning', coreType: 0, recordDuration: 40_000 }]);
  expect(alarms).toEqual(['record', 'record_done', 'timer_cancel', 'oral_success']);
  expect([flow.phase, results]).toEqual(['idle', ['raw']]);
});

test.each([
  [false, 1],
  [true, 2],
])("the engine of the settings records: vendor's %s", async (isChivox, engineType) => {
  vi.spyOn(Util, 'isChivox').mockResolvedValue(isChivox);
  const { record, requests } = await setUp();
  await record();
  expect(requests()).toMatchObject([{ engineType }]);
});

test('a single word is evaluated as a word', async () => {
  // Split at spaces, this gives three parts, two of them empty. Only 'tea' counts, so it is a
  // word.
  const { record, requests } = await setUp({ referenceText: () => ' tea ' });
  await record();
  expect(requests()[0].coreType).toBe(3);
});

test.each([
  ['an empty reply', '', '1006'],
  ['a malformed reply', '{"words":1}', '1006'],
  ['a reply without a raw result', usable(''), '1006'],
  ['an engine error', new Error('busy'), '1005'],
])('%s is reported once and hands nothing on', async (_, value, code) => {
  const { record, reply, alarms, toasts, results } = await setUp();
  await record();
  await reply(value);
  // Error codes start with 1 and step names don't. An engine error must not be reported as an
  // empty result as well.
  expect(alarms.filter((alarm) => /^1/.test(String(alarm)))).toEqual([code]);
  expect([flow.phase, toasts, results]).toEqual(['idle', [SCORING_FAILED_MESSAGE], []]);
});

test('without a network, permission or text the engine is never started', async () => {
  let granted = false;
  const { host, record, requests, alarms, toasts } = await setUp({
    reqRecordPermission: async () => granted,
    referenceText: () => '',
  });
  await record();
  granted = true;
  await record();
  host.answer({ platform: { getConnection: () => 'none' } });
  await record();

  // The refusal gives only 'record'. The empty text gives 1003 and then 1006 for the missing
  // response, hence two toasts. Without a network not even 'record' is sent.
  expect(alarms).toEqual(['record', 'record', '1003', 'timer_cancel', '1006']);
  expect(toasts).toEqual([SCORING_FAILED_MESSAGE, SCORING_FAILED_MESSAGE, '网络未连接，请检查网络设置']);
  expect([flow.phase, requests()]).toEqual(['idle', []]);
});

test('the third failure marks the version for the other engine, once, even with a success in between', async () => {
  const mark = vi.spyOn(Util, 'setupCurrentVersionUseChivox').mockResolvedValue();
  const { record, reply } = await setUp();
  const marks = [];
  // The success doesn't reset the count: the failures are numbers 1, 2, 3 and 4. The third marks
  // the version, and the fourth finds it already marked.
  for (const value of ['', new Error('busy'), usable(), '', '']) {
    await record();
    await reply(value);
    marks.push(mark.mock.calls.length);
  }
  expect(marks).toEqual([0, 0, 0, 1, 1]);
});

// 50 s is the 35 s limit plus 15 s of grace, which applies where the settings don't reset the
// control at once.
test.each([
  ['android', 35_000],
  ['ios', 50_000],
] as const)('on %s a hung engine is stopped at 30 s and given up after %i ms', async (platform, limit) => {
  const mark = vi.spyOn(Util, 'setupCurrentVersionUseChivoxForTimeout').mockResolvedValue();
  const { record, reply, stops, alarms, results } = await setUp({}, { platform });
  await record();
  await pass(30_000);
  expect(stops()).toBe(1);
  // Reaches 1 ms before the limit: 30,000 + 4,999 = 34,999 ms for Android.
  await pass(limit - 30_001);
  expect(flow.phase).toBe('evaluating');
  await pass(1);
  expect([flow.phase, alarms.at(-1), mark.mock.calls.length]).toEqual(['idle', '1002', 1]);

  // No newer recording has begun, so this run is still the latest and its result is handed on even
  // after the timeout.
  await reply(usable('late'));
  expect(results).toEqual(['late']);
});

test.each([
  ['before the reply', ['resume', 'reply']],
  ['after the reply', ['reply', 'resume']],
])('an engine that replies on the return from another app has not hung: resumed %s', async (_, order) => {
  const mark = vi.spyOn(Util, 'setupCurrentVersionUseChivoxForTimeout').mockResolvedValue();
  const { host, record, reply, alarms, results } = await setUp();
  await record();
  host.emit('platform/lifecycle', 'paused');
  // The flow doesn't watch the app's lifecycle itself; the control that owns it interrupts it on a
  // pause.
  flow.interrupt();
  // Far beyond the 35 s limit, but time in the background doesn't count.
  await pass(60_000);
  for (const step of order) {
    if (step === 'reply') await reply(usable());
    else host.emit('platform/lifecycle', 'resumed');
    await pass(1000);
  }
  expect([flow.phase, results, mark.mock.calls.length]).toEqual(['idle', ['raw'], 0]);
  expect(alarms).not.toContain('1002');
});

test('an engine that is still silent 35 s after the return has hung', async () => {
  const { host, record, alarms } = await setUp();
  await record();
  host.emit('platform/lifecycle', 'paused');
  flow.interrupt();
  await pass(60_000);
  host.emit('platform/lifecycle', 'resumed');
  // No time had passed in front before the pause, so the full 35 s are left.
  await pass(34_999);
  expect(flow.phase).toBe('evaluating');
  await pass(1);
  expect([flow.phase, alarms.at(-1)]).toEqual(['idle', '1002']);
});

test('a late reply leaves a newer recording and its timers alone', async () => {
  const { record, reply, stops, results } = await setUp();
  await record();
  // The first recording was stopped at 30 s and given up at 35 s, which leaves the flow idle for
  // the next.
  await pass(35_000);
  await record();
  await reply(usable('old'), 0);
  expect([flow.phase, results]).toEqual(['recording', []]);
  await pass(30_000);
  // One stop for each recording. The second shows that the old reply didn't cancel the newer
  // recording's timer.
  expect(stops()).toBe(2);
});

test('a clip that was started during the checks stops when the recording starts', async () => {
  let allow = (_: boolean) => {};
  const { record, requests } = await setUp({ reqRecordPermission: () => new Promise((resolve) => (allow = resolve)) });
  // Must come first: `allow` is replaced only once the flow asks for permission.
  await record();
  const clip = {};
  const stop = vi.fn();
  onTestFinished(mediaNotifier.onOtherPlay(clip, stop));
  // The flow ignores this while checking, so it has to announce itself again when the recording
  // starts.
  mediaNotifier.announce(MediaStatus.Play, clip);
  allow(true);
  await pass();
  expect([requests().length, stop.mock.calls.length]).toEqual([1, 1]);
});

test('a throwing result handler still ends in idle', async () => {
  const { record, reply } = await setUp({ onEngineResult: () => Promise.reject(new Error('parser')) });
  await record();
  await reply(usable());
  expect(flow.phase).toBe('idle');
});

test.each([
  ['another medium', () => mediaNotifier.announce(MediaStatus.Play)],
  ['disposal', () => flow.dispose()],
])('%s stops the engine', async (_, interrupt) => {
  const { record, stops } = await setUp();
  await record();
  interrupt();
  await pass();
  expect(stops()).toBe(1);
});
