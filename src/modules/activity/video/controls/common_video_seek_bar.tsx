import type { CSSProperties, ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { device, unwatched, vibration } from '@/platform';
import {
  Box,
  type BuildContext,
  type Color,
  clamp,
  type DragUpdateDetails,
  MediaInfo,
  Moving,
  Positioned,
  SizedBox,
  Stack,
  State,
  type TouchDetails,
  view,
} from '@/toolkit';
import type { CommonVideoController } from '../common_video_controller';
import { videoSeekLog } from './video_logs';

export const SEEK_BAR_HEIGHT = 48;
const THUMB_RADIUS = 7;
const FAINT_WHITE = 0x33ffffff;
/** Smaller moves seek too, but don't count towards the logged distance. */
const MIN_LOGGED_MOVE = 2;
const HAPTIC_RANGE = 0.01;

interface Props {
  videoController: CommonVideoController;
  keyPoints: readonly number[];
}

/**
 * The progress line with a dot for each key point. Only its handle takes gestures. The handle and the played stretch
 * follow the progress by transforms on layers of their own, so a drag costs no render, layout or paint.
 */
class CommonVideoSeekBarState extends State<Props> {
  private _lineWidth = 0;
  private _dragDistance = 0;
  private _dragY = 0;

  /** A second finger can resume the video, which removes the bar before the drag has ended. */
  override dispose() {
    const { videoController } = this.widget;
    if (videoController.value.isSwiping) void unwatched(videoController.progressDone());
  }

  build(context: BuildContext) {
    const { videoController, keyPoints } = this.widget;
    const lineWidth = MediaInfo.of(context).size.width - 200;
    this._lineWidth = lineWidth;
    const atProgress = (from: number, child: ReactNode) => (
      <Moving by={videoController} className="tk-one" style={() => this._shift(from)}>
        {child}
      </Moving>
    );
    return (
      <SizedBox width={lineWidth + 2 * THUMB_RADIUS} height={SEEK_BAR_HEIGHT}>
        <Stack>
          <Line from={0} to={lineWidth} color={FAINT_WHITE}>
            {atProgress(-lineWidth, <Box width={Infinity} height={Infinity} color={Palette.green} />)}
          </Line>
          {[...new Set(keyPoints)].map((at) => (
            <Line key={at} from={lineWidth * at} to={lineWidth * at} color={Palette.white} />
          ))}
          <Positioned left={THUMB_RADIUS - SEEK_BAR_HEIGHT / 2} top={0}>
            {atProgress(
              0,
              <VTGestureDetector
                behavior="translucent"
                semanticsLabel="播放进度"
                onTap={() => videoController.videoToggle()}
                onHorizontalDragStart={this._onDragStart}
                onHorizontalDragUpdate={this._onDragUpdate}
                onHorizontalDragEnd={this._onDragEnd}
              >
                {HANDLE}
              </VTGestureDetector>,
            )}
          </Positioned>
        </Stack>
      </SizedBox>
    );
  }

  private _shift(from: number): CSSProperties {
    const played = this._lineWidth * clamp(this.widget.videoController.value.progress, 0, 1);
    return { transform: `translateX(${from + played}px)`, willChange: 'transform' };
  }

  private readonly _onDragStart = ({ position }: TouchDetails) => {
    this._dragDistance = 0;
    this._dragY = position.y;
  };

  private readonly _onDragUpdate = ({ delta, position }: DragUpdateDetails) => {
    // A horizontal drag's `delta.y` is always 0.
    const dy = position.y - this._dragY;
    this._dragY = position.y;
    if (Math.abs(delta.x) < Math.abs(dy)) return;
    const { videoController, keyPoints } = this.widget;
    if (Math.abs(delta.x) > MIN_LOGGED_MOVE) this._dragDistance += delta.x;
    videoController.increaseProgress(delta.x / this._lineWidth);
    if (!device.isIOS) return;
    for (const at of keyPoints) {
      if (Math.abs(at - videoController.value.progress) < HAPTIC_RANGE) void unwatched(vibration.impact('light'));
    }
  };

  private readonly _onDragEnd = () => {
    const { videoController } = this.widget;
    void unwatched(videoController.progressDone());
    videoSeekLog(this.context, (videoController.value.duration / 1000) * (this._dragDistance / this._lineWidth));
  };
}

export const CommonVideoSeekBar = view(CommonVideoSeekBarState);

const HANDLE = (
  <Box width={SEEK_BAR_HEIGHT} height={SEEK_BAR_HEIGHT} color={Palette.transparent} alignment="center">
    <Box shape="circle" color={FAINT_WHITE} padding={THUMB_RADIUS - 4}>
      <Box shape="circle" color={Palette.white} width={8} height={8} />
    </Box>
  </Box>
);

/** A stretch of the line, 2 thick with round caps; one without length is a dot. */
function Line({ from, to, color, children }: { from: number; to: number; color: Color; children?: ReactNode }) {
  return (
    <Positioned left={THUMB_RADIUS + from - 1} top={SEEK_BAR_HEIGHT / 2 - 1}>
      <Box width={to - from + 2} height={2} radius={1} color={color} clip>
        {children}
      </Box>
    </Positioned>
  );
}
