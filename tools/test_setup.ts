/** Runs before every test file. */
import { vi } from 'vitest';

// `vi.waitFor` and `vi.waitUntil` give up after one real second, and have no setting for it. On a busy machine a single
// render or import can take longer.
const WAIT_LIMIT_MS = 30_000;
const { waitFor, waitUntil } = vi;
vi.waitFor = (callback, options = WAIT_LIMIT_MS) => waitFor(callback, options);
vi.waitUntil = (callback, options = WAIT_LIMIT_MS) => waitUntil(callback, options);
