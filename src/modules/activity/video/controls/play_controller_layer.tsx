import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import type { VideoSubtitle } from '@/protocol/common';
import { Box, type BuildContext, IgnorePointer, Picture, Positioned, Stack, State, view } from '@/toolkit';
import type { CommonVideoController } from '../common_video_controller';
import { keySubtitleIsEmpty } from '../common_video_util';
import { VideoQuestionsMode } from '../common_video_value';
import { videoOperationLog } from './video_logs';
import { VideoTouchBar } from './video_touch_bar';

interface Props {
  videoController: CommonVideoController;
  enableSeekBar: boolean;
  subtitles: readonly VideoSubtitle[];
}

/** Pauses and resumes the video on a tap, and shows the pause icon and the touch bar while it is paused that way. */
class PlayControllerLayerState extends State<Props> {
  override initState() {
    const { videoController: controller } = this.widget;
    this.own(controller.listen(() => controller.value.hasChange('isPauseTap', 'mode', 'duration') && this.setState()));
  }

  build(context: BuildContext) {
    const { videoController, enableSeekBar } = this.widget;
    const { isPauseTap, mode } = videoController.value;
    return (
      <Stack fit="expand">
        <IgnorePointer ignoring={mode === VideoQuestionsMode}>
          <VTGestureDetector behavior="translucent" semanticsLabel={isPauseTap ? '播放' : '暂停'} onTap={this._toggle}>
            <Box alignment="center" color={Palette.transparent}>
              {isPauseTap && <Picture src="assets/images/video/video_pause.png" width={56} height={56} />}
            </Box>
          </VTGestureDetector>
        </IgnorePointer>
        {enableSeekBar && isPauseTap && (
          <Positioned left={0} right={0} bottom={0}>
            <Box color={Palette.transparent} padding={{ bottom: UIUtil.getNotchBottomPadding(context) + 16 }}>
              <VideoTouchBar videoController={videoController} keyPoints={this._keyPoints()} />
            </Box>
          </Positioned>
        )}
      </Stack>
    );
  }

  private readonly _toggle = () => {
    const { videoController } = this.widget;
    videoOperationLog(this.context, videoController.value.isPlaying ? 'suspend' : 'continue');
    videoController.videoToggle();
  };

  private _keyPoints(): number[] {
    const { duration } = this.widget.videoController.value;
    if (duration === 0) return [];
    return this.widget.subtitles.filter((line) => !keySubtitleIsEmpty(line)).map(({ start }) => start / duration);
  }
}

export const PlayControllerLayer = view(PlayControllerLayerState);
