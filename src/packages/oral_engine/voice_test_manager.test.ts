/*
 * Runs `VoiceTestManager` against a fake host and checks both directions of the JSON exchange: the
 * exact text sent for the configuration and the request, and how replies are parsed or reported.
 * The manager and the service are shared singletons, so the setup restores the configuration and
 * clears the error mock before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { fakeHost } from '@/platform/testing';
import { VoiceTestManager, VoiceTestManagerService, type VoiceTestRequest, voiceTestResponseToJson } from '.';

const manager = VoiceTestManager.instance;
const config = { serverUrl: 'wss://engine', cluster: 'kx', userId: '7', appId: '1', oralWordKeyPointRatio: 0.5 };
const request: VoiceTestRequest = {
  phoneme: [],
  keyPoint: '',
  recordDuration: 9,
  coreType: 3,
  engineType: 1,
  refText: 'Hi',
};
const trackError = vi.fn();

beforeEach(() => {
  manager.init(config);
  VoiceTestManagerService.shared.trackError = trackError.mockClear();
});

test('sends the configuration and the request with their keys in protocol order', async () => {
  const host = fakeHost({ voice_test_plugin: { prepare: () => null, start: () => '{"words":[]}' } });
  manager.prepare();
  await manager.start(request);
  // The expected text lacks `oralWordKeyPointRatio` although `config` sets it, and optional values
  // left unset appear as `null`.
  expect(host.argsOf('voice_test_plugin', 'prepare')[0].config).toBe(
    '{"appId":"1","userId":"7","cluster":"kx","serverUrl":"wss://engine","engineType":null,"oralRegion":null,' +
      '"appVersion":null,"appUpdateVersion":null,"deviceId":null}',
  );
  expect(host.argsOf('voice_test_plugin', 'start')[0].request).toBe(
    '{"refText":"Hi","engineType":1,"coreType":3,"recordDuration":9,"keyPoint":"","phoneme":[]}',
  );
});

test('an incomplete configuration throws synchronously', () => {
  // An empty string counts as missing. `start` checks the configuration before it creates a
  // promise, so the error is thrown rather than delivered as a rejection.
  manager.init({ ...config, userId: '' });
  expect(() => manager.start(request)).toThrow('该变量没有初始化----userId');
});

// The empty reply is reported twice: once as empty, then again when `JSON.parse` rejects it. The
// others fail a single time, for example because `words` or `phones` is absent or 85.5 is not an
// integer.
test.each([
  ['', 2],
  ['[]', 1],
  ['{}', 1],
  ['{"words":[{}]}', 1],
  ['{"words":[{"phones":[],"score":85.5}]}', 1],
  ['{"words":[],"filePath":3}', 1],
])('the reply %j is reported and yields no result', async (reply, reports) => {
  fakeHost({ voice_test_plugin: { start: () => reply } });
  expect(await manager.start(request)).toBeUndefined();
  expect(trackError).toHaveBeenCalledTimes(reports);
  expect(trackError).toHaveBeenLastCalledWith(expect.any(String), reply);
});

test('a result survives a round trip through JSON', async () => {
  let reply = '{"engineName":"sorvex","code":null,"words":[{"score":85,"phones":[{"isError":true}]}]}';
  fakeHost({ voice_test_plugin: { start: () => reply } });
  const first = await manager.start(request);
  expect(first).toEqual({ engineName: 'sorvex', words: [{ score: 85, phones: [{ isError: true }] }] });
  // The fake host reads `reply` at call time, so the second `start` parses the serialized first
  // result.
  reply = voiceTestResponseToJson(first!);
  expect(reply).toMatch(/^{"accuracy":null,"audioUrl":null/);
  expect(await manager.start(request)).toEqual(first);
});
