import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { debugPrinter, PlatformError } from '@/platform';
import { type FakeHost, type FakeHostOptions, fakeHost } from '@/platform/testing';
import { UserInfo, UserVIPInfo } from '@/protocol/common';
import {
  Account,
  AccountError,
  AccountEvent,
  AccountEventType,
  AccountRequestResult,
  type AccountServer,
  AccountSMSCodeType,
  AccountStatusChangedReasonType,
  LogoutScene,
} from '.';
import { LIMIT_MS } from './testing';

const METHODS = 'plugins.vantoria.io/account_method';
const EVENTS = 'plugins.vantoria.io/account_event';
const ID = 2n ** 53n + 1n;
const ann = {
  status: true,
  sessionKey: 'secret-key',
  mobile: '13800138000',
  name: 'Ann',
  avatarURL: 'ann.png',
  userID: ID,
  countryCode: 86,
  connects: [{ platform: 'weixin', platformScreenName: '安', profileImageURL: 'wx.png' }],
};
const ben = { status: true, userID: 7, name: 'Ben' };

let host: FakeHost;
let account: Account;
let printed: string[];
const server = {
  getSpecialStatus: vi.fn<AccountServer['getSpecialStatus']>(),
  setSpecialStatus: vi.fn<AccountServer['setSpecialStatus']>(),
  getUserInfo: vi.fn<AccountServer['getUserInfo']>(),
};

function fail(code: string, message?: string, details?: unknown) {
  return () => {
    throw new PlatformError(code, message, details);
  };
}

/** Waits for pending promises and host messages. */
const settle = () => new Promise((resolve) => setTimeout(resolve));
const asked = () => host.calls.filter((call) => call.channel === METHODS).map((call) => call.method);
const answer = (methods: Record<string, (args: any) => unknown>) => host.answer({ [METHODS]: methods });

async function event(map: object) {
  host.emit(EVENTS, map);
  await settle();
}

function start(options?: FakeHostOptions) {
  const replies = {
    getLoginStatus: () => true,
    getUserProfile: () => ann,
    renewAccountSession: () => ({ sessionKey: 'secret-key' }),
    logout: () => ({ success: true, status: false }),
  };
  host = fakeHost({ [METHODS]: replies }, options);
  Account.forget();
  account = Account.instance;
}

beforeEach(async () => {
  printed = [];
  vi.spyOn(debugPrinter, 'print').mockImplementation((line) => void printed.push(line));
  vi.spyOn(console, 'error').mockImplementation(() => {});
  server.getSpecialStatus.mockReset().mockResolvedValue(new Set());
  server.setSpecialStatus.mockReset().mockResolvedValue(true);
  server.getUserInfo.mockReset().mockResolvedValue(undefined);
  Account.server = server;
  start();
  await settle();
});

afterEach(() => {
  const secrets = /secret|13800138000/;
  expect(printed.filter((line) => secrets.test(line))).toEqual([]);
});

test('init with a user reads the profile, renews the session and fetches the user info', async () => {
  let tellInfo = (_: UserInfo) => {};
  server.getUserInfo.mockReturnValue(new Promise((resolve) => (tellInfo = resolve)));
  const told = vi.fn();
  await account.init();
  expect(account).toMatchObject({
    isLogin: true,
    userID: ID,
    name: '安',
    avatar: 'wx.png',
    hasAppleID: false,
    isVip: false,
  });
  account.addUserInfoObserver({ observer: 'page', callback: told });
  tellInfo(UserInfo.from({ nickName: 'Anna', phone: '13900', vipInfo: UserVIPInfo.from({ isVip: true }) }));
  await settle();
  expect(account).toMatchObject({ isVip: true, isPaid: false, mobile: '13900', name: '安' });
  expect(told.mock.calls).toEqual([[new AccountEvent(AccountEventType.statusChanged)]]);
  expect(asked()).toEqual(['getLoginStatus', 'renewAccountSession', 'getUserProfile']);
  expect(printed).toContain('renewAccountSession result: sessionKey');

  const late = vi.fn();
  account.addObserver({ observer: 'late', callback: late });
  expect(late.mock.calls).toEqual([[new AccountEvent(AccountEventType.init)]]);
});

