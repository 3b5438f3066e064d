import type { ReactNode } from 'react';
import { BackScope, type BuildContext } from '@/toolkit';
import { showRecognizeDialog } from '../../rich_text/recognize_dialog';

/** Shows a coach mark that only closes itself: the barrier and the back key do nothing. Resolves when it has closed. */
export async function showIntroDialog(context: BuildContext, intro: ReactNode): Promise<void> {
  const page = <BackScope onBack={() => false}>{intro}</BackScope>;
  await showRecognizeDialog(context, () => page, { barrierDismissible: false });
}
