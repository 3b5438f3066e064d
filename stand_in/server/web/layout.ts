/** What all sample pages share: the document, the app's look, and the page's half of the JS bridge. */
import { Palette } from '@/constants/palette';
import { WEB_VIEW_SCRIPT } from '../../contract';
import type { User } from '../world';
import { Html, html } from './html';

/**
 * What a page function returns and layOut turns into a document. The title is used twice: as the
 * document's title, and from there as the one sent to the app with view.setTitle.
 */
export interface Page {
  title: string;
  body: Html;
  /** Runs once the app has shown the page. Can use `call(method, params)`, `on(event, listener)` and `post(query)`. */
  script?: string;
  /** The page is opened with `IMMERSIVE`, and fades the app's title bar in when it is scrolled. */
  immersive?: boolean;
}

/**
 * Pages by the last segment of their path. A function runs anew for each request, so it shows the
 * user's state at that moment; it receives the query of the page's address.
 */
export type Pages = Record<string, (user: User, query: URLSearchParams) => Page>;

/**
 * Keeps the low 24 bits, so any alpha bits above them are dropped: 0xff00a56a gives #00a56a. The
 * padding restores leading zeros, which toString leaves out. The result must have exactly six
 * digits, because the footer's style appends 00 to it to get a transparent shade of the same
 * colour.
 */
const css = (color: number) => `#${(color & 0xffffff).toString(16).padStart(6, '0')}`;
/**
 * Shared by the header, the meter's bar and the main button of the footer, so a change here shows
 * in all three.
 */
const GRADIENT = `linear-gradient(120deg, ${css(Palette.greenStart)}, ${css(Palette.greenEnd)})`;

/**
 * The variables --top and --bottom are set only by IMMERSIVE_SCRIPT; other pages fall back to 0px.
 * The header's negative margin pulls the first card up over its lower edge, and its deep bottom
 * padding keeps the text clear of that card. The body is a column at least as high as the window,
 * so the footer's automatic margin pushes it to the bottom of a short page, while sticky holds it
 * there on a long one. A second button in the footer is drawn plain, which makes the first the
 * main one.
 */
const STYLE = `
  @font-face { font-family: Latin; font-weight: 200 1000; font-display: swap; src: url(/assets/fonts/nunito-sans-latin.woff2); }
  * { box-sizing: border-box; margin: 0; -webkit-tap-highlight-color: transparent; }
  html { scrollbar-width: none; }
  body { font: 15px/1.6 Latin, 'PingFang SC', -apple-system, system-ui, sans-serif; overflow-wrap: anywhere; min-height: 100vh;
    color: ${css(Palette.text)}; background: ${css(Palette.background)}; display: flex; flex-direction: column; }
  a { color: ${css(Palette.green)}; }
  small { font-size: 12px; color: ${css(Palette.textHint)}; }
  header { padding: calc(28px + var(--top, 0px)) 24px 64px; margin-bottom: -40px; color: #fff; background: ${GRADIENT}; }
  header h1 { font-size: 26px; line-height: 1.3; margin: 4px 0; }
  article { flex: 1; padding: 24px 20px 40px; background: #fff; color: ${css(Palette.textSecondary)}; }
  article h1, article h2 { color: ${css(Palette.text)}; font-size: 16px; margin: 24px 0 8px; }
  article h1 { font-size: 22px; margin: 0; }
  section { margin: 0 16px 12px; padding: 18px 20px; border-radius: 16px; background: #fff; }
  section:first-child { margin-top: 16px; }
  section h2 { font-size: 16px; margin-bottom: 4px; }
  section p:not([class]) { color: ${css(Palette.textSecondary)}; }
  .figures { display: flex; text-align: center; padding: 18px 8px; }
  .figures div { flex: auto; white-space: nowrap; }
  .figures b { display: block; font-size: min(24px, 6.4vw); line-height: 1.3; }
  .row { display: flex; align-items: center; gap: 12px; margin-top: 12px; }
  .row:first-child { margin-top: 0; }
  .row > div { flex: 1; }
  .row img { width: 48px; height: 48px; border-radius: 50%; object-fit: cover; }
  .row .icon { flex: none; width: 40px; height: 40px; padding: 8px; border-radius: 12px; background: #e6faf3; }
  .seat { width: 48px; height: 48px; border: 1px dashed; border-radius: 50%; font-size: 24px; line-height: 46px;
    text-align: center; color: ${css(Palette.textHint)}; }
  section ol { padding-left: 20px; color: ${css(Palette.textSecondary)}; }
  section li { margin-top: 6px; }
  .good { color: ${css(Palette.green)}; }
  .bad { color: ${css(Palette.red)}; }
  .meter { height: 6px; margin-top: 6px; border-radius: 3px; background: ${css(Palette.background)}; }
  .meter i { display: block; height: 100%; border-radius: 3px; background: ${GRADIENT}; }
  .empty { padding: 64px 20px; text-align: center; color: ${css(Palette.textHint)}; }
  footer { position: sticky; bottom: 0; margin-top: auto; padding: 16px 24px calc(16px + var(--bottom, 0px));
    background: linear-gradient(${css(Palette.background)}00, ${css(Palette.background)} 16px); }
  button { font: inherit; border: 0; cursor: pointer; }
  button:active { opacity: 0.7; }
  footer button { width: 100%; height: 48px; border-radius: 24px; font-size: 16px; font-weight: 500; color: #fff;
    background: ${GRADIENT}; }
  footer button + button { height: 36px; margin-top: 4px; font-size: 14px; font-weight: 400; background: none;
    color: ${css(Palette.textSecondary)}; }
  section button { margin: 8px 6px 0 0; padding: 5px 12px; border-radius: 16px; font-size: 13px; color: #00a56a;
    background: #e6faf3; }
  pre { max-height: 160px; overflow: auto; padding: 12px; border-radius: 12px; font-size: 12px; white-space: pre-wrap;
    color: #fff; background: ${css(Palette.text)}; }
  iframe { width: 100%; height: 56px; border: 0; }`;

