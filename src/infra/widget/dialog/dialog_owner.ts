import { Account, Learner } from '@/packages/account';
import type { NavigatorObserver } from '@/toolkit';

/**
 * An observer of the root navigator. It closes a learner's dialogs and sheets when another one logs in: their buttons
 * would act on the wrong account. What a guest has opened stays, such as the login itself.
 */
export const dialogOwnerObserver: NavigatorObserver = {
  didPush(route) {
    if (route.opaque) return;
    const learner = new Learner();
    const callback = () => void (Account.instance.isLogin && !learner.isCurrent && route.close());
    void route.popped.then(Account.instance.addObserver({ observer: route, callback }));
  },
};
