import { describe, expect, onTestFinished, test, vi } from 'vitest';
import { RouterUtil } from '@/infra/router/router_util';
import { Account } from '@/packages/account';
import { held, LIMIT_MS } from '@/packages/account/testing';
import { PageRouteBuilder } from '@/toolkit';
import { holdTime, tap, wait } from '@/toolkit/testing';
import { LoginService } from './login_service';
import { CARRIER, refuse, showLoginApp, USER_ID } from './testing';

holdTime();

const withCarrier = { getCarrierInfo: () => CARRIER };

describe('a host that never answers', () => {
  const never = () => new Promise<never>(() => {});

  test('the carrier probe ends in the SMS login, and a login in a message and a usable form', async () => {
    const app = await showLoginApp({ account: { getCarrierInfo: never, loginWithPhoneAndSMSCode: never } });
    const resolved = await app.requestLogin();
    await wait(LIMIT_MS);
    await app.rest();
    app.type('请输入手机号', '13800000001');
    app.type('请输入验证码', '123456');
    await app.tap('勾选协议', '登录');
    await wait(LIMIT_MS);
    expect(app.text()).toContain('请稍后重试');

    app.answer({ loginWithPhoneAndSMSCode: refuse('1', '13800000001未注册') });
    await app.tap('登录');
    expect(app.text()).toContain('13800000001未注册');
    expect(app.logs()).not.toContain('13800000001');
    await app.tap('关闭');
    expect(resolved).toHaveBeenCalled();
  });

  test('a server that never sends the user info does not hold up a WeChat login', async () => {
    const app = await showLoginApp({ account: { wechatLoginOnly: () => app.logIn() } });
    const { server } = Account;
    onTestFinished(() => void (Account.server = server));
    Account.server = { getSpecialStatus: never, setSpecialStatus: never, getUserInfo: never };
    const resolved = await app.requestLogin();
    await app.tap('勾选协议', '微信一键登录');
    expect(resolved).not.toHaveBeenCalled();
    await wait(LIMIT_MS);
    await app.rest();
    expect(resolved).toHaveBeenCalled();
  });
});

describe('a login that succeeds after its time limit', () => {
  const sms = { loginWithPhoneAndSMSCode: ['获取验证码', '勾选协议', '登录'] };

  test.each<[string, Record<string, string[]>, string[]]>([
    ['closes the SMS page', sms, []],
    ['closes a page above that', sms, ['账号密码登录', '找回密码']],
    ['closes the country codes above that', sms, ['国家地区 +86']],
    ['closes a page that was opened in its place', sms, ['关闭', 'log in']],
    ['is not retried, and closes both pages', { oneKeyLogin: ['勾选协议', '一键登录'] }, []],
    ['with WeChat closes the page', { wechatLoginOnly: ['勾选协议', '微信一键登录'] }, []],
  ])('%s', async (_, operation, later) => {
    const [[name, steps]] = Object.entries(operation);
    const login = held(() => app.logIn());
    const carrier = name === 'oneKeyLogin' ? withCarrier : {};
    const app = await showLoginApp({ account: { ...carrier, [name!]: login.method } });
    await app.requestLogin();
    if (name === 'loginWithPhoneAndSMSCode') {
      app.type('请输入手机号', '13800000001');
      app.type('请输入验证码', '123456');
    }
    await app.tap(...steps!);
    await wait(LIMIT_MS + 2000);
    await app.rest();
    for (const step of later) await (step === 'log in' ? app.requestLogin() : app.tap(step));
    login.release();
    await app.rest();
    expect(app.text()).toBe('home登录成功');
    expect(app.argsOf(name!)).toHaveLength(1);
    expect(app.events('login_result').at(-1)).toMatchObject({ result: 'success' });
  });
});

