import { RouterUtil } from '@/infra/router/router_util';
import type { BuildContext } from '@/toolkit';

/** Replaces the page with the training camp's. */
export function openCamp(context: BuildContext, campUrl: string): void {
  const params = { camp_url: campUrl, no_level: false };
  void RouterUtil().navigator(context, '//join_camp', { params, navigatorType: 'pushReplacement' });
}
