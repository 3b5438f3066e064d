import { navigatorKey } from '@/global';
import { keepLoadingToast } from '@/infra/widget/toast/toast_util';
import { logHostFailure } from '@/platform';

/**
 * Wraps the handler of a tap that waits for the server or the host. While a call from the page on top is running,
 * further calls from that page resolve with `undefined` and do nothing, and after half a second a loading toast
 * appears. Create the handler once, in a field or a module; buttons that exclude each other share one.
 *
 * The toast doesn't block the page, so the learner may have gone on or left: check `context.route?.isCurrent` before
 * opening anything after an `await`. A failed host call is logged instead of rejecting.
 */
// @__NO_SIDE_EFFECTS__
export function waitingTap<A extends unknown[], T>(
  work: (...args: A) => Promise<T>,
): (...args: A) => Promise<T | undefined> {
  const busyPages = new WeakSet<object>();
  return async (...args) => {
    const page = navigatorKey.currentState?.routes.at(-1) ?? work;
    if (busyPages.has(page)) return undefined;
    busyPages.add(page);
    const endToast = keepLoadingToast({ isPatient: true });
    try {
      return await work(...args);
    } catch (error) {
      return logHostFailure(error);
    } finally {
      busyPages.delete(page);
      endToast();
    }
  };
}
