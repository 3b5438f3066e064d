/** The dialogs at the end of a lesson video: watch it again or go on. Exactly one of the two callbacks runs. */
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { medium } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import {
  Box,
  type BuildContext,
  Column,
  MediaInfo,
  Picture,
  Row,
  SizedBox,
  showGeneralDialog,
  Text,
  useBuildContext,
  withOpacity,
} from '@/toolkit';
import { Countdown } from './countdown';

interface Variant {
  caption: string;
  nextLabel: string;
  nextIcon: string;
}

interface Callbacks {
  next(): void;
  replay(): void;
}

const captionStyle = new VTTextStyle({
  fontSize: 16,
  font: TextFont.PingFangSCRegular,
  color: Palette.white,
  shadows: [{ color: withOpacity(Palette.text, 0.4), y: 1, blur: 1 }],
});
const labelStyle = medium(14);

function managerOf(variant: Variant) {
  return {
    show({ context, ...callbacks }: Callbacks & { context: BuildContext }): void {
      // The video of a player that is sliding out can still reach its end.
      if (context.route && !context.route.isActive) return;
      void showGeneralDialog(context, () => <VideoEnding {...variant} {...callbacks} />, {
        barrierColor: Palette.scrim,
        barrierDismissible: false,
      });
    },
  };
}

export const DialogVideoEndingManager = managerOf({
  caption: '看完情景视频，开始学习吧！',
  nextLabel: '开始学习',
  nextIcon: 'assets/images/lesson/lesson_ending_dialog_study.png',
});

export const PresentVideoEndingManager = managerOf({
  caption: '看完教学视频，来回顾要点吧！',
  nextLabel: '查看要点',
  nextIcon: 'assets/images/lesson/lesson_ending_dialog_knowledge.png',
});

function VideoEnding({ caption, nextLabel, nextIcon, next, replay }: Variant & Callbacks) {
  const { size } = MediaInfo.of(useBuildContext());
  return (
    <Column main="end">
      <Text style={captionStyle} textAlign="center">
        {caption}
      </Text>
      <SizedBox height={48} />
      <Countdown next={next}>
        {(seconds, finish) => (
          <Row main="center" gap={16}>
            <Pill
              icon="assets/images/lesson/lesson_ending_dialog_replay.png"
              label="重新播放"
              onTap={() => finish(replay)}
            />
            <Pill icon={nextIcon} label={`${nextLabel}(${seconds})`} onTap={() => finish(next)} />
          </Row>
        )}
      </Countdown>
      <SizedBox height={size.height / 5} />
    </Column>
  );
}

function Pill({ icon, label, onTap }: { icon: string; label: string; onTap(): void }) {
  return (
    <VTGestureDetector onTap={onTap}>
      <Box width={136} height={48} radius={24} color={Palette.white}>
        <Row main="center" gap={4}>
          <Picture src={icon} width={24} height={24} />
          <Text style={labelStyle}>{label}</Text>
        </Row>
      </Box>
    </VTGestureDetector>
  );
}
