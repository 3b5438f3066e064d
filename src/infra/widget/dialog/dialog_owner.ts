import { Account, Learner } from '@/packages/account';
import type { ModalRoute, NavigatorObserver } from '@/toolkit';

/**
 * An observer of the root navigator. It closes a learner's dialogs and sheets when another one logs in: their buttons
 * would act on the wrong account. Those that still wait for their page never open. What a guest has opened stays, such
 * as the login itself.
 */
export const dialogOwnerObserver: NavigatorObserver = { didPush: closeForNextLearner, didDefer: closeForNextLearner };

function closeForNextLearner(route: ModalRoute): void {
  if (!route.opaque) void route.popped.then(onNextLearner(() => route.close()));
}

/** Calls `callback` when another learner than the present one logs in. Returns a function that ends this. */
export function onNextLearner(callback: () => void): () => void {
  const learner = new Learner();
  return Account.instance.addObserver({
    observer: learner,
    callback: () => void (Account.instance.isLogin && !learner.isCurrent && callback()),
  });
}
