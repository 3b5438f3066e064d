/*
 * Drives `DefaultContinuousStrategy` with a fake clock to check its count per message and its
 * reset after a quiet period.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { DefaultContinuousStrategy } from './continuous_error_checker';

let rule: DefaultContinuousStrategy;
beforeEach(() => {
  // Must precede the constructor, which reads the current time.
  vi.useFakeTimers();
  rule = new DefaultContinuousStrategy();
});
afterEach(() => vi.useRealTimers());

const report = (text: string, after = 0) => {
  vi.setSystemTime(Date.now() + after);
  return rule.isContinuous(new Error(text));
};

it('triggers on the fifth error with the same message, then resets', () => {
  expect(Array.from({ length: 6 }, () => report('a', 29_999))).toEqual([false, false, false, false, true, false]);
});

it('counts each message separately', () => {
  const answers = Array.from({ length: 5 }, () => [report('a'), report('b')]);
  // Reports alternate, so the fifth "a" is the ninth answer, index 8.
  expect(answers.flat().indexOf(true)).toBe(8);
});

it('resets all counts after 30 s without any error', () => {
  for (let i = 0; i < 4; i++) report('a');
  report('b', 30_000);
  expect(report('a')).toBe(false);
});
