import { describe, expect, test } from 'vitest';
import { ScreenUtil } from '@/infra/plugin/screen_util';
import type { NavigatorState } from '@/toolkit';
import { holdTime, wait } from '@/toolkit/testing';
import { PAGE_URL, showLoadedPage, showWebPage } from '../testing';
import { WebStatus } from './web_common_params';

holdTime();

const FAILED = '你访问的页面加载失败';
const fail = () => {
  throw new Error('no');
};

describe('loading', () => {
  test('creates the view with the common parameters and settings, and shows the bar once loaded', async () => {
    const page = await showWebPage({
      title: '协议',
      log_enter_from: 'push',
      log_content: 'terms',
      bounce_disable: '1',
    });
    const userAgent = 'Agent quorvelKx/1.0 (android)';
    const flags = { hasNavigationDelegate: false, debuggingEnabled: false, gestureNavigationEnabled: false };
    expect(page.host.argsOf('platform', 'createView').map(({ params }) => params)).toEqual([
      {
        initialUrl: `${PAGE_URL}?name=a+b&ryn_version=9&enter_from=push`,
        settings: { jsMode: 1, ...flags, userAgent, bounce_disable: '1' },
        javascriptChannelNames: ['callMethodParams'],
        userAgent,
        autoMediaPlaybackPolicy: 0,
      },
    ]);
    expect(page.host.argsOf('tallyo', 'onEventV3')).toMatchObject([{ event: 'enter_webview_page' }]);
    expect(page.shows('协议')).toBe(false);
    await page.tell('onPageFinished', { url: PAGE_URL });
    expect(page.shows('协议')).toBe(true);
    expect(page.statuses).toEqual([WebStatus.start, WebStatus.finish]);
  });

  test('with a background colour it ends only at "app.domReady"', async () => {
    const page = await showLoadedPage({ background_color: '0xFF112233', need_common_params: '1' });
    expect(page.host.argsOf('platform', 'createView')[0].params.initialUrl).toBe(PAGE_URL);
    expect([page.shows('返回'), page.statuses]).toEqual([false, [WebStatus.start]]);
    await page.call('app.domReady');
    expect([page.shows('返回'), page.statuses]).toEqual([true, [WebStatus.start, WebStatus.finish]]);
  });

  test('a load error stays until the retry, which loads the URL anew unless a page has been shown', async () => {
    const page = await showWebPage();
    const failAndRetry = async () => {
      await page.tell('onPageReceivedError', { errorCode: -2, description: '', url: PAGE_URL });
      await page.tell('onPageFinished', { url: PAGE_URL });
      expect(page.shows(FAILED)).toBe(true);
      await page.tapOn('点击重试');
      expect(page.shows(FAILED)).toBe(false);
      const methods = page.host.calls.map(({ method }) => method);
      return methods.filter((method) => /reload|createView/.test(method));
    };
    expect(await failAndRetry()).toEqual(['createView', 'createView']);
    const [first, second] = page.host.argsOf('platform', 'createView');
    expect(second).toEqual(first);
    page.useView(2);
    await page.tell('onPageFinished', { url: PAGE_URL });
    expect(await failAndRetry()).toEqual(['createView', 'createView', 'reload']);
  });

  test.each([
    { background_color: '0xFF112233' },
    { enable_title_bar: false },
    { immersive_status_bar: '1', back_btn_color: 'white' },
  ])('with %j the learner can leave after 10 s, and a page that finishes later appears', async (params) => {
    const page = await showWebPage(params);
    await wait(9000);
    expect(page.shows('返回')).toBe(false);
    await wait(1000);
    expect(page.element.innerHTML).toContain('back_arr_black');
    await page.tell('onPageFinished', { url: PAGE_URL });
    await page.call('app.domReady');
    expect(page.element.querySelector('[src*="loading_"]')).toBeNull();
    expect(page.shows('返回')).toBe(params.enable_title_bar !== false);
    expect(page.host.argsOf('platform', 'createView')).toHaveLength(1);

    const slow = await showWebPage(params);
    await wait(10_000);
    await slow.call('view.setupBackPress');
    await slow.tapOn('返回');
    expect(slow.element.textContent).toBe('home');
  });

  test.each([
    ['platform', 'getConnection', () => 'none', () => 'wifi', '你当前的网络不好请稍后再试'],
    ['common', 'getNetworkCommonParams', fail, () => ({}), FAILED],
    ['platform', 'createView', fail, () => 1, FAILED],
  ])('a failure of %s.%s can be retried', async (channel, method, broken, working, text) => {
    const page = await showWebPage({}, { [channel]: { [method]: broken } });
    expect(page.shows(text)).toBe(true);
    page.host.answer({ [channel]: { [method]: working } });
    await page.tapOn('点击重试');
    expect(page.statuses.at(-1)).toBe(WebStatus.start);
  });
});

