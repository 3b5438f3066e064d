/*
 * Runs a video activity as a state machine over `_phase`, which decides what is built. The start
 * reads a stored mark and opens either the video or, for a learner who had reached them, the key
 * points. When the video ends, a segment without bubbles goes straight on to the next activity;
 * otherwise a dialog offers to play the same view again or to cross-fade to the key points. The
 * model's present-message flag and the close button's style have to change along with the phase.
 */
import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { presentVideoOpacityAnimator } from '@/infra/widget/animation/answer_animators';
import type { VideoPlayerController } from '@/packages/vt_video_player';
import { debugPrint } from '@/platform';
import type { Activity, OralTeachSegment } from '@/protocol/common';
import { Box, type BuildContext, GlobalKey, MediaInfo, Stack, State, view } from '@/toolkit';
import { ActivityInheritedMixin } from '../activity_inherited';
import type { ActivityModel } from '../data/activity_model';
import {
  clearSuspendPresentVideo,
  clearVideoPausePosition,
  getSuspendPresentVideo,
  saveSuspendPresentVideo,
} from '../data/video_stores';
import { PresentVideoEndingManager } from '../ending/video_ending';
import { replayLog } from '../monitor/activity_log';
import { LessonExceptionLogMixin } from '../monitor/lesson_exception_log';
import { CommonVideo, type CommonVideoState } from '../video/common_video';
import { videoSubtitleType } from '../video/common_video_util';
import { PresentVideoMessage } from './present_video_message';
import { handleEventLog } from './video_ending_log';

export interface PresentVideoMainProps {
  data: Activity;
  model: ActivityModel;
}

type Phase =
  | 'loading'
  | 'video'
  /** The ending dialog is open. */
  | 'ended'
  /** The last frame is shown without subtitles and controls. */
  | 'leaving'
  | 'fadeToMessage'
  | 'message'
  | 'fadeToVideo';

const MESSAGE_DELAY_MS = 1600;
/**
 * Outlasts the 1600 ms wait by 100 ms, so the lock still holds when the fade begins and the
 * learner's place is saved.
 */
const CLOSE_LOCK_FOR_MESSAGE_MS = 1700;
const CLOSE_LOCK_FOR_NEXT_MS = 300;
const CROSSFADE_MS = 110;
const VIDEO_HEADER_DELAY_MS = 200;

/**
 * A teaching video, followed by its key points if it has any. A learner who leaves the lesson from the key points comes
 * back to them.
 */
class PresentVideoMainState extends LessonExceptionLogMixin(ActivityInheritedMixin(State<PresentVideoMainProps>)) {
  private _phase: Phase = 'loading';
  private readonly _videoKey = new GlobalKey<CommonVideoState>();

  private get _segment(): OralTeachSegment {
    return this.widget.data.presentVideoActivity.teachSegment;
  }

  private get _hasBubble(): boolean {
    return this._segment.bubbleGroups.length > 0;
  }

  override initState() {
    super.initState();
    const { model } = this.widget;
    model.setIsPresentMessage(false);
    // A missing id is reported but does not stop the page: the block check still starts and the
    // video phase can still be entered.
    if (!this._segment.video.vid) this.videoDataExceptionLog(model);
    this.startBlockCheck(model);
    void this._initData();
  }

  build(context: BuildContext) {
    if (this._phase === 'loading') return null;
    // The video stays mounted beneath the dialog and the white sheet, and is dropped in the
    // message phase. A replay from the key points therefore builds a new view.
    return (
      <Stack fit="expand">
        {this._phase !== 'message' && this._video(context)}
        {this._aboveVideo()}
      </Stack>
    );
  }

  private _video(context: BuildContext): ReactNode {
    const { width, height } = MediaInfo.of(context).size;
    // `fadeToVideo` is not included, so subtitles and controls are already in place while the
    // sheet fades away.
    const isLeft = this._phase === 'leaving' || this._phase === 'fadeToMessage';
    return (
      <CommonVideo
        globalKey={this._videoKey}
        videoData={this._segment.video}
        subtitles={this._segment.subtitles}
        videoSubtitleType={videoSubtitleType(this.widget.model.data)}
        width={width}
        height={height}
        enableContinuePlay
        showSubtitle={!isLeft}
        showPlayController={!isLeft}
        onVideoListener={(player) => this._onVideoListener(player)}
        onVideoCompleted={() => this._onVideoCompleted()}
      />
    );
  }

