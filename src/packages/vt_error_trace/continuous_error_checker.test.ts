import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { DefaultContinuousStrategy } from './continuous_error_checker';

let rule: DefaultContinuousStrategy;
beforeEach(() => {
  vi.useFakeTimers();
  rule = new DefaultContinuousStrategy();
});
afterEach(() => vi.useRealTimers());

const report = (text: string, after = 0) => {
  vi.setSystemTime(Date.now() + after);
  return rule.isContinuous(new Error(text));
};

it('counts the fifth error of one text, then starts anew', () => {
  expect(Array.from({ length: 6 }, () => report('a', 29_999))).toEqual([false, false, false, false, true, false]);
});

it('counts each text on its own', () => {
  const answers = Array.from({ length: 5 }, () => [report('a'), report('b')]);
  expect(answers.flat().indexOf(true)).toBe(8);
});

it('forgets all counts at a pause of 30 s, whatever error ends it', () => {
  for (let i = 0; i < 4; i++) report('a');
  report('b', 30_000);
  expect(report('a')).toBe(false);
});
