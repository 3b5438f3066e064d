/** Places a cell in an oral page's chat, whose list has its own side padding. */
import type { ReactNode } from 'react';
import { Box } from '@/toolkit';
import { FAR_MARGIN } from '../widget/message/bubble';

interface Props {
  /** The gap above the cell; default 16. */
  top?: number;
  children: ReactNode;
}

export function TeacherSide({ top = 16, children }: Props) {
  return (
    <Box alignment="topLeft" padding={{ top, right: FAR_MARGIN }}>
      {children}
    </Box>
  );
}

export function LearnerSide({ top = 16, children }: Props) {
  return (
    <Box alignment="topRight" padding={{ top, left: FAR_MARGIN }}>
      {children}
    </Box>
  );
}
