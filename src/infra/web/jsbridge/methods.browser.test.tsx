/*
 * Plays a web page that calls the app over the JS bridge, and checks the reply, the routes opened
 * and what is on screen. `showLoadedPage` opens "//webview" on a fake host and returns the tools
 * for this: `call` posts a call and reads its reply at once, while `post` returns a getter, for
 * replies that come only after a tap or the closing of a route. A reply has an outer `code`, 1 for
 * handled and 0 for not, and sometimes a `data.code` of its own with the details. Login, sharing
 * and the server are replaced by spies or fakes, so the tests see just what the bridge asked of
 * them.
 */
import { afterEach, describe, expect, test, vi } from 'vitest';
import { routerHooks } from '@/infra/router/router_hooks';
import { RouterUtil } from '@/infra/router/router_util';
import { ShareUtil } from '@/infra/share/share_util';
import { Account } from '@/packages/account';
import { fakeServer } from '@/protocol/client/testing';
import { JoinCampStatus, NewUserProgress, RespOfCanJoinCamp, RespOfGetNewUserLabel } from '@/protocol/common';
import { PageRouteBuilder } from '@/toolkit';
import { holdTime, tap, wait } from '@/toolkit/testing';
import { showLoadedPage } from '../testing';
import { ExamCheckValueNotifier } from './exam_check_value';
import { JsLoginManager } from './js_login_manager';

holdTime();
// The spies sit on objects that the tests share, such as `Account.instance` and `routerHooks`. A
// plain assignment like that to `routerHooks.routes` is not undone here; `showWebPage` sets it
// anew whenever a page is opened.
afterEach(() => void vi.restoreAllMocks());

test('a call that is unsupported, incomplete or of the wrong type is answered with code 0', async () => {
  const page = await showLoadedPage({}, { common: { openWeChatMiniApp: () => false } });
  const calls: [string, object?][] = [
    ['app.checkLoginStatus'],
    ['app.update'],
    ['view.open'],
    ['view.open', { url: '//webview?url=https://a.test' }],
    ['view.open', { url: 'qvschema3024://webview?url=javascript:1' }],
    ['view.setTitle', { title: 1 }],
    ['view.changeNavBarByScroll', { height: 1.5 }],
    ['app.sendLogV3', { event: 'a', params: [] }],
    ['app.joinCamp', { status: 'true' }],
    ['app.share', { platform: 'other' }],
    ['app.openApp', { url: 'javascript:1' }],
    ['app.wxMiniApp'],
    ['app.gallery', { images: ['a'], index: '1' }],
    ['app.send'],
    ['device.setClipboardData'],
  ];
  // The name stands on both sides of the comparison only so that a failure tells which call it
  // was.
  for (const [name, fields] of calls) expect([name, await page.call(name, fields)]).toEqual([name, { code: 0 }]);
  // The one entry is "//webview" itself, recorded when the page was opened. None of the
  // "view.open" calls above got as far as asking for a route.
  expect(page.opened).toHaveLength(1);
  expect(page.shows('未安装微信，无法分享')).toBe(true);
});

test.each([
  ['app.joinCamp', { status: true }],
  ['view.open', { url: '//other', close_current: true }],
  ['app.alert', { message: 'late' }],
])('%s from a page that is sliding out leaves the page below alone', async (name, fields) => {
  const page = await showLoadedPage();
  // Starts the closing animation without waiting for it, so that the call arrives while the page
  // is still mounted but no longer current.
  page.navigator.pop();
  await page.post(name, fields);
  await wait(500);
  // The exact text rules out three things at once: a second pop that takes the first page away, a
  // route opened over it, and a dialog left on it.
  expect(page.element.textContent).toBe('home');
});