describe('back', () => {
  test.each([
    [{}, 'system', 'page'],
    [{ enable_intercept_back_press: false }, 'system', 'app'],
    [{ enable_intercept_back_press: false }, 'icon', 'page'],
    [{ gestures_back_able: '1' }, 'system', 'app'],
  ])('taken over with %j, %s back is handled by the %s', async (params, source, handler) => {
    const page = await showLoadedPage(params);
    await page.call('view.setupBackPress');
    await (source === 'icon' ? page.tapOn('返回') : page.back());
    expect(page.navigator.canPop()).toBe(handler === 'page');
    expect(page.events().map(([name]) => name)).toEqual(handler === 'page' ? ['view.onClickBackEvent'] : []);
  });

  test('may leave a page that takes it over at the third tap in a row, or step further back in it', async () => {
    const page = await showLoadedPage();
    await page.call('view.setupBackPress');
    const tapTimes = async (taps: number) => {
      for (let i = 0; i < taps; i++) await page.tapOn('返回');
      return [page.events().length, page.shows('离开'), page.navigator.canPop()];
    };
    expect(await tapTimes(2)).toEqual([2, false, true]);
    await wait(11_000);
    expect(await tapTimes(3)).toEqual([4, true, true]);
    await page.tapOn('返回上一步');
    expect(await tapTimes(2)).toEqual([7, false, true]);
    await tapTimes(1);
    await page.tapOn('离开');
    expect(page.navigator.canPop()).toBe(false);
  });

  test('does nothing while swiping is disabled', async () => {
    const page = await showLoadedPage();
    await page.call('view.setupBackPress');
    await page.call('app.setSwipeDisabled');
    await page.back();
    await page.swipeBack();
    expect([page.navigator.canPop(), page.events()]).toEqual([true, []]);
    await page.call('app.setSwipeEnabled');
    await page.back();
    expect([page.navigator.canPop(), page.events()]).toEqual([true, [['view.onClickBackEvent', expect.anything()]]]);
  });

  test.each([
    ['a foreign page', 'https://foreign.test/', {}],
    ['a foreign page', 'https://foreign.test/', { enable_title_bar: false, background_color: '0xFF112233' }],
    ['a foreign page', 'https://foreign.test/', { immersive_status_bar: '1', back_btn_color: 'white' }],
    ['another page of ours', `${PAGE_URL}/2`, {}],
  ])('%s at %s with %j inherits no lock and no hidden bar', async (_, url, params) => {
    const open = async () => {
      const page = await showLoadedPage(params);
      await page.call('app.domReady');
      for (const method of ['view.setupBackPress', 'app.setSwipeDisabled']) await page.call(method);
      await page.call('app.toggleNavBar', { hide: true });
      await wait(0);
      expect(page.shows('返回')).toBe(false);
      await page.tell('onPageStarted', { url });
      await page.tell('onPageFinished', { url });
      expect(page.element.innerHTML).toContain('back_arr_black');
      return page;
    };
    for (const leave of ['back', 'swipeBack', 'tapOn'] as const) {
      const page = await open();
      await page[leave]('返回');
      expect([page.navigator.canPop(), page.events()]).toEqual([false, []]);
    }
  });

  test('leaves a foreign page that was opened without a bar, also while it loads', async () => {
    const url = 'https://foreign.test/';
    const page = await showWebPage({ url, enable_title_bar: false, background_color: '0xFF112233' });
    expect(page.shows('返回')).toBe(true);
    expect(ScreenUtil.currentStatusBarDarkMode).toBe(false);
    await page.tell('onPageFinished', { url });
    expect(page.statuses).toEqual([WebStatus.start, WebStatus.finish]);
    await page.tapOn('返回');
    expect(page.navigator.canPop()).toBe(false);
  });

  test.each([
    ['has no listener', () => '{"__err_code":"ev404"}', 0],
    ['hangs', () => new Promise(() => {}), 10_000],
  ])('leaves a page that has taken over back but %s', async (_, evaluateJavascript, delay) => {
    const page = await showLoadedPage();
    await page.call('view.setupBackPress');
    page.host.answer({ [page.channel]: { evaluateJavascript } });
    await page.tapOn('返回');
    await wait(delay);
    expect(page.navigator.canPop()).toBe(false);
  });

  test.each<[string, (navigator: NavigatorState) => void, boolean]>([
    ['is the only one', (navigator) => navigator.removeRoute(navigator.routes[0]!), true],
    ['is in a screen that refuses back', (navigator) => navigator.routes[1]!.addBackGuard(() => false), false],
  ])('a page without a bar that %s gets one until it calls the app', async (_, lock, goesHome) => {
    const page = await showLoadedPage({ enable_title_bar: false });
    lock(page.navigator);
    await wait(10_000);
    expect(page.shows('返回')).toBe(true);
    await page.call('app.nickName');
    expect(page.shows('返回')).toBe(false);

    await page.tell('onPageStarted', { url: `${PAGE_URL}/2` });
    await page.tell('onPageFinished', { url: `${PAGE_URL}/2` });
    await wait(10_000);
    await page.tapOn('返回');
    expect(Boolean(page.opened.at(-1)!.get('skip_onboarding'))).toBe(goesHome);
    expect(page.navigator.routes).toHaveLength(1);
  });

  test.each([
    ['返回', false],
    ['点击返回', true],
  ])('goes home by "%s" from a page with nothing below it', async (button, hasFailed) => {
    const page = await showLoadedPage();
    if (hasFailed) await page.tell('onPageReceivedError', { errorCode: 502, description: '', url: PAGE_URL });
    page.navigator.removeRoute(page.navigator.routes[0]!);
    await page.tapOn(button);
    const { url, get } = page.opened.at(-1)!;
    expect([url, get('skip_onboarding')]).toEqual(['//main', hasFailed]);
  });
});

