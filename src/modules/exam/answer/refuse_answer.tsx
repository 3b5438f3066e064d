import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { regular } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { Box, Text } from '@/toolkit';

const textStyle = regular(16, Palette.textHint);

/** The "don't know" button under the options of a test question. */
export function refuseAnswerWidget(refuseCallback?: () => void): ReactNode {
  return (
    <VTGestureDetector onTap={() => refuseCallback?.()}>
      <Box height={48} radius={12} color={Palette.white} border={{ color: Palette.divider }} alignment="center">
        <Text style={textStyle}>不清楚答案</Text>
      </Box>
    </VTGestureDetector>
  );
}
