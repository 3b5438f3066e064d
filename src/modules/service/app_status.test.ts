import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { DevicePlatform } from '@/platform';
import { fakeHost } from '@/platform/testing';
import { fakeServer } from '@/protocol/client/testing';
import { RespOfInitSettings } from '@/protocol/common';
import { AppStatus } from './app_status';

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'log').mockImplementation(() => {});
});
afterEach(() => void vi.useRealTimers());

/**
 * Simulates a launch of version 2 with a stored value and a server that passes the app, rejects it or is unreachable.
 */
async function launch(platform: DevicePlatform, stored: unknown, appPass?: boolean, serverDelayMs = 0) {
  const preferences = stored ? { review: JSON.stringify(stored) } : {};
  const host = fakeHost({ common: { getVersion: () => '2' } }, { platform, preferences });
  const server = fakeServer(host, {
    InitSettings: async () => {
      if (serverDelayMs) await new Promise((resolve) => setTimeout(resolve, serverDelayMs));
      return appPass === undefined ? undefined : RespOfInitSettings.from({ appPass });
    },
  });
  const status = new AppStatus();
  expect(status.getLocalAppStatus()).toBe(true);
  const start = Date.now();
  let waited = -1;
  const fetched = status.fetchAppStatus().finally(() => {
    waited = Date.now() - start;
  });
  await vi.runAllTimersAsync();
  const settled = await fetched;
  if (settled) await status.fetchAppStatus();
  const written = host.argsOf('preferences', 'set').map((call) => call.value);
  return { settled, review: status.getLocalAppStatus(), requests: server.calls.length, waited, written };
}

const old = { review: true, version: '1' };
const present = { review: true, version: '2' };

test.each<[string, Parameters<typeof launch>, Partial<Awaited<ReturnType<typeof launch>>>]>([
  ['Android never asks', ['android', present, true], { settled: true, review: false, requests: 0, written: [] }],
  [
    'iOS keeps the answer',
    ['ios', old, false],
    { settled: true, review: false, requests: 1, waited: 0, written: ['{"review":false,"version":"2"}'] },
  ],
  ['a stored answer stands in after one try', ['ios', present], { settled: true, requests: 1, waited: 2000 }],
  [
    'a stored answer stands in for a slow one, which counts from the next launch on',
    ['ios', present, false, 20_000],
    { settled: true, review: true, requests: 1, waited: 5000, written: ['{"review":false,"version":"2"}'] },
  ],
  ['another version’s answer does not', ['ios', old], { settled: false, review: true, requests: 4, waited: 8000 }],
  ['nor one that is not a bool', ['ios', { review: 'true', version: '2' }], { settled: false, requests: 4 }],
])('%s', async (_, launched, result) => {
  expect(await launch(...launched)).toMatchObject(result);
});
