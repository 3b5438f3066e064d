/** What the router needs from the modules layer, which registers these hooks before the first page opens. */
import type { IRouterMapping } from '@/packages/vt_smart_router';
import type { BuildContext } from '@/toolkit';

export interface RouterHooks {
  routes: IRouterMapping;
  /** Shows the login flow. Resolves when the user has logged in or cancelled. */
  requestLogin(context: BuildContext | null, logEnterFrom: string): Promise<unknown>;
  bindWechat(): void;
  /** Selects the named tab on the mounted home page. */
  showHomeTab(tab: string): void;
}

const missing = () => {
  throw new Error('The screens have not been registered with the router');
};

export const routerHooks: RouterHooks = {
  routes: { findTarget: missing },
  requestLogin: missing,
  bindWechat: missing,
  showHomeTab: missing,
};
