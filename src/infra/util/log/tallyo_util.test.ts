/*
 * Sends events through the real parameter building and compares the JSON that reaches a fake host.
 * Tests set fields of the shared `account` object and then call `send`, which imports the modules
 * anew. The reset before each test matters because `TallyoUtil` caches the project mode answer in
 * a static field, which would otherwise carry `_debug_mode` over into the next test.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { fakeHost } from '@/platform/testing';
import { UserInfo, UserVIPInfo } from '@/protocol/common';
// Imported up front so that compile time doesn't count towards the first test's timeout.
import './tallyo_util';

/**
 * Hoisted because `vi.mock` moves above the imports, where an ordinary constant wouldn't be
 * initialised yet. Tests change this one object's fields instead of replacing it.
 */
const account = vi.hoisted(() => ({}) as { isLogin?: boolean; userInfo?: UserInfo });
vi.mock('@/packages/account', () => ({ Account: { instance: account } }));

beforeEach(() => {
  account.isLogin = account.userInfo = undefined;
  vi.resetModules();
});

async function send(event: string, extMap?: Record<string, unknown>, isProjectMode: () => unknown = () => true) {
  // Imported after the reset, so that the fake host and `TallyoUtil` come from the same set of
  // module instances.
  const { fakeHost } = await import('@/platform/testing');
  const { TallyoUtil } = await import('./tallyo_util');
  const host = fakeHost({ tallyo: { onEventV3: () => null }, project_mode: { isProjectMode } });
  await TallyoUtil.onEventV3(event, extMap);
  await vi.waitFor(() => expect(host.argsOf('tallyo', 'onEventV3')).toHaveLength(1));
  const [sent] = host.argsOf('tallyo', 'onEventV3');
  expect(sent.event).toBe(event);
  return JSON.parse(sent.extJsonStr);
}

it('sends only the basic parameters for an unknown user', async () => {
  expect(await send('show', { content: 'x' })).toEqual({ is_login: '0', is_new_user: 1, _debug_mode: 1, content: 'x' });
});

it("adds the logged-in user's course parameters", async () => {
  // One millisecond past the expiry: 1,600,000,000.001 seconds is greater than 1,600,000,000, so
  // `expired_vip` is '1'.
  const now = vi.spyOn(Date, 'now').mockReturnValue(1_600_000_000_001);
  account.isLogin = true;
  account.userInfo = UserInfo.from({
    userLevel: 'A1',
    vipInfo: UserVIPInfo.from({ isVip: true, expiredTimeUtc: 1_600_000_000n }),
  });
  // The caller's `is_login` wins over the computed '1' because `extMap` is spread last.
  expect(await send('show', { is_login: 'mine' })).toEqual({
    is_login: 'mine',
    user_level: 'A1',
    occupation: '0',
    init_level: '0',
    is_vip: '1',
    is_experience: '0',
    expired_vip: '1',
    is_new_user: 1,
    _debug_mode: 1,
  });
  now.mockRestore();
});

// The mark needs a matching event and content: `show` has no growth steps, and `close` lists only
// `camp_wechat_oneclick`.
it.each([
  ['enter_page', 'test_page', 1],
  ['show', 'test_page', undefined],
  ['close', 'camp_wechat', undefined],
])('marks %s of %s as a growth step: %s', async (event, content, mark) => {
  expect((await send(event, { content })).growth_deepevent).toBe(mark);
});

it('serialises bigint ids, and still sends when the project mode check rejects', async () => {
  // The second id is 2^53 + 1, which a number can't hold exactly, so it's expected as a string.
  const sent = await send('click', { id: 7n, long: 9007199254740993n }, () => Promise.reject(new Error('no')));
  expect(sent).toMatchObject({ _debug_mode: 0, id: 7, long: '9007199254740993' });
});

it("doesn't reject when the host has no analytics or log channel", async () => {
  fakeHost();
  const print = vi.spyOn(console, 'log').mockImplementation(() => {});
  const { Mirel } = await import('@/packages/vt_mirel');
  const { fakeHost: fresh } = await import('@/platform/testing');
  fresh();
  const line = Mirel.info('tag', '');
  await vi.waitFor(() => expect(print).toHaveBeenCalledWith(expect.stringContaining('mirel_info')));
  // Printing the failure doesn't swallow it: a caller that awaits the line still gets the
  // rejection.
  await expect(line).rejects.toThrow('mirel');
  print.mockRestore();
});