test('init without a user makes one call, and observers wait for a host event', async () => {
  answer({ getLoginStatus: () => false });
  await account.init();
  expect(asked()).toEqual(['getLoginStatus']);
  const first = vi.fn();
  const second = vi.fn();
  account.addObserver({ observer: 'a', callback: vi.fn() });
  account.addObserver({ observer: 'b', callback: second });
  account.addObserver({ observer: 'a', callback: first });
  expect(first).not.toHaveBeenCalled();

  await event({ ...ann, type: 2 });
  await event({});
  expect(account.isLogin).toBe(false);
  await event({ ...ann, type: 1, statusReason: 3, statusPlatform: 'phone' });
  const login = new AccountEvent(AccountEventType.statusChanged, AccountStatusChangedReasonType.SMSCodeLogin, 'phone');
  expect(first.mock.calls).toEqual([[login]]);
  expect(first.mock.invocationCallOrder[0]).toBeLessThan(second.mock.invocationCallOrder[0]);
  expect(account.isLogin).toBe(true);
});

test('init rejects with the host’s error when the login state is unknown', async () => {
  answer({ getLoginStatus: fail('E1', 'down', { domain: 'sdk', retryTime: 3 }) });
  await expect(account.init()).rejects.toMatchObject({ code: 'E1', message: 'down', domain: 'sdk', retryTime: 3 });
  expect(account.isLogin).toBeUndefined();
});

test.each([
  ['session_expired', true],
  ['-5011', true],
  ['other', false],
])('a renewal that fails with %s logs out: %s', async (code, logsOut) => {
  answer({ renewAccountSession: fail(code) });
  await account.init();
  await settle();
  expect(host.argsOf(METHODS, 'logout')).toEqual(logsOut ? [{ scene: 2 }] : []);
  expect(account.isLogin).toBe(!logsOut);
});

test('a late "session expired" for the previous user does not log out the current one', async () => {
  let rejectRenewal = (_: Error) => {};
  answer({ renewAccountSession: () => new Promise((_, reject) => (rejectRenewal = reject)) });
  await account.init();
  await event({ ...ben, type: 1 });
  rejectRenewal(new PlatformError('session_expired'));
  await settle();
  expect(asked()).not.toContain('logout');
  expect(account).toMatchObject({ isLogin: true, userID: 7n });
});

test.each<[string, object, () => Promise<unknown>]>([
  ['logout', { status: false }, () => account.logout(LogoutScene.normal)],
  ['oneKeyLogin', ann, () => account.oneKeyLogin()],
])('a reply to %s that comes after the next user’s login changes nothing', async (method, record, operate) => {
  await event({ ...ann, type: 1, status: method === 'logout' });
  let reply = (_: object) => {};
  answer({ [method]: () => new Promise((resolve) => (reply = resolve)) });
  operate().catch(() => {});
  await event({ ...record, type: 1 });
  await event({ type: 1, status: false });
  await event({ ...ben, type: 1 });
  reply({ ...record, success: true });
  await settle();
  expect(account).toMatchObject({ isLogin: true, userID: 7n });
});

test('a profile update keeps omitted fields except the bindings; a logout clears everything', async () => {
  await event({ ...ann, type: 1 });
  await event({ type: 1, name: '', gender: 2 });
  expect(account).toMatchObject({ name: 'Ann', gender: 2, mobile: ann.mobile, hasWechat: false });
  await event({ type: 1, name: 'Anna', gender: 'text' });
  expect(account).toMatchObject({ name: 'Ann', gender: 2 });
  await account.logout(LogoutScene.normal);
  expect(account).toMatchObject({ isLogin: false, name: '', avatar: '', gender: undefined, userID: undefined });
});

test('a name and avatar set in the app take precedence over WeChat’s', async () => {
  answer({ updateUserProfile: () => '' });
  await event({ ...ann, type: 1 });
  expect(await account.updateUserProfile({ name: 'Anna' })).toBe('');
  expect(server.setSpecialStatus.mock.calls).toEqual([['UserNameModified']]);
  expect(host.argsOf(METHODS, 'updateUserProfile')).toEqual([{ name: 'Anna' }]);
  expect(account).toMatchObject({ name: 'Ann', avatar: 'wx.png' });
  server.getSpecialStatus.mockResolvedValue(new Set(['UserAvatarModified']));
  await account.fetchUserInfo();
  expect(account).toMatchObject({ name: '安', avatar: 'ann.png' });
});

