import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { ReadingTime } from './reading_time';

beforeEach(() => void vi.useFakeTimers({ now: 0 }));
afterEach(() => void vi.useRealTimers());

type Step = number | 'start' | 'record' | 'stop';

it.each<[string, number, Step[], number[][], number]>([
  ['credits quiet reading', 60, [10], [[0, 10]], 10],
  ['credits nothing before the limit is known', 0, [10, 'record', 10], [], 0],
  [
    'splits at a long gap',
    60,
    [5, 'record', 100, 'record', 20],
    [
      [0, 65],
      [105, 125],
    ],
    85,
  ],
  ['keeps the open span when resumed without a pause', 60, [10, 'start', 10], [[0, 20]], 20],
  ['measures nothing while paused, and reports nothing twice', 60, [10, 'stop', 30, 'record', 5], [], 0],
  ['starts afresh after a pause', 60, [10, 'stop', 30, 'start', 5], [[40, 45]], 5],
])('%s', (_name, maxGapSec, steps, spans, seconds) => {
  const time = new ReadingTime();
  time.maxGapMs = maxGapSec * 1000;
  time.start();
  for (const step of steps) {
    if (typeof step === 'number') vi.advanceTimersByTime(step * 1000);
    else time[step]();
  }
  expect(time.stop()).toEqual({ spans: spans.map(([start, end]) => ({ start, end })), seconds });
});
