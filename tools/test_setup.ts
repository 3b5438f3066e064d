/** Runs before every test file. */
import { afterEach, expect, vi } from 'vitest';
import { callMismatch } from '../stand_in/host/reference';

// `vi.waitFor` and `vi.waitUntil` give up after one real second, and have no setting for it. On a busy machine a single
// render or import can take longer.
const WAIT_LIMIT_MS = 30_000;
const { waitFor, waitUntil } = vi;
vi.waitFor = (callback, options = WAIT_LIMIT_MS) => waitFor(callback, options);
vi.waitUntil = (callback, options = WAIT_LIMIT_MS) => waitUntil(callback, options);

// Whatever a test is about, the calls that it causes must be as docs/native_host.md says.
const undocumented: string[] = [];
globalThis.checkHostCall = (...call) => {
  const mismatch = callMismatch(...call);
  if (mismatch) undocumented.push(mismatch);
};
afterEach(() => expect(undocumented.splice(0)).toEqual([]));
