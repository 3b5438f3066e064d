import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { LessonMonitor } from '@/infra/util/log/lesson_monitor';
import { Util } from '@/infra/util/util';
import { VideoPlayerWidget } from '@/infra/video/video_player';
import { LoadingBar } from '@/infra/widget/loading/loading_bar';
import { VideoPlayerController } from '@/packages/vt_video_player';
import { unwatched } from '@/platform';
import type { Activity } from '@/protocol/common';
import {
  AnimatedOpacity,
  Box,
  type BuildContext,
  IgnorePointer,
  type LinearGradient,
  MediaInfo,
  Positioned,
  Stack,
  State,
  view,
  withOpacity,
} from '@/toolkit';
import { ActivityInheritedMixin } from '../../activity_inherited';
import type { ActivityModel } from '../../data/activity_model';
import { LessonExceptionLogMixin } from '../../monitor/lesson_exception_log';
import { CommonVideo, HeaderCover } from '../../video/common_video';
import { coverUrlOf } from '../../video/common_video_util';
import { VideoFailedView } from '../../video/video_failed_view';
import { logResultOf, type OralResult } from '../oral_result';
import { SpeakFillMessage } from './speak_fill_message';

const FADE_OUT_MS = 120;

/** Keeps the chat legible over the video. */
const MASK: LinearGradient = {
  colors: [0x00424753, withOpacity(Palette.text, 0.5)],
  begin: 'topCenter',
  end: 'bottomCenter',
};

interface Props {
  data: Activity;
  model: ActivityModel;
}

/** The page of an oral dialogue: its video with the chat over it, then the conclusion video if there is one. */
class SpeakFillMainState extends LessonExceptionLogMixin(ActivityInheritedMixin(State<Props>)) {
  /** Disposed by the video view. */
  private _videoController!: VideoPlayerController;
  private _videoFailed = false;
  /** Set once the learner has left the dialogue for the conclusion video. */
  private _conclusion?: { result?: OralResult };
  private _dialogueGone = false;
  private _hasLeft = false;

  private get _content() {
    return this.widget.data.oralDialogueActivity;
  }

  override initState() {
    super.initState();
    const { vid } = this._content.dialogueVideo;
    if (!vid) this.videoDataExceptionLog(this.widget.model);
    this._videoController = VideoPlayerController.videoId(vid);
    this.own(this._videoController.addStatusListener({ onFailed: () => this._setVideoFailed(true) }));
  }

  build(context: BuildContext) {
    const { width, height } = MediaInfo.of(context).size;
    const conclusion = this._conclusion;
    const removeDialogue = () => this.setState(() => (this._dialogueGone = true));
    return (
      <Stack fit="expand">
        {conclusion && (
          <CommonVideo
            videoData={this._content.conclusionVideo}
            width={width}
            height={height}
            subtitles={this._content.conclusion}
            showQuestions={false}
            showPlayController={false}
            onVideoCompleted={() => this._goNext(conclusion.result)}
          />
        )}
        {!this._dialogueGone && (
          <IgnorePointer ignoring={!!conclusion}>
            <AnimatedOpacity opacity={conclusion ? 0 : 1} duration={FADE_OUT_MS} onEnd={removeDialogue}>
              {this._subtitleVideo(width, height)}
            </AnimatedOpacity>
          </IgnorePointer>
        )}
      </Stack>
    );
  }

  private _subtitleVideo(width: number, height: number): ReactNode {
    const video = this._content.dialogueVideo;
    return (
      <Stack fit="expand" clip>
        <LoadingBar initialShow={!this._videoFailed}>
          <VideoPlayerWidget.videoId
            videoId={video.vid}
            controller={this._videoController}
            needsLooping={false}
            aspectRatio={0.5625}
            videoCover={{ url: coverUrlOf(video), width, height }}
          />
        </LoadingBar>
        <Positioned left={0} right={0} top={0}>
          <HeaderCover />
        </Positioned>
        <Positioned left={0} right={0} bottom={0} height={height * 0.6}>
          <Box gradient={MASK} />
        </Positioned>
        <SpeakFillMessage
          data={this.widget.data}
          controller={this._videoController}
          tapNextComplete={(result) => this._playConclusionVideoOrGoNext(result)}
        />
        {this._videoFailed && <VideoFailedView onTap={() => void unwatched(this._onTapRetry())} />}
      </Stack>
    );
  }

  private _setVideoFailed(failed: boolean): void {
    this._videoFailed = failed;
    this.setState();
  }

  private async _onTapRetry(): Promise<void> {
    this._setVideoFailed(false);
    if (await Util.isVideoFailedNoCachePlay()) await this._videoController.setNoCache();
    if (!this.mounted) return;
    await this._videoController.play();
    const { vid } = this._content.dialogueVideo;
    LessonMonitor.reportAlarmInfo('video_track', { vid, action: 'video_retry' }, this.context);
  }

  private _playConclusionVideoOrGoNext(result?: OralResult): void {
    if (!this._content.has('conclusionVideo')) {
      this._goNext(result);
      return;
    }
    this._conclusion = { result };
    this.setState();
  }

  private _goNext(result?: OralResult): void {
    if (this._hasLeft) return;
    this._hasLeft = true;
    this.activityInherited?.closeLogActivity(result && logResultOf(result));
    void this.activityInherited?.next();
  }
}

export const SpeakFillMain = view(SpeakFillMainState);
