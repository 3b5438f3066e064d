import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { PartnerText } from '@/infra/widget/text/partner_text';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import {
  BackdropBlur,
  Box,
  type BuildContext,
  MediaInfo,
  Padding,
  Picture,
  Positioned,
  Row,
  Stack,
  State,
  view,
  withOpacity,
} from '@/toolkit';
import type { CommonVideoController } from '../common_video_controller';
import { CommonVideoSeekBar, SEEK_BAR_HEIGHT } from './common_video_seek_bar';
import { videoPanelLog } from './video_logs';
import { showVideoSettingView } from './video_setting_view';

interface Props {
  videoController: CommonVideoController;
  /** As shares of the duration. */
  keyPoints: readonly number[];
}

/** The strip under a paused video: position, seek bar, duration and the settings button. */
class VideoTouchBarState extends State<Props> {
  build(context: BuildContext) {
    const { videoController, keyPoints } = this.widget;
    const { width } = MediaInfo.of(context).size;
    return (
      <Padding padding={{ horizontal: 16 }}>
        <Row main="spaceBetween">
          <Frosted width={width - 92}>
            <Stack fit="expand">
              <Padding padding={{ horizontal: 12 }}>
                <Row main="spaceBetween">
                  <PositionText videoController={videoController} />
                  <PartnerText text={videoController.value.durationText} color={Palette.white} />
                </Row>
              </Padding>
              <Positioned left={47} top={0}>
                <CommonVideoSeekBar videoController={videoController} keyPoints={keyPoints} />
              </Positioned>
            </Stack>
          </Frosted>
          <VTGestureDetector semanticsLabel="播放设置" onTap={this._openSettings}>
            <Frosted width={SEEK_BAR_HEIGHT}>
              <Picture src="assets/images/video/setting_more.png" width={24} height={24} />
            </Frosted>
          </VTGestureDetector>
        </Row>
      </Padding>
    );
  }

  private readonly _openSettings = () => {
    showVideoSettingView(this.context, this.widget.videoController);
    videoPanelLog(this.context);
  };
}

export const VideoTouchBar = view(VideoTouchBarState);

/** The only part of the strip that re-renders during a drag, and only when its text changes. */
class PositionTextState extends State<Pick<Props, 'videoController'>> {
  private _text = '';

  override initState() {
    const { videoController: controller } = this.widget;
    this.own(controller.listen(() => controller.value.positionText !== this._text && this.setState()));
  }

  build() {
    this._text = this.widget.videoController.value.positionText;
    return <PartnerText text={this._text} color={Palette.white} />;
  }
}

const PositionText = view(PositionTextState);

function Frosted({ width, children }: { width: number; children: ReactNode }) {
  return (
    <BackdropBlur sigma={20} radius={12}>
      <Box width={width} height={SEEK_BAR_HEIGHT} radius={12} color={withOpacity(Palette.text, 0.2)} alignment="center">
        {children}
      </Box>
    </BackdropBlur>
  );
}
