import { describe, expect, onTestFinished, test, vi } from 'vitest';
import { AppStatus } from '@/modules/service/app_status';
import { Account, LogoutScene } from '@/packages/account';
import { held, LIMIT_MS } from '@/packages/account/testing';
import { lifecycle } from '@/platform';
import { holdTime, tap, wait } from '@/toolkit/testing';
import { type LoginApp, refuse, showLoginApp } from '../testing';
import { BindingPhoneType } from './binding_phone_type';
import { openBindingPhone, openRebindingPhone } from './open_binding';

holdTime();

const PHONE = '13900000009';
/** The button and the account SDK's method. */
const THIRD_PARTY_LOGINS = [
  ['微信一键登录', 'wechatLoginOnly'],
  ['通过Apple登录', 'appleLoginOnly'],
];
const newUser = () => ({ success: true, profileKey: 'key' });

function fillIn(app: LoginApp): void {
  app.type('请输入手机号', PHONE);
  app.type('请输入验证码', '654321');
}

test.each([
  ['binding', ['微信登录'], '请输入验证码'],
  ['set-password', ['账号密码登录', '找回密码', '下一步'], '请输入密码'],
])('in the sheet the %s page keeps its second field above a tall keyboard', async (_, steps, hint) => {
  const app = await showLoginApp({ sheet: true, account: { wechatLoginOnly: newUser } });
  await app.requestLogin();
  for (const step of steps) {
    app.type('请输入手机号', PHONE);
    await app.tap(step);
  }
  const viewport = window.visualViewport!;
  // Leaves as much of the sheet visible as the keyboard of a 320 × 568 phone does.
  const height = vi.spyOn(viewport, 'height', 'get').mockReturnValue(344);
  onTestFinished(() => {
    height.mockRestore();
    viewport.dispatchEvent(new Event('resize'));
  });
  viewport.dispatchEvent(new Event('resize'));
  await app.rest();
  expect(app.field(hint).getBoundingClientRect().bottom).toBeLessThan(344);
});

