import { afterEach, describe, expect, test, vi } from 'vitest';
import { buildSettings } from '@/constants/build_settings';
import { showInApp } from '@/infra/testing_app';
import { SpUtil } from '@/infra/util/sp_util';
import { Util } from '@/infra/util/util';
import { developerNetwork, tryConfigDebugHeader } from '@/network_config';
import { Account } from '@/packages/account';
import { device } from '@/platform';
import { fakeHost } from '@/platform/testing';
import { Finger, holdTime, wait } from '@/toolkit/testing';
import { fieldWith, isTicked, press, textElement, typeInto } from '../testing';
import { ProjectMode } from './project_mode';

holdTime();

afterEach(() => {
  vi.restoreAllMocks();
  developerNetwork.debugHeaderKVMap.clear();
  Util.isOralError = false;
});

const ACCOUNT = 'plugins.vantoria.io/account_method';
const EXIT_TOAST = '2秒后App将自动退出';
const nothing = () => null;
const fail = () => {
  throw new Error('refused');
};

async function start(preferences: Record<string, unknown> = {}) {
  const project_mode = {
    isProjectMode: () => true,
    getServerHost: () => 'chosen.test',
    isNewUserMode: nothing,
    getBuildInfo: () => ({ device_id: 'D1' }),
    switchServer: nothing,
    switchNewUserMode: nothing,
    setTallyoVerify: nothing,
  };
  const host = fakeHost({ project_mode, common: { getAppInfo: () => ({ sid: 'S1' }) } }, { preferences });
  const refresh = vi.spyOn(Account.instance, 'fetchUserProfileAndInfo').mockResolvedValue();
  const app = await showInApp(<ProjectMode />);
  await wait(100);
  const exits = () => host.argsOf('platform', 'exitApp').length;
  return { ...app, host, refresh, exits, store: await SpUtil.getInstance() };
}

test('shows the server and the build information, and copies a value on a long press', async () => {
  const { text, host } = await start();
  expect(text()).toContain('·选择服务器: chosen.test');
  expect(text()).toMatch(/device_idD1user_id0session_idS1$/);
  textElement('D1').scrollIntoView();
  const finger = new Finger().down(textElement('D1'));
  await wait(600);
  finger.up();
  expect(host.argsOf('platform', 'setClipboard')).toEqual(['D1']);
  expect(text()).toContain('device_id 已复制');
});

test('stays as it is, without an unhandled rejection, when a host call fails', async () => {
  const { text, host } = await start();
  host.answer({ platform: { setClipboard: fail }, project_mode: { getBuildInfo: fail }, preferences: { set: fail } });
  textElement('D1').scrollIntoView();
  const finger = new Finger().down(textElement('D1'));
  await wait(600);
  finger.up();
  await press('·教研质验');
  await typeInto('请输入埋点上报地址', 'http://v.test');
  await press('未开启');
  expect(text()).not.toMatch(/已复制|已开启/);
  expect(host.argsOf('project_mode', 'setTallyoVerify')).toEqual([]);
  await press('是否使用驰声');
  expect(text()).toContain('操作失败，请稍后重试');
  expect(text()).not.toContain(EXIT_TOAST);
});

test('shows what it has loaded when the rest of the build information fails', async () => {
  const { host, remove } = await start();
  await remove();
  host.answer({ common: { getAppInfo: fail } });
  const { text } = await showInApp(<ProjectMode />);
  await wait(100);
  expect(text()).toMatch(/device_idD1user_id0$/);
});

test('only a switch that is read once per run ends the app', async () => {
  const { text, store, exits } = await start();
  await press('单课Debug');
  await press('口语强行报错');
  expect([store.get('debugLessonEnabled'), Util.isOralError, isTicked('口语强行报错')]).toEqual([true, true, true]);
  expect(text()).not.toContain(EXIT_TOAST);

  expect(isTicked('PPE环境')).toBe(true);
  await press('PPE环境');
  expect([store.get('debugPpeEnabled'), exits()]).toEqual([false, 0]);
  expect(text()).toContain(EXIT_TOAST);
  await wait(1600);
  expect(exits()).toBe(1);
});

test('event verification needs an address and lasts for one process', async () => {
  const { host, store, remove } = await start({ tallyoVerifyEnable: true, lastTallyoVerifyEnablePID: 987_654n });
  expect(store.get('tallyoVerifyEnable')).toBe(false);
  await typeInto('请输入埋点上报地址', '  ');
  await press('未开启');
  await typeInto('请输入埋点上报地址', ' http://v.test ');
  await press('未开启');
  expect(host.argsOf('project_mode', 'setTallyoVerify')).toEqual([{ verifyUrl: 'http://v.test', enable: true }]);
  await remove();

  const again = await start({ tallyoVerifyEnable: true, lastTallyoVerifyEnablePID: BigInt(device.processId) });
  await press('已开启');
  expect(again.host.argsOf('project_mode', 'setTallyoVerify')).toEqual([{ verifyUrl: '', enable: false }]);
});