test.each([
  ['loginWithPhoneAndSMSCode', {}, '登录'],
  ['oneKeyLogin', withCarrier, '一键登录'],
])(
  'the host’s event is enough if the reply to %s is missing, which changes nothing later',
  async (name, account, button) => {
    const login = held(() => ({ success: true, status: true }));
    const app = await showLoginApp({ account: { ...account, [name]: login.method } });
    await app.requestLogin();
    if (button === '登录') {
      app.type('请输入手机号', '13800000001');
      app.type('请输入验证码', '123456');
    }
    await app.tap('勾选协议', button);
    app.logIn();
    await wait(LIMIT_MS + 2000);
    await app.rest();
    expect(app.text()).toBe('home');
    login.release();
    await app.rest();
    expect(app.text()).toBe('home');
    expect(app.events('login_result')).toMatchObject([{ result: 'success' }]);
  },
);

test.each([
  ['//sms_pass_login', '登录', '验证码错误'],
  ['//quick_login', '一键登录', '登录失败'],
])('after a refused logout, a failed login on %s leaves the page open', async (route, button, tip) => {
  const fail = refuse('1202', '验证码错误');
  const app = await showLoginApp({ account: { ...withCarrier, loginWithPhoneAndSMSCode: fail, oneKeyLogin: fail } });
  app.logIn();
  void RouterUtil().navigator(app.context, route);
  await app.rest();
  if (button === '登录') {
    app.type('请输入手机号', '13800000002');
    app.type('请输入验证码', '0');
  }
  await app.tap('勾选协议', button);
  expect(app.text()).toContain(tip);
  await wait(2500);
  await app.rest();
  expect(app.find('账号密码登录')).toBeDefined();
  expect(app.events('login_result')).toMatchObject([{ result: 'failed' }]);
  if (button === '登录') return;
  await app.tap('返回');
  await wait(500);
  expect(app.find(button)).toBeDefined();
});

describe('requestLogin', () => {
  test.each([
    ['a carrier', { account: withCarrier }, '中国电信认证'],
    ['half a carrier', { account: { getCarrierInfo: () => ({ carrier: 'mobile' }) } }, '欢迎使用'],
    ['one-tap off', { sheet: true, account: withCarrier, settings: { quick_login: { quick_login: 0 } } }, '欢迎使用'],
    ['the sheet and a carrier', { sheet: true, account: withCarrier }, '认证服务由中国电信提供'],
    ['the sheet', { sheet: true }, '手机快捷登录/注册'],
  ])('with %s opens one page on a double tap, ignores the back key and resolves on close', async (_, options, text) => {
    const app = await showLoginApp(options);
    const first = app.requestLogin();
    expect(await LoginService.requestLogin(app.context, 'again')).toBe(false);
    const resolved = await first;
    await app.back();
    expect(app.text()).toContain(text);
    expect(app.navigator.routes).toHaveLength(2);
    expect(resolved).not.toHaveBeenCalled();
    await app.tap('关闭');
    expect(resolved).toHaveBeenCalledWith(undefined);
    expect(app.text()).toBe('home');
  });

  test.each([
    ['during the preparation', false],
    ['after it', true],
  ])('leaves no page open if the launch learns %s that the user is logged in', async (_, isOpen) => {
    const status = held(() => true);
    const probe = held(() => CARRIER);
    const getUserProfile = () => ({ status: true, userID: USER_ID });
    const account = { getLoginStatus: status.method, getUserProfile, getCarrierInfo: probe.method };
    const app = await showLoginApp({ account });
    void Account.instance.init();
    const resolved = await app.requestLogin();
    if (isOpen) probe.release();
    await app.rest();
    expect(app.navigator.routes).toHaveLength(isOpen ? 2 : 1);
    status.release();
    await app.rest();
    probe.release();
    await app.rest();
    expect(app.text()).toBe('home');
    expect(resolved).toHaveBeenCalled();
  });

  test.each([false, true])('with sheet %s, the login outlives the page that asked for it', async (sheet) => {
    const app = await showLoginApp({ sheet });
    const asking = new PageRouteBuilder(() => null);
    void app.navigator.push(asking);
    await app.rest();
    const resolved = vi.fn();
    void LoginService.requestLogin(asking.pageContext, 'test').then(resolved);
    await app.rest();
    asking.close();
    await app.rest();
    expect([app.navigator.routes.length, resolved.mock.calls]).toEqual([2, []]);
    await app.tap('关闭');
    expect(resolved).toHaveBeenCalled();
  });

  test.each([false, true])('with sheet %s, a late login does not cover a page that opened meanwhile', async (sheet) => {
    const probe = held(() => CARRIER);
    const app = await showLoginApp({ sheet, account: { getCarrierInfo: probe.method } });
    await app.requestLogin();
    void app.navigator.push(new PageRouteBuilder(() => 'notification'));
    await app.rest();
    probe.release();
    await app.rest();
    expect(app.navigator.routes).toHaveLength(2);
  });

  test('asks for the experiment once; without a response it uses full pages', async () => {
    const app = await showLoginApp({ sheet: true });
    app.server.answer({ GetABSettings: () => undefined });
    await app.requestLogin();
    await app.tap('关闭');
    await app.requestLogin();
    expect(app.text()).toContain('欢迎使用');
    expect(app.server.requestsOf('GetABSettings')).toMatchObject([{ abItem: 'use_new_login_page' }]);
  });
});