describe('after a WeChat or Apple sign-in', () => {
  async function open() {
    const app = await showLoginApp({ platform: 'ios' });
    const resolved = await app.requestLogin();
    await app.tap('勾选协议');
    return { app, resolved };
  }

  /** Signs in with a reply that comes only when the user has gone on to another page, which stays in front. */
  async function signInLate(app: LoginApp, button: string, method: string, answer: () => unknown) {
    const reply = held(answer);
    app.answer({ [method]: reply.method });
    await app.tap(button);
    await wait(LIMIT_MS);
    await app.tap('账号密码登录', '找回密码');
    reply.release();
    await app.rest();
    expect(app.text()).not.toContain('绑定手机号');
  }

  test('a refused sign-in stays on the page; a known user gets in even if the refresh fails', async () => {
    const { app, resolved } = await open();
    await app.tap('通过Apple登录');
    expect(app.events('show').at(-1)).toMatchObject({ content: 'apple_account_error' });
    app.answer({ wechatLoginOnly: () => app.logIn() });
    vi.spyOn(Account.instance, 'fetchUserInfo').mockRejectedValue(new Error('offline'));
    await app.tap('微信一键登录');
    expect(resolved).toHaveBeenCalled();
    expect(app.text()).toBe('home登录成功');
    expect(app.host.argsOf('preferences', 'set')).toEqual([{ key: 'lastLoginType', value: 'LoginType.wechat' }]);
  });

  test('under store review a new Apple user needs no number', async () => {
    const { app } = await open();
    vi.spyOn(AppStatus.instance, 'getLocalAppStatus').mockReturnValue(true);
    app.answer({ appleLoginOnly: newUser, appleLoginAndRegister: () => app.logIn('') });
    await app.tap('通过Apple登录');
    expect(app.text()).toBe('home登录成功');
  });

  test('a new Apple user can neither skip nor go back, and registers with a number', async () => {
    const { app, resolved } = await open();
    app.answer({ appleLoginOnly: newUser });
    await app.tap('通过Apple登录');
    await app.back();
    expect(app.find('跳过')).toBeUndefined();
    fillIn(app);
    for (const [errorCode, tip] of [
      [1035, '手机号已注册，请更换手机号'],
      [1202, '请重新输入验证码'],
      [1039, '请稍后重试'],
    ] as const) {
      app.answer({ appleLoginWithPhone: () => ({ success: false, errorCode }) });
      await app.tap('绑定手机号');
      expect(app.text()).toContain(tip);
      expect(app.events('account').at(-1)).toMatchObject({ action: 'appleRegister', err_code: errorCode });
    }
    app.answer({ appleLoginWithPhone: () => app.logIn(PHONE) });
    await app.tap('绑定手机号');
    expect(app.argsOf('appleLoginWithPhone')[3]).toEqual({
      phone: `+86${PHONE}`,
      SMSCode: '654321',
      profileKey: 'key',
    });
    expect(resolved).toHaveBeenCalled();
    expect(app.text()).toBe('home绑定成功');
    expect(app.logs()).not.toMatch(/13900000009|654321/);
  });

  test('a registration counts even if the user record can only be read later', async () => {
    const { app, resolved } = await open();
    app.answer({
      appleLoginOnly: newUser,
      appleLoginWithPhone: () => {
        setTimeout(() => app.logIn(PHONE), 1000);
        return { success: true };
      },
      getUserProfile: refuse('offline'),
    });
    await app.tap('通过Apple登录');
    fillIn(app);
    await app.tap('绑定手机号');
    expect(app.text()).toBe('home绑定成功');
    expect(resolved).toHaveBeenCalled();
  });

  test('two taps on WeChat open one binding page; a late registration finishes the login', async () => {
    const { app, resolved } = await open();
    const registration = held(() => app.logIn(PHONE));
    const replies: ((reply: object) => void)[] = [];
    app.answer({
      wechatLoginOnly: () => new Promise((resolve) => void replies.push(resolve)),
      wechatLoginWithPhone: registration.method,
    });
    const button = app.find('微信一键登录')!;
    await tap(button);
    await tap(button);
    for (const reply of replies) {
      reply(newUser());
      await app.rest();
    }
    expect(app.navigator.routes).toHaveLength(3);
    fillIn(app);
    await app.tap('绑定手机号');
    await wait(LIMIT_MS);
    expect(app.text()).toContain('请稍后重试');
    registration.release();
    await app.rest();
    expect(resolved).toHaveBeenCalled();
    expect(app.text()).toBe('home绑定成功');
  });

  test('a learner who turns back in WeChat without an answer can go on at once', async () => {
    const { app } = await open();
    app.answer({ wechatLoginOnly: () => new Promise(() => {}) });
    await app.tap('微信一键登录');
    for (const state of ['inactive', 'resumed'] as const) lifecycle.change(state);
    await app.tap('账号密码登录');
    expect(app.field('请输入密码')).toBeDefined();
    app.answer({ wechatLoginOnly: newUser });
    await app.tap('微信一键登录');
    expect(app.text()).toContain('绑定手机号');
  });

  test.each(THIRD_PARTY_LOGINS)('%s needs no reply for a known user who is logged in', async (button, method) => {
    const { app, resolved } = await open();
    const silentLogin = () => {
      app.logIn();
      return new Promise(() => {});
    };
    app.answer({ [method]: silentLogin });
    await app.tap(button);
    expect(resolved).toHaveBeenCalled();
    expect(app.text()).toBe('home登录成功');
  });

  test.each(THIRD_PARTY_LOGINS)(
    'a late reply to %s opens nothing over the page that the user has gone on to',
    async (button, method) => {
      const { app } = await open();
      await signInLate(app, button, method, newUser);
      await app.tap('返回', button);
      expect(app.text()).toContain('绑定手机号');
    },
  );

  test.each(THIRD_PARTY_LOGINS)(
    'after a late reply to %s, a known user without a number goes on to the binding page on the way back',
    async (button, method) => {
      const { app, resolved } = await open();
      await signInLate(app, button, method, () => app.logIn(''));
      await app.tap('返回');
      fillIn(app);
      app.answer({ phoneBinding: () => ({ success: true }) });
      await app.tap('绑定手机号');
      expect(resolved).toHaveBeenCalled();
      expect(app.text()).toBe('home绑定成功');
    },
  );

  test('a known user without a number who has left the login before the way back gets no binding page', async () => {
    const { app } = await open();
    await signInLate(app, '微信一键登录', 'wechatLoginOnly', () => app.logIn(''));
    app.navigator.popUntil((route) => route.isFirst);
    await app.rest();
    expect(app.text()).toBe('home');
  });

  test.each([[['返回']], [['跳过', '以后再说']]])(
    'a registration that ends after %j leaves one account and no dialog',
    async (taps) => {
      const { app, resolved } = await open();
      const registration = held(() => app.logIn(PHONE));
      app.answer({ wechatLoginOnly: newUser, wechatLoginWithPhone: registration.method });
      await app.tap('微信一键登录');
      fillIn(app);
      await app.tap('绑定手机号');
      await wait(LIMIT_MS);
      await app.tap(...taps);
      await app.rest();
      registration.release();
      await app.rest();
      expect(resolved).toHaveBeenCalled();
      expect(app.text()).toMatch(/^home(绑定|登录)成功$/);
      expect(app.argsOf('wechatLoginAndRegister')).toEqual([]);
    },
  );

  test.each(['返回', '关闭', '跳过'])(
    'after a refused registration without a number, %s leaves the page',
    async (way) => {
      const { app, resolved } = await open();
      app.answer({ wechatLoginOnly: newUser, wechatLoginAndRegister: () => ({ success: false }) });
      await app.tap('微信一键登录', way, '以后再说');
      await app.rest();
      expect(app.text()).toMatch(/绑定手机号.*请稍后重试/);
      await app.tap(way);
      expect(app.text()).not.toContain('绑定手机号');
      expect(app.find('微信一键登录')).toBeDefined();
      expect(resolved).not.toHaveBeenCalled();
    },
  );

  test.each([
    ['while the page is open', '跳过', '以后再说'],
    ['when the number has been bound', '绑定手机号'],
  ])('a user whose session expires %s is back at the login', async (when, ...taps) => {
    const { app, resolved } = await open();
    app.answer({ wechatLoginOnly: () => app.logIn(''), phoneBinding: () => ({ success: true }) });
    await app.tap('微信一键登录');
    fillIn(app);
    const expire = async () => void (await Account.instance.logout(LogoutScene.sessionExpired));
    if (when.startsWith('while')) await expire();
    else vi.spyOn(Account.instance, 'fetchUserProfileAndInfo').mockImplementation(expire);
    await app.tap(...taps);
    expect(app.text()).toMatch(/微信一键登录.*请稍后重试/);
    expect(app.text()).not.toMatch(/登录成功|绑定手机号/);
    expect(app.events('login_result')).toEqual([]);
    expect(resolved).not.toHaveBeenCalled();
  });

  test.each(['before', 'after'])(
    'a late binding finishes nothing if the Apple user gives up the login %s it has succeeded',
    async (order) => {
      const { app, resolved } = await open();
      const binding = held(() => ({ success: true }));
      app.answer({ appleLoginOnly: () => app.logIn(''), phoneBinding: binding.method });
      await app.tap('通过Apple登录');
      fillIn(app);
      await app.tap('绑定手机号');
      await wait(LIMIT_MS);
      const refresh = held(() => undefined);
      vi.spyOn(Account.instance, 'fetchUserProfileAndInfo').mockImplementation(
        async () => void (await refresh.method()),
      );
      const steps = [() => app.tap('关闭', '更换方式'), async () => binding.release()];
      for (const step of order === 'before' ? steps : steps.reverse()) {
        await step();
        await app.rest();
      }
      expect(Account.instance.isLogin).toBe(false);
      refresh.release();
      await app.rest();
      expect(resolved).not.toHaveBeenCalled();
      expect(app.text()).not.toMatch(/绑定成功|请稍后重试/);
    },
  );

  test('a new WeChat user may skip, also after a failed attempt', async () => {
    const { app } = await open();
    app.answer({ wechatLoginOnly: newUser, wechatLoginWithPhone: () => ({ success: false, errorCode: 1001 }) });
    await app.tap('微信一键登录', '跳过', '以后再说');
    expect(app.text()).toContain('请稍后重试');
    app.answer({ wechatLoginAndRegister: () => app.logIn('') });
    fillIn(app);
    await app.tap('绑定手机号', '跳过绑定');
    await app.rest();
    expect(app.text()).toBe('home登录成功');
  });

  test('an Apple user whose logout fails stays on a usable page', async () => {
    const { app } = await open();
    app.answer({ appleLoginOnly: () => app.logIn(''), logout: refuse('1') });
    await app.tap('通过Apple登录', '关闭', '更换方式', '关闭');
    expect(app.text()).toContain('根据法律要求');
  });
});

