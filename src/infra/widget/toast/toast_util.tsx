/** The app's standard toasts: short and long messages, and the blocking loading toast. */

import type { ReactNode } from 'react';
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { navigatorKey } from '@/global';
import { styleIn } from '@/infra/widget/text/text_styles';
import { Box, Text } from '@/toolkit';
import { CircularProgress } from '../loading/circular_progress';
import { VTTextStyle } from '../vt_text_style';
import { showToast, showToastWidget, ToastIconBox, type ToastPosition } from './toast';
import type { ToastFuture } from './toast_future';
import { toastManager } from './toast_manager';

const BLACK = 0x99000000;
const font = TextFont.PingFangSCRegular;
const shortStyle = styleIn(font, 16, Palette.white);
const longStyle = new VTTextStyle({ color: Palette.white, font, fontSize: 16, height: 1 });

const PATIENCE_MS = 500;

interface LoadingToastOptions {
  position?: ToastPosition;
  blocks?: boolean;
}

export interface ToastContent {
  /** Replaces the message. */
  child?: ReactNode;
  /** Path of an image shown above the message. */
  icon?: string;
  position?: ToastPosition;
}

let loadingToast: ToastFuture | null = null;

/** Showing any of these dismisses all other toasts. */
export const ToastUtil = {
  showShortToast(message: string, { icon, ...content }: ToastContent = {}): ToastFuture {
    const look = { textStyle: shortStyle, backgroundColor: 0xcc1f2229 };
    return showToast(message, { ...content, ...look, iconPath: icon, duration: 1500, dismissOtherToast: true });
  },

  showLongToast(message: string, { icon, ...content }: ToastContent = {}): ToastFuture {
    const look = { textStyle: longStyle, backgroundColor: BLACK };
    return showToast(message, { ...content, ...look, iconPath: icon, duration: 3000, dismissOtherToast: true });
  },

  /**
   * Stays until dismissed, and blocks the app unless `blocks` is false. Prefer `duringLoading`, which dismisses it
   * automatically.
   */
  showLoadingToast(message = '', { position, blocks = true }: LoadingToastOptions = {}): ToastFuture {
    const spinner = <CircularProgress size={36} padding={4} strokeWidth={2} color={Palette.white} trackColor={BLACK} />;
    const text = message && (
      <Text style={longStyle} textAlign="center" maxLines={1} overflow="ellipsis">
        {message}
      </Text>
    );
    const toast = (
      // The transparent colour makes the box absorb the page's touches.
      <Box alignment="center" color={Palette.transparent}>
        <ToastIconBox color={BLACK} radius={12} icon={spinner} text={text} />
      </Box>
    );
    const options = { position, handleTouch: blocks, autoDismiss: false, dismissOtherToast: true };
    loadingToast = showToastWidget(toast, options);
    return loadingToast;
  },

  dismissLoadingToast(): void {
    loadingToast?.dismiss();
    loadingToast = null;
  },

  /** Shows the loading toast, which blocks the page on top, until `work` settles or that page is covered or closed. */
  async duringLoading<T>(work: () => Promise<T>, message = ''): Promise<T> {
    const end = keepLoadingToast({ message });
    try {
      return await work();
    } finally {
      end();
    }
  },
};

/**
 * Shows the loading toast while the page that is now on top stays there, and again when it is back on top or another
 * toast has disappeared. It replaces a message that is already up, but not a newer one. Returns the function that ends
 * this.
 *
 * @param options.isPatient waits half a second first, and doesn't block the page
 */
export function keepLoadingToast({ message = '', isPatient = false } = {}): () => void {
  const page = navigatorKey.currentState?.routes.at(-1);
  const earlier = toastManager.newest;
  let toast: ToastFuture | undefined;
  let timer: ReturnType<typeof setInterval> | undefined;
  let isOnTop = false;
  const show = () => {
    toast = ToastUtil.showLoadingToast(message, { blocks: !isPatient });
  };
  const update = () => {
    if (isOnTop === (page?.isCurrent ?? true)) return;
    isOnTop = !isOnTop;
    clearInterval(timer);
    toast?.dismiss();
    if (!isOnTop) return;
    if (!isPatient) show();
    timer = setInterval(() => {
      const other = toastManager.newest;
      if (!other || (other === earlier && other !== loadingToast)) show();
    }, PATIENCE_MS);
  };
  const stopListening = page?.secondaryAnimation.listen(update);
  void page?.popped.then(update);
  update();
  return () => {
    stopListening?.();
    clearInterval(timer);
    toast?.dismiss();
  };
}