test('values reach their targets and stay out of the log', async () => {
  const page = await showLoadedPage();
  const listener = vi.fn();
  const stop = ExamCheckValueNotifier.listen(listener);
  await page.call('app.send', { value: 7 });
  // The same value again must still reach the listener. A notifier that skipped equal values would
  // end at 1 call instead of 2. The number 7 arrives as the text '7'.
  await page.call('app.send', { value: 7 });
  stop();
  expect([listener.mock.calls.length, ExamCheckValueNotifier.value.value]).toEqual([2, '7']);
  expect(await page.call('app.safePadding')).toEqual({ code: 1, data: { top: 20, bottom: 0 } });
  await page.call('device.setClipboardData', { content: 'secret' });
  expect(page.host.argsOf('platform', 'setClipboard')).toEqual(['secret']);
  const log = JSON.stringify(page.host.argsOf('mirel', 'mirel_info'));
  // The log names the fields of a call but not their values. "bridgeName" is in the list because
  // it travels among the parameters, beside the fields of the method.
  expect(log).toContain('device.setClipboardData (bridgeName, content)');
  expect(log).not.toContain('secret');
});

test('"view.open" replies at once for a web page, and for another route when that closes', async () => {
  const page = await showLoadedPage();
  const reply = await page.post('view.open', { url: '//other', extra: 1 });
  // Index 0 is the web page, so 1 is "//other". Fields that "view.open" does not use itself go on
  // to the route as parameters, with their type kept. No reply has come yet, since that route is
  // still open.
  expect([page.opened[1]!.get('extra'), reply()]).toEqual([1, undefined]);
  await page.back();
  expect(reply()).toEqual({ code: 1 });
  expect(await page.call('view.open', { url: 'qvschema3024://webview?title=a+b' })).toEqual({ code: 1 });
  // The query is decoded as form data, in which "+" stands for a space.
  expect(page.opened[2]!.get('title')).toBe('a b');
});

test('"view.open" replies 0 when nothing opened', async () => {
  const page = await showLoadedPage();
  // Taken out before the table is replaced, because the new `findTarget` hands "//attendance" on
  // to the old one. The other URLs find no route at all.
  const { findTarget } = routerHooks.routes;
  routerHooks.routes = { findTarget: (url, bundle) => (url === '//attendance' ? findTarget(url, bundle) : null) };
  // The login ends without success, so "//attendance" does not open although its route exists.
  vi.spyOn(routerHooks, 'requestLogin').mockResolvedValue(undefined);
  for (const url of ['//unknown', 'https://a.test/page', '//attendance']) {
    expect([url, await page.call('view.open', { url })]).toEqual([url, { code: 0 }]);
  }
});

test('"view.open" opens nothing, not even home, once another page covers the web page', async () => {
  const page = await showLoadedPage();
  const above = new PageRouteBuilder(() => null);
  void page.navigator.push(above);
  // Lets the new route finish sliding in, so that the calls come from a page that is fully
  // covered.
  await wait(400);
  for (const url of ['//other', 'qvschema3024://webview?title=a', '//main']) {
    expect([url, await page.call('view.open', { url })]).toEqual([url, { code: 0 }]);
  }
  // Had one of the calls pushed a route or gone home, this page would no longer be on top.
  expect(above.isCurrent).toBe(true);
});

test.each([
  ['dialog', 'app.alert', { message: 'above', confirm_text: 'OK' }, 'above'],
  ['share sheet', 'app.showSharePanel', { title: 'T', desc: 'D', image: 'I', url: 'U' }, '分享至'],
  ['photo', 'app.gallery', { images: ['a.png'], index: 0 }, '关闭图片'],
])('"view.close" closes its own route and the %s above it, with the call as result', async (_, name, fields, label) => {
  // A real image of 300 by 200, served for whatever URL is fetched, so that the photo viewer has
  // something to show.
  const data = new TextEncoder().encode('<svg xmlns="http://www.w3.org/2000/svg" width="300" height="200"/>');
  const page = await showLoadedPage({}, { vl_image: { fetchImage: () => ({ data }) } });
  await page.post(name, fields);
  // Not every one of these routes appears in the same frame as the call, so this polls for the
  // label. The wait after it lets the opening animation end.
  await vi.waitFor(() => expect(page.shows(label)).toBe(true));
  await wait(500);
  await page.call('view.close', { finished: true });
  // `result` belongs to the navigation that opened the web page. It resolves with the whole call,
  // so the opener can read extra fields such as `finished`.
  expect(await page.result).toEqual({ bridgeName: 'view.close', finished: true });
  await wait(500);
  expect([page.shows(label), page.navigator.routes.length]).toEqual([false, 1]);
});