test('a dark page without a bar has light status bar icons again after each plain bar', async () => {
  const url = `${PAGE_URL}/2`;
  const page = await showWebPage({ background_color: '0xff2e334c', enable_title_bar: false });
  const icons = () => [page.shows('返回'), page.host.argsOf('platform', 'setStatusBarIcons').at(-1)];
  expect(icons()).toEqual([false, 'light']);
  await wait(10_000);
  expect(icons()).toEqual([true, 'dark']);
  await page.call('app.domReady');
  expect(icons()).toEqual([false, 'light']);

  await page.tell('onPageStarted', { url: 'https://foreign.test/' });
  expect(icons()).toEqual([true, 'dark']);
  await page.tell('onPageStarted', { url });
  expect(icons()).toEqual([false, 'light']);

  page.navigator.removeRoute(page.navigator.routes[0]!);
  await wait(10_000);
  expect(icons()).toEqual([true, 'dark']);
  await page.call('app.nickName');
  expect(icons()).toEqual([false, 'light']);
});

test('the next page inherits neither the share button, which it could not remove, nor the title', async () => {
  const page = await showLoadedPage({ title: '活动' });
  await page.call('view.setTitle', { title: '邀请好友' });
  await page.call('app.setShareInfo', { url: PAGE_URL });
  expect([page.shows('邀请好友'), page.shows('分享')]).toEqual([true, true]);
  await page.tell('onPageStarted', { url: `${PAGE_URL}/2` });
  expect([page.shows('活动'), page.shows('分享')]).toEqual([true, false]);
});

test('the page hears that it is visible 300 ms after the app returns', async () => {
  const page = await showLoadedPage();
  page.host.emit('platform/lifecycle', 'paused');
  page.host.emit('platform/lifecycle', 'resumed');
  await wait(200);
  expect(page.events()).toEqual([]);
  await wait(200);
  expect(page.events()).toEqual([['view.onPageVisible', { code: 1, data: {} }]]);
});

test('an immersive bar fades in with its title and black icons, and out again', async () => {
  const params = { immersive_status_bar: '1', status_bar_fade_animation: '1', back_btn_color: 'white', title: '报告' };
  const page = await showLoadedPage({ ...params, back_btn_style: 'close' });
  const look = () => [page.shows('报告'), /back_close\w*/.exec(page.element.innerHTML)![0]];
  expect(look()).toEqual([false, 'back_close']);
  await page.call('app.showAppBar', { show: 1 });
  await wait(400);
  expect(look()).toEqual([true, 'back_close_black']);
  await page.call('app.showAppBar', { show: 0 });
  await wait(400);
  expect(look()).toEqual([false, 'back_close']);
  expect(page.host.argsOf('platform', 'setStatusBarIcons').at(-1)).toBe('light');
});

test('the host is told where the view is, what covers it and when it is hidden', async () => {
  const page = await showLoadedPage();
  const placements = () => page.host.argsOf('platform', 'placeView');
  const rect = { left: 0, top: 44, width: 375, height: 768 };
  expect(placements().at(-1)).toEqual({ viewId: 1, rect, visible: true, covered: false, coveredRects: [] });
  const count = placements().length;
  await page.call('view.setTitle', { title: 'other' });
  expect(placements()).toHaveLength(count);

  await page.call('app.alert', { title: 'a', confirm_text: 'OK' });
  await wait(300);
  expect(placements().at(-1)).toMatchObject({ visible: true, covered: true, coveredRects: [rect] });
  await page.tapOn('OK');
  await page.call('app.toast', { text: 'hello' });
  await wait(300);
  expect(placements().at(-1).coveredRects).toEqual([expect.not.objectContaining({ width: 375 })]);
  await wait(4000);

  await page.call('app.toggleNavBar', { hide: true });
  await wait(0);
  expect(placements().at(-1)).toMatchObject({ rect: { top: 0, height: 812 }, covered: false });
  await page.call('view.open', { url: '//other' });
  await wait(500);
  expect(placements().at(-1).visible).toBe(false);
  expect(page.host.argsOf('platform', 'createView')).toHaveLength(1);
});