describe('the login sheet', () => {
  test('survives an idle tap and a return to its first page; the close button takes both pages', async () => {
    const app = await showLoginApp({ sheet: true, account: withCarrier });
    const resolved = await app.requestLogin();
    await tap(app.find(CARRIER.phoneNumber)!);
    await app.tap('手机号登录', '返回');
    expect(app.text()).not.toContain('手机快捷登录');
    expect(resolved).not.toHaveBeenCalled();
    await app.tap('手机号登录', '关闭');
    expect(app.text()).toBe('home');
  });

  test('clips later pages to its rounded corners; a free tap on the password page hides the keyboard', async () => {
    const app = await showLoginApp({ sheet: true });
    await app.requestLogin();
    await app.tap('账号密码登录', '找回密码');
    const page = app.find('密码找回')!.closest('.tk-layer')!;
    const { left, top } = page.getBoundingClientRect();
    const covers = (x: number) => page.contains(document.elementFromPoint(left + x, top + 1));
    expect([covers(1), covers(100)]).toEqual([false, true]);

    expect(document.activeElement).toBe(app.field('请输入手机号'));
    await app.tap('密码找回');
    expect(document.activeElement).not.toBe(app.field('请输入手机号'));
  });

  test('closes after a login on its second page, and nothing else with it', async () => {
    const app = await showLoginApp({ sheet: true, account: withCarrier });
    const resolved = await app.requestLogin();
    await app.tap('手机号登录');
    app.type('请输入手机号', '13800000001');
    app.type('请输入验证码', '123456');
    await app.tap('登录');
    expect(resolved).toHaveBeenCalled();
    expect(app.text()).toBe('home登录成功');
    expect(app.events('login_result')).toMatchObject([{ page_name: 'login_page', is_new: '1', result: 'success' }]);
  });

  test('asks for a captcha only once a page that opened above the sheet has closed', async () => {
    const code = held(() => ({ success: true, captchaImageData: new Uint8Array([1]) }));
    const app = await showLoginApp({ sheet: true, account: { sendSMSCode: code.method } });
    await app.requestLogin();
    app.type('请输入手机号', '13800000001');
    await app.tap('获取验证码');
    void app.navigator.push(new PageRouteBuilder(() => 'notification'));
    await app.rest();
    code.release();
    await app.rest();
    expect(app.navigator.routes).toHaveLength(3);
    app.navigator.pop();
    await app.rest();
    expect(app.find('换一张')).toBeDefined();
  });

  test('stays while a logged-in Apple user picks a country code, and after giving up that login', async () => {
    const app = await showLoginApp({ sheet: true, platform: 'ios' });
    app.answer({ appleLoginOnly: () => app.logIn('') });
    const resolved = await app.requestLogin();
    await app.tap('Apple登录', '国家地区 +86');
    await expect.poll(() => app.find('中国香港')).toBeDefined();
    await app.tap('中国香港');
    expect(app.find('国家地区 +852')).toBeDefined();
    await app.tap('返回', '更换方式');
    expect(Account.instance.isLogin).toBe(false);
    expect(app.text()).not.toContain('绑定手机号');
    expect(resolved).not.toHaveBeenCalled();
  });

  test('asks for the agreement if the remote setting leaves it unticked', async () => {
    const settings = { feature_gating: { auto_agree_user_protocol: 0 } };
    const app = await showLoginApp({ sheet: true, account: withCarrier, settings });
    await app.requestLogin();
    await app.tap('一键登录', '微信登录');
    expect(app.text()).toContain('请先勾选协议');
    expect([...app.argsOf('oneKeyLogin'), ...app.argsOf('wechatLoginOnly')]).toEqual([]);
    await app.tap('勾选协议', '一键登录');
    expect(app.text()).toBe('home登录成功');
  });
});