test('a new device id logs out first, and goes on if that fails', async () => {
  const { host, exits } = await start();
  host.answer({ [ACCOUNT]: { logout: fail } });
  await press('生成新did');
  await wait(2000);
  const steps = host.calls.filter(({ method }) => method === 'logout' || method === 'switchNewUserMode');
  expect(steps).toMatchObject([{ method: 'logout' }, { method: 'switchNewUserMode', args: true }]);
  expect(exits()).toBe(1);
});

describe('unbinding WeChat', () => {
  async function startBound(hasMobile: boolean) {
    vi.spyOn(Account.instance, 'hasMobile', 'get').mockReturnValue(hasMobile);
    const hasWechat = vi.spyOn(Account.instance, 'hasWechat', 'get').mockReturnValue(true);
    const unbind = vi.spyOn(Account.instance, 'wechatUnbinding').mockImplementation(async () => {
      hasWechat.mockReturnValue(false);
      return true;
    });
    return { ...(await start()), unbind };
  }

  test("keeps the account's last way to log in", async () => {
    const { text, unbind } = await startBound(false);
    await press('解绑当前微信');
    expect(text()).toContain('请先绑定其他登录方式，再继续该解绑操作');
    expect(unbind).not.toHaveBeenCalled();
  });

  test('leaves the page usable after a failed refresh, and removes the row after a success', async () => {
    const { text, refresh } = await startBound(true);
    refresh.mockRejectedValueOnce(new Error('offline'));
    await press('解绑当前微信');
    expect(text()).toContain('请稍后重试');
    await press('解绑当前微信');
    expect(text()).toContain('解绑微信成功');
    expect(text()).not.toContain('解绑当前微信');
  });
});

describe('the server list', () => {
  test('stores a custom address as typed, and exits 2 s after the host has switched', async () => {
    const { host, store, text, exits } = await start();
    host.answer({ project_mode: { switchServer: () => new Promise((resolve) => setTimeout(resolve, 3000, null)) } });
    await press('·选择服务器: ');
    await press('定制');
    await typeInto('请输入服务器地址', ' mine:1 ');
    await press('定制');
    expect(text()).toContain(EXIT_TOAST);
    await wait(4000);
    expect([store.get('serverHost'), host.argsOf('project_mode', 'switchServer'), exits()]).toEqual([
      ' mine:1 ',
      [' mine:1 '],
      0,
    ]);
    await wait(600);
    expect(exits()).toBe(1);
  });
});

describe('withdraws the announced exit', () => {
  const hang = () => new Promise(() => {});

  test.each([
    ['switchServer', 'DVO:', buildSettings.testApiHost, fail],
    ['switchServer', 'DVO:', buildSettings.testApiHost, hang],
    ['switchNewUserMode', '还原did', false, fail],
    ['switchNewUserMode', '还原did', false, hang],
  ])('if %s from "%s" with %s gets the reply %o', async (method, label, argument, reply) => {
    const { host, text, exits } = await start();
    host.answer({ project_mode: { [method]: reply }, [ACCOUNT]: { logout: fail } });
    if (method === 'switchServer') await press('·选择服务器: ');
    await press(label);
    expect(host.argsOf('project_mode', method)).toEqual([argument]);
    if (reply === hang) {
      expect(text()).toContain(EXIT_TOAST);
      await wait(10_000);
    }
    expect(text()).toContain('操作失败');
    await wait(3000);
    expect([text().includes(EXIT_TOAST), exits()]).toEqual([false, 0]);
  });

  test('if the host never ends the app', async () => {
    const { host, text } = await start();
    host.answer({ platform: { exitApp: hang } });
    await press('PPE环境');
    await wait(12_000);
    expect(text()).toContain('操作失败');
  });
});

describe('custom headers', () => {
  async function add(entry: string) {
    await typeInto('add header', entry);
    await press('Add');
  }

  test('a new entry is stored and sent; one from an earlier run only once it is ticked', async () => {
    const { store } = await start({ debugHeaderKV: ['old:1'] });
    await press('·HTTP Header');
    await add('x-env: boe');
    expect(store.getStringList('debugHeaderKV')).toEqual(['old:1', 'x-env: boe']);
    const sent = async () => {
      const headers: Record<string, string> = {};
      await tryConfigDebugHeader(headers);
      return [headers.old, headers['x-env']];
    };
    expect(await sent()).toEqual([undefined, ' boe']);
    await press('old:1');
    await press('x-env: boe');
    expect(await sent()).toEqual(['1', undefined]);
  });

  test.each([
    ...['', 'a', 'a:b:c', ':x', 'a b:c', 'a:中'].map((entry) => [entry, 'header 格式不对， 以K:V 形式添加']),
    ['old:1', 'header 已存在'],
  ])('refuses %j', async (entry, toast) => {
    const { store, text } = await start({ debugHeaderKV: ['old:1'] });
    await press('·HTTP Header');
    await add(entry);
    expect(text()).toContain(toast);
    expect([fieldWith('add header').value, store.getStringList('debugHeaderKV')]).toEqual(['', ['old:1']]);
  });
});
