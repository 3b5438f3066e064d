import { describe, expect, it, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { routerHooks } from '@/infra/router/router_hooks';
import { LoginService } from '@/modules/login/login_service';
import { routes as loginRoutes } from '@/modules/login/routes';
import { Account } from '@/packages/account';
import { held, LIMIT_MS, switchUser } from '@/packages/account/testing';
import { RespOfUploadImage } from '@/protocol/common';
import { PageRouteBuilder, Text } from '@/toolkit';
import { holdTime, wait } from '@/toolkit/testing';
import { ACCOUNT, type MineApp, pickedImage, showMineApp, type } from '../testing';
import { MineProfilePage } from './profile_page';

holdTime();

const wechat = { platform: 'weixin', platformScreenName: '微信小明', profileImageURL: '' };
const apple = { platform: 'apple', platformScreenName: 'Ming' };
const refuse = () => Promise.reject(new Error('down'));

async function openProfile(user: Record<string, unknown> = {}) {
  const app = await showMineApp({}, { platform: 'ios' });
  Object.assign(app.user, user);
  Account.forget();
  await Account.instance.fetchUserProfileAndInfo();
  const route = await app.open(<MineProfilePage />);
  return { ...app, route, updates: () => app.host.argsOf(ACCOUNT, 'updateUserProfile') };
}

async function rename(app: MineApp, name: string) {
  await app.press('昵称');
  await type(app.element.querySelector('textarea')!, name);
  await app.press('提交');
}

describe('edits', () => {
  it('sends a changed, trimmed nickname and shows it', async () => {
    const app = await openProfile();
    app.host.answer({ [ACCOUNT]: { updateUserProfile: (change) => Object.assign(app.user, change) && '' } });
    await rename(app, '小明 ');
    await rename(app, ' 大 明 ');
    expect(app.updates()).toEqual([{ name: '大 明' }]);
    expect(app.text()).toMatch(/昵称大 明.*更新成功/);

    await rename(app, '  ');
    expect(app.element.querySelector('textarea')).not.toBeNull();
  });

  it.each([
    ['昵称已被占用', { [ACCOUNT]: { updateUserProfile: () => '昵称已被占用' } }],
    ['请稍后重试', { [ACCOUNT]: { updateUserProfile: refuse } }],
    ['网络未连接', { platform: { getConnection: () => 'none' } }],
  ])('says "%s" and keeps the old value', async (message, replies) => {
    const app = await openProfile();
    app.host.answer(replies);
    await rename(app, '大明');
    expect(app.text()).toMatch(new RegExp(`昵称小明.*${message}$`));
  });

  it('sends a gender only if it differs, and an untouched birthday as today', async () => {
    const app = await openProfile();
    app.host.answer({ [ACCOUNT]: { updateUserProfile: () => '' } });
    for (const step of ['性别', '男', '性别', '女', '出生日期', '完成']) await app.press(step);
    expect(app.updates()).toEqual([{ gender: '2' }, { birthday: new Date().toLocaleDateString('sv') }]);
  });

  it('refuses a birthday in the future', async () => {
    const app = await openProfile();
    await app.press('出生日期');
    const year = app.element.querySelector<HTMLElement>('[role=slider]')!;
    year.focus();
    await userEvent.keyboard('{ArrowUp}');
    await wait(500);
    await app.press('完成');
    expect(app.text()).toContain('请选择今日以前的时间');
    expect(app.updates()).toEqual([]);
  });

  it.each([
    ['修改成功', { errNo: 0, url: 'https://pictures.test/a' }, [{ avatar: 'https://pictures.test/a' }]],
    ['图片太大', { errNo: 1, errTips: '图片太大' }, []],
    ['请稍后重试', { errNo: 0, url: 'https://pictures.test/a' }, [], 8n],
  ])('uploads an avatar: %s', async (message, upload, updates, nextUser = 7n) => {
    const app = await openProfile();
    const postMultiPart = () => {
      Object.assign(app.user, { userID: nextUser });
      app.host.emit('plugins.vantoria.io/account_event', { ...app.user, type: 1 });
      return { status_code: 200, body: RespOfUploadImage.from(upload).encode() };
    };
    app.host.answer({
      [ACCOUNT]: { updateUserProfile: () => '' },
      platform: { pickImage: () => pickedImage('picked') },
      vl_network: { postMultiPart },
    });
    await app.press('更换头像');
    await app.press('从相册选择');
    expect(app.updates()).toEqual(updates);
    expect([app.text().endsWith(message), app.element.innerHTML.includes('?picked')]).toEqual([
      true,
      updates.length > 0,
    ]);
  });
});

it("doesn't give the next learner a photo that the device was still loading", async () => {
  const app = await openProfile();
  const picker = held(() => pickedImage('picked'));
  const postMultiPart = vi.fn();
  app.host.answer({ platform: { pickImage: picker.method }, vl_network: { postMultiPart } });
  await app.press('更换头像');
  await app.press('从相册选择');
  await switchUser(app.host, 8);
  picker.release();
  await wait(400);
  expect(postMultiPart).not.toHaveBeenCalled();
});

it.each([
  ['昵称', '提交'],
  ['性别', '女'],
  ['出生日期', '完成'],
])("doesn't store a new %s for the next learner", async (row, confirm) => {
  const app = await openProfile();
  const connection = held(() => 'wifi');
  app.host.answer({ [ACCOUNT]: { updateUserProfile: () => '' }, platform: { getConnection: connection.method } });
  const edit = async () => {
    await app.press(row);
    const field = app.element.querySelector('textarea');
    if (field) await type(field, '大明');
  };
  const logIn = (userID: bigint) => switchUser(app.host, (app.user.userID = userID));

  await edit();
  await app.press(confirm);
  await logIn(8n);
  connection.release();
  await wait(400);
  expect([app.updates(), app.text().endsWith('请稍后重试')]).toEqual([[], true]);

  await edit();
  await logIn(9n);
  await app.press(confirm);
  expect(app.updates()).toEqual([]);

  await edit();
  await app.press(confirm);
  expect(app.updates()).toHaveLength(1);
});

it.each([
  [{}, '请输入你要更换的手机号'],
  [{ mobile: '' }, '为了保护您的账号安全'],
])('the phone number of %o opens its page', async (user, page) => {
  const app = await openProfile(user);
  await app.press('手机号');
  await vi.dynamicImportSettled();
  await wait(500);
  expect(app.text()).toContain(page);
});

it('changes the password with a code that is sent unasked', async () => {
  const app = await openProfile();
  routerHooks.routes = { findTarget: (url, bundle) => loginRoutes[url]?.(bundle) };
  app.host.answer({ [ACCOUNT]: { sendSMSCode: () => ({ success: true }), changePassword: () => ({ success: true }) } });
  await app.press('修改密码');
  await vi.dynamicImportSettled();
  await wait(500);
  const [code, password] = app.element.querySelectorAll('input');
  await type(code!, '1234');
  await type(password!, 'secret1');
  await app.press('提交');
  expect(app.host.argsOf(ACCOUNT, 'sendSMSCode')).toEqual([{ phone: '', codeType: 13, bind: false }]);
  expect(app.host.argsOf(ACCOUNT, 'changePassword')).toEqual([{ phone: '', SMSCode: '1234', password: 'secret1' }]);
});

describe('bindings', () => {
  it.each([
    [{ connects: [wechat] }, { wechatUnbinding: () => ({ success: true }) }, ['微信号', '解除绑定'], '解绑成功'],
    [{ connects: [wechat] }, { wechatUnbinding: refuse, getUserProfile: refuse }, ['微信号', '解除绑定'], '解绑失败'],
    [{ connects: [wechat], mobile: '' }, {}, ['微信号'], '绑定手机号后，才可解绑微信'],
    [{}, { wechatBinding: () => ({ success: true }) }, ['微信号'], '绑定成功'],
    [{}, { appleBinding: () => ({ success: true }) }, ['绑定apple账号'], '绑定成功'],
    [{}, { appleBinding: () => ({ errorCode: 1030 }) }, ['绑定apple账号'], 'apple id已被注册，请更换id'],
    [{ connects: [apple], mobile: '' }, {}, ['绑定apple账号'], '请先绑定其他登录方式，再继续该解绑操作'],
    [{ connects: [apple] }, { appleUnbinding: refuse }, ['绑定apple账号', '确认'], '请稍后重试'],
    [{}, { wechatBinding: () => ({ errorCode: 1030 }), logout: refuse }, ['微信号', '登录微信账号'], '请稍后重试'],
    [
      {},
      { wechatBinding: () => ({ errorCode: 1030 }), logout: () => ({ success: false }) },
      ['微信号', '登录微信账号'],
      '请稍后重试',
    ],
  ])('case %#: ends with a message and stays on the page', async (user, sdk, steps, message) => {
    const app = await openProfile(user);
    app.host.answer({ [ACCOUNT]: sdk });
    for (const step of steps) await app.press(step);
    expect(app.text()).toMatch(new RegExp(`^编辑资料.*${message}`));
  });
});

it('asks a learner who has been logged out for the login, whatever they want to change', async () => {
  const app = await openProfile();
  const requestLogin = vi.spyOn(LoginService, 'requestLogin').mockResolvedValue(false);
  app.host.emit('plugins.vantoria.io/account_event', { type: 1, status: false });
  await wait(100);
  const rows = ['更换头像', '昵称', '性别', '出生日期', '手机号', '微信号', '绑定apple账号', '修改密码'];
  for (const row of rows) await app.press(row);
  expect(requestLogin).toHaveBeenCalledTimes(rows.length);
  expect(app.navigator.routes).toHaveLength(2);
});

it('a second tap binds nothing while a slow host looks for WeChat', async () => {
  const app = await openProfile();
  const search = held(() => true);
  app.host.answer({ [ACCOUNT]: { isWXAppInstalled: search.method, wechatBinding: () => ({ success: true }) } });
  await app.press('微信号');
  await app.press('微信号');
  search.release();
  await wait(100);
  expect(app.host.argsOf(ACCOUNT, 'wechatBinding')).toHaveLength(1);
});

it("doesn't bind WeChat to the account of another user who logs in while the host looks for it", async () => {
  const app = await openProfile({ userID: 7 });
  const search = held(() => true);
  app.host.answer({ [ACCOUNT]: { isWXAppInstalled: search.method, wechatBinding: () => ({ success: true }) } });
  await app.press('微信号');
  app.user.userID = 8;
  app.host.emit('plugins.vantoria.io/account_event', { type: 1, ...app.user, status: true });
  await wait(100);
  search.release();
  await wait(100);
  expect(app.host.argsOf(ACCOUNT, 'wechatBinding')).toEqual([]);
});

it.each<[string, unknown, string[], RegExp]>([
  ['updateUserProfile', '', ['性别', '女'], /更新成功$/],
  ['wechatBinding', { success: true }, ['微信号'], /绑定成功$/],
  ['appleBinding', { success: true }, ['绑定apple账号'], /绑定成功$/],
  ['wechatUnbinding', { success: true }, ['微信号', '解除绑定'], /解绑成功$/],
  ['logout', { success: true, status: false }, ['退出登录', '确认退出'], /^$/],
])('%s that succeeds after its time limit still ends as usual', async (method, reply, steps, outcome) => {
  const app = await openProfile(method === 'wechatUnbinding' ? { connects: [wechat] } : {});
  const operation = held(() => reply);
  app.host.answer({ [ACCOUNT]: { [method]: operation.method } });
  for (const step of steps) await app.press(step);
  await wait(LIMIT_MS + 2000);
  expect(app.text()).toMatch(/^编辑资料.*退出登录$/);
  operation.release();
  await wait(600);
  expect(app.text()).toMatch(outcome);
});

describe('logout', () => {
  it('closes the profile, not a page that opened meanwhile', async () => {
    const app = await openProfile();
    let finish!: (record: object) => void;
    app.host.answer({ [ACCOUNT]: { logout: () => new Promise((resolve) => (finish = resolve)) } });
    await app.press('退出登录');
    await app.press('确认退出');
    expect(app.text()).toContain('正在登出');
    void app.navigator.push(new PageRouteBuilder(() => <Text>pushed</Text>));
    finish({ status: false });
    await wait(500);
    expect([app.text(), app.navigator.routes.length]).toEqual(['pushed', 2]);
  });

  it('stays usable when it fails', async () => {
    const app = await openProfile();
    app.host.answer({ [ACCOUNT]: { logout: refuse } });
    for (const step of ['退出登录', '确认退出', '退出登录', '确认退出']) await app.press(step);
    expect([app.host.argsOf(ACCOUNT, 'logout').length, app.route.isCurrent]).toEqual([2, true]);
  });
});
