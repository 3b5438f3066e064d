/** The web pages that the app opens: agreements, groups, the camp, and test pages for the app's side of the bridge. */
import type { IncomingMessage, ServerResponse } from 'node:http';
import { WEB_VIEW_SCRIPT } from '../contract';
import { HttpError, readBody, send, sendJson } from './http';

/**
 * `layOut` puts these strings into the HTML as they stand, with no escaping, so `title` and `body`
 * must already be valid markup. The title is shown twice, as the document title and as the
 * heading.
 */
interface Page {
  title: string;
  body: string;
  /** Runs in the page; `call(method, parameters)` calls the app and resolves with its reply. */
  script?: string;
}

/**
 * Wraps each argument in its own paragraph without escaping it, so markup inside an argument would
 * take effect.
 */
const text = (...paragraphs: string[]) => paragraphs.map((one) => `<p>${one}</p>`).join('');
const button = (label: string, call: string) => `<button onclick="${call.replaceAll('"', '&quot;')}">${label}</button>`;
/**
 * Only pages that put this at the start of their `script` report to the app that they are ready; a
 * page without a script sends nothing.
 */
const ready = `call('app.domReady');`;

/**
 * The keys are the path segment after `/m/`, so `/m/camp` opens `camp`. The scripts are template
 * literals: `${ready}` is filled in when this module loads, while `location.href` is read later,
 * in the browser. A backslash meant for the page must be doubled, as in `'\\n'`, or the page's own
 * string literal would be broken by a real line break. The `bridge` script reaches its elements
 * through their ids, `calls` and `answer`, which browsers expose as globals.
 */
const pages: Record<string, Page> = {
  'user-protocol': {
    title: '用户协议',
    body: text(
      '欢迎使用本应用。这是示例服务器上的用户协议。',
      '使用本应用即表示你同意合理使用学习内容，并妥善保管自己的帐号。',
    ),
  },
  'private-protocol': {
    title: '隐私政策',
    body: text('这是示例服务器上的隐私政策。', '你的学习记录只保存在示例服务器的内存中，服务器停止后即被清除。'),
  },
  'add-group': {
    title: '学习群',
    body: text('添加班主任微信，和同学们一起打卡。') + button('打开微信', `call('app.openApp', { url: 'weixin://' })`),
  },
  'add-wechat': {
    title: '添加微信',
    body:
      text('复制微信号，添加你的班主任。') +
      button('复制微信号', `call('device.setClipboardData', { content: 'teacher_lin' })`),
  },
  camp: {
    title: '训练营',
    body:
      text('七天训练营：每天二十分钟，开口说英语。') +
      button('加入训练营', `call('app.joinCamp', { status: true })`) +
      button('以后再说', `call('app.joinCamp', { status: false })`),
    script: ready,
  },
  service: { title: '客服', body: text('你好，有什么可以帮你？示例服务器的客服不会回复。') },
  scholarship: { title: '我的奖学金', body: text('坚持打卡 30 天，即可获得奖学金。', '已打卡 3 天。') },
  messages: { title: '消息中心', body: text('还没有新消息。') },
  'study-team': { title: '组队打卡', body: text('邀请两位同学，组成打卡小队。') },
  report: {
    title: '学习报告',
    body: text('太棒了，你完成了这节课！') + button('完成', `call('view.close', { finished: true })`),
    script: `${ready}
      call('app.setShareInfo', { title: '我的学习报告', desc: '今天又进步了', url: location.href, image: '' });`,
  },
  'own-back': {
    title: '返回由网页处理',
    body: text('按返回键时，先由网页询问。'),
    script: `${ready}
      call('view.setupBackPress');
      on('view.onClickBackEvent', async () => {
        const { data } = await call('app.alert', { title: '离开这页？', cancel_text: '留下', confirm_text: '离开' });
        if (data.code === 1) call('view.close');
      });`,
  },
  bridge: {
    title: 'Bridge',
    body: '<div id="calls"></div><pre id="answer">Tap a method: its answer shows here.</pre>',
    script: `${ready}
      const samples = {
        'view.setTitle': { title: 'New title' },
        'view.open': { url: '//main' },
        'view.close': {},
        'view.setBackButtonStyle': { color: 'white' },
        'view.setStatusBarStyle': { color: 'white' },
        'view.changeNavBarByScroll': { height: 40 },
        'app.sendLogV3': { event: 'sample_event', params: { from: 'bridge' } },
        'app.alert': { title: 'Title', message: 'Message', cancel_text: 'No', confirm_text: 'Yes' },
        'app.setShareInfo': { title: 'Shared page', desc: 'Description', url: location.href, image: '' },
        'app.showSharePanel': { title: 'Shared page', desc: 'Description', url: location.href, image: '' },
        'app.share': { platform: 'weixin', title: 'Shared page', desc: 'Description', url: location.href, image: '' },
        'app.checkLoginStatus': {},
        'app.login': {},
        'app.toast': { text: 'Hello' },
        'app.update': {},
        'app.fetch': { method: 'GET', url: new URL('echo', location.href).href, params: { a: 1 }, needCommonParams: true },
        'app.joinCamp': { status: false },
        'app.safePadding': {},
        'app.toggleNavBar': { hide: true },
        'app.nickName': {},
        'app.openApp': { url: 'https://www.example.com' },
        'app.wxMiniApp': { userName: 'sample' },
        'app.send': { value: 'sample' },
        'device.setClipboardData': { content: 'Copied from a web page' },
        'app.gallery': { images: [new URL('/pictures/gallery.svg', location.href).href], index: 0 },
        'app.setSwipeDisabled': {},
        'app.setSwipeEnabled': {},
        'no.such.method': {},
      };
      for (const [method, parameters] of Object.entries(samples)) {
        const button = document.createElement('button');
        button.textContent = method;
        button.onclick = async () => {
          answer.textContent = method + ' …';
          answer.textContent = method + '\\n' + JSON.stringify(await call(method, parameters), null, 2);
        };
        calls.append(button);
      }`,
  },
};

