import { navigatorKey } from '@/global';
import { toastManager } from '@/infra/widget/toast/toast_manager';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { logHostFailure } from '@/platform';
import type { ModalRoute } from '@/toolkit';

const SIGN_DELAY_MS = 500;

/**
 * Wraps the handler of a tap that waits for the server or the host. While a call from the page on top is running,
 * further calls from that page resolve with `undefined` and do nothing, and after half a second a loading toast appears.
 * Create the handler once, in a field or a module; buttons that exclude each other share one.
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
    const page = navigatorKey.currentState?.routes.at(-1);
    const key = page ?? work;
    if (busyPages.has(key)) return undefined;
    busyPages.add(key);
    const hideSign = page && showSign(page);
    try {
      return await work(...args);
    } catch (error) {
      return logHostFailure(error);
    } finally {
      busyPages.delete(key);
      hideSign?.();
    }
  };
}

/** Shows the loading toast whenever `page` has been on top for a while and no other toast is visible. */
function showSign(page: ModalRoute): () => void {
  let sign: ReturnType<typeof ToastUtil.showLoadingToast> | undefined;
  let timer: ReturnType<typeof setInterval> | undefined;
  let isOnTop = false;
  const update = () => {
    if (isOnTop === page.isCurrent) return;
    isOnTop = page.isCurrent;
    clearInterval(timer);
    sign?.dismiss();
    if (isOnTop) timer = setInterval(tick, SIGN_DELAY_MS);
  };
  const tick = () => {
    if (!toastManager.isShowing) sign = ToastUtil.showLoadingToast('', { blocks: false });
  };
  const stopListening = page.secondaryAnimation.listen(update);
  void page.popped.then(update);
  update();
  return () => {
    stopListening();
    clearInterval(timer);
    sign?.dismiss();
  };
}
