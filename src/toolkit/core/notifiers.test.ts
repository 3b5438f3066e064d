/*
 * Checks how `ValueNotifier` delivers a change and which assignments count as one. The first case
 * covers order, a throwing listener, removal during a notification and disposal; the table covers
 * the comparison of old and new values.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import { errorHooks } from './errors';
import { ValueNotifier } from './notifiers';

// Puts the real `onError` back, since the first case replaces it on an object shared by the whole
// toolkit.
afterEach(() => void vi.restoreAllMocks());

describe('ValueNotifier', () => {
  it('notifies synchronously and in order, even if a listener throws or removes another', () => {
    const report = vi.spyOn(errorHooks, 'onError').mockImplementation(() => {});
    const notifier = new ValueNotifier(0);
    const heard: string[] = [];
    // Kept in a constant because removal goes by identity.
    const last = () => void heard.push('last');
    const say = (what: string) => notifier.listen(() => void heard.push(`${what} ${notifier.value}`));
    say('first');
    notifier.listen(() => {
      throw new Error('no');
    });
    // Runs before `last`, which is then skipped although the notification has already begun.
    notifier.listen(() => notifier.removeListener(last));
    notifier.addListener(last);
    const stop = say('third');
    notifier.value = 1;
    // The 1 in each text shows that the value is stored before listeners run. The single report
    // comes from the listener that throws.
    expect([heard, report.mock.calls.length]).toEqual([['first 1', 'third 1'], 1]);
    stop();
    notifier.dispose();
    notifier.value = 2;
    // Nothing new is heard after `dispose`, but the setter still stores the value.
    expect([heard.length, notifier.value]).toEqual([2, 2]);
  });

  // Two instances with the same id are different objects, so only `equals` can make them count as
  // unchanged.
  class Message {
    constructor(readonly id: bigint) {}
    equals = (other: unknown) => other instanceof Message && other.id === this.id;
  }
  it.each<[string, unknown, unknown, boolean]>([
    ['equal numbers', 7n, 7n, false],
    ['messages with the same content', new Message(7n), new Message(7n), false],
    ['messages that differ', new Message(7n), new Message(8n), true],
    ['a message and null', new Message(7n), null, true],
    ['distinct plain objects with the same content', { id: 7 }, { id: 7 }, true],
  ])('compares %s', (_, before, after, isNews) => {
    const heard = vi.fn();
    const notifier = new ValueNotifier(before);
    notifier.addListener(heard);
    notifier.value = after;
    expect(heard.mock.calls.length > 0).toBe(isNews);
  });
});
