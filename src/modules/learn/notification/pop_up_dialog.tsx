/** What the learn page's pop-ups have in common: their dialog, and the report of the user's choice. */
import type { ReactNode } from 'react';
import { askServer } from '@/infra/util/ask_server';
import { ReqOfHandlePopUp, type RespOfHandlePopUp } from '@/protocol/common';
import { type BuildContext, Center, showStandardDialog } from '@/toolkit';

/** Centres `popUp` in a dialog that a tap outside does not close. Resolves when it is closed or replaced. */
export async function showPopUpDialog(context: BuildContext, popUp: ReactNode): Promise<void> {
  await showStandardDialog(context, () => <Center>{popUp}</Center>, { barrierDismissible: false });
}

/** Returns a tap handler that does nothing once the dialog is closing, so that a double tap acts once. */
export function whileOpen(context: BuildContext, action: () => unknown): () => void {
  return () => {
    if (context.route?.isCurrent) action();
  };
}

/** @param enter true if the user confirmed, false if they closed or refused */
export function handlePopUp(popKey: string, enter: boolean): Promise<RespOfHandlePopUp | undefined> {
  return askServer((api) => api.HandlePopUp(ReqOfHandlePopUp.from({ popKey, enter })));
}
