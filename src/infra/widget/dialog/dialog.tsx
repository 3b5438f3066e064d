/** App-level dialogs with a darker barrier than the standard one, and their inset frame. */

import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import {
  AnimatedPadding,
  Box,
  type BuildContext,
  Center,
  type Curve,
  Curves,
  MediaInfo,
  type PageBuilder,
  State,
  showStandardDialog,
  view,
} from '@/toolkit';

const BARRIER = 0xbf000000;

/** Resolves with the dialog's result, or undefined if it was dismissed by tapping the barrier. */
export function showDialog<T = unknown>(
  context: BuildContext,
  builder: PageBuilder,
  { barrierDismissible = true } = {},
): Promise<T | undefined> {
  return showStandardDialog<T>(context, builder, { barrierColor: BARRIER, barrierDismissible });
}

export interface DialogInsetsProps {
  insetAnimationDuration?: number;
  insetAnimationCurve?: Curve;
  children?: ReactNode;
}

/** Keeps a dialog away from the screen edges and above the keyboard. */
class DialogInsetsState extends State<DialogInsetsProps> {
  build(context: BuildContext) {
    const { insetAnimationDuration = 100, insetAnimationCurve = Curves.decelerate, children } = this.widget;
    const media = MediaInfo.of(context);
    const { left, top, right, bottom } = media.viewInsets;
    const viewInsets = { left: 0, top: 0, right: 0, bottom: 0 };
    return (
      <AnimatedPadding
        padding={{ left: left + 40, top: top + 24, right: right + 40, bottom: bottom + 24 }}
        duration={insetAnimationDuration}
        curve={insetAnimationCurve}
      >
        <MediaInfo.Provider value={{ ...media, viewInsets }}>{children}</MediaInfo.Provider>
      </AnimatedPadding>
    );
  }
}

export const DialogInsets = view(DialogInsetsState);

const SHADOWS = [
  { color: 0x33000000, y: 11, blur: 15, spread: -7 },
  { color: 0x24000000, y: 24, blur: 38, spread: 3 },
  { color: 0x1f000000, y: 9, blur: 46, spread: 8 },
];

/** A white card centred on the screen. */
export function Dialog({ children, ...insets }: DialogInsetsProps) {
  return (
    <DialogInsets {...insets}>
      <Center>
        <Box minWidth={280} color={Palette.white} radius={2} shadow={SHADOWS}>
          {children}
        </Box>
      </Center>
    </DialogInsets>
  );
}
