import { debugPrint } from './debug_print';
import { MissingHandlerError, PlatformError } from './link/channel';
import { TimeLimitError } from './time_limit';

/**
 * A `catch` handler for work that the app can do without. Logs a host call that failed or timed out, and rethrows
 * anything else, so that a bug or a malformed reply still reaches the crash reporter.
 */
export function logHostFailure(error: unknown): undefined {
  if (![PlatformError, MissingHandlerError, TimeLimitError].some((kind) => error instanceof kind)) throw error;
  debugPrint(error);
}
