/*
 * Runs `waitingTap` inside a mounted app and checks which calls it drops, what happens to errors
 * and when the progress sign is visible. The tests wrap work that stays pending through `heldTap`,
 * let time pass with `wait`, then read the sign from the DOM. `app` is shared and replaced before
 * each test; routes are pushed on its navigator because a tap is busy per page on top, not per
 * app.
 */
import { beforeEach, expect, it, onTestFinished } from 'vitest';
import { showInApp } from '@/infra/testing_app';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { PlatformError } from '@/platform';
import { DialogRoute, PageRouteBuilder, Text } from '@/toolkit';
import { holdTime, settle, wait } from '@/toolkit/testing';
import { waitingTap } from './waiting_tap';

holdTime();

let app: Awaited<ReturnType<typeof showInApp>>;
const isSignShown = () => app.element.querySelector('[role=progressbar]') !== null;

/** A handler whose calls run until `end` or `fail` is called, or the test ends. */
function heldTap() {
  // Holds one entry per call whose work really started, in order. A dropped call adds nothing, so
  // names and length show what got through.
  const calls: { name: string; end(): void; fail(error: Error): void }[] = [];
  // Ends leftover work so that its toast is released with the test. Resolving a promise that has
  // already settled does nothing, so calls that were ended or failed earlier can stay in the list.
  onTestFinished(() => {
    for (const call of calls) call.end();
  });
  const tap = waitingTap(
    (name: string) =>
      new Promise<string>((resolve, reject) => calls.push({ name, end: () => resolve(name), fail: reject })),
  );
  return { tap, calls };
}

beforeEach(async () => {
  app = await showInApp(<Text>page</Text>);
});

it('drops further calls until the work has ended, and shows after half a second that it runs', async () => {
  const { tap, calls } = heldTap();
  const first = tap('first');
  expect(await tap('second')).toBeUndefined();
  // 400 ms is still under the half second of patience; the next 150 ms make 550 and pass it.
  await wait(400);
  expect(isSignShown()).toBe(false);
  await wait(150);
  expect(isSignShown()).toBe(true);
  calls[0]!.end();
  expect(await first).toBe('first');
  await settle();
  expect(isSignShown()).toBe(false);
  void tap('third');
  expect(calls.map(({ name }) => name)).toEqual(['first', 'third']);
});

it('accepts calls again after a failure; only a host failure is swallowed', async () => {
  const { tap, calls } = heldTap();
  const refused = tap('refused');
  // `logHostFailure` turns this error into `undefined`, while the `TypeError` below reaches the
  // caller. Both paths go through `finally`, which frees the page for the next call.
  calls[0]!.fail(new PlatformError('refused'));
  expect(await refused).toBeUndefined();
  const broken = tap('broken');
  calls[1]!.fail(new TypeError('a bug'));
  await expect(broken).rejects.toThrow('a bug');
  void tap('next');
  expect(calls.length).toBe(3);
});

it('hides the sign while the page is covered, and for good once it has closed', async () => {
  const { tap, calls } = heldTap();
  const page = new PageRouteBuilder(() => <Text>above</Text>);
  void app.navigator.push(page);
  // The pushed page is on top now, so it is the one marked as busy.
  void tap('above');
  await wait(600);
  expect(isSignShown()).toBe(true);
  const dialog = new DialogRoute(() => <Text>sure?</Text>);
  void app.navigator.push(dialog);
  await wait(600);
  expect(isSignShown()).toBe(false);
  dialog.close();
  await wait(600);
  expect(isSignShown()).toBe(true);
  page.close();
  await settle();
  expect(isSignShown()).toBe(false);
  await wait(600);
  expect(isSignShown()).toBe(false);
  // The work of 'above' is still pending, yet this call runs, because the page on top is a
  // different one.
  void tap('below');
  expect(calls.map(({ name }) => name)).toEqual(['above', 'below']);
});

it('returns after a message has replaced it, and leaves the loading toast of an inner task alone', async () => {
  const { tap, calls } = heldTap();
  void tap('slow');
  await wait(600);
  ToastUtil.showShortToast('saved');
  await wait(1000);
  expect([app.text(), isSignShown()]).toEqual(['pagesaved', false]);
  await wait(1100);
  expect([app.text(), isSignShown()]).toEqual(['page', true]);
  const inner = heldTap();
  // Each `waitingTap` has its own set of busy pages, so these two run although 'slow' is still
  // busy on the same page.
  void waitingTap(() => ToastUtil.duringLoading(() => inner.tap('inner').then(() => {}), '正在登出'))();
  await wait(600);
  expect(app.text()).toBe('page正在登出');
  inner.calls[0]!.end();
  await wait(600);
  // Ending the inner task removes only its own toast; the sign of 'slow' comes back until that
  // ends too.
  expect([app.text(), isSignShown()]).toEqual(['page', true]);
  calls[0]!.end();
  await settle();
  expect(isSignShown()).toBe(false);
});

it('replaces a message that was up before the tap', async () => {
  ToastUtil.showLongToast('saved');
  void heldTap().tap('slow');
  await wait(600);
  expect([app.text(), isSignShown()]).toEqual(['page', true]);
});

it('a blocking loading toast leaves the screen with its page', async () => {
  const page = new PageRouteBuilder(() => <Text>above</Text>);
  void app.navigator.push(page);
  void ToastUtil.duringLoading(() => heldTap().tap('slow'), '正在提交');
  await settle();
  expect(app.text()).toContain('正在提交');
  page.close();
  await wait(600);
  expect(app.text()).toBe('page');
});
