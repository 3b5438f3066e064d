import { beforeEach, expect, test, vi } from 'vitest';
import { Account, AccountError } from '@/packages/account';
import { PlatformError } from '@/platform';
import { type FakeHost, fakeHost } from '@/platform/testing';
import { type FakeServer, fakeServer } from '@/protocol/client/testing';
import { RespOfReportUserSpecialEvent, SpecialEventType } from '@/protocol/common';
import { LoginCodeType, LoginService, LoginType } from './login_service';

const METHODS = 'plugins.vantoria.io/account_method';
const captcha = new Uint8Array([1, 2]);
let host: FakeHost;
let server: FakeServer;

const settle = () => new Promise((resolve) => setTimeout(resolve));

async function event(status: boolean, userID = 7n) {
  host.emit('plugins.vantoria.io/account_event', { type: 1, status, ...(status && { userID }) });
  await settle();
}

beforeEach(async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  host = fakeHost();
  server = fakeServer(host, { ReportUserSpecialEvent: () => new RespOfReportUserSpecialEvent() });
  Account.forget();
  LoginService.forget();
  LoginService.instance;
  await settle();
});

test('notifies each listener once per change, whatever other listeners do', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const heard: string[] = [];
  LoginService.onLoginStatus('first', () => heard.push('replaced'));
  LoginService.onLoginStatus('broken', () => {
    throw new Error('listener');
  });
  LoginService.onLoginStatus('once', (isLogin) => {
    LoginService.offLoginStatus('once');
    heard.push(`once ${isLogin}`);
  });
  LoginService.onLoginStatus('last', (isLogin) => heard.push(`last ${isLogin}`));
  LoginService.onLoginStatus('first', (isLogin) => heard.push(`first ${isLogin}`));
  for (const status of [false, true, true, false]) await event(status);
  expect(heard).toEqual(['first true', 'once true', 'last true', 'first false', 'last false']);
  expect(server.requestsOf('ReportUserSpecialEvent')).toEqual([{ eventType: SpecialEventType.EVENT_TYPE_LOGIN }]);
});

test.each([true, false])('notifies of the first event for a user who was logged in at launch: %s', async (status) => {
  host.answer({ [METHODS]: { getLoginStatus: () => true, getUserProfile: () => ({ status: true, userID: 7n }) } });
  await Account.instance.init();
  const heard: boolean[] = [];
  LoginService.onLoginStatus('view', (isLogin) => heard.push(isLogin));
  await event(status);
  await event(status);
  expect(heard).toEqual([status]);
  expect(server.calls.includes('ReportUserSpecialEvent')).toBe(status);
});

test('notifies a view that was shown before the host told who is logged in', async () => {
  let reply = (_: boolean) => {};
  host.answer({
    [METHODS]: {
      getLoginStatus: () => new Promise((resolve) => (reply = resolve)),
      getUserProfile: () => ({ status: true, userID: 7n }),
    },
  });
  const ready = Account.instance.init();
  const heard: boolean[] = [];
  LoginService.onLoginStatus('map', (isLogin) => heard.push(isLogin));
  await settle();
  expect(heard).toEqual([]);
  reply(true);
  await ready;
  expect(heard).toEqual([true]);
});

test('notifies when the user changes without a logout', async () => {
  const heard: boolean[] = [];
  LoginService.onLoginStatus('view', (isLogin) => heard.push(isLogin));
  for (const userID of [7n, 7n, 8n, 8n]) await event(true, userID);
  expect(heard).toEqual([true, true]);
});

test('passes every outcome of an account call to the callback', async () => {
  host.answer({
    [METHODS]: {
      sendSMSCode: () => ({ success: true, captchaImageData: captcha }),
      loginWithPhoneAndSMSCode: () => {
        throw new PlatformError('1039', 'wrong', { captchaImageData: captcha });
      },
    },
  });
  const outcome = vi.fn();
  LoginService.sendSMSCode('+861', undefined, outcome);
  LoginService.sendSMSCode('+861', undefined, outcome, LoginCodeType.findPass);
  await vi.waitFor(() => expect(outcome).toHaveBeenCalledTimes(2));
  expect(outcome.mock.calls[0]).toMatchObject([{ success: true }, captcha]);
  expect(host.argsOf(METHODS, 'sendSMSCode').map((args) => args.codeType)).toEqual([24, 4]);

  LoginService.loginWithSMSCode('+861', '1234', undefined, outcome);
  LoginService.loginWithPassword('+861', '', undefined, outcome);
  await vi.waitFor(() => expect(outcome).toHaveBeenCalledTimes(4));
  const failures = outcome.mock.calls.slice(2);
  expect(failures).toContainEqual([undefined, undefined, AccountError.invalidParams]);
  expect(failures).toContainEqual([undefined, captcha, expect.objectContaining({ code: '1039' })]);
});

test('persists the last login; one without a phone keeps the previous number', async () => {
  expect(await LoginService.isWechatLastLogin()).toBe(false);
  await LoginService.saveLastLoginStatus(LoginType.smsCode, '138', '+86');
  await LoginService.saveLastLoginStatus(LoginType.wechat);
  expect(await LoginService.isWechatLastLogin()).toBe(true);
  expect(host.argsOf('preferences', 'set')).toEqual([
    { key: 'lastLoginType', value: 'LoginType.smsCode' },
    { key: 'lastLoginPhone', value: '138' },
    { key: 'lastLoginCountry', value: '+86' },
    { key: 'lastLoginType', value: 'LoginType.wechat' },
  ]);
});
