import type { ReactNode } from 'react';
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import { Box, Text } from '@/toolkit';

const textStyle = new VTTextStyle({ font: TextFont.PingFangSCRegular, fontSize: 16, color: Palette.textHint });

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