test.each([
  ['one-tap', withCarrier],
  ['SMS', {}],
])('the remote setting arrives too late to tick a box that the user cleared on the %s page', async (_, account) => {
  const app = await showLoginApp({ sheet: true, account });
  let release = () => {};
  const held = new Promise<void>((resolve) => (release = resolve));
  app.host.answer({ common: { getAppSettingItemByKey: ({ key }) => (key === 'feature_gating' ? held : null) } });
  await app.requestLogin();
  await app.tap('取消勾选协议');
  release();
  await app.rest();
  expect(app.find('勾选协议')).toBeDefined();
});

describe('the one-tap page', () => {
  async function open(oneKeyLogin?: () => unknown) {
    const app = await showLoginApp({ account: { ...withCarrier, ...(oneKeyLogin && { oneKeyLogin }) } });
    const resolved = await app.requestLogin();
    await app.tap('勾选协议');
    return { app, resolved };
  }

  test('needs the agreement and a network, retries once in silence, then closes itself', async () => {
    let attempts = 0;
    const { app, resolved } = await open(() => (attempts++ ? app.logIn() : { success: false }));
    await app.tap('取消勾选协议', '一键登录');
    expect(app.text()).toContain('尚未同意');
    app.host.answer({ platform: { getConnection: () => 'none' } });
    await app.tap('勾选协议', '一键登录');
    expect(app.text()).toContain('没有检测到网络');
    app.host.answer({ platform: { getConnection: () => 'wifi' } });
    await app.tap('一键登录', '关闭');
    expect(resolved).not.toHaveBeenCalled();
    await wait(700);
    expect(resolved).toHaveBeenCalled();
    expect(app.events('login_result')).toMatchObject([{ result: 'success', login_path: 'oneclick_login' }]);
  });

  test.each([[[]], [['其他方式登录']]])(
    'after two failures and %j one SMS page opens; a login closes both',
    async (taps) => {
      const { app, resolved } = await open(refuse('1', '认证失败'));
      await app.tap('一键登录', ...taps);
      await wait(2000);
      await app.rest();
      expect(app.argsOf('oneKeyLogin')).toHaveLength(2);
      expect(app.events('login_result')).toMatchObject([{ result: 'failed', reason: '认证失败' }]);
      expect(app.navigator.routes).toHaveLength(3);
      app.type('请输入手机号', '13800000001');
      app.type('请输入验证码', '123456');
      await app.tap('勾选协议', '登录');
      expect(resolved).toHaveBeenCalled();
      expect(app.navigator.routes).toHaveLength(1);
    },
  );

  test('a new attempt cancels the fallback', async () => {
    const { app } = await open(refuse('1'));
    await app.tap('一键登录');
    let reply!: (record: unknown) => void;
    app.answer({ oneKeyLogin: () => new Promise((resolve) => (reply = resolve)) });
    await app.tap('一键登录');
    await wait(3000);
    expect(app.navigator.routes).toHaveLength(2);
    // Left unanswered, the attempt would time out and retry during a later test.
    reply(app.logIn());
    await app.rest();
  });
});