test('"view.close" leads home from a page that has replaced the only one', async () => {
  const page = await showLoadedPage();
  // Removes the first page from under the web page, which leaves no route to go back to.
  page.navigator.removeRoute(page.navigator.routes[0]!);
  await page.call('view.close');
  await wait(100);
  expect(page.opened.map(({ url }) => url)).toEqual(['//webview', '//main']);
});

test('"app.alert" replies with the tapped button, and gets one if the page names none', async () => {
  const page = await showLoadedPage();
  const texts = { message: 'Leave?', cancel_text: 'No', confirm_text: 'Yes' };
  // The index doubles as the expected code: 'No' is 0 and 'Yes' is 1.
  for (const [code, button] of ['No', 'Yes'].entries()) {
    const reply = await page.post('app.alert', texts);
    await wait(300);
    await page.tapOn(button);
    expect(reply()).toEqual({ code: 1, data: { code } });
  }
  // A blank text counts as no button. The alert then shows '确定', which answers like the confirm
  // button, with code 1.
  const reply = await page.post('app.alert', { title: 'Stuck', confirm_text: ' ' });
  await wait(300);
  await page.tapOn('确定');
  expect([page.shows('Stuck'), reply()]).toEqual([false, { code: 1, data: { code: 1 } }]);
  await page.post('app.alert', { title: 'Stuck' });
  await wait(300);
  // A tap near the corner, outside the dialog, closes it too.
  await tap({ x: 5, y: 5 });
  await wait(300);
  expect(page.shows('Stuck')).toBe(false);
});

test("the bar's share icon shares the page's link and reports the target", async () => {
  const doShare = vi.spyOn(ShareUtil, 'doShare').mockResolvedValue();
  const page = await showLoadedPage();
  // Passed as a JSON string, the way a page sends it. Just `content_type` and `enter_from` get
  // through to the log parameters; `other` is dropped.
  const gd_ext_json = '{"content_type":"report","enter_from":"map","other":1}';
  await page.call('app.setShareInfo', { title: 'T', desc: 'D', image: 'I', url: 'U', gd_ext_json });
  await page.tapOn('分享');
  await page.tapOn('朋友圈');
  const logParams = { content_type: 'report', enter_from: 'map' };
  expect(doShare.mock.calls).toEqual([
    [{ shareType: 1, title: 'T', summary: 'D', imgUrl: 'I', webUrl: 'U', logParams }],
  ]);
  // The event goes out because the sheet was opened from the bar's icon. 'moment' is the target
  // for share type 1.
  expect(page.events()).toEqual([['app.onShareFinish', { code: 1, data: { params: 'moment' } }]]);
});

test('a page shares another link from a panel of its own, and styles the bars', async () => {
  const doShare = vi.spyOn(ShareUtil, 'doShare').mockResolvedValue();
  vi.spyOn(Account.instance, 'name', 'get').mockReturnValue('小明');
  const page = await showLoadedPage();
  expect(await page.call('app.nickName')).toEqual({ code: 1, data: { nickName: '小明' } });
  await page.call('app.showSharePanel', { title: 'T', desc: 'D', image: 'I', url: 'U', content_type: 'camp' });
  await wait(300);
  await page.tapOn('微信');
  expect(doShare.mock.calls).toMatchObject([
    [{ shareType: 0, title: 'T', summary: 'D', imgUrl: 'I', webUrl: 'U', logParams: { content_type: 'camp' } }],
  ]);
  // The panel closes after the choice, and no event follows, unlike for the bar's icon.
  expect([page.shows('微信'), page.events()]).toEqual([false, []]);

  for (const color of ['white', 'black']) {
    await page.call('view.setStatusBarStyle', { color });
    await page.call('view.setBackButtonStyle', { color });
    // The host keeps all calls, so the last one is the one this round caused.
    const icons = page.host.argsOf('platform', 'setStatusBarIcons').at(-1);
    // 'back_arr' is also the beginning of 'back_arr_black', so only the longer name tells the two
    // icons apart.
    const isBlack = page.element.innerHTML.includes('back_arr_black');
    expect([icons, isBlack]).toEqual(color === 'white' ? ['light', false] : ['dark', true]);
  }
});

