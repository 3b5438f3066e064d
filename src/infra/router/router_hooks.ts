/** What the router needs of the screens above it. The modules fill these in before the first page opens. */
import type { IRouterMapping } from '@/packages/vt_smart_router';
import type { BuildContext } from '@/toolkit';

export interface RouterHooks {
  routes: IRouterMapping;
  /** Shows the login pages; ends when a user has logged in or left them. */
  requestLogin(context: BuildContext | null, logEnterFrom: string): Promise<unknown>;
  bindWechat(): void;
  /** Switches the home page that is on screen to the tab of this name. */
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
