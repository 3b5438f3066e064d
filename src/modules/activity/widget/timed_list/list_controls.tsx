/** The controls of the timed message list. */
import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { AlphaAnimationWidget } from '@/infra/widget/animation/alpha_animation_widget';
import { VTImage } from '@/infra/widget/image/vt_image';
import { semibold } from '@/infra/widget/text/text_styles';
import { VTButton } from '@/infra/widget/vt_button';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { Box, Column, Expanded, Padding, Row, Text, useBuildContext } from '@/toolkit';
import { chatTextStyle } from '../message/bubble';
import { TeacherAvatarCell } from './teacher_cells';

export interface MessageControllerButtonProps {
  isPlaying: boolean;
  onPlayPauseTap(): void;
  onShowAllTap(): void;
}

export function MessageControllerButton({ isPlaying, onPlayPauseTap, onShowAllTap }: MessageControllerButtonProps) {
  const bottom = 16 + UIUtil.getNotchBottomPadding(useBuildContext());
  return (
    <AlphaAnimationWidget show>
      <Padding padding={{ horizontal: 16, top: 16, bottom }}>
        <Row gap={16}>
          <BarButton
            icon={`assets/images/lesson/ic_message_black_${isPlaying ? 'pause' : 'play'}.png`}
            iconSize={24}
            label={isPlaying ? '暂停讲解' : '继续播放'}
            onTap={onPlayPauseTap}
          />
          <BarButton
            icon="assets/images/lesson/ic_message_show_all.png"
            iconSize={18}
            label="展示全部"
            onTap={onShowAllTap}
          />
        </Row>
      </Padding>
    </AlphaAnimationWidget>
  );
}

const labelStyle = semibold(16);

function BarButton({ icon, iconSize, label, onTap }: { icon: string; iconSize: number; label: string; onTap(): void }) {
  return (
    <Expanded>
      <VTButton.custom
        backgroundColor={Palette.background}
        onTap={onTap}
        builder={() => (
          <Row main="center" gap={4}>
            <VTImage.asset url={icon} width={iconSize} height={iconSize} />
            <Text style={labelStyle}>{label}</Text>
          </Row>
        )}
      />
    </Expanded>
  );
}

/** Stands where the next item will appear, and brings it early when tapped. */
export function LoadingCell({ onNextTap }: { onNextTap(): void }) {
  return (
    <VTGestureDetector onTap={onNextTap}>
      <Column mainSize="min" cross="start" gap={12}>
        <TeacherAvatarCell />
        <Box width={190} height={56} radius={12} color={Palette.background}>
          <Row main="center" gap={4}>
            <VTImage.asset url="assets/images/lesson/lesson_ending_dialog_knowledge.png" width={24} height={24} />
            <Text style={chatTextStyle}>提前看下一句要点</Text>
          </Row>
        </Box>
      </Column>
    </VTGestureDetector>
  );
}
