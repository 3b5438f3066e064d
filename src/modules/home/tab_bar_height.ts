/** Returns the height of the home page's tab bar, which overlaps the tabs. */
import { UIUtil } from '@/infra/util/ui_util';
import type { BuildContext } from '@/toolkit';

export const TAB_BAR_CONTENT_HEIGHT = 50;

export function tabBarHeight(context?: BuildContext | null): number {
  return TAB_BAR_CONTENT_HEIGHT + UIUtil.getNotchBottomPadding(context);
}
