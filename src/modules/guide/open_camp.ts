import { RouterUtil } from '@/infra/router/router_util';
import type { BuildContext } from '@/toolkit';

/** Replaces the page with the training camp's, or goes home if there is no camp. */
export function openCamp(context: BuildContext, campUrl: string): void {
  const params = { camp_url: campUrl, no_level: false };
  if (!campUrl) putOffOnboarding(context);
  else void RouterUtil().navigator(context, '//join_camp', { params, navigatorType: 'pushReplacement' });
}

/** After so many failures of one request, onboarding is put off. */
export const MAX_FAILURES = 3;

/** Goes home for this launch. The next one opens the onboarding step that the server reports then. */
export function putOffOnboarding(context: BuildContext): void {
  void RouterUtil().goHome(context, { log_enter_from: 'new_guide', skip_onboarding: true });
}
