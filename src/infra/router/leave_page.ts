import type { BuildContext } from '@/toolkit';
import { HOME_ROUTE, RouterUtil } from './router_util';

/** Whether there is anywhere to go from the page: back, or home if it has taken the home page's place. */
export function canLeavePage({ route }: BuildContext): boolean {
  return Boolean(route?.below || (route?.isFirst && route.settings.name !== HOME_ROUTE));
}

export interface LeavePageOptions {
  /** What the route resolves with. */
  result?: unknown;
  /** Whether going home may lead to the next onboarding step, which could be this page again. */
  continuesOnboarding?: boolean;
}

/**
 * Closes the page. If it is the only one, after "close_current" for instance, the home page takes its place: iOS has no
 * back key. Does nothing on the home page itself.
 */
export function leavePage(context: BuildContext, { result, continuesOnboarding = false }: LeavePageOptions = {}): void {
  if (context.route?.below) context.route.close(result);
  else if (canLeavePage(context)) void RouterUtil().goHome(context, { skip_onboarding: !continuesOnboarding });
}
