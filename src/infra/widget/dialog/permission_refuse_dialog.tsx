/** A dialog that explains a denied permission and links to the system settings. */

import { navigatorKey } from '@/global';
import { VoiceTestManager } from '@/packages/oral_engine';
import { unwatched } from '@/platform';
import { type BuildContext, showStandardDialog } from '@/toolkit';
import { VTDialog } from './vt_dialog';

/** @param title tells the user where to find the permission in the settings */
export function showPermissionRefuseDialog(context: BuildContext | null | undefined, title: string): void {
  const place = context ?? navigatorKey.currentState?.overlayContext;
  if (!place) return;
  const openSettings = () => void unwatched(VoiceTestManager.instance.openPermissionSetting());
  void showStandardDialog(
    place,
    () => <VTDialog title={title} negative="暂时不用" positive="去设置" positiveCallBack={openSettings} />,
    { barrierDismissible: false },
  );
}
