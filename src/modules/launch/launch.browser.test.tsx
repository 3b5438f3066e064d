import { beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { SpKeys } from '@/constants/sp_keys';
import { navigatorKey, routeObserver } from '@/global';
import { SpUtil } from '@/infra/util/sp_util';
import { Account } from '@/packages/account';
import { SmartBundle } from '@/packages/vt_smart_router';
import { debugPrinter } from '@/platform';
import { type FakeHost, fakeHost } from '@/platform/testing';
import { SESSION_EXPIRED } from '@/protocol/client';
import { type FakeServer, fakeServer } from '@/protocol/client/testing';
import { NewUserProgress, RespOfGetNewUserLabel } from '@/protocol/common';
import { Navigator, PageRouteBuilder } from '@/toolkit';
import { findText, type Shown, show, tap, wait } from '@/toolkit/testing';
import { registerModules } from '../register';
import { AppStatus } from '../service/app_status';
import { HomeEntryPage } from './home_entry_page';
import { PersonalInformationDialog } from './personal_information_dialog';
import { WelcomePage } from './welcome_page';
// The lazy pages that these tests open. Loading one from a busy dev server can outlast a test.
import '@/infra/web/webview/vt_webview';
import '@/modules/guide/confirm_user_label';
import '@/modules/guide/grade/generate_ai_lesson';
import '@/modules/guide/guide_video';

const ACCOUNT = 'plugins.vantoria.io/account_method';

let host: FakeHost;
let server: FakeServer;
let shown: Shown;
const refreshHome = vi.fn();

const label = (progress: NewUserProgress, errNo = 0, campUrl = 'camp') =>
  RespOfGetNewUserLabel.from({ errNo, progress, campUrl });
const see = (text: string) => expect.poll(() => shown.element.textContent).toContain(text);
const button = (text: string) => findText(text, shown.element)!;
const stored = () => host.argsOf('preferences', 'set').map(({ key }) => key);

function startHost(preferences: Record<string, unknown> = {}) {
  host = fakeHost(
    { common: { showHome: () => null }, tallyo: { onEventV3: () => null } },
    { platform: 'ios', preferences },
  );
  host.answer({ [ACCOUNT]: { getLoginStatus: () => true, getUserProfile: () => ({ status: true, userID: 7 }) } });
  server = fakeServer(host, { GetNewUserLabel: () => label(NewUserProgress.ProgressFinish) });
  Account.forget();
}

async function open(page: React.ReactNode) {
  const first = new PageRouteBuilder(() => page);
  shown = await show(<Navigator globalKey={navigatorKey} observers={[routeObserver]} initialRoutes={() => [first]} />);
}

const welcome = ({ start = true } = {}) => open(<WelcomePage refreshHome={refreshHome} start={start} />);

beforeEach(() => {
  vi.spyOn(debugPrinter, 'print').mockImplementation(() => {});
  refreshHome.mockReset();
  registerModules();
  startHost();
});

describe('the welcome page', () => {
  it.each([
    [NewUserProgress.ProgressRoleSelect, {}, 'GO'],
    [NewUserProgress.ProgressRoleSelect, { welcomeVideo: true }, 'Marlo 博士'],
    [NewUserProgress.ProgressLevelSelect, {}, '那你的英语水平是？'],
    [NewUserProgress.ProgressLevelTest, {}, '英语水平测试'],
    [NewUserProgress.ProgressJoinCamp, {}, '正在为你生成专属课程'],
  ])('at step %i with %o opens %s, which back does not close', async (progress, preferences, page) => {
    startHost(preferences);
    server.answer({ GetNewUserLabel: () => label(progress) });
    void Account.instance.init();
    await welcome();
    await see(page);
    expect(refreshHome).not.toHaveBeenCalled();
    const navigator = navigatorKey.currentState!;
    const top = navigator.routes.at(-1);
    await navigator.maybePop();
    expect(navigator.routes.at(-1)).toBe(top);
  });

  it.each([
    [NewUserProgress.ProgressFinish, ['finishUserLanding7']],
    [NewUserProgress.ProgressJoinGroup, []],
    [NewUserProgress.ProgressJoinCamp, []],
  ])('without a camp at step %i goes home and remembers %o', async (progress, remembered) => {
    server.answer({ GetNewUserLabel: () => label(progress, 0, '') });
    void Account.instance.init();
    await welcome();
    await vi.waitFor(() => expect(refreshHome).toHaveBeenCalledOnce());
    expect(stored()).toEqual(remembered);
  });

  it('recognises a returning user without a request once the account is ready', async () => {
    startHost({ finishUserLanding7: true });
    await welcome();
    await wait(50);
    expect(refreshHome).not.toHaveBeenCalled();
    await Account.instance.init();
    await vi.waitFor(() => expect(refreshHome).toHaveBeenCalledOnce());
    expect(server.calls).not.toContain('GetNewUserLabel');
  });

  it.each(['getLoginStatus', 'getUserProfile'])('stops waiting if the host never replies to %s', async (method) => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true });
    onTestFinished(() => void vi.useRealTimers());
    host.answer({ [ACCOUNT]: { [method]: () => new Promise(() => {}) } });
    void Account.instance.init();
    await welcome();
    await vi.advanceTimersByTimeAsync(1000);
    expect(refreshHome).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(2000);
    await vi.waitFor(() => expect(refreshHome).toHaveBeenCalledOnce());
  });

  it('replays the whole flow for developers', async () => {
    startHost({ finishUserLanding7: true, welcomeVideo: true });
    void Account.instance.init();
    await welcome({ start: false });
    await see('GO');
  });

  it.each([
    ['a device that the server does not know', () => label(0, 10014), 2],
    ['no answer', () => undefined, 2],
    ['a refusal', () => label(0, 5), 1],
  ])('after %s shows the error, and a way home', async (_, answer, asked) => {
    server.answer({ GetNewUserLabel: answer });
    void Account.instance.init();
    await welcome();
    await see('你访问的页面加载失败');
    expect(server.requestsOf('GetNewUserLabel')).toHaveLength(asked);
    expect(host.argsOf('common', 'showHome')).toHaveLength(asked);
    await tap(button('点击返回'));
    expect(refreshHome).toHaveBeenCalledOnce();
  });

  it('asks again when the onboarding above it is closed, instead of loading for good', async () => {
    server.answer({ GetNewUserLabel: () => label(NewUserProgress.ProgressLevelTest) });
    void Account.instance.init();
    await welcome();
    await see('英语水平测试');
    const navigator = navigatorKey.currentState!;
    navigator.pop();
    await expect.poll(() => navigator.routes).toHaveLength(2);
    expect(server.requestsOf('GetNewUserLabel')).toHaveLength(2);
  });

  it('leaves a login above it alone, and asks again when that has closed', async () => {
    let release = () => {};
    const held = new Promise<void>((resolve) => (release = resolve));
    server.answer({ GetNewUserLabel: () => held.then(() => label(NewUserProgress.ProgressJoinCamp)) });
    void Account.instance.init();
    await welcome();
    await expect.poll(() => server.requestsOf('GetNewUserLabel')).toHaveLength(1);
    const navigator = navigatorKey.currentState!;
    void navigator.push(new PageRouteBuilder(() => <p>login</p>, { duration: 0 }));
    release();
    await wait(200);
    expect(shown.element.textContent).toBe('login');
    navigator.pop();
    await see('正在为你生成专属课程');
    expect(server.requestsOf('GetNewUserLabel')).toHaveLength(2);
  });

  it('asks again if a login has covered it while the code of the video was loading', async () => {
    server.answer({ GetNewUserLabel: () => label(NewUserProgress.ProgressRoleSelect) });
    void Account.instance.init();
    const store = await SpUtil.getInstance();
    const { getBool } = store;
    const reading = vi.spyOn(store, 'getBool').mockImplementation((key, ...rest) => {
      // By then the page has begun to load the video.
      if (key === SpKeys.welcomeVideo) {
        queueMicrotask(() => {
          void navigatorKey.currentState!.push(new PageRouteBuilder(() => <p>login</p>, { duration: 0 }));
        });
      }
      return getBool.call(store, key, ...rest);
    });
    onTestFinished(() => reading.mockRestore());
    await welcome();
    await see('login');
    await wait(50);
    reading.mockRestore();
    server.answer({ GetNewUserLabel: () => label(NewUserProgress.ProgressLevelTest) });
    navigatorKey.currentState!.pop();
    await see('英语水平测试');
  });

  it.each([
    ['a device that was not known yet', 10014],
    ['an expired session', SESSION_EXPIRED],
  ])('continues when the retry succeeds after %s', async (_, errNo) => {
    let calls = 0;
    server.answer({ GetNewUserLabel: () => label(NewUserProgress.ProgressLevelTest, calls++ ? 0 : errNo) });
    void Account.instance.init();
    await welcome();
    await see('英语水平测试');
  });
});

