import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { PartnerText } from '@/infra/widget/text/partner_text';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { Box, Column, Picture, Row, withOpacity } from '@/toolkit';

/** Covers a video that failed and offers a retry. */
export function VideoFailedView({ onTap }: { onTap(): void }) {
  return (
    <Box color={Palette.scrim} alignment="center">
      <Column mainSize="min" gap={32}>
        <PartnerText text="视频加载出错，请重试" size={16} color={Palette.white} />
        <VTGestureDetector behavior="translucent" onTap={onTap}>
          <Box width={112} height={40} radius={20} color={withOpacity(Palette.white, 0.9)}>
            <Row main="center" gap={4}>
              <Picture src="assets/images/video/video_refresh.png" width={24} height={24} />
              <PartnerText text="刷新重试" size={14} font={TextFont.PingFangSCMedium} color={Palette.text} />
            </Row>
          </Box>
        </VTGestureDetector>
      </Column>
    </Box>
  );
}