/** Each call carries an id that its reply is matched by. */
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
  };
  // Posts to the page's own address as the app's user, and resolves with whether the server accepted it.
  async function post(params) {
    const { data } = await call('app.fetch', { method: 'POST', url: location.origin + location.pathname, params });
    if (data?.status !== 200) call('app.toast', { text: '网络不好，请稍后再试' });
    return data?.status === 200;
  }`;

/** A page that is refused the bridge assumes a notch, or the back arrow would cover its first line. */
const IMMERSIVE_SCRIPT = `
  const { data: padding = { top: 44, bottom: 34 } } = await call('app.safePadding');
  document.body.style.cssText = '--top:' + (padding.top + 24) + 'px;--bottom:' + padding.bottom + 'px';
  let isBarShown = false;
  addEventListener('scroll', () => {
    if (isBarShown === scrollY > 16) return;
    isBarShown = !isBarShown;
    call('app.showAppBar', { show: Number(isBarShown) });
  });`;

/** The script doesn't wait for the reply to "app.domReady": if that were lost, the page's buttons would stay dead. */
export function layOut({ title, body, script = '', immersive }: Page): string {
  // The async function lets a page's script use await and keeps its constants apart from those of
  // the bridge. The immersive part comes first, so the padding is in place before the app hears
  // app.domReady. It is also the only part waited for: on an immersive page the title and the
  // page's own script follow once app.safePadding is answered. The page's script comes last, when
  // the ready call has already been posted.
  const start = `(async () => {
    ${immersive ? IMMERSIVE_SCRIPT : ''}
    call('app.domReady');
    call('view.setTitle', { title: document.title });
    ${script}
  })();`;
  // Style and scripts are wrapped in Html because browsers don't decode entities inside these
  // elements, so escaped quotes would break them. For the same reason a page's script must not
  // contain a closing script tag. The bridge sits in the head, so call, on and post exist before
  // the last script runs. That one follows the body, so the elements it reaches by id are there.
  // Call ids come from the size of the waiting map, which keeps answered entries; deleting them
  // would let an id be given out twice.
  return html`<!doctype html>
<html lang="zh-CN">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${title}</title>
<style>${new Html(STYLE)}</style>
<script>${new Html(WEB_VIEW_SCRIPT + BRIDGE_SCRIPT)}</script>
</head>
<body>
${body}
<script>${new Html(start)}</script>
</body>
</html>`.text;
}
