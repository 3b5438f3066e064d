/*
 * Keeps a page's buttons in place while its content scrolls: the scroll view takes the height that
 * the bar leaves.
 */
import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { Box, Column, Expanded, ScrollView, useBuildContext } from '@/toolkit';

export const CONFLICT_TITLE = '账号绑定冲突处理';

/** The body of the conflict and cancellation pages: a scrolling column above a fixed bottom bar. */
export function ConflictFrame({ bottomBar, children }: { bottomBar: ReactNode; children: ReactNode }) {
  // The safe area is added to the bar's inner padding, not put below it, so the white background
  // reaches the screen's bottom edge under the buttons.
  const bottom = UIUtil.getNotchBottomPadding(useBuildContext()) + 12;
  return (
    <Column cross="stretch">
      <Expanded>
        <ScrollView clamping padding={{ left: 16, top: 20, right: 16, bottom: 24 }}>
          <Column mainSize="min" cross="stretch" gap={16}>
            {children}
          </Column>
        </ScrollView>
      </Expanded>
      <Box color={Palette.white} padding={{ left: 16, top: 12, right: 16, bottom }}>
        {bottomBar}
      </Box>
    </Column>
  );
}
