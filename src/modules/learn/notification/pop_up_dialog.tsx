/** What the learn page's pop-ups have in common: their dialog, and the report of the user's choice. */
import type { ReactNode } from 'react';
import { askServer } from '@/infra/util/ask_server';
import { waitingTap } from '@/infra/util/timing/waiting_tap';
import { ReqOfHandlePopUp, type RespOfHandlePopUp } from '@/protocol/common';
import { type BuildContext, Center, Padding, showStandardDialog } from '@/toolkit';

/** Centres `popUp` in a dialog that a tap outside does not close. Resolves when it is closed or replaced. */
export async function showPopUpDialog(context: BuildContext, popUp: ReactNode): Promise<void> {
  const page = (
    <Center>
      <Padding padding={{ vertical: 24 }}>{popUp}</Padding>
    </Center>
  );
  await showStandardDialog(context, () => page, { barrierDismissible: false });
}

const act = waitingTap(async (action: () => unknown) => {
  await action();
});

/**
 * Returns a tap handler that does nothing once the dialog is closing, or until an earlier action of the dialog has
 * settled. An action that replaces the dialog with a page must await the router: the dialog stays on top while the
 * page's code loads, and if it were closed then, the page would replace the one below it.
 */
export function whileOpen(context: BuildContext, action: () => unknown): () => Promise<void> {
  return async () => {
    if (context.route?.isCurrent) await act(action);
  };
}

/** @param enter true if the user confirmed, false if they closed or refused */
export function handlePopUp(popKey: string, enter: boolean): Promise<RespOfHandlePopUp | undefined> {
  return askServer((api) => api.HandlePopUp(ReqOfHandlePopUp.from({ popKey, enter })));
}
