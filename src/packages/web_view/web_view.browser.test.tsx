/*
 * Mounts the web view against a fake host and checks both directions of its channel. One test
 * compares the calls that two rebuilds send with the exact list expected. The other plays the
 * host: it calls the mounted view, then unmounts it and checks that the same channel no longer
 * answers.
 */
import { expect, test, vi } from 'vitest';
import { MissingHandlerError } from '@/platform';
import { fakeHost } from '@/platform/testing';
import { settle, show } from '@/toolkit/testing';
import { WebView, type WebViewProps } from './web_view';

/**
 * Ends in the view's id. The fake host gives this view id 1, the same number that `disposeView`
 * receives in the second test.
 */
const CHANNEL = 'plugins.vantoria.io/webview_1';
const channel = (name: string) => ({ name, onMessageReceived: vi.fn() });

test('a rebuild sends only what changed, and removes channels before it adds any', async () => {
  const nothing = () => null;
  const host = fakeHost({
    [CHANNEL]: { updateSettings: nothing, addJavascriptChannels: nothing, removeJavascriptChannels: nothing },
  });
  const page = (bounce: string, name: string, more?: Partial<WebViewProps>) => (
    <WebView
      initialUrl="https://a.test"
      userAgent="agent"
      customerSettingParams={{ userAgent: 'agent', bounce_disable: bounce }}
      javascriptChannels={[channel(name)]}
      {...more}
    />
  );
  const shown = await show(page('0', 'a'));
  // Only gesture navigation differs here, and the next rebuild drops it again; neither change
  // shows up as a call below. Channel 'a' is a new object in this render, but channels are
  // compared by name, so it isn't sent again.
  await shown.show(page('0', 'a', { gestureNavigationEnabled: true }));
  await shown.show(page('1', 'b'));
  expect(host.calls.filter((call) => call.channel === CHANNEL).map(({ method, args }) => [method, args])).toEqual([
    ['updateSettings', { bounce_disable: '1' }],
    ['removeJavascriptChannels', ['a']],
    ['addJavascriptChannels', ['b']],
  ]);
});

test("answers the host's calls until it is unmounted", async () => {
  const host = fakeHost();
  const known = channel('known');
  const onWebViewCreated = vi.fn();
  const shown = await show(<WebView initialUrl="" javascriptChannels={[known]} onWebViewCreated={onWebViewCreated} />);
  const tell = (method: string, args: object) => host.invoke(CHANNEL, method, args);
  // No channel has this name, so the message is dropped, yet the host still gets true as its
  // answer.
  expect(await tell('javascriptChannelMessage', { channel: 'other', message: 'a' })).toBe(true);
  await tell('javascriptChannelMessage', { channel: 'known', message: 'b' });
  expect(known.onMessageReceived.mock.calls).toEqual([['b']]);
  expect(await tell('navigationRequest', { url: 'https://b.test', isForMainFrame: true })).toBe(true);
  await expect(tell('onPageFinished', { url: 1 })).rejects.toThrow();
  await expect(tell('other', {})).rejects.toBeInstanceOf(MissingHandlerError);
  // `javascriptMode` was left out and so is disabled; the controller rejects before it asks the
  // host.
  await expect(onWebViewCreated.mock.calls[0]![0].evaluateJavascript('1')).rejects.toThrow('JavaScript mode must be');

  await shown.show(null);
  await settle();
  expect(host.argsOf('platform', 'disposeView')).toEqual([1]);
  await expect(tell('onPageFinished', { url: '' })).rejects.toBeInstanceOf(MissingHandlerError);
});
