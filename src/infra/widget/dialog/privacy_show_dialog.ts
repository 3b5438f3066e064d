import { type BuildContext, type PageBuilder, showGeneralDialog } from '@/toolkit';

const INVISIBLE = 0x00ffffff;

export interface PrivacyDialogOptions {
  context: BuildContext;
  builder: PageBuilder;
  barrierDismissible?: boolean;
  useRootNavigator?: boolean;
}

/** Shows a dialog without dimming the page behind it. */
export function privacyShowDialog<T>({ context, builder, ...options }: PrivacyDialogOptions): Promise<T | undefined> {
  return showGeneralDialog<T>(context, builder, { ...options, barrierColor: INVISIBLE });
}