describe('"app.login"', () => {
  const { ProgressFinish, ProgressJoinCamp } = NewUserProgress;

  /** Plays a login flow that ends as `succeeds` says. */
  function mockLogin(succeeds: boolean) {
    // Shared by both spies: the account counts as logged out until `requestLogin` has run, and
    // afterwards as `succeeds` says.
    let isLogin = false;
    vi.spyOn(Account.instance, 'isLogin', 'get').mockImplementation(() => isLogin);
    return vi.spyOn(routerHooks, 'requestLogin').mockImplementation(async () => (isLogin = succeeds));
  }

  test('answers by the account, whatever became of the user fetch', async () => {
    const page = await showLoadedPage();
    const requestLogin = mockLogin(false);
    expect(await page.call('app.login', { log_enter_from: '' })).toEqual({ code: 1, data: { code: 2, is_login: 0 } });
    expect(requestLogin.mock.calls[0]![1]).toBe('webview');
    mockLogin(true);
    Account.instance.fetchUserTask = Promise.reject(new Error('offline'));
    // Keeps the rejection from being reported as unhandled, which would fail the run. The stored
    // promise itself still rejects for whoever awaits it.
    Account.instance.fetchUserTask.catch(() => {});
    expect(await page.call('app.login')).toEqual({ code: 1, data: { code: 1, is_login: 1 } });
    expect(Account.instance.fetchUserTask).toBeUndefined();
  });

  // The columns are `web_id`, the camp status and progress from the server, the last route asked
  // for, and the number of calls to `finishLanding`. "//webview" as the last route means that the
  // login opened nothing further.
  test.each([
    ['newUserProgress', JoinCampStatus.JoinCampNot, ProgressFinish, '//group', 1],
    ['newUserProgress', JoinCampStatus.JoinCampNot, ProgressJoinCamp, '//webview', 0],
    ['canJoinCamp', JoinCampStatus.JoinCampJoin, ProgressFinish, '//webview', 0],
    ['canJoinCamp', JoinCampStatus.JoinCampNot, ProgressFinish, '//group', 0],
    ['canJoinCamp', JoinCampStatus.JoinCampNot, ProgressJoinCamp, '//main', 0],
  ])('%s with camp status %i and progress %i ends on %s', async (web_id, campStatus, progress, route, finishes) => {
    const page = await showLoadedPage();
    fakeServer(page.host, {
      CanJoinCamp: () => RespOfCanJoinCamp.from({ errNo: 0, campStatus }),
      GetNewUserLabel: () => RespOfGetNewUserLabel.from({ errNo: 0, progress, wxGroupSchema: '//group' }),
    });
    mockLogin(true);
    const finishLanding = vi.spyOn(JsLoginManager, 'finishLanding');
    await page.call('app.login', { web_id });
    await wait(500);
    expect(page.opened.at(-1)!.url).toBe(route);
    expect(finishLanding).toHaveBeenCalledTimes(finishes);
  });

  test('canJoinCamp leaves for the tabs if the server fails, once the page opened since has closed', async () => {
    const page = await showLoadedPage();
    // With no handlers given, the requests that follow the login fail.
    fakeServer(page.host, {});
    mockLogin(true);
    void RouterUtil().navigator(page.navigator.overlayContext, '//notice');
    await wait(500);
    await page.call('app.login', { web_id: 'canJoinCamp' });
    await wait(500);
    // The login is answered, but leaving is held back while "//notice" covers the web page. It
    // happens only after `back` has closed that page.
    expect(page.opened.at(-1)!.url).toBe('//notice');
    await page.back();
    const { url, get } = page.opened.at(-1)!;
    expect([url, get('skip_onboarding')]).toEqual(['//main', true]);
  });
});
