import { BackScope, type BuildContext } from '@/toolkit';
import { showDialog } from './dialog';
import { VTDialog } from './vt_dialog';

export interface Question {
  title: string;
  content?: string;
  negative: string;
  positive: string;
  /** Leaves the two buttons as the only way out. */
  refuseBack?: boolean;
}

/**
 * Asks a question in a dialog that a tap outside does not close. Resolves with true for the positive button, false for
 * the negative one, and `undefined` if the dialog was closed in another way.
 */
export function confirm(context: BuildContext, { refuseBack, ...texts }: Question): Promise<boolean | undefined> {
  const dialog = ({ route }: BuildContext) => (
    <BackScope onBack={() => !refuseBack}>
      <VTDialog
        {...texts}
        automaticPop={false}
        negativeCallBack={() => route?.close(false)}
        positiveCallBack={() => route?.close(true)}
      />
    </BackScope>
  );
  return showDialog<boolean>(context, dialog, { barrierDismissible: false });
}
