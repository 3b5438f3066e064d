/** What the level-up pages pin to the bottom of their stack. */
import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { Box, type BuildContext, type Color, IgnorePointer, Positioned, useBuildContext } from '@/toolkit';

export const FADE_TO_WHITE = [0x00ffffff, Palette.white];

/** The height of `BottomButton`, which a list above it keeps clear. */
export const bottomAreaHeight = (context: BuildContext) => 88 + UIUtil.getNotchBottomPadding(context);

/** A strip with a vertical gradient, which lets touches through. */
export function BottomCover({ colors, height }: { colors: readonly Color[]; height: number }) {
  return (
    <Positioned left={0} right={0} bottom={0} height={height}>
      <IgnorePointer>
        <Box gradient={{ colors, begin: 'topCenter', end: 'bottomCenter' }} />
      </IgnorePointer>
    </Positioned>
  );
}

/** Holds the page's main button, over a fade to white. */
export function BottomButton({ children }: { children: ReactNode }) {
  const context = useBuildContext();
  return (
    <Positioned left={0} right={0} bottom={0} height={bottomAreaHeight(context)}>
      <Box
        gradient={{ colors: FADE_TO_WHITE, begin: 'topCenter', end: 'bottomCenter' }}
        padding={{ horizontal: 24, bottom: UIUtil.getNotchBottomPadding(context) }}
        alignment="center"
      >
        {children}
      </Box>
    </Positioned>
  );
}
