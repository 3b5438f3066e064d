/** The sheet that sets a lesson video's speed and subtitles. A choice applies at once and leaves the sheet open. */
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { showKXModalBottomSheet } from '@/infra/widget/dialog/modal_bottom_sheet';
import { TapShield } from '@/infra/widget/tap_shield';
import { PartnerText } from '@/infra/widget/text/partner_text';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import {
  Box,
  type BuildContext,
  Column,
  Expanded,
  Padding,
  Picture,
  Positioned,
  Row,
  Stack,
  State,
  view,
} from '@/toolkit';
import type { CommonVideoController } from '../common_video_controller';
import { VideoSpeed, VideoSubtitleType } from '../common_video_value';
import { videoOperationLog } from './video_logs';

interface Choice<T> {
  value: T;
  title: string;
  /** The `content` of its analytics event. */
  content: string;
}

const SPEEDS: Choice<VideoSpeed>[] = [
  { value: VideoSpeed.x075, title: '0.75X', content: '0.75x' },
  { value: VideoSpeed.x100, title: '1.00X', content: '1.00x' },
  { value: VideoSpeed.x125, title: '1.25X', content: '1.25x' },
];

const SUBTITLES: Choice<VideoSubtitleType>[] = [
  { value: VideoSubtitleType.none, title: '无字幕', content: 'no_subtitles' },
  { value: VideoSubtitleType.english, title: '英文字幕', content: 'english_subtitles' },
  { value: VideoSubtitleType.all, title: '中英双语', content: 'Bilingual_subtitles' },
];

export function showVideoSettingView(context: BuildContext, videoController: CommonVideoController): void {
  void showKXModalBottomSheet(context, () => <VideoSettingView videoController={videoController} />, {
    customBarrierColor: Palette.scrim,
  });
}

class VideoSettingViewState extends State<{ videoController: CommonVideoController }> {
  build(context: BuildContext) {
    const { videoController: controller } = this.widget;
    const { speed, videoSubtitle } = controller.value;
    const bottom = 24 + UIUtil.getNotchBottomPadding(context);
    return (
      <TapShield>
        <Box color={Palette.white} radius={{ topLeft: 16, topRight: 16 }} padding={{ bottom }}>
          <Column mainSize="min" cross="stretch">
            <TitleBar onClose={() => context.route?.close()} />
            <Box height={0.5} color={Palette.divider} />
            {this._section('播放速度', SPEEDS, speed, (value) => controller.setSpeed(value))}
            {this._section('字幕显示', SUBTITLES, videoSubtitle, (value) => controller.setSubtitle(value))}
          </Column>
        </Box>
      </TapShield>
    );
  }

  private _section<T>(title: string, choices: Choice<T>[], selected: T, apply: (value: T) => void) {
    const choose = ({ value, content }: Choice<T>) => {
      this.setState(() => apply(value));
      videoOperationLog(this.context, content);
    };
    return (
      <Padding padding={{ top: 24, horizontal: 16 }}>
        <Column mainSize="min" cross="start" gap={12}>
          <Title text={title} />
          <Row gap={12}>
            {choices.map((choice) => (
              <Expanded key={choice.title}>
                <SettingButton
                  title={choice.title}
                  isSelected={choice.value === selected}
                  onTap={() => choose(choice)}
                />
              </Expanded>
            ))}
          </Row>
        </Column>
      </Padding>
    );
  }
}

const VideoSettingView = view(VideoSettingViewState);

function Title({ text }: { text: string }) {
  return <PartnerText text={text} font={TextFont.PingFangSCSemibold} size={16} color={Palette.text} />;
}

function TitleBar({ onClose }: { onClose(): void }) {
  return (
    <Stack>
      <Box height={56} alignment="center">
        <Title text="播放设置" />
      </Box>
      <Positioned right={0} top={0}>
        <VTGestureDetector behavior="opaque" semanticsLabel="关闭" onTap={onClose}>
          <Padding padding={{ horizontal: 16, vertical: 18 }}>
            <Picture src="assets/images/video/video_setting_close.png" width={20} height={20} />
          </Padding>
        </VTGestureDetector>
      </Positioned>
    </Stack>
  );
}

function SettingButton({ title, isSelected, onTap }: { title: string; isSelected: boolean; onTap(): void }) {
  const color = isSelected ? Palette.white : Palette.text;
  return (
    <VTGestureDetector onTap={onTap}>
      <Box height={40} radius={20} alignment="center" color={isSelected ? Palette.green : Palette.background}>
        <PartnerText text={title} font={TextFont.AvenirNextMedium} size={14} color={color} />
      </Box>
    </VTGestureDetector>
  );
}