/**
 * Picks the page by the second path segment and sends it as HTML. An unknown name ends in an
 * `HttpError`, which the caller has to turn into a response.
 */
export async function sendPage(request: IncomingMessage, response: ServerResponse, url: URL): Promise<void> {
  // Set before the branches, so that the echo reply gets the header as well as the pages.
  response.setHeader('Access-Control-Allow-Origin', '*');
  // A path starts with a slash, so index 0 is empty: `/m/user-protocol/` splits into `''`, `m`,
  // `user-protocol` and `''`. A trailing slash or further segments therefore make no difference,
  // and a path with no second segment gives an empty name.
  const name = url.pathname.split('/')[2] ?? '';
  // `echo` has no entry in `pages`, so it must be handled before the lookup, which would answer
  // 404. Returning the promise passes a failure while reading the body on to the caller.
  if (name === 'echo') return echo(request, response, url);
  // A plain lookup would also find what objects inherit: `pages['constructor']` is a function,
  // hence truthy, and would be laid out as a page. `Object.hasOwn` makes such names give false and
  // so end in the 404.
  const page = Object.hasOwn(pages, name) && pages[name];
  if (!page) throw new HttpError(404, `There is no sample page ${name}`);
  send(response, 'text/html; charset=utf-8', layOut(page));
}

/** Echoes the request back to the caller. */
async function echo(request: IncomingMessage, response: ServerResponse, url: URL): Promise<void> {
  // The bytes are decoded as UTF-8, and invalid sequences become replacement characters, so a
  // binary body does not come back exactly. An empty body gives an empty string.
  const body = new TextDecoder().decode(await readBody(request));
  const { method, headers } = request;
  // Of a repeated query parameter only the last value survives: `?a=1&a=2` is echoed as
  // `{"a":"2"}`. All values are strings.
  sendJson(response, { method, query: Object.fromEntries(url.searchParams), headers, body });
}

/** The page's half of the bridge: each call carries an id that its reply is matched by. */
const BRIDGE_SCRIPT = `
  const waiting = new Map();
  const listeners = new Map();
  function call(bridgeName, parameters = {}) {
    const __callback_id = String(waiting.size + 1);
    const __params = { ...parameters, bridgeName, currentURL: location.href };
    callMethodParams.postMessage(JSON.stringify({ __callback_id, __params }));
    return new Promise((resolve) => waiting.set(__callback_id, resolve));
  }
  function on(event, listener) { listeners.set(event, listener); }
  window.JSBridge = {
    _handleMessageFromApp({ __callback_id, __event_id, __params }) {
      const listener = __event_id ? listeners.get(__event_id) : waiting.get(__callback_id);
      if (!listener) return JSON.stringify({ __err_code: __event_id ? 'ev404' : 'cb404' });
      listener(__params);
      return JSON.stringify({ __err_code: 'cb200' });
    },
  };`;

/**
 * The order of the scripts matters. The bridge comes in the head, so `call` and `on` exist before
 * any button can be tapped or the page's script runs. The page's own script comes last in the
 * body, so the elements it refers to have already been parsed.
 */
function layOut({ title, body, script }: Page): string {
  // The doctype has to be the very first thing in the output, or browsers would fall back to
  // quirks mode.
  return `<!doctype html>
<html lang="zh-CN">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${title}</title>
<style>
  body { font: 16px/1.7 system-ui, sans-serif; color: #26304a; margin: 24px; overflow-wrap: anywhere; }
  h1 { font-size: 22px; }
  button { font: inherit; margin: 0 8px 8px 0; padding: 8px 18px; border: 0; border-radius: 20px; color: #fff; background: #3d7bf4; }
  pre { white-space: pre-wrap; font-size: 13px; background: #f2f4f8; padding: 12px; border-radius: 8px; }
</style>
<script>${WEB_VIEW_SCRIPT}${BRIDGE_SCRIPT}</script>
</head>
<body>
<h1>${title}</h1>
${body}
<script>${script ?? ''}</script>
</body>
</html>`;
}
