import { RouterUtil } from '@/infra/router/router_util';
import { hasNetwork } from '@/infra/util/net_util';
import type { BuildContext } from '@/toolkit';

/** Replaces the page with the training camp's, or goes home if there is no camp. */
export function openCamp(context: BuildContext, campUrl: string): void {
  const params = { camp_url: campUrl, no_level: false };
  if (!campUrl) putOffOnboarding(context);
  else void RouterUtil().navigator(context, '//join_camp', { params, navigatorType: 'pushReplacement' });
}

/** After so many failures of one request, onboarding is put off. Those of a device that is offline don't count. */
export const MAX_FAILURES = 3;

/** A failed check counts as online: whatever the host does, onboarding can end. */
export async function isOffline(): Promise<boolean> {
  return !(await hasNetwork().catch(() => true));
}

/** Goes home for this launch. The next one opens the onboarding step that the server reports then. */
export function putOffOnboarding(context: BuildContext): void {
  void RouterUtil().goHome(context, { log_enter_from: 'new_guide', skip_onboarding: true });
}