  /** The key points are blank while they fade, so a white sheet stands in for them. */
  private _aboveVideo(): ReactNode {
    const widget = <Box color={Palette.white} />;
    switch (this._phase) {
      case 'fadeToMessage':
        return presentVideoOpacityAnimator({ from: 0, to: 1, widget });
      case 'fadeToVideo':
        return presentVideoOpacityAnimator({ from: 1, to: 0, widget });
      case 'message':
        return (
          <PresentVideoMessage
            model={this.widget.model}
            data={this._segment.bubbleGroups}
            onReplayTap={() => void this._replay()}
          />
        );
      default:
        return null;
    }
  }

  private _enter(phase: Phase): void {
    this.setState(() => (this._phase = phase));
  }

  private async _initData(): Promise<void> {
    // A failed read counts as not suspended, so the video opens instead of the page staying blank.
    const isSuspended = await getSuspendPresentVideo(this._segment.video.vid, this.widget.model.learner).catch(
      () => false,
    );
    if (!this.mounted) return;
    if (isSuspended && this._hasBubble) this._settleOnMessage();
    else this._enter('video');
  }

  private _onVideoListener(player: VideoPlayerController): void {
    // The check ends when the player is seen playing, not when it merely reports a change; a video
    // that never starts is still reported.
    if (player.value.isPlaying) this.cancelBlockCheck();
  }

  private _onVideoCompleted(): void {
    // The phase moves on before the dialog is shown, so a second completion of the same ending is
    // dropped here and can't open another dialog.
    if (this._phase !== 'video') return;
    if (!this._hasBubble) {
      this._enter('leaving');
      this._finish();
      return;
    }
    const { model } = this.widget;
    this._enter('ended');
    PresentVideoEndingManager.show({
      context: this.context,
      replay: () => {
        handleEventLog('play_again', model);
        void this._replayVideo();
      },
      next: () => {
        handleEventLog('review_point', model);
        this._enter('leaving');
        this.activityInherited?.disableCloseStatus(CLOSE_LOCK_FOR_MESSAGE_MS);
        this.after(MESSAGE_DELAY_MS, () => this._showMessage());
      },
    });
  }

  private _finish(): void {
    this.activityInherited?.disableCloseStatus(CLOSE_LOCK_FOR_NEXT_MS);
    this.activityInherited?.closeLogActivity();
    void this.activityInherited?.next();
  }

  /**
   * Runs 1600 ms after the learner's choice. The sheet fades in for 110 ms, then the list replaces
   * both sheet and video. A failed save is logged and does not hold up the fade.
   */
  private _showMessage(): void {
    this._enter('fadeToMessage');
    this.after(CROSSFADE_MS, () => this._settleOnMessage());
    saveSuspendPresentVideo(this._segment.video.vid, this.widget.model.learner).catch(debugPrint);
  }

  /**
   * Shared by both ways in, directly from loading and after the cross-fade. `_replay` turns the
   * flag and the close style back again.
   */
  private _settleOnMessage(): void {
    this.widget.model.setIsPresentMessage(true);
    this.activityInherited?.onCloseStyleChange(false);
    this._enter('message');
  }

  /** From the key points: fades to a new video view, which starts by itself. */
  private async _replay(): Promise<void> {
    replayLog(this.widget.model);
    await forgetPlace();
    // Checked again after the wait: the page may be gone, or an earlier tap may already have
    // started the fade.
    if (!this.mounted || this._phase !== 'message') return;
    this.widget.model.setIsPresentMessage(false);
    this._enter('fadeToVideo');
    this.after(CROSSFADE_MS, () => this._enter('video'));
    // At 200 ms the 110 ms fade is over, so the close style changes once the video is uncovered.
    this.after(VIDEO_HEADER_DELAY_MS, () => this.activityInherited?.onCloseStyleChange(true));
  }

  /** From the ending dialog: the same video view plays again. */
  private async _replayVideo(): Promise<void> {
    await forgetPlace();
    // The view stayed mounted through the `ended` phase, so the key still reaches it. Returning to
    // `video` afterwards lets the next completion open the dialog again.
    this._videoKey.currentState?.initialSeekPlay();
    this._enter('video');
  }
}

export const PresentVideoMain = view(PresentVideoMainState);

/** Must be awaited before a replay, or the video resumes from its old pause point. */
async function forgetPlace(): Promise<void> {
  // A failed clear is logged and swallowed, so the replay goes ahead all the same.
  await Promise.all([clearSuspendPresentVideo(), clearVideoPausePosition()]).catch(debugPrint);
}
