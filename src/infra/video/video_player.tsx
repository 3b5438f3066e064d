/*
 * Plays one video in a stack, lays an optional cover over it until playback starts, and reports
 * its progress to the logs. The state holds one controller at a time: it is taken, initialised at
 * once or after a delay, and released on unmount or when the widget passes another. Value changes
 * drive the screen lock, the cover and the play and pause events, while status callbacks drive the
 * loading bar and the buffering and completion events. Playback calls wait until initialisation
 * has finished.
 */
import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { isInView, VTPlayerState } from '@/infra/base';
import { ScreenUtil } from '@/infra/plugin/screen_util';
import { LessonMonitor } from '@/infra/util/log/lesson_monitor';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { VTImage } from '@/infra/widget/image/vt_image';
import { LoadingBar } from '@/infra/widget/loading/loading_bar';
import { TapShield } from '@/infra/widget/tap_shield';
import { VideoPlayer, VideoPlayerController, type VideoStatusListener } from '@/packages/vt_video_player';
import { debugPrint, unwatched } from '@/platform';
import { Box, Positioned, Stack, view } from '@/toolkit';
import { bufferingTracker, DistinctOperator, TakeOperator } from './operators';

/** The picture that covers a video until it first plays. */
interface VideoCover {
  url: string;
  width: number;
  height: number;
}

export interface VideoOptions {
  /** The view disposes it when it unmounts or gets another one. By default the view creates its own. */
  controller?: VideoPlayerController;
  /** Default true. */
  needsLooping?: boolean;
  mute?: boolean;
  autoPlay?: boolean;
  /** Where `autoPlay` starts, in milliseconds. */
  autoPlayWithTime?: number;
  /** Creates the player a moment later, so that it doesn't slow down a page transition. */
  delayInit?: boolean;
  aspectRatio?: number;
  placeHolderWidget?: ReactNode;
  videoCover?: VideoCover;
}

interface Props extends VideoOptions {
  /**
   * Labels the log events; the source that is played is bound in `createController`.
   */
  dataSource: string;
  createController(): VideoPlayerController;
}

const INIT_DELAY_MS = 1000;
const REINIT_DELAY_MS = 800;

class VideoPlayerWidgetState extends VTPlayerState<Props> implements VideoStatusListener {
  private _controller!: VideoPlayerController;
  private _cancelInit?: () => void;
  /**
   * Turns false at the first playing value and stays so, even when a new controller is taken.
   */
  private _showCover = true;

  private _cycle = this._newCycle();
  private readonly _playing = new DistinctOperator<boolean>((playing) =>
    this._track('state_change', { state: playing ? 'play' : 'pause' }),
  );
  private readonly _buffering = bufferingTracker((ms) => {
    void TallyoUtil.onEventV3('video_track', { vid: this.widget.dataSource, action: 'loading', duration: String(ms) });
  });

  protected get gate() {
    return this._controller.gate;
  }

  override initState() {
    super.initState();
    // Needed before the first build even if initialisation is delayed, because `build` hands the
    // controller to the player.
    this._takeController();
    if (this.widget.delayInit) this._cancelInit = this.after(INIT_DELAY_MS, () => this._init(true));
    else this._init(true);
  }

  override didUpdateWidget(old: Props) {
    super.didUpdateWidget(old);
    // Only the controller's identity counts: a rebuild with other options doesn't initialise the
    // player again.
    if (old.controller === this.widget.controller) return;
    // Must come first, since it works on the field that `_takeController` overwrites.
    this._releaseController();
    this._takeController();
    // After a swap, `autoPlay` counts only on the delayed path; the immediate one passes false.
    if (this.widget.delayInit) this._cancelInit = this.after(REINIT_DELAY_MS, () => this._init(true));
    else this._init(false);
  }

  override dispose() {
    // Ends a stall that is still open, because no `onBufferingEnd` arrives once the listener is
    // removed.
    this._buffering.value(false);
    this._releaseController();
    super.dispose();
  }

  build() {
    const { aspectRatio, placeHolderWidget, videoCover } = this.widget;
    // Reaching below the stack hides the seam that rounding leaves at the bottom edge.
    const edges = { left: 0, top: 0, right: 0, bottom: -2 };
    return (
      <Stack>
        <Positioned {...edges}>
          <TapShield>
            <VideoPlayer
              controller={this._controller}
              fit="cover"
              aspectRatio={aspectRatio}
              placeHolderChild={placeHolderWidget}
            />
          </TapShield>
        </Positioned>
        {videoCover && this._showCover && (
          <Positioned {...edges}>
            <Box color={Palette.white} width={videoCover.width} height={videoCover.height}>
              <VTImage {...videoCover} fit="cover" transform={false} />
            </Box>
          </Positioned>
        )}
      </Stack>
    );
  }

  override onPause(fromApp: boolean): void {
    super.onPause(fromApp);
    debugPrint(`onPause isPausedInPlaying:${this.gate.isWaiting}`);
  }

