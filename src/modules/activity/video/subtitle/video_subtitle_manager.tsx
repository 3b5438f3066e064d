import { LessonMonitor } from '@/infra/util/log/lesson_monitor';
import { debugPrint } from '@/platform';
import type { Activity, VideoSubtitle } from '@/protocol/common';
import { State, view } from '@/toolkit';
import type { CommonVideoController } from '../common_video_controller';
import { VideoQuestionsLayer } from '../questions/video_questions_layer';
import { SubtitleCursor } from './subtitle_cursor';
import { VideoSubtitleLayer } from './video_subtitle_layer';

interface Props {
  videoController: CommonVideoController;
  subtitles: readonly VideoSubtitle[];
  showQuestions: boolean;
}

/** Shows the line at the video's position. When playback leaves a line with a question, it pauses and poses that. */
class VideoSubtitleManagerState extends State<Props> {
  private readonly _cursor = new SubtitleCursor();
  private _question?: Activity;
  /** Set while the line for the lookup hint shows. */
  private _introWord?: string;

  override initState() {
    this.own(this.widget.videoController.listen(() => this._videoListener()));
  }

  /** Left in question mode, the controller would never play again. */
  override dispose() {
    if (this._question) this.widget.videoController.subtitleMode();
  }

  build() {
    const { videoController } = this.widget;
    const question = this._question;
    if (question) {
      const key = `${question.id}/${question.exerciseActivity.exercise.exerciseId}`;
      return <VideoQuestionsLayer key={key} activity={question} dismissLayer={() => this._hiddenQuestion()} />;
    }
    return (
      <VideoSubtitleLayer controller={videoController} subtitle={this._cursor.current} introWord={this._introWord} />
    );
  }

  private _videoListener(): void {
    const { videoController, showQuestions } = this.widget;
    const { value } = videoController;
    const line = this._cursor.current;
    const question = this._followPosition();
    if (question && showQuestions && !value.isSwiping) this._showQuestion(question);
    const isNewLine = line !== this._cursor.current;
    if (isNewLine) this._introWord = this._cursor.countLine();
    // This runs 20 times a second, so rebuild only for what is visible.
    if (isNewLine || value.hasChange('videoSubtitle')) this.setState();
  }

  /** Returns the question that is due. */
  private _followPosition(): Activity | undefined {
    const { videoController, subtitles } = this.widget;
    // No position after the last line is ever reported.
    if (videoController.hasEnded) return this._cursor.leave();
    const { value } = videoController;
    return value.hasChange('position') ? this._cursor.moveTo(value.position, subtitles) : undefined;
  }

  private _showQuestion(question: Activity): void {
    const { videoController } = this.widget;
    this.setState(() => (this._question = question));
    videoController.cacheCurrentValue();
    videoController.questionMode();
    debugPrint('VideoQuestionsLayer : show question');
    const params = { target_type: 'video_operation', content: 'show_question', page_name: 'lesson' };
    LessonMonitor.reportAlarmInfo('video_operation', params, this.context);
  }

  private _hiddenQuestion(): void {
    const { videoController } = this.widget;
    this.setState(() => (this._question = undefined));
    videoController.subtitleMode();
    videoController.restoreCacheValue();
    debugPrint('VideoQuestionsLayer : hidden question');
  }
}

export const VideoSubtitleManager = view(VideoSubtitleManagerState);
