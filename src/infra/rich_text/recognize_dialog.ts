/** An unstyled dialog over a dimmed page, used for word cards and hints. */
import { type BuildContext, type PageBuilder, showGeneralDialog } from '@/toolkit';

export interface RecognizeDialogOptions {
  barrierDismissible?: boolean;
  /** Opacity of the barrier. */
  opacity?: number;
  useRootNavigator?: boolean;
}

const DIMMED = 0x1f2229;

export function showRecognizeDialog<T = unknown>(
  context: BuildContext,
  builder: PageBuilder,
  { opacity = 0.7, ...options }: RecognizeDialogOptions = {},
): Promise<T | undefined> {
  const alpha = Math.trunc(opacity * 255);
  return showGeneralDialog<T>(context, builder, { ...options, barrierColor: alpha * 0x1000000 + DIMMED });
}
