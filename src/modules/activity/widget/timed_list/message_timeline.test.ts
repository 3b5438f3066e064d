import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { MessageItem } from '../message/message_model';
import { MessageTimeline } from './message_timeline';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);
const item = (showTimeMs = 1000, hasIntro = false) => new MessageItem([], showTimeMs, hasIntro);

async function play(items: MessageItem[]) {
  const listener = { onChange() {}, onAppear() {}, onFollow: vi.fn(), showIntro: vi.fn(async () => {}) };
  const timeline = new MessageTimeline(listener);
  timeline.start(items);
  await pass(0);
  const state = () => `${timeline.shownItems.length}${timeline.hasNextCell ? ' next' : ''} ${timeline.bar}`;
  return { timeline, state, ...listener };
}

it('appends items by their show times, with the next cell between them and none after the last', async () => {
  const { state, onFollow } = await play([item(), item(-1), item(), item()]);
  const seen = [];
  for (const ms of [499, 1, 499, 2, 1000, 5000]) {
    await pass(ms);
    seen.push(state());
  }
  expect(seen).toEqual([
    '1 controls',
    '1 next controls',
    '1 next controls',
    '3 controls',
    '4 completed',
    '4 completed',
  ]);
  expect(onFollow).toHaveBeenCalledTimes(3);
});

it('starts over only for another non-empty array', async () => {
  const items = [item(), item()];
  const { timeline, state } = await play(items);
  await pass(1000);
  expect([timeline.start(items), timeline.start([]), state()]).toEqual([false, false, '2 completed']);
  timeline.start([...items]);
  await pass(0);
  expect(state()).toBe('1 controls');
});

it('drops the rest of the show time on pause, but still obeys the next cell', async () => {
  const { timeline, state } = await play([item(), item(), item(), item()]);
  await pass(600);
  timeline.togglePlaying();
  await pass(5000);
  expect(state()).toBe('1 controls');
  timeline.skipAhead();
  await pass(5000);
  expect(state()).toBe('2 controls');
  timeline.togglePlaying();
  expect(state()).toBe('3 controls');
});

it('appends nothing while the page is covered, and one item when it returns', async () => {
  const { timeline, state } = await play([item(), item(), item()]);
  timeline.onPagePause();
  await pass(5000);
  expect(state()).toBe('1 next controls');
  timeline.onPageResume();
  expect(state()).toBe('2 controls');
});

it('shows the intro only once its page is uncovered', async () => {
  const { timeline, showIntro } = await play([item(1000, true), item()]);
  timeline.onPagePause();
  await pass(5000);
  expect(showIntro).not.toHaveBeenCalled();
  timeline.onPageResume();
  expect(showIntro).toHaveBeenCalledOnce();
});

it('starts with the first item once its page is uncovered', async () => {
  const timeline = new MessageTimeline({ onChange() {}, onAppear() {}, onFollow() {}, showIntro: async () => {} });
  timeline.onPagePause();
  timeline.start([item(), item()]);
  await pass(5000);
  expect(timeline.shownItems).toHaveLength(0);
  timeline.onPageResume();
  expect(timeline.shownItems).toHaveLength(1);
});

it('hides the bar after show-all until the end is reached', async () => {
  const { timeline, state } = await play([item(), item(), item()]);
  timeline.onScrolledToEnd();
  expect(state()).toBe('1 controls');
  timeline.showAll();
  await pass(5000);
  expect(state()).toBe('3 hidden');
  timeline.onScrolledToEnd();
  expect(state()).toBe('3 completed');
});

it.each([
  ['a dialog that pauses the page', true],
  ['no dialog', false],
])('appends exactly one item after an intro with %s, and asks for it once', async (_, isShown) => {
  const { timeline, state, showIntro } = await play([item(1000, true), item(1000, true), item(), item()]);
  showIntro.mockImplementation(async () => {
    if (!isShown) return;
    timeline.onPagePause();
    setTimeout(() => timeline.onPageResume());
  });
  await pass(1001);
  expect(state()).toBe('2 controls');
  await pass(1000);
  expect([state(), showIntro.mock.calls.length]).toEqual(['3 controls', 1]);
});

it('leaves no timer behind', async () => {
  (await play([item(), item()])).timeline.dispose();
  expect(vi.getTimerCount()).toBe(0);
});
