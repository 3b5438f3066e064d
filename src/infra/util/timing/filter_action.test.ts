/*
 * Drives the filter with a set clock to see which actions run, then checks that a failed one
 * leaves no mark.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { FilterAction } from './filter_action';

afterEach(() => void vi.useRealTimers());

test('drops actions within the threshold of the last one that ran', () => {
  vi.useFakeTimers({ now: 1e12 });
  const filter = new FilterAction();
  const times: number[] = [];
  // In the end the device's clock is set back.
  for (const time of [0, 1000, 2000, 3000, 4000, -60_000]) {
    vi.setSystemTime(1e12 + time);
    filter.action({ action: () => times.push(time) });
  }
  // The action at 2000 runs although one was dropped at 1000, so time counts from the last action
  // that ran.
  expect(times).toEqual([0, 2000, 4000, -60_000]);
});

test("doesn't count an action that throws", () => {
  const filter = new FilterAction();
  const fail = () => {
    throw new Error('no');
  };
  expect(() => filter.action({ action: fail })).toThrow('no');
  const action = vi.fn();
  filter.action({ action });
  expect(action).toHaveBeenCalled();
});