test('one user’s name change is not applied to the next user', async () => {
  answer({ updateUserProfile: () => '' });
  await event({ ...ann, type: 1 });
  server.setSpecialStatus.mockImplementationOnce(async () => {
    await event({ ...ben, type: 1 });
    return true;
  });
  await expect(account.updateUserProfile({ name: 'Anna' })).rejects.toBeInstanceOf(AccountError);
  expect(host.argsOf(METHODS, 'updateUserProfile')).toEqual([]);
});

test('a missing response to a secondary request does not stop the main one', async () => {
  answer({ updateUserProfile: () => '' });
  await event({ ...ann, type: 1 });
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const never = new Promise<never>(() => {});
  server.getSpecialStatus.mockReturnValue(never);
  server.setSpecialStatus.mockReturnValue(never);
  server.getUserInfo.mockResolvedValue(UserInfo.from({ nickName: 'Anna', phone: '13900' }));
  const both = Promise.all([account.fetchUserInfo(), account.updateUserProfile({ name: 'Anna' })]);
  await vi.advanceTimersByTimeAsync(LIMIT_MS);
  expect(await both).toEqual([true, '']);
  expect(host.argsOf(METHODS, 'updateUserProfile')).toEqual([{ name: 'Anna' }]);
});

test('concurrent fetches share one request', async () => {
  await event({ ...ann, type: 1 });
  const both = Promise.all([account.fetchUserProfileAndInfo(), account.fetchUserProfileAndInfo()]);
  await both;
  expect(server.getUserInfo).toHaveBeenCalledOnce();
  server.getUserInfo.mockRejectedValueOnce(new Error('slow'));
  await expect(account.fetchUserInfo()).rejects.toBeInstanceOf(AccountError);
  await account.fetchUserInfo();
  expect(server.getUserInfo).toHaveBeenCalledTimes(3);
});

test('refetches the profile if a login event arrives while it is being read', async () => {
  answer({ getLoginStatus: () => false });
  await account.init();
  const replies: ((record: object) => void)[] = [];
  answer({ getUserProfile: () => new Promise((resolve) => void replies.push(resolve)) });
  const done = account.fetchUserProfileAndInfo();
  await settle();
  await event({ type: 1, status: true, userID: ID });
  replies[0]({ ...ben });
  await settle();
  replies[1](ann);
  await done;
  expect(account).toMatchObject({ userID: ID, name: '安', hasWechat: true });
});

test.each<[string, () => Promise<unknown>]>([
  ['a logout', () => account.logout(LogoutScene.normal)],
  ['a change of user without one', async () => {}],
])('drops responses for the previous user after %s', async (_, between) => {
  await event({ ...ann, type: 1 });
  const answers: ((info: UserInfo) => void)[] = [];
  server.getUserInfo.mockImplementation(() => new Promise((resolve) => void answers.push(resolve)));
  let tellStatus = (_: Set<string>) => {};
  server.getSpecialStatus.mockImplementationOnce(() => new Promise((resolve) => (tellStatus = resolve)));
  const slowStatus = account.fetchUserInfo();
  await between();
  await event({ ...ben, type: 1 });
  tellStatus(new Set(['UserNameModified']));
  expect(await slowStatus).toBe(false);

  const bens = account.fetchUserInfo();
  await settle();
  await between();
  await event({ ...ann, type: 1 });
  const anns = account.fetchUserInfo();
  await settle();
  answers[0](UserInfo.from({ nickName: 'Ben', phone: '1' }));
  expect(await bens).toBe(false);
  expect(account).toMatchObject({ name: '安', mobile: ann.mobile, userInfo: undefined });
  answers[1](UserInfo.from({ nickName: 'Anna', phone: '2' }));
  expect(await anns).toBe(true);
  expect(account.mobile).toBe('2');
});

test('logins validate their parameters, omit an empty captcha and store the profile', async () => {
  const reply = { ...ann, success: true };
  answer({ loginWithPhoneAndPassword: () => reply, loginWithPhoneAndSMSCode: fail('1039') });
  const empty = account.loginWithPhoneAndPassword({ phone: '+86138', password: '' });
  await expect(empty).rejects.toMatchObject({ code: 'InvalidParamsError', message: 'Invalid Params' });
  expect(asked()).toEqual([]);

  const result = await account.loginWithPhoneAndPassword({ phone: '+86138', password: 'p', captcha: '' });
  expect(result).toMatchObject({ success: true, userID: ID });
  expect(host.calls.at(-1)!.args).toEqual({ phone: '+86138', password: 'p' });
  expect(account.isLogin).toBe(true);
  expect(String(result)).toBe(`success : true\ncaptchaImageData : null\nretryTime : null\nuserID : ${ID}\n`);

  const wrong = account.loginWithPhoneAndSMSCode({ phone: '+86138', smsCode: '1', captcha: 'abc' });
  await expect(wrong).rejects.toMatchObject({ code: '1039', message: '' });
  expect(host.calls.at(-1)!.args).toEqual({ phone: '+86138', SMSCode: '1', captcha: 'abc' });
  answer({ loginWithPhoneAndPassword: () => ({ success: 'yes' }) });
  const odd = account.loginWithPhoneAndPassword({ phone: '1', password: '1' });
  await expect(odd).rejects.toMatchObject({ code: 'TypeError' });
});