describe.each([
  ['binding', 'phoneBinding', 8, '绑定成功'],
  ['rebinding', 'phoneChange', 20, '换绑成功'],
])('%s from the profile', (kind, method, codeType, success) => {
  async function open() {
    const app = await showLoginApp();
    app.logIn();
    if (kind === 'rebinding') void openRebindingPhone(app.context);
    else void openBindingPhone(app.context, BindingPhoneType.bindingPhone, { isMineProfile: true });
    await app.rest();
    fillIn(app);
    return app;
  }

  test('counts down, explains errors and closes on success', async () => {
    const app = await open();
    await app.tap('获取验证码', '重新发送（+60s）');
    expect(app.argsOf('sendSMSCode')).toEqual([{ phone: `+86${PHONE}`, codeType, bind: false }]);
    await wait(59_100);
    expect(app.find('获取验证码')).toBeDefined();
    for (const [errorCode, tip] of [
      [1003, '手机号错误'],
      [1039, '为保证帐号安全'],
      [undefined, '请稍后重试'],
    ] as const) {
      app.answer({ [method]: () => ({ success: false, errorCode }) });
      await app.tap('绑定手机号');
      expect(app.text()).toContain(tip);
    }
    app.answer({ [method]: () => ({ success: true }) });
    await app.tap('绑定手机号');
    expect(app.text()).toBe(`home${success}`);
    expect(app.events('phone_bind_success')).toMatchObject([{ position: 'person_info' }]);
  });

  test('a taken number gets one conflict request, and the commit goes to the conflict flow', async () => {
    const app = await open();
    app.answer({ sendSMSCode: refuse('1057') });
    await app.tap('获取验证码');
    expect(app.text()).toContain('手机号已注册，请更换手机号');
    await wait(1000);
    expect(app.argsOf('sendSMSCode').map((args) => args.codeType)).toEqual([codeType, 26]);
    await app.tap('绑定手机号', '处理冲突');
    expect(app.argsOf(method)).toEqual([]);
    expect(app.text()).toContain('请稍后重试');
    expect(app.events('account').at(-1)).toMatchObject({ action: 'getUserWorthFailed' });
    app.answer({ sendSMSCode: () => ({ success: true }), [method]: () => ({ success: true }) });
    await app.tap('获取验证码', '绑定手机号');
    expect(app.argsOf(method)).toHaveLength(1);
  });
});

test('a half-filled form waits for its learner, who is asked for the login, and is empty for another one', async () => {
  const app = await showLoginApp();
  const change = async (record: object) => {
    app.host.emit('plugins.vantoria.io/account_event', { type: 1, ...record });
    await app.rest();
    return app.field('请输入手机号').value;
  };
  const [ann, ben] = [1n, 2n].map((userID) => ({ status: true, userID, mobile: '138' }));
  await change(ann).catch(() => {});
  void openRebindingPhone(app.context);
  await app.rest();
  fillIn(app);
  expect(await change({ status: false })).toBe(PHONE);
  for (const button of ['获取验证码', '绑定手机号']) {
    await app.tap(button);
    expect(app.text()).toContain('欢迎使用');
    await app.tap('关闭');
  }
  expect([...app.argsOf('sendSMSCode'), ...app.argsOf('phoneChange')]).toEqual([]);
  expect([await change(ann), await change(ben)]).toEqual([PHONE, '']);
});
