/*
 * Shows toasts through `ToastUtil` over a page that counts its taps, so each test can tell both
 * what is displayed and whether touches reach the page. Every test starts with a freshly mounted
 * `OKToast` and a count of zero. As the page itself has no text, the text of the whole view is
 * that of the current toast, and an empty string means that none is up.
 */
import { beforeEach, expect, it, onTestFinished } from 'vitest';
import { page } from 'vitest/browser';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { holdTime, type Shown, settle, show, tap } from '@/toolkit/testing';
import { OKToast } from './toast';
import { ToastUtil } from './toast_util';

holdTime();

let shown: Shown;
let taps: number;

beforeEach(async () => {
  taps = 0;
  shown = await show(
    <OKToast>
      <VTGestureDetector onTap={() => taps++} behavior="opaque" />
    </OKToast>,
  );
});

/**
 * The centre of the usual 375 by 812 viewport, where a centred toast lies over the page.
 */
const middle = { x: 187, y: 406 };
const text = () => shown.element.textContent;
/**
 * Reads the computed value, which also shows the steps in the middle of a fade.
 */
const opacity = () => Number(getComputedStyle(shown.element.querySelector('[style*="opacity"]')!).opacity);

it('fades in, lets touches through, fades out and unmounts', async () => {
  const start = Date.now();
  ToastUtil.showShortToast('saved');
  await settle();
  const opacities: number[] = [];
  while (text() === 'saved') {
    opacities.push(opacity());
    // Taps once, at full opacity. The count becomes 1 only if the touch passes through the toast,
    // and that stops further taps.
    if (opacity() === 1 && taps === 0) await tap(middle);
    await settle(1);
  }
  expect(Date.now() - start).toBeGreaterThan(1450);
  expect([opacities[0], Math.max(...opacities), taps]).toEqual([0, 1, 1]);
  // The fade-out starts at 1500 - 250 = 1250 ms, so the last sample before removal must be well
  // into it.
  expect(opacities.at(-1)).toBeLessThan(0.5);
});

it('shows one toast at a time; a message replaces the loading toast', async () => {
  ToastUtil.showShortToast('one');
  ToastUtil.showLoadingToast('loading');
  await settle();
  expect(text()).toBe('loading');
  await tap(middle);
  // The corner lies outside the visible box, so this shows that the loading toast blocks the whole
  // page.
  await tap({ x: 5, y: 5 });
  expect(taps).toBe(0);
  ToastUtil.showLongToast('two');
  await settle();
  expect(text()).toBe('two');
  await tap(middle);
  expect(taps).toBe(1);
  // The message has already replaced the loading toast, so this must leave "two" alone.
  ToastUtil.dismissLoadingToast();
  await settle();
  expect(text()).toBe('two');
});

it('duringLoading blocks the page until the task settles, even if it rejects', async () => {
  let fail!: (error: Error) => void;
  // `duringLoading` calls the task before it first waits, so `fail` is set by the time this
  // returns.
  const work = ToastUtil.duringLoading(() => new Promise((_, reject) => (fail = reject)), 'wait');
  await settle();
  await tap(middle);
  expect([text(), taps]).toEqual(['wait', 0]);
  fail(new Error('offline'));
  await expect(work).rejects.toThrow('offline');
  await settle();
  await tap(middle);
  expect([text(), taps]).toEqual(['', 1]);
});

it("duringLoading doesn't dismiss the loading toast of a later task", async () => {
  let end!: () => void;
  const work = ToastUtil.duringLoading(() => new Promise<void>((resolve) => (end = resolve)), 'first');
  ToastUtil.showLoadingToast('second');
  // Ending the first task dismisses only its own toast, which the second one has already replaced.
  end();
  await work;
  await settle();
  expect(text()).toBe('second');
  ToastUtil.dismissLoadingToast();
  await settle();
  expect(text()).toBe('');
});

it('shows the longest message whole on a 320-pixel screen', async () => {
  await page.viewport(320, 568);
  // Registered before the checks so that the usual size comes back even if one fails.
  onTestFinished(() => page.viewport(375, 812));
  ToastUtil.showShortToast('为保证帐号安全，手机验证码登录后才能换绑手机号，请退出后使用手机号登录');
  await settle();
  const { scrollHeight, clientHeight } = shown.element.querySelector('.tk-text')!;
  // Text cut off by the line limit would make the content taller than its box.
  expect(scrollHeight).toBeLessThanOrEqual(clientHeight);
});
