import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { FakeHost } from '@/platform/testing';
import type { BuildContext, ModalRoute, RoutePredicate } from '@/toolkit';
import type { LoginInterceptor } from './login_interceptor';
import type { RouterHooks } from './router_hooks';

const HOST_ROUTES = 'com.quorvel.tarn/router';

let host: FakeHost;
let hooks: RouterHooks;
let util: ReturnType<typeof import('./router_util').RouterUtil>;
let check: LoginInterceptor;
/** Navigation events, in order. */
let seen: unknown[];
let pages: number;

const navigator = {
  get overlayContext() {
    return context;
  },
  canPop: () => pages > 1,
  popUntil: () => {
    pages = 1;
    seen.push('back home');
  },
  push: async ({ settings }: ModalRoute) => void seen.push(settings.name),
  pushAndRemoveUntil: async (_: ModalRoute, keep: RoutePredicate) => void seen.push(`new home, keeps ${keep(_)}`),
};
const context: BuildContext = { navigator } as unknown as BuildContext;

async function event(value: unknown) {
  host.emit(HOST_ROUTES, value);
  await vi.advanceTimersByTimeAsync(10);
}

/** Resets the modules, because the router is a process-wide singleton. */
async function start(platform: 'android' | 'ios' = 'android') {
  vi.resetModules();
  vi.useFakeTimers();
  const { fakeHost } = await import('@/platform/testing');
  const { debugPrinter } = await import('@/platform');
  host = fakeHost({ mirel: { mirel_debug: () => null } }, { platform });
  vi.spyOn(debugPrinter, 'print').mockImplementation(() => {});
  hooks = (await import('./router_hooks')).routerHooks;
  hooks.routes = { findTarget: (url, bundle) => `${url} from ${bundle.getString('log_enter_from')}` };
  hooks.requestLogin = async () => {};
  hooks.showHomeTab = (tab) => void seen.push(`tab ${tab}`);
  hooks.bindWechat = () => void seen.push('bind');
  util = (await import('./router_util')).RouterUtil();
  check = new (await import('./login_interceptor')).LoginInterceptor();
  await vi.advanceTimersByTimeAsync(500);
}

beforeEach(async () => {
  seen = [];
  pages = 3;
  await start();
});

describe('navigating home', () => {
  it.each([
    ['//main', {}, true, ['back home']],
    ['qvschema3024://main?tab=mine', { tab: 'learn' }, true, ['back home', 'tab mine']],
    ['//main', { tab: 'learn' }, true, ['back home', 'tab learn']],
    ['//main', { tab: undefined }, true, ['back home', 'tab ']],
    ['//main', { force: false }, true, ['new home, keeps false']],
    ['//main?force', {}, true, ['new home, keeps false']],
    ['//main', {}, false, ['new home, keeps false']],
    ['//webview?url=https://main.example/a//main', {}, true, ['qvschema3024://webview']],
    ['//webview?next=//action_binding_wechat', {}, true, ['qvschema3024://webview']],
    ['//action_binding_wechat', {}, true, ['bind']],
  ])('%s with %o, tabs shown: %s', async (url, params, showsTabs, expected) => {
    util.setShowHomeTab(showsTabs);
    await util.navigator(context, url, { params });
    expect(seen).toEqual(expected);
  });

  it('pushes a new home page if there is no route to pop', async () => {
    util.setShowHomeTab(true);
    pages = 1;
    await util.navigator(context, '//main');
    expect(seen).toEqual(['new home, keeps false']);
  });
});

describe('URLs pushed by the host', () => {
  it('wait for the home page, which opens the latest', async () => {
    await event('//webview');
    await event('//words_book_detail');
    expect(seen).toEqual([]);
    util.setContext(context);
    for (const odd of [null, 7, { deviceId: 5 }]) await event(odd);
    expect(seen).toEqual(['qvschema3024://words_book_detail']);
    await event('//lesson_profile?title=100%');
    util.setContext(context);
    await vi.advanceTimersByTimeAsync(10);
    expect(seen).toEqual(['qvschema3024://words_book_detail', 'qvschema3024://lesson_profile']);
  });

  it.each([
    ['android', { deviceId: '42' }, true],
    ['android', { deviceId: '' }, false],
    ['ios', { deviceId: '42' }, false],
  ] as const)('on %s the event %o marks the host as ready: %s', async (platform, told, ready) => {
    await start(platform);
    await event(told);
    expect(util.didInit).toBe(ready);
  });
});

it('launchURL opens external URLs through the system, and rejects if it cannot', async () => {
  const refused = async (url: string) => expect(util.launchURL(url)).rejects.toThrow(`Could not launch ${url}`);
  await refused('javascript:alert(1)');
  host.answer({ platform: { canLaunch: (url: string) => url.startsWith('https:') } });
  await refused('weixin://');
  await util.launchURL('https://a.example/');
  await util.launchURL('');
  expect(host.argsOf('platform', 'launch')).toEqual(['https://a.example/']);
});

describe('LoginInterceptor', () => {
  it.each([
    ['//lesson_detail?lesson_id=1', {}, true],
    ['Lesson_Detail', {}, true],
    ['otherscheme://LESSON_DETAIL', {}, true],
    ['//words_book_detail', {}, false],
    ['//lesson_detail', { loginInterceptor: false }, false],
    ['//lesson_detail', { loginInterceptor: 'false' }, true],
    ['//lesson_profile', { loginInterceptor: true }, true],
  ])('%s with %o: %s', (url, params, needed) => {
    expect(check.matchInterceptRules(url, params)).toBe(needed);
  });

  it('opens the page only if the user is logged in after the login flow', async () => {
    vi.useRealTimers();
    const { Account } = await import('@/packages/account');
    const asked: string[] = [];
    hooks.requestLogin = async (_, from) => {
      asked.push(from);
      if (asked.length === 2) host.emit('plugins.vantoria.io/account_event', { type: 1, status: true, userID: 7 });
      await new Promise((resolve) => setTimeout(resolve, 5));
    };
    const open = () => check.onInterceptRoute(context, '//lesson_detail', { log_enter_from: 'card' });
    void Account.instance;
    expect([await open(), await open(), await open()]).toEqual([false, true, true]);
    expect(asked).toEqual(['card', 'card']);
  });
});