it('opens the tabs instead of onboarding when that is put off', async () => {
  startHost({ first_start_dialog: true });
  vi.spyOn(AppStatus.instance, 'fetchAppStatus').mockResolvedValue(true);
  vi.spyOn(AppStatus.instance, 'getLocalAppStatus').mockReturnValue(false);
  onTestFinished(() => void vi.restoreAllMocks());
  await open(<HomeEntryPage bundle={new SmartBundle({ skip_onboarding: true })} />);
  await see('我的');
  expect([server.requestsOf('GetNewUserLabel'), stored()]).toEqual([[], []]);
});

it('on iOS, a launch without a network offers the settings, and stays if they fail to open', async () => {
  startHost({ first_start_dialog: true });
  host.answer({ common: { openSetting: () => Promise.reject(new Error('refused')) } });
  const fetching = vi.spyOn(AppStatus.instance, 'fetchAppStatus').mockResolvedValue(false);
  onTestFinished(() => fetching.mockRestore());
  await open(<HomeEntryPage />);
  await see('你没有开启网络权限');
  await tap(button('设置权限'));
  await expect.poll(() => host.argsOf('common', 'openSetting')).toHaveLength(1);
  await see('设置权限');
  fetching.mockResolvedValue(true);
  for (const state of ['paused', 'resumed']) host.emit('platform/lifecycle', state);
  await expect.poll(() => shown.element.textContent).not.toContain('设置权限');
});

