import { InputPanelState } from '@/modules/mine/profile/input_dialog';
import { type BuildContext, showGeneralDialog, view } from '@/toolkit';

class InputUrlState extends InputPanelState {}

const UrlDialog = view(InputUrlState);

export const InputUrl = {
  /** Asks for one line of any length. Resolves with the trimmed text, or with `undefined` if dismissed. */
  show: (context: BuildContext) => showGeneralDialog<string>(context, () => <UrlDialog />),
};
