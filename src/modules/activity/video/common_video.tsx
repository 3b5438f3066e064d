import { Palette } from '@/constants/palette';
import { LessonMonitor } from '@/infra/util/log/lesson_monitor';
import { MirelUtil } from '@/infra/util/log/mirel_util';
import { UIUtil } from '@/infra/util/ui_util';
import { bufferingTracker } from '@/infra/video/operators';
import { VideoPlayerWidget } from '@/infra/video/video_player';
import { LoadingBar } from '@/infra/widget/loading/loading_bar';
import { logLessonType } from '@/modules/lesson/lesson_entry';
import type { VideoPlayerController, VideoStatusListener } from '@/packages/vt_video_player';
import { logHostFailure, unwatched } from '@/platform';
import type { VideoStruct, VideoSubtitle } from '@/protocol/common';
import {
  Box,
  type BuildContext,
  type Color,
  IgnorePointer,
  MediaInfo,
  Positioned,
  Stack,
  State,
  useBuildContext,
  view,
  withOpacity,
} from '@/toolkit';
import { ActivityInherited } from '../activity_inherited';
import { getCommonVideoBar, saveCommonVideoBar } from '../data/video_stores';
import { CommonVideoController } from './common_video_controller';
import { coverUrlOf } from './common_video_util';
import { CommonVideoValue, VideoSubtitleType } from './common_video_value';
import { PlayControllerLayer } from './controls/play_controller_layer';
import { VideoSubtitleManager } from './subtitle/video_subtitle_manager';
import { VideoFailedView } from './video_failed_view';

export interface CommonVideoProps {
  /** Read once; give the view another key to play another video. */
  videoData: VideoStruct;
  /** The size of the cover picture. The video itself fills the space it is given. */
  width: number;
  height: number;
  /** Default 9:16. */
  aspectRatio?: number;
  /** Default true. */
  autoPlay?: boolean;
  /** Starts shortly before the saved pause point. */
  enableContinuePlay?: boolean;
  /** Whether a tap pauses the video. Default true. */
  showPlayController?: boolean;
  /** Whether a paused video shows the touch bar. Default true. */
  enabledSeekBar?: boolean;
  /** Whether subtitles, key points and questions are shown. Default true. */
  showSubtitle?: boolean;
  /** Default true. */
  showQuestions?: boolean;
  subtitles?: readonly VideoSubtitle[];
  videoSubtitleType?: VideoSubtitleType;
  onVideoCompleted?(): void;
  /** Called on every new value, about every 50 ms while the video plays. */
  onVideoListener?(player: VideoPlayerController): void;
}

/**
 * A lesson video with its controls, subtitles, key points and questions. A page starts or replays it by calling
 * `initialSeekPlay()` through a `GlobalKey<CommonVideoState>`.
 */
export class CommonVideoState extends State<CommonVideoProps> implements VideoStatusListener {
  videoController!: CommonVideoController;
  private _hasBuilt = false;
  private _isStopped = false;
  /** `waiting`: the learner has tapped retry, which has to wait until the open question closes. */
  private _phase: 'loading' | 'failed' | 'waiting' = 'loading';
  private readonly _bufferTracker = bufferingTracker((ms) => this._trackBuffer(ms));

  override initState() {
    const { videoData, videoSubtitleType = VideoSubtitleType.all } = this.widget;
    const firstValue = new CommonVideoValue().copyWith({ videoSubtitle: videoSubtitleType });
    const learner = ActivityInherited.of(this.context)?.model.learner;
    this.videoController = this.own(new CommonVideoController(videoData.vid, firstValue, learner));
    this.videoController.initialize();
    this.own(this.videoController.listen(() => this._onVideoListener()));
    this.own(this.videoController.addStatusListener(this));
  }

  /** Starting stops other media and calls the page back, neither of which may happen during a render. */
  override afterBuild() {
    if (this._hasBuilt) return;
    this._hasBuilt = true;
    if (this.widget.autoPlay ?? true) this.initialSeekPlay();
    void unwatched(this._configVideoBar());
  }

  override dispose() {
    this.videoController.saveVideoPosition();
    this._bufferTracker.value(false);
  }

