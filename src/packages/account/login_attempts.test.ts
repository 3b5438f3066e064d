import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { debugPrinter, PlatformError } from '@/platform';
import { type FakeHost, fakeHost } from '@/platform/testing';
import { Account } from '.';
import { LIMIT_MS } from './testing';

const METHODS = 'plugins.vantoria.io/account_method';
const ann = { status: true, userID: 1n };
const ben = { status: true, userID: 2n };
const code = { phone: '+86138', smsCode: '1' };

type Attempt = ReturnType<typeof start>;

let host: FakeHost;
let account: Account;

const settle = () => vi.advanceTimersByTimeAsync(10);
const pass = () => vi.advanceTimersByTimeAsync(LIMIT_MS);

async function event(record: object) {
  host.emit('plugins.vantoria.io/account_event', { type: 1, ...record });
  await settle();
}

/** Starts a login call and logs its outcomes, the late one too. The host's replies are sent by hand. */
function start(method: 'loginWithPhoneAndSMSCode' | 'oneKeyLogin' | 'wechatLoginOnly' | 'wechatLoginWithPhone') {
  const outcomes: string[] = [];
  let reply!: (value: object) => void;
  let refuse!: (error: Error) => void;
  host.answer({
    [METHODS]: {
      [method]: () =>
        new Promise((resolve, reject) => {
          reply = resolve;
          refuse = reject;
        }),
    },
  });
  const onLate = () => void outcomes.push('late success');
  const call: Promise<{ success?: unknown } | undefined> =
    method === 'loginWithPhoneAndSMSCode'
      ? account.loginWithPhoneAndSMSCode(code, onLate)
      : method === 'wechatLoginWithPhone'
        ? account.wechatLoginWithPhone(code, 'key', onLate)
        : account[method](onLate);
  call.then(
    (result) => outcomes.push(result?.success ? 'success' : 'failure'),
    () => outcomes.push('failure'),
  );
  return {
    outcomes,
    reply: async (value: object) => {
      reply(value);
      await settle();
    },
    refuse: async () => {
      refuse(new PlatformError('1202', 'wrong code'));
      await settle();
    },
  };
}

beforeEach(async () => {
  vi.useFakeTimers();
  vi.spyOn(debugPrinter, 'print').mockImplementation(() => {});
  host = fakeHost({ [METHODS]: { getLoginStatus: () => false, getUserProfile: () => ({}) } });
  Account.forget();
  account = Account.instance;
  await account.init();
});

afterEach(() => {
  vi.useRealTimers();
});

test.each(['loginWithPhoneAndSMSCode', 'oneKeyLogin', 'wechatLoginOnly', 'wechatLoginWithPhone'] as const)(
  '%s succeeds once, by its reply or by the login event, in any order',
  async (method) => {
    const success = { ...ann, success: true };
    const steps = { reply: success, event: ann, logout: { status: false } };
    for (const [order, expected] of [
      [['reply', 'event'], 'success'],
      [['event', 'reply'], 'success'],
      [['event', 'limit', 'reply'], 'success'],
      [['limit', 'event', 'reply'], 'failure, late success'],
      [['limit', 'reply', 'event'], 'failure, late success'],
    ] as const) {
      await event(steps.logout);
      const attempt = start(method);
      await settle();
      for (const step of order) {
        if (step === 'limit') await pass();
        else if (step === 'event') await event(ann);
        else await attempt.reply(success);
      }
      await pass();
      expect([order, attempt.outcomes.join(', ')]).toEqual([order, expected]);
    }
  },
);

test('the user who stayed after a refused logout does not count as a success', async () => {
  await event(ann);
  const wrong = start('loginWithPhoneAndSMSCode');
  await settle();
  await wrong.refuse();
  const slow = start('wechatLoginOnly');
  await settle();
  await event({ ...ann, name: 'Ann' });
  await pass();
  expect([wrong.outcomes, slow.outcomes]).toEqual([['failure'], ['failure']]);
  await event(ben);
  expect(slow.outcomes).toEqual(['failure', 'late success']);

  const same = start('oneKeyLogin');
  await settle();
  await same.reply({ ...ben, success: true });
  expect(same.outcomes).toEqual(['success']);
});

test('a login is the success of the latest attempt that has not failed', async () => {
  const first = start('loginWithPhoneAndSMSCode');
  await pass();
  const second = start('loginWithPhoneAndSMSCode');
  await settle();
  await event(ann);
  await first.reply({ ...ann, success: true });
  await second.refuse();
  expect([first.outcomes, second.outcomes]).toEqual([['failure'], ['success']]);

  await event({ status: false });
  const slow = start('loginWithPhoneAndSMSCode');
  await pass();
  const newUser = start('wechatLoginOnly');
  await settle();
  await newUser.reply({ success: true, profileKey: 'key' });
  const refused = start('oneKeyLogin');
  await settle();
  await refused.refuse();
  await event(ann);
  expect([slow.outcomes, refused.outcomes]).toEqual([['failure', 'late success'], ['failure']]);
});

test('a login is the success of the latest attempt, even if that one fails at the same moment', async () => {
  const failures = [(one: Attempt) => one.refuse(), (one: Attempt) => one.reply({ success: false })];
  for (const fail of failures) {
    await event({ status: false });
    const first = start('loginWithPhoneAndSMSCode');
    await pass();
    const second = start('loginWithPhoneAndSMSCode');
    await settle();
    await Promise.all([first.reply({ ...ann, success: true }), fail(second)]);
    expect([first.outcomes, second.outcomes]).toEqual([['failure'], ['success']]);
  }
});

test('the late reply of a login that has ended does not count as a success of the next attempt', async () => {
  const signIn = start('wechatLoginOnly');
  await event(ann);
  await event({ status: false });
  const wrong = start('loginWithPhoneAndSMSCode');
  await settle();
  await signIn.reply({ success: true });
  await wrong.refuse();
  expect([signIn.outcomes, wrong.outcomes]).toEqual([['success'], ['failure']]);
});

test('a WeChat user is not registered twice while the host works on it', async () => {
  const slow = start('wechatLoginWithPhone');
  await pass();
  const skipped = account.wechatLoginAndRegister();
  await settle();
  await slow.reply({ success: true });
  expect(await skipped).toBe(true);
  expect(slow.outcomes).toEqual(['failure']);
  expect(host.argsOf(METHODS, 'wechatLoginAndRegister')).toEqual([]);

  host.answer({ [METHODS]: { wechatLoginAndRegister: () => ({ success: true }) } });
  const taken = start('wechatLoginWithPhone');
  await pass();
  const skippedInTime = account.wechatLoginAndRegister();
  await settle();
  await taken.reply({ success: false, errorCode: 1035 });
  expect(await skippedInTime).toBe(true);
  expect(host.argsOf(METHODS, 'wechatLoginAndRegister')).toHaveLength(1);

  const lost = start('wechatLoginWithPhone');
  await pass();
  const skippedInVain = account.wechatLoginAndRegister();
  await pass();
  expect(await skippedInVain).toBe(false);
  await lost.reply({ success: false });
  await pass();
  expect(host.argsOf(METHODS, 'wechatLoginAndRegister')).toHaveLength(1);
});
