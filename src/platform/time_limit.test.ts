/*
 * Runs `withTimeLimit` on fake timers, with a fake host sending the lifecycle events that stop and
 * restart its count.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { fakeHost } from './testing';
import { TimeLimitError, withTimeLimit } from './time_limit';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('passes on a result or an error, and leaves no timer', async () => {
  // Starts the lifecycle as resumed; in any other state no timer is set.
  fakeHost();
  expect(await withTimeLimit(Promise.resolve(1), 1000)).toBe(1);
  await expect(withTimeLimit(Promise.reject(new Error('no')), 1000)).rejects.toThrow('no');
  expect(vi.getTimerCount()).toBe(0);
});

// The two spells of 900 ms add up to 1800 but neither reaches 1000 unbroken; 200 more make the
// second 1100.
test('waits while the user is away, and counts anew when they return', async () => {
  const host = fakeHost();
  const failed = vi.fn();
  withTimeLimit(new Promise(() => {}), 1000).catch(failed);
  await vi.advanceTimersByTimeAsync(900);
  host.emit('platform/lifecycle', 'inactive');
  await vi.advanceTimersByTimeAsync(600_000);
  host.emit('platform/lifecycle', 'resumed');
  await vi.advanceTimersByTimeAsync(900);
  expect(failed).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(200);
  expect(failed).toHaveBeenCalledWith(expect.any(TimeLimitError));
});