  build(context: BuildContext) {
    const { videoData, width, height, aspectRatio = 0.5625, subtitles = [] } = this.widget;
    const { showPlayController = true, enabledSeekBar = true, showSubtitle = true, showQuestions = true } = this.widget;
    const controller = this.videoController;
    const { didLoad } = controller.value;
    const maskHeight = MediaInfo.of(context).size.height * 0.6;
    return (
      <Stack fit="expand">
        <LoadingBar initialShow={this._phase === 'loading'}>
          <VideoPlayerWidget.videoId
            videoId={videoData.vid}
            controller={controller.playerController}
            needsLooping={false}
            aspectRatio={aspectRatio}
            videoCover={{ url: coverUrlOf(videoData), width, height }}
          />
        </LoadingBar>
        <Positioned left={0} right={0} bottom={0}>
          <Shade height={maskHeight} from={0x00424753} to={withOpacity(Palette.text, 0.5)} />
        </Positioned>
        <Positioned left={0} right={0} top={0}>
          <HeaderCover />
        </Positioned>
        {showPlayController && didLoad && (
          <PlayControllerLayer videoController={controller} enableSeekBar={enabledSeekBar} subtitles={subtitles} />
        )}
        {showSubtitle && didLoad && !this._isStopped && (
          <VideoSubtitleManager videoController={controller} subtitles={subtitles} showQuestions={showQuestions} />
        )}
        {this._phase === 'failed' && <VideoFailedView onTap={() => this._onTapRetry()} />}
      </Stack>
    );
  }

  /** Starts or replays the video. */
  initialSeekPlay(): void {
    if (this.widget.enableContinuePlay) void this.videoController.reductionPosition();
    else this.videoController.play();
    if (this._isStopped) this.setState(() => (this._isStopped = false));
  }

  stop(): void {
    this.setState(() => (this._isStopped = true));
    this.videoController.pause();
    this.widget.onVideoCompleted?.();
  }

  /** The video can run out before the pause for a question on its last line arrives. */
  onCompleted(isLoop: boolean): void {
    MirelUtil.info('video', `video on completed is loop: ${isLoop}`);
    this.videoController.whenNoQuestion(() => this.stop());
  }

  onPlayingCallBack(): void {
    if (this._phase !== 'loading') this._enter('loading');
  }

  onFailed(): void {
    this._enter('failed');
  }

  onBufferingStart(): void {
    this._bufferTracker.value(true);
  }

  onBufferingEnd(): void {
    this._bufferTracker.value(false);
  }

  private _onVideoListener(): void {
    if (this.videoController.value.hasChange('didLoad')) this.setState();
    this.widget.onVideoListener?.(this.videoController.playerController);
  }

  private _enter(phase: typeof this._phase): void {
    this.setState(() => (this._phase = phase));
  }

  private _onTapRetry(): void {
    this._enter('waiting');
    this.videoController.whenNoQuestion(() => void unwatched(this._retry()));
  }

  private async _retry(): Promise<void> {
    const { vid } = this.videoController;
    this._enter('loading');
    try {
      await this.videoController.retry();
    } catch {
      this.onFailed();
    }
    LessonMonitor.reportAlarmInfo('video_track', { vid, action: 'video_retry' }, this.context);
  }

  private async _configVideoBar(): Promise<void> {
    if ((await getCommonVideoBar()) !== undefined) return;
    this.videoController.setBarHidden(false);
    await saveCommonVideoBar().catch(logHostFailure);
  }

  private _trackBuffer(ms: number): void {
    const lesson = ActivityInherited.of(this.context)?.data;
    if (!lesson) return;
    const params = { duration: String(ms), lesson_type: logLessonType(lesson.id) };
    LessonMonitor.reportAlarmInfo('video_loading', params, this.context);
  }
}

export const CommonVideo = view(CommonVideoState);

/** Darkens the top of a video, so that the white status bar and header stay readable. */
export function HeaderCover() {
  const height = 132 + UIUtil.getNotchTopPadding(useBuildContext());
  return <Shade height={height} from={withOpacity(Palette.text, 0.3)} to={0x00333740} />;
}

function Shade({ height, from, to }: { height: number; from: Color; to: Color }) {
  return (
    <IgnorePointer>
      <Box height={height} gradient={{ colors: [from, to], begin: 'topCenter', end: 'bottomCenter' }} />
    </IgnorePointer>
  );
}
