/** Opens "//webview" above a first page, with a fake host that plays the web page. For browser tests. */

import { buildSettings } from '@/constants/build_settings';
import type { RouteParams } from '@/packages/vt_smart_router';
import { type FakeReplies, fakeHost } from '@/platform/testing';
import { Text } from '@/toolkit';
import { Finger, settle, tap, wait } from '@/toolkit/testing';
import { routerHooks } from '../router/router_hooks';
import { RouterUtil } from '../router/router_util';
import { showInApp } from '../testing_app';
import { VTWebView } from './webview/vt_webview';
import type { WebStatus } from './webview/web_common_params';

export const PAGE_URL = `https://${buildSettings.releaseWebHost}/m/page`;
/**
 * Must match the channel name that the app derives from the view id, or calls would not reach the
 * fake.
 */
const channelOf = (viewId: number) => `plugins.vantoria.io/webview_${viewId}`;

/** Any route but "//webview" opens a page that reads its own name. */
export async function showWebPage(params: RouteParams = {}, replies: FakeReplies = {}) {
  // What the app sent to the page. Replies are found by `__callback_id`, events by `__event_id`.
  const received: { __callback_id: string; __event_id?: string; __params: unknown }[] = [];
  const window = { JSBridge: { _handleMessageFromApp: (message: never) => received.push(message) } };
  const nothing = () => null;
  // `createView` counts up from 1, so the first web view gets the channel that is used by default.
  // Only ids 1 and 2 have a fake behind them.
  let views = 0;
  let channel = channelOf(1);
  const webView = {
    // Really runs the app's script, but with `window` bound to the fake above, so messages end up
    // in `received` and the test's own window stays untouched.
    evaluateJavascript: (script: string) => void new Function('window', script)(window),
    reload: nothing,
  };
  const host = fakeHost({
    platform: { createView: () => ++views },
    common: { getUserAgent: () => 'Agent', getVersion: () => '1.0', getNetworkCommonParams: () => ({ name: 'a b' }) },
    mirel: { mirel_info: nothing },
    tallyo: { onEventV3: nothing },
    [channelOf(1)]: webView,
    [channelOf(2)]: webView,
  });
  host.answer(replies);

  const statuses: WebStatus[] = [];
  const opened: { url: string; get(key: string): unknown }[] = [];
  routerHooks.routes = {
    findTarget(url, bundle) {
      // Recorded before the page is built, so the list holds each route that was looked up here,
      // in order.
      opened.push({ url, get: (key) => bundle.get(key) });
      if (url !== '//webview') return <Text>{url}</Text>;
      return <VTWebView bundle={bundle} webPageCallback={(status) => statuses.push(status)} />;
    },
  };
  const { element, navigator, context } = await showInApp(<Text>home</Text>);
  // Not awaited, since it settles only when the page closes; waiting here would hang. `params`
  // comes last and can replace the URL.
  const result = RouterUtil().navigator(context, '//webview', { params: { url: PAGE_URL, ...params } });
  await wait(500);

  let calls = 0;
  const tell = async (method: string, args: object) => {
    await host.invoke(channel, method, args);
    await settle();
  };
  /** Returns a getter for the reply, which is undefined until the app has sent one. */
  const post = async (bridgeName: string, fields: object = {}) => {
    // A fresh id for each call, '1', '2' and so on, which ties a reply to its own call even if the
    // same method is called twice.
    const __callback_id = String(++calls);
    const message = JSON.stringify({ __callback_id, __params: { bridgeName, ...fields } });
    await tell('javascriptChannelMessage', { channel: 'callMethodParams', message });
    return () => received.find((one) => one.__callback_id === __callback_id)?.__params;
  };
  // Takes the last match in document order, so that of two equal labels the one rendered later is
  // used. A label is either the text or the `aria-label`.
  const find = (label: string) =>
    [...element.querySelectorAll('.tk-text, [aria-label]')].findLast(
      (one) => one.textContent === label || one.ariaLabel === label,
    );
  return {
    host,
    channel,
    /** Speaks for another web view from now on. */
    useView: (viewId: number) => void (channel = channelOf(viewId)),
    element,
    navigator,
    result,
    statuses,
    opened,
    tell,
    post,
    // Reads once, right after the app has settled. A reply that comes later is missed and gives
    // undefined; use `post` for those.
    call: async (name: string, fields?: object) => (await post(name, fields))(),
    events: () => received.filter((one) => one.__event_id).map((one) => [one.__event_id, one.__params]),
    shows: (label: string) => find(label) !== undefined,
    async tapOn(label: string) {
      await tap(find(label)!);
      await wait(500);
    },
    async back() {
      await navigator.maybePop();
      await wait(500);
    },
    async swipeBack() {
      // Starts 5 pixels from the left edge, where a swipe back begins.
      new Finger().down({ x: 5, y: 20 }).swipe(250).up();
      await wait(500);
    },
  };
}

/** The same, after the page has finished loading. */
export async function showLoadedPage(params?: RouteParams, replies?: FakeReplies) {
  const page = await showWebPage(params, replies);
  await page.tell('onPageFinished', { url: PAGE_URL });
  return page;
}
