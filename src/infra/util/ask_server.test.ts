import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Account } from '@/packages/account';
import { switchUser } from '@/packages/account/testing';
import { debugPrinter } from '@/platform';
import { type FakeHost, fakeHost } from '@/platform/testing';
import { fakeServer } from '@/protocol/client/testing';
import { ReqOfHome, RespOfHome } from '@/protocol/common';
import { askServer } from './ask_server';

const [guest, ann, ben] = [undefined, 1, 2];

let host: FakeHost;

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(debugPrinter, 'print').mockImplementation(() => {});
  host = fakeHost();
  fakeServer(host, { HomeV2: () => new Promise((resolve) => setTimeout(resolve, 100, RespOfHome.from({ errNo: 5 }))) });
  Account.forget();
});
afterEach(() => void vi.useRealTimers());

test.each([
  ['the same user', ann, ann, false, 5],
  ['a guest who stays one', guest, guest, false, 5],
  ['a login', guest, ann, false, undefined],
  ['a logout', ann, guest, false, undefined],
  ['a change of user', ann, ben, false, undefined],
  ['a change of user, with acrossUsers', ann, ben, true, 5],
])('a response across %s', async (_, before, after, acrossUsers, errNo) => {
  await switchUser(host, before);
  const response = askServer((api) => api.HomeV2(new ReqOfHome()), { acrossUsers });
  await vi.advanceTimersByTimeAsync(50);
  await switchUser(host, after);
  await vi.advanceTimersByTimeAsync(50);
  expect((await response)?.errNo).toBe(errNo);
});

test('resolves with undefined when the call throws or never settles', async () => {
  expect(await askServer(() => Promise.reject(new Error('down')))).toBeUndefined();
  const hanging = askServer(() => new Promise(() => {}));
  await vi.advanceTimersByTimeAsync(30_000);
  expect(await hanging).toBeUndefined();
});

test('a response that comes after a long time in the background counts', async () => {
  const home = RespOfHome.from({ errNo: 5 });
  fakeServer(host, { HomeV2: () => new Promise((resolve) => setTimeout(resolve, 40_000, home)) });
  const response = askServer((api) => api.HomeV2(new ReqOfHome()));
  await vi.advanceTimersByTimeAsync(1000);
  host.emit('platform/lifecycle', 'paused');
  await vi.advanceTimersByTimeAsync(38_000);
  host.emit('platform/lifecycle', 'resumed');
  await vi.advanceTimersByTimeAsync(1000);
  expect((await response)?.errNo).toBe(5);
});
