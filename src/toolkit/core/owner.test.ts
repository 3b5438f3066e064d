/*
 * Exercises `Owner` on its own, without a view. Fake timers let a 60-day wait pass at once and
 * make pending timers countable.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Owner } from './owner';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('releases everything once, newest first, even if a disposer throws', () => {
  const owner = new Owner();
  const log: unknown[] = [];
  owner.own({ dispose: () => log.push('oldest') });
  owner.own(() => {
    throw 'error';
  });
  owner.own({ cancel: () => log.push('newest') });
  for (let i = 0; i < 2; i++) owner.releaseAll((error) => log.push(error));
  expect(log).toEqual(['newest', 'error', 'oldest']);
});

test('immediately releases what is registered after disposal', () => {
  const owner = new Owner();
  owner.releaseAll(() => {});
  const dispose = vi.fn();
  owner.own(dispose);
  // The timer does start, but `own` runs its cancel function at once, so none stays pending.
  owner.after(10, () => {});
  expect(dispose).toHaveBeenCalledOnce();
  expect(vi.getTimerCount()).toBe(0);
});

test('a timer can wait longer than one timeout allows', () => {
  const [day, fired] = [24 * 60 * 60 * 1000, vi.fn()];
  // 60 days exceed the limit of one timeout, so `after` chains three: two of about 24.86 days and
  // a rest of about 10.29.
  new Owner().after(60 * day, fired);
  vi.advanceTimersByTime(60 * day - 1);
  expect(fired).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(fired).toHaveBeenCalledOnce();
});
