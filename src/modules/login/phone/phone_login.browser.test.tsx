import { expect, test } from 'vitest';
import { RouterUtil } from '@/infra/router/router_util';
import { held, LIMIT_MS } from '@/packages/account/testing';
import { holdTime, wait } from '@/toolkit/testing';
import { refuse, showLoginApp } from '../testing';

holdTime();

const PHONE = '13800000001';
const captchaImageData = new Uint8Array([1, 2, 3]);

async function open(options?: Parameters<typeof showLoginApp>[0]) {
  const app = await showLoginApp({ settings: { quick_login: { quick_login: 0 } }, ...options });
  return { app, resolved: await app.requestLogin() };
}

test('checks the form in order, then logs in with the full number and records the login', async () => {
  const { app, resolved } = await open({ platform: 'ios' });
  for (const other of ['微信一键登录', '通过Apple登录']) {
    await app.tap(other);
    expect(app.text()).toContain('请先勾选协议');
    await app.tap('勾选协议', '取消勾选协议');
  }
  expect([...app.argsOf('wechatLoginOnly'), ...app.argsOf('appleLoginOnly')]).toEqual([]);
  await app.tap('登录');
  expect(app.text()).toContain('请填写手机号');
  app.type('请输入手机号', PHONE);
  await app.tap('登录');
  expect(app.text()).toContain('请填写验证码');
  app.type('请输入验证码', '654321');
  await app.tap('登录');
  expect(app.text()).toContain('请先勾选协议');
  await app.tap('勾选协议', '登录');
  expect(app.argsOf('loginWithPhoneAndSMSCode')).toEqual([{ phone: `+86${PHONE}`, SMSCode: '654321' }]);
  expect(resolved).toHaveBeenCalledWith(true);
  expect(app.host.argsOf('preferences', 'set').map(({ value }) => value)).toEqual(['LoginType.smsCode', PHONE, '86']);
  expect(app.logs()).not.toMatch(/13800000001|654321/);
});

test.each([
  ['an error', refuse('1033', '密码错误'), '密码错误', '密码错误'],
  ['an error without a message', refuse('1'), '请稍后重试', ''],
  ['a reply without success', () => ({ success: false }), '请稍后重试', ''],
])('the last password login is preset; after %s the user can try again', async (_, reply, toast, reason) => {
  const { app, resolved } = await open({
    preferences: { lastLoginType: 'LoginType.password', lastLoginPhone: PHONE },
    account: { loginWithPhoneAndPassword: reply },
  });
  app.type('请输入密码', 'secret1');
  await app.tap('勾选协议', '登录');
  expect(app.text()).toContain(toast);
  expect(app.argsOf('loginWithPhoneAndPassword')).toEqual([{ phone: PHONE, password: 'secret1' }]);
  expect(app.events('login_result')).toMatchObject([{ result: 'failed', reason }]);
  expect(resolved).not.toHaveBeenCalled();
  await app.tap('验证码登录');
  expect([app.field('请输入手机号').value, app.field('请输入验证码').value]).toEqual([PHONE, '']);
});

test('a sent code moves the focus and blocks further requests for 61 seconds', async () => {
  const { app } = await open();
  app.type('请输入手机号', PHONE);
  await app.tap('获取验证码');
  expect(document.activeElement).toBe(app.field('请输入验证码'));
  await app.tap('60秒后重新获取');
  await wait(59_100);
  await app.tap('获取验证码');
  expect(app.argsOf('sendSMSCode')).toHaveLength(1);
  await wait(500);
  await app.tap('获取验证码');
  expect(app.argsOf('sendSMSCode')).toHaveLength(2);
});

test('resets a password after a captcha', async () => {
  const { app } = await open({
    account: {
      sendSMSCode: ({ captcha }) => ({ success: true, ...(captcha !== 'k7Qp' && { captchaImageData }) }),
      refreshCaptcha: refuse('1'),
      resetPassword: () => ({ success: true }),
    },
  });
  await app.tap('账号密码登录', '找回密码');
  app.type('请输入手机号', PHONE);
  await app.tap('下一步');
  const image = () => document.querySelector('[aria-label="换一张"] img, img[aria-label="换一张"]')?.outerHTML;
  const first = image();
  await app.tap('换一张');
  expect([image(), app.text().includes('请重试刷新')]).toEqual([first, true]);
  const next = { success: true, captchaImageData };
  app.answer({ refreshCaptcha: () => new Promise((resolve) => setTimeout(resolve, 2000, next)) });
  await app.tap('换一张', '换一张');
  await wait(2000);
  expect([image() === first, app.argsOf('refreshCaptcha').length]).toEqual([false, 2]);
  app.type('', 'k7Qp');
  await app.tap('确定', '下一步');
  expect(app.argsOf('sendSMSCode').at(-1)).toEqual({ phone: `+86${PHONE}`, codeType: 4, bind: false, captcha: 'k7Qp' });
  expect(app.text()).toContain('60秒后重新获取');

  app.type('请输入验证码', '654321');
  app.type('请输入密码（', 'ab 密码cde');
  await app.tap('提交');
  expect(app.text()).toContain('密码格式错误');
  app.type('请输入密码（', 'secret1');
  await app.tap('提交');
  expect(app.argsOf('resetPassword')).toEqual([{ phone: `+86${PHONE}`, SMSCode: '654321', password: 'secret1' }]);
  await wait(2000);
  expect(app.text()).not.toContain('设置新密码');
  expect(app.logs()).not.toMatch(/13800000001|654321|secret1|k7Qp/);
});

test('changing the password requests its own code, and ends after failures with a late success', async () => {
  const app = await showLoginApp({ account: { changePassword: refuse('1202', '验证码错误') } });
  void RouterUtil().navigator(app.context, '//reset_password?codeType=1');
  await app.rest();
  await app.rest();
  expect(app.argsOf('sendSMSCode')).toEqual([{ phone: '', codeType: 13, bind: false }]);
  app.type('请输入验证码', '1');
  app.type('请输入密码', 'secret1');
  await app.tap('提交', '提交');
  expect(app.text()).toContain('验证码错误');
  expect(app.argsOf('changePassword')).toHaveLength(2);

  const change = held(() => ({ success: true }));
  app.answer({ changePassword: change.method });
  await app.tap('提交');
  await wait(LIMIT_MS);
  expect(app.text()).toContain('请稍后重试');
  change.release();
  await wait(2000);
  await app.rest();
  expect(app.text()).toBe('home');
});