test('each group of operations handles a failure in its own way', async () => {
  const code = { phone: '1', smsCode: '2' };
  for (const bind of [account.phoneBinding, account.phoneChange]) await bind.call(account, code);
  for (const login of [account.wechatLoginWithPhone, account.appleLoginWithPhone]) await login.call(account, code, '3');
  const args = { phone: '1', SMSCode: '2' };
  expect(host.calls.filter(({ channel }) => channel === METHODS).map((call) => [call.method, call.args])).toEqual([
    ['phoneBinding', args],
    ['phoneChange', args],
    ['wechatLoginWithPhone', { ...args, profileKey: '3' }],
    ['appleLoginWithPhone', { ...args, profileKey: '3' }],
  ]);
  expect(await account.wechatBinding()).toEqual({ success: false });
  expect(printed.at(-1)).toContain('wechatBinding');
  expect(await account.wechatUnbinding()).toBe(false);
  expect(await account.isWXAppInstalled()).toBe(false);
  expect(await account.getUserWorth(code)).toEqual({});
  expect(await account.quickCancel({ mobile: '1', ticket: '2', uid: '3' })).toBeUndefined();
  const sms = { phone: '1', codeType: AccountSMSCodeType.QuickLogin, bind: false };
  await expect(account.sendSMSCode(sms)).rejects.toBeInstanceOf(AccountError);
  expect(host.calls.at(-1)!.args).toEqual({ phone: '1', codeType: 24, bind: false });
  await expect(account.changePassword({ phoneNum: '1' })).rejects.toEqual(AccountError.invalidParams);

  answer({ wechatUnbinding: () => ({ success: 1 }), resetPassword: () => ({ success: 1 }) });
  expect(await account.wechatUnbinding()).toBe(true);
  expect(await account.changePassword({ phoneNum: '1', smsCode: '2', isReset: true })).toBe(false);
  expect(host.calls.at(-1)!.args).toEqual({ phone: '1', SMSCode: '2', password: null });
});

test('parses an account conflict from a JSON string on Android and from a map on iOS', async () => {
  const code = { phone: '1', smsCode: '2' };
  answer({ getUserWorth: () => '{"data":{"ticket":"t"}}', supportAppleLogin: () => true });
  expect(await account.getUserWorth(code)).toEqual({ data: { ticket: 't' } });
  expect(await account.supportAppleLogin()).toBe(false);
  answer({ getUserWorth: () => 'secret 13800138000' });
  expect(await account.getUserWorth(code)).toEqual({});

  start({ platform: 'ios' });
  answer({ getUserWorth: () => ({ data: {} }), supportAppleLogin: () => true });
  expect(await account.getUserWorth(code)).toEqual({ data: {} });
  expect(await account.supportAppleLogin()).toBe(true);
});

test.each([
  [{ type: 1, statusReason: 8, statusPlatform: 'weixin' }, [1, 8, 'weixin']],
  [{ type: 0 }, [0, 10, undefined]],
  [{ type: '1', statusReason: 11, statusPlatform: 3 }, [2, 10, undefined]],
  [{ type: -1, statusReason: -1 }, [2, 10, undefined]],
])('parses the event %o', (map, [type, reason, platform]) => {
  expect(AccountEvent.fromJson(map)).toEqual(new AccountEvent(type as number, reason as number, platform as string));
});

test('formats results and errors as strings', () => {
  expect(String(AccountRequestResult.fromJson({ captchaImageData: new Uint8Array(1) }))).toContain(
    'captchaImageData : 1',
  );
  const host = new PlatformError('7', 'no', { domain: 'sdk', retryTime: 'soon', captchaImageData: 'none' });
  expect(String(AccountError.fromPlatformException(host))).toBe('AccountError:[domain=sdk][code=7]no');
});
