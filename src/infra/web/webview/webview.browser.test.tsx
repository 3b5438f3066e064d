import { describe, expect, test } from 'vitest';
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

  test('a load error stays until the retry reloads the same view', async () => {
    const page = await showWebPage();
    await page.tell('onPageReceivedError', { errorCode: -2, description: '', url: PAGE_URL });
    await page.tell('onPageFinished', { url: PAGE_URL });
    expect(page.shows(FAILED)).toBe(true);
    await page.tapOn('点击重试');
    expect(page.shows(FAILED)).toBe(false);
    const methods = page.host.calls.map(({ method }) => method);
    expect(methods.filter((method) => /reload|createView/.test(method))).toEqual(['createView', 'reload']);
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

  test('does nothing while swiping is disabled, and leaves a page that has navigated away', async () => {
    const page = await showLoadedPage({ previous_status_bar_dark_mode: true });
    await page.call('view.setupBackPress');
    await page.call('app.setSwipeDisabled');
    await page.back();
    expect(page.navigator.canPop()).toBe(true);
    await page.call('app.setSwipeEnabled');
    await page.tell('onPageStarted', { url: 'https://foreign.test/' });
    await page.back();
    expect([page.navigator.canPop(), page.events()]).toEqual([false, []]);
    expect(page.host.argsOf('platform', 'setStatusBarIcons').at(-1)).toBe('light');
  });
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
