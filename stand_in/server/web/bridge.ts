/** Pages for trying the JS bridge by hand. */
import { IMMERSIVE, pageRoute, pageUrl, UNTRUSTED_BRIDGE_URL } from '../addresses';
import { card } from './blocks';
import { html } from './html';
import type { Pages } from './layout';

/**
 * Sent unchanged by two of the sharing samples and with a platform added by app.share. Its address
 * is also the base from which the gallery sample builds the absolute address of its picture, so it
 * has to be absolute itself.
 */
const link = { title: 'Shared page', desc: 'Description', url: pageUrl('bridge') };

/** Parameters by button label; a label begins with the method's name. */
const samples: Record<string, Record<string, object>> = {
  Pages: {
    'view.open': { url: pageRoute('own-back') },
    'view.open (immersive)': { url: pageRoute('bridge?immersive=1', IMMERSIVE) },
    'view.open (route)': { url: '//lesson_detail' },
    'view.close': {},
    'view.setupBackPress': {},
    'app.setSwipeDisabled': {},
    'app.setSwipeEnabled': {},
    'app.domReady': {},
    'app.joinCamp': { status: false },
  },
  'Title bar': {
    'view.setTitle': { title: 'New title' },
    'view.setBackButtonStyle': { color: 'white' },
    'view.setBackButtonStyle (black)': { color: 'black' },
    'view.setStatusBarStyle': { color: 'white' },
    'view.changeNavBarByScroll': { height: 40 },
    'app.showAppBar': { show: 1 },
    'app.toggleNavBar': { hide: true },
    'app.toggleNavBar (show)': { hide: false },
    'app.safePadding': {},
  },
  'Dialogs and sharing': {
    'app.alert': { title: 'Title', message: 'Message', cancel_text: 'No', confirm_text: 'Yes' },
    'app.toast': { text: 'Hello' },
    'app.gallery': { images: [new URL('/pictures/cafe_Mia_Tom.svg', link.url).href] },
    'app.setShareInfo': link,
    'app.showSharePanel': link,
    'app.share': { ...link, platform: 'weixin' },
  },
  'Account and device': {
    'app.login': {},
    'app.checkLoginStatus': {},
    'app.nickName': {},
    'app.fetch': { method: 'GET', url: pageUrl('echo'), params: { a: 1 }, needCommonParams: true },
    'app.sendLogV3': { event: 'sample_event', params: { from: 'bridge' } },
    'app.update': {},
    'app.openApp': { url: 'weixin://' },
    'app.wxMiniApp': { userName: 'sample' },
    'app.send': { value: 'sample' },
    'device.setClipboardData': { content: 'Copied from a web page' },
    'no.such.method': {},
  },
};

/** Posts a call to every window above it, as a hostile advertisement might. */
const INNER_FRAME = `<button>Call app.toast from a frame</button><script>
  document.querySelector('button').onclick = () => {
    const message = JSON.stringify({ __params: { bridgeName: 'app.toast', text: 'From a frame' } });
    for (let above = parent; ; above = above.parent) {
      above.postMessage({ webView: 'message', channel: 'callMethodParams', message }, '*');
      if (above === top) break;
    }
  };
</script>`;

/**
 * The parameters travel in the attribute as JSON. html turns each quote into &#34;, which keeps
 * the attribute whole, and the browser turns it back before the page's script reads and parses it.
 * The label stays the button's text, since the script takes the method's name from there.
 */
const sampleButton = ([label, params]: [string, object]) =>
  html`<button data-params="${JSON.stringify(params)}">${label}</button>`;

/**
 * The keys are the names under which the pages are requested. The two pages work together: the
 * first sample on "bridge" opens "own-back", which asks for the back press, hears of it through
 * view.onClickBackEvent, and closes itself only if the alert answers with code 1.
 */
export const bridgePages: Pages = {
  // The script calls what stands before the first space of a label, so "view.open (immersive)" and
  // "view.open" reach the same method with different parameters. Only buttons with data-params are
  // wired up; the one in the frame belongs to another document and has its own handler. The
  // frame's markup is passed as a string, so it is escaped into srcdoc and decoded there by the
  // browser. The parameter immersive counts by its presence, whatever its value.
  bridge: (_, query) => ({
    title: 'JS bridge',
    immersive: query.has('immersive'),
    body: html`<header><h1>JS bridge</h1><p>Tap a method to call it.</p></header>
      ${Object.entries(samples).map(([group, calls]) => card(group, Object.entries(calls).map(sampleButton)))}
      ${card(
        'These get nothing',
        html`<a href="${UNTRUSTED_BRIDGE_URL}">This page on another host</a>
          <iframe sandbox="allow-scripts" srcdoc="${INNER_FRAME}"></iframe>`,
      )}
      <footer><pre id="answer">Replies and events show here.</pre></footer>`,
    script: `
      const show = (name, value) => { answer.textContent = name + ' ' + JSON.stringify(value); };
      for (const button of document.querySelectorAll('[data-params]')) {
        const [method] = button.textContent.split(' ');
        button.onclick = async () => show(method, await call(method, JSON.parse(button.dataset.params)));
      }
      for (const event of ['view.onClickBackEvent', 'view.onPageVisible', 'app.onShareFinish']) {
        on(event, (params) => show(event, params));
      }`,
  }),

  'own-back': () => ({
    title: '返回由网页处理',
    body: card('试试返回键', html`<p>按返回键时，先由网页询问是否离开。</p>`),
    script: `
      call('view.setupBackPress');
      on('view.onClickBackEvent', async () => {
        const { data } = await call('app.alert', { title: '离开这页？', cancel_text: '留下', confirm_text: '离开' });
        if (data.code === 1) call('view.close');
      });`,
  }),
};
