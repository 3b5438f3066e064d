/** The app's toasts: short and long messages, and the one that covers the page while something is being done. */
import type { ReactNode } from 'react';
import { TextFont } from '@/constants/fonts';
import { Box, Text } from '@/toolkit';
import { CircularProgress } from '../loading/circular_progress';
import { VTTextStyle } from '../vt_text_style';
import { showToast, showToastWidget, ToastIconBox, type ToastPosition } from './toast';
import type { ToastFuture } from './toast_future';

const WHITE = 0xffffffff;
const BLACK = 0x99000000;
const font = TextFont.PingFangSCRegular;
const shortStyle = new VTTextStyle({ color: WHITE, font, fontSize: 16 });
const longStyle = new VTTextStyle({ color: WHITE, font, fontSize: 16, height: 1 });

export interface ToastContent {
  /** Shown in place of the message. */
  child?: ReactNode;
  /** The path of a picture above the message. */
  icon?: string;
  position?: ToastPosition;
}

let loadingToast: ToastFuture | null = null;

/** Each of them takes the others off the screen. */
export const ToastUtil = {
  showShortToast(message: string, { icon, ...content }: ToastContent = {}): ToastFuture {
    const look = { textStyle: shortStyle, backgroundColor: 0xcc1f2229 };
    return showToast(message, { ...content, ...look, iconPath: icon, duration: 1500, dismissOtherToast: true });
  },

  showLongToast(message: string, { icon, ...content }: ToastContent = {}): ToastFuture {
    const look = { textStyle: longStyle, backgroundColor: BLACK };
    return showToast(message, { ...content, ...look, iconPath: icon, duration: 3000, dismissOtherToast: true });
  },

  /** Keeps the learner from the page until it is dismissed. `duringLoading` does that by itself. */
  showLoadingToast(message = '', { position }: { position?: ToastPosition } = {}): ToastFuture {
    const spinner = <CircularProgress size={36} padding={4} strokeWidth={2} color={WHITE} trackColor={BLACK} />;
    const text = message && (
      <Text style={longStyle} textAlign="center" maxLines={1} overflow="ellipsis">
        {message}
      </Text>
    );
    // The transparent box covers the page and takes its touches.
    const toast = (
      <Box alignment="center" color={0x00000000}>
        <ToastIconBox color={BLACK} radius={12} icon={spinner} text={text} />
      </Box>
    );
    const options = { position, handleTouch: true, autoDismiss: false, dismissOtherToast: true };
    loadingToast = showToastWidget(toast, options);
    return loadingToast;
  },

  dismissLoadingToast(): void {
    loadingToast?.dismiss();
    loadingToast = null;
  },

  /** Shows the loading toast for exactly as long as the work takes, however it ends. */
  async duringLoading<T>(work: () => Promise<T>, message = ''): Promise<T> {
    const toast = ToastUtil.showLoadingToast(message);
    try {
      return await work();
    } finally {
      toast.dismiss();
    }
  },
};
