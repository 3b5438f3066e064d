/*
 * Tests the device features through a host in the same page. The first two tests run the real
 * `connectTo` and look at what it leaves in the shared `device`, `lifecycle` and `insets` objects.
 * The others use the fake host to check how listeners are notified and which URLs may leave the
 * app.
 */
import { expect, test, vi } from 'vitest';
import { connectTo } from '../connect';
import { PageHost } from '../link/page_host';
import { fakeHost } from '../testing';
import { device } from './device';
import { launcher } from './launcher';
import { lifecycle } from './lifecycle';
import { insets } from './screen';

test('connecting initializes the device, and values are updated before listeners are notified', async () => {
  const notch = { top: 44, bottom: 34, left: 0, right: 0 };
  const host = new PageHost(() => ({ platform: 'ios', processId: 7, lifecycle: 'inactive', insets: notch }));
  await connectTo(host.port);
  expect([device.isIOS, device.isAndroid, device.processId]).toEqual([true, false, 7]);
  expect([lifecycle.state, insets.current]).toEqual(['inactive', notch]);
  // Records both the value passed in and the state read inside the listener; if listeners ran
  // before the update, the second would still be 'inactive'.
  const heard = new Promise((resolve) => lifecycle.listen((state) => resolve([state, lifecycle.state])));
  await Promise.resolve();
  host.emit('platform/lifecycle', 'paused');
  expect(await heard).toEqual(['paused', 'paused']);
});

test('an app that becomes active while it connects does not stay inactive', async () => {
  const host = new PageHost(() => {
    // The event is queued while the reply still says 'inactive'. `connectTo` notices that a change
    // was heard and ignores the older state in the reply.
    queueMicrotask(() => host.emit('platform/lifecycle', 'resumed'));
    return { platform: 'ios', processId: 7, lifecycle: 'inactive' };
  });
  await connectTo(host.port);
  expect(lifecycle.state).toBe('resumed');
});

test('does not notify a listener that was removed during dispatch', async () => {
  const host = fakeHost();
  const heard: string[] = [];
  const first = lifecycle.listen(() => {
    heard.push('first');
    second.cancel();
  });
  // The first listener can name `second` before this line because it runs only on dispatch.
  const second = lifecycle.listen(() => heard.push('second'));
  const last = lifecycle.listen(() => heard.push('last'));
  // Following an event channel reaches the host asynchronously, so the event must wait until the
  // host knows of it.
  await vi.waitFor(() => expect(host.isFollowed('platform/lifecycle')).toBe(true));
  host.emit('platform/lifecycle', 'paused');
  await vi.waitFor(() => expect(heard).toEqual(['first', 'last']));
  first.cancel();
  last.cancel();
});

// The URL parser drops leading spaces and line breaks and lowercases the scheme, so '
// JavaScript:alert(1)' is still seen as 'javascript'. '//lesson_detail' has no scheme and can't be
// parsed without a base, which also counts as a refusal.
test.each([
  ['https://www.quorvel.example/m/add-group', true],
  ['tel:10086', true],
  ['weixin://dl/scan', true],
  ['javascript:alert(1)', false],
  [' JavaScript:alert(1)', false],
  ['java\nscript:alert(1)', false],
  ['data:text/html,<script>alert(1)</script>', false],
  ['file:///etc/passwd', false],
  ['//lesson_detail', false],
])('opens outside the app: %j %s', async (url, opens) => {
  const host = fakeHost();
  expect([await launcher.canLaunch(url), await launcher.launch(url)]).toEqual([opens, opens]);
  expect(host.argsOf('platform', 'launch')).toHaveLength(opens ? 1 : 0);
});
