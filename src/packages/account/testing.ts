/** Test helpers for the account. */
import { onTestFinished } from 'vitest';
import type { FakeHost } from '@/platform/testing';
import { Account } from './account';

export { REPLY_LIMIT_MS as LIMIT_MS } from './account_sdk';

/**
 * Sends the host's event for a login of this user, or for a logout without an id. Resolves once the account has handled
 * it; open pages may still be reloading. Resets the account after the test.
 */
export async function switchUser(host: FakeHost, userID?: number | bigint): Promise<void> {
  onTestFinished(() => Account.forget());
  void Account.instance; // Subscribes to the event if nothing has.
  await Promise.resolve();
  host.emit('plugins.vantoria.io/account_event', { type: 1, status: userID !== undefined, userID });
  await Promise.resolve();
}

/** A host method whose first call is answered by `release`, and every later one at once. */
export function held(reply: () => unknown) {
  let release = () => {};
  let calls = 0;
  const method = () => (calls++ ? reply() : new Promise((resolve) => (release = () => resolve(reply()))));
  return { method, release: () => release() };
}