  override onResume(fromApp: boolean): void {
    super.onResume(fromApp);
    debugPrint(`onResume isPausedInPlaying:${this.gate.isWaiting}`);
  }

  onPlayCallBack(): void {
    this._cycle.firstPlayApi.value();
  }

  onBufferingStart(): void {
    this._cycle.firstLoading.value();
    this._buffering.value(true);
    LoadingBar.of(this.context)?.showLoading();
  }

  onBufferingEnd(): void {
    this._buffering.value(false);
    LoadingBar.of(this.context)?.hideLoading();
  }

  onCompleted(isLoop: boolean): void {
    this._track('complete', { is_loop: isLoop });
    // Replaced after the event, so that a looping video logs its first frame again: two rounds
    // give first_frame, complete, first_frame, complete.
    this._cycle = this._newCycle();
  }

  onFailed(message: string | undefined): void {
    LoadingBar.of(this.context)?.hideLoading();
    ScreenUtil.keepOn(false);
    this._cycle = this._newCycle();
    LessonMonitor.reportAlarmInfo('video_failed', { message, source: this.widget.dataSource }, this.context);
  }

  private _takeController(): void {
    this._controller = this.widget.controller ?? this.widget.createController();
    // A function, so that visibility is judged when the gate asks. It is set on each controller
    // taken, because the gate belongs to the controller.
    this.gate.mayPlay = () => isInView(this.context);
  }

  private _releaseController(): void {
    // A timer left running would call `_init` on whichever controller is current when it fires.
    this._cancelInit?.();
    // The listener that would turn this off is removed next. Releasing an idle controller leaves
    // the setting alone.
    if (this._controller.value.isPlaying) ScreenUtil.keepOn(false);
    this._controller.removeListener(this._onValue);
    this._controller.removeStatusListener(this);
    void this._controller.dispose();
  }

  private _init(mayAutoPlay: boolean): void {
    const controller = this._controller;
    // Attached before `initialize`, so that events during it are heard.
    controller.addStatusListener(this);
    controller.addListener(this._onValue);
    const setUp = async () => {
      await controller.initialize();
      // Loading takes time: if A is replaced by B meanwhile, `controller` is A and `_controller`
      // is B, and A, by then disposed, gets no further calls.
      if (!this.mounted || controller !== this._controller) return;
      const { needsLooping = true, mute = false, autoPlay, autoPlayWithTime = 0 } = this.widget;
      const calls: Promise<unknown>[] = [controller.setLooping(needsLooping), controller.setMute(mute)];
      if (mayAutoPlay && autoPlay) {
        // The calls start in order without waiting for each other, so the seek is issued before
        // the play.
        calls.push(controller.seekTo(autoPlayWithTime), controller.play());
      }
      await Promise.all(calls);
    };
    void unwatched(setUp());
  }

  /**
   * An arrow function in a field, so that adding and removing the listener pass the same reference
   * and `this` stays bound.
   */
  private readonly _onValue = () => {
    const { isPlaying, isBuffering } = this._controller.value;
    this._playing.value(isPlaying);
    ScreenUtil.keepOn(isPlaying);
    if (!isPlaying) return;
    this._cycle.firstFrame.value();
    // The position is still polled while the host buffers; each poll would hide the indicator again.
    if (!isBuffering) LoadingBar.of(this.context)?.hideLoading();
    // This runs with each position update, so the check limits the rebuild to the first one.
    if (this._showCover) {
      this.setState(() => (this._showCover = false));
    }
  };

  /** Events that are reported once between a start and the next completion or failure. */
  private _newCycle() {
    const once = (action: string) => new TakeOperator(() => this._track(action));
    return {
      firstFrame: once('first_frame'),
      firstLoading: once('first_loading'),
      firstPlayApi: once('first_play_api'),
    };
  }

  private _track(action: string, params: object = {}): void {
    LessonMonitor.reportAlarmInfo('video_track', { vid: this.widget.dataSource, action, ...params }, this.context);
  }
}

const Video = view(VideoPlayerWidgetState);

/**
 * A video that fills the space it is given: `<VideoPlayerWidget.videoId videoId={vid} />`. It initialises and disposes
 * its controller, pauses with its page and the app, keeps the screen on while it plays, and shows the enclosing
 * `LoadingBar` while it buffers.
 */
export const VideoPlayerWidget = {
  // `createController` is called only if `options` brings no controller.
  videoId: ({ videoId, ...options }: VideoOptions & { videoId: string }) => (
    <Video {...options} dataSource={videoId} createController={() => VideoPlayerController.videoId(videoId)} />
  ),
  asset: ({ assetName, packageName, ...options }: VideoOptions & { assetName: string; packageName?: string }) => (
    <Video
      {...options}
      dataSource={assetName}
      createController={() => VideoPlayerController.asset(assetName, packageName)}
    />
  ),
};
