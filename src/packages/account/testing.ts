/** Helpers for tests of slow account operations. */
export { REPLY_LIMIT_MS as LIMIT_MS } from './account_sdk';

/** An account method whose first call is answered by `release`, and every later one at once. */
export function held(reply: () => unknown) {
  let release = () => {};
  let calls = 0;
  const method = () => (calls++ ? reply() : new Promise((resolve) => (release = () => resolve(reply()))));
  return { method, release: () => release() };
}