describe('the privacy dialog', () => {
  const ask = async (showCancel: boolean) => {
    await open(<p>launch</p>);
    const closed = vi.fn();
    const { pageContext } = navigatorKey.currentState!.routes[0]!;
    void PersonalInformationDialog.showOnContext(pageContext!, { showCancel }).then(closed);
    await see('个人信息保护指引');
    await wait(200);
    return closed;
  };

  it('stays until it is accepted', async () => {
    const closed = await ask(false);
    await navigatorKey.currentState!.maybePop();
    await tap({ x: 10, y: 10 });
    expect(button('不同意')).toBeUndefined();
    expect(closed).not.toHaveBeenCalled();
    await tap(button('我知道了'));
    await vi.waitFor(() => expect(closed).toHaveBeenCalled());
    await vi.waitFor(() => expect(stored()).toEqual(['first_start_dialog']));
  });

  it('asks again after a refusal, then exits the app', async () => {
    const closed = await ask(true);
    await tap(button('不同意'));
    await tap(button('查看协议'));
    await see('个人信息保护指引');
    await tap(button('不同意'));
    await tap(button('仍不同意'));
    expect(host.argsOf('platform', 'exitApp')).toHaveLength(1);
    expect([closed.mock.calls.length, stored()]).toEqual([0, []]);
  });

  it('opens the agreement on top of the dialog', async () => {
    await ask(false);
    const link = [...shown.element.querySelectorAll('span')].find((one) => one.textContent === '《隐私协议》')!;
    await tap(link);
    await expect.poll(() => navigatorKey.currentState!.routes.at(-1)!.settings.name).toContain('webview');
    navigatorKey.currentState!.pop();
    await wait(500);
    expect(button('我知道了')).toBeDefined();
  });
});
