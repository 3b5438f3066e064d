/** Requires a login for protected routes, showing the login flow first if needed. */
import { Account } from '@/packages/account';
import { type IInterceptor, type RouteParams, UriUtil } from '@/packages/vt_smart_router';
import type { BuildContext } from '@/toolkit';
import { routerHooks } from './router_hooks';

const PROTECTED = new Set([
  '//lesson_detail',
  '//attendance',
  '//member_purchase_record',
  '//mine_coupon',
  '//make_plan',
  '//learn_reminder',
  '//feed_back',
  '//study_partner',
  '//words_book_list',
  '//plan_guide',
]);

export class LoginInterceptor implements IInterceptor {
  /**
   * Route param that forces the check on or off. It must be a boolean, so a URL's query string can't bypass the check.
   */
  static readonly loginKey = 'loginInterceptor';

  matchInterceptRules(url: string, params: RouteParams): boolean {
    if (!url) return false;
    const wish = params[LoginInterceptor.loginKey];
    return typeof wish === 'boolean' ? wish : PROTECTED.has(UriUtil.getRealRouteUrl(url));
  }

  async onInterceptRoute(context: BuildContext | null, _url: string, params: RouteParams): Promise<boolean> {
    if (Account.instance.isLogin) return true;
    const enterFrom = params['log_enter_from'] ?? '';
    if (typeof enterFrom !== 'string') throw new TypeError('log_enter_from is not a string');
    await routerHooks.requestLogin(context, enterFrom);
    return Account.instance.isLogin ?? false;
  }
}
