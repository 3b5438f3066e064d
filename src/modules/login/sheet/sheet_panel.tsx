import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { BackScope, Box, Positioned, Stack, useBuildContext } from '@/toolkit';
import { BACK_ICON, CLOSE_ICON, IconButton } from '../form/buttons';

export const SHEET_MARGIN = 16;

interface SheetPanelProps {
  /** The space below the content, in addition to the safe area. */
  bottom: number;
  onClose(): void;
  /** Shows a back arrow. */
  onBack?(): void;
  children: ReactNode;
}

/** The white surface of a login page in the sheet, with its close button. It refuses the back key. */
export function SheetPanel({ bottom, onClose, onBack, children }: SheetPanelProps) {
  const inset = UIUtil.getNotchBottomPadding(useBuildContext());
  const padding = { left: SHEET_MARGIN, right: SHEET_MARGIN, top: 60, bottom: bottom + inset };
  return (
    <BackScope onBack={() => false}>
      <Stack fit="expand">
        <Box color={Palette.white} radius={{ topLeft: 16, topRight: 16 }} padding={padding}>
          {children}
        </Box>
        <Positioned top={20} right={20}>
          <IconButton icon={CLOSE_ICON} label="关闭" onTap={onClose} />
        </Positioned>
        {onBack && (
          <Positioned top={20} left={10}>
            <IconButton icon={BACK_ICON} label="返回" onTap={onBack} />
          </Positioned>
        )}
      </Stack>
    </BackScope>
  );
}
