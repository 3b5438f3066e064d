import { debugPrint } from '@/platform';
import type { Activity } from '@/protocol/common';
import { type BuildContext, GlobalKey, MediaInfo, State, view } from '@/toolkit';
import { ActivityInheritedMixin } from '../activity_inherited';
import type { ActivityModel } from '../data/activity_model';
import { clearVideoPausePosition } from '../data/video_stores';
import { DialogVideoEndingManager } from '../ending/video_ending';
import { LessonIntro, tryShowLessonIntro } from '../intro/lesson_intro';
import { LessonIntroType } from '../intro/lesson_intro_flags';
import { handleEventLog } from '../present_video/video_ending_log';
import { CommonVideo, type CommonVideoState } from '../video/common_video';
import { videoSubtitleType } from '../video/common_video_util';

export interface DialogVideoMainProps {
  data: Activity;
  model: ActivityModel;
}

const NEXT_DELAY_MS = 1000;
const CLOSE_LOCK_MS = 1300;

/** The scene that opens a lesson. The first one on a device waits behind the teacher's intro. */
class DialogVideoMainState extends ActivityInheritedMixin(State<DialogVideoMainProps>) {
  private readonly _videoKey = new GlobalKey<CommonVideoState>();
  private _isCompleted = false;

  override initState() {
    super.initState();
    this.after(0, () => this._tryShowIntro());
  }

  build(context: BuildContext) {
    const { data, model } = this.widget;
    const { width, height } = MediaInfo.of(context).size;
    return (
      <CommonVideo
        globalKey={this._videoKey}
        videoData={data.sceneVideoActivity.video}
        subtitles={data.sceneVideoActivity.subtitles}
        videoSubtitleType={videoSubtitleType(model.data)}
        width={width}
        height={height}
        autoPlay={false}
        enableContinuePlay
        onVideoCompleted={() => this._onVideoCompleted()}
      />
    );
  }

  private _tryShowIntro(): void {
    const intro = (
      <LessonIntro avatar={this.widget.model.data.teacherIcon.url} text="先看一段场景对话来了解今天学习内容吧！" />
    );
    tryShowLessonIntro(this.context, intro, LessonIntroType.dialogVideo, () => this._play()).catch(debugPrint);
  }

  private _play(): void {
    this._isCompleted = false;
    this._videoKey.currentState?.initialSeekPlay();
  }

  private _onVideoCompleted(): void {
    if (this._isCompleted) return;
    this._isCompleted = true;
    DialogVideoEndingManager.show({
      context: this.context,
      replay: () => void this._replayVideo(),
      next: () => this._beginStudy(),
    });
  }

  private async _replayVideo(): Promise<void> {
    handleEventLog('play_again', this.widget.model);
    // With a pause point, the replay would show only the last seconds.
    await clearVideoPausePosition().catch(debugPrint);
    this._play();
  }

  private _beginStudy(): void {
    handleEventLog('begin_study', this.widget.model);
    this.activityInherited?.disableCloseStatus(CLOSE_LOCK_MS);
    this.after(NEXT_DELAY_MS, () => {
      this.activityInherited?.closeLogActivity();
      void this.activityInherited?.next();
    });
  }
}

export const DialogVideoMain = view(DialogVideoMainState);
