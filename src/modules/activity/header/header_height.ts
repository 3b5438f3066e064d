import { UIUtil } from '@/infra/util/ui_util';
import type { BuildContext } from '@/toolkit';

export const HEADER_HEIGHT = 44;

/** Where an activity page's content begins: below the status bar and the player's header, which lies over the page. */
export function headerBottom(context?: BuildContext): number {
  return UIUtil.getNotchTopPadding(context) + HEADER_HEIGHT;
}
