import { LessonMonitor } from '@/infra/util/log/lesson_monitor';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { sendWork } from '@/infra/util/send_work';
import { lessonCompletedNotifier } from '@/modules/lesson/lesson_entry';
import { debugPrint } from '@/platform';
import {
  type Activity,
  type ExerciseAnswer,
  LessonModuleType,
  ReqOfCompleteLesson,
  ReqOfReportStudyProgress,
  type RespOfCompleteLesson,
  type RespOfSubmitUserAnswerV2,
} from '@/protocol/common';
import type { SubmitAnswerOptions } from '../activity_inherited';
import type { ModuleActivity } from '../data/activity_data_wrapper';
import type { ActivityModel } from '../data/activity_model';
import { reportLessonStudyDuration, submitUserAnswer } from '../data/activity_requests';
import { AnswerDataManager } from '../data/answer_data_manager';
import { PendingCompletion } from '../data/pending_completion';
import { discardProgress, resendReports, sendProgress } from '../data/progress_outbox';
import { clearSuspendPresentVideo, clearVideoPausePosition } from '../data/video_stores';
import { type ActivityLogResult, closeActivity, showActivity, trackInfo } from '../monitor/activity_log';
import type { StudyStopwatch } from './study_stopwatch';

/** The modules whose end is celebrated with a sheet. */
const CELEBRATED_MODULES = new Set([
  LessonModuleType.LESSON_MODULE_TYPE_VOCABULARY,
  LessonModuleType.LESSON_MODULE_TYPE_GRAMMAR,
  LessonModuleType.LESSON_MODULE_TYPE_SENTENCE,
]);

/** How a run ends. */
export type SessionEnd =
  | { kind: 'completed'; response: RespOfCompleteLesson }
  /** A preview is never completed on the server. */
  | { kind: 'previewed' }
  /** A module run reached the end, but earlier modules are unfinished. */
  | { kind: 'incomplete' }
  /** The lesson could not be loaded, or an empty one could not be completed. */
  | { kind: 'failed' }
  /** The learner declined to retry a failed completion. */
  | { kind: 'abandoned' };

/** What a session needs of the page that shows it. */
export interface SessionView {
  /** The cursor or the sequence changed, or the completion began. */
  onChange(): void;
  preload(activity: Activity): void;
  /** Resolves when the learner goes on to the next module. */
  showModuleEnding(nextModuleName: string): Promise<void>;
  /** Resolves with whether to retry a failed completion. */
  askRetry(): Promise<boolean>;
  /** Called at most once. */
  onEnd(end: SessionEnd): void;
}

type Phase = 'loading' | 'playing' | 'moduleEnding' | 'completing' | 'closed';

/**
 * The flow of one run through a lesson: it moves the model's cursor, reports answers, progress and study time, and
 * completes the lesson. It advances only while `playing` and only past the current entry, so a repeated or late call
 * from an activity page cannot skip anything.
 */
export class LessonSession {
  private _phase: Phase = 'loading';
  private readonly _pendingCompletion: PendingCompletion;

  constructor(
    readonly model: ActivityModel,
    private readonly _stopwatch: StudyStopwatch,
    private readonly _view: SessionView,
  ) {
    this._pendingCompletion = new PendingCompletion(model.learner, model.data.id, model.studyProgressId);
  }

  async start(): Promise<void> {
    try {
      await this.model.initData();
    } catch (error) {
      debugPrint(error);
      return this._end({ kind: 'failed' });
    }
    // A learner who has picked one module wants to play it again, not to complete the lesson.
    const pending = this.model.moduleIndex === undefined && (await this._pendingCompletion.read());
    if (this._phase !== 'loading') return;
    if (pending) return this._resumeCompletion(pending);
    if (this.model.isEmpty()) return this._gotoResultPage();
    this._stopwatch.startTime();
    this._showCurrent();
  }

  /** Stops the flow. Responses that are still pending no longer reach the view. */
  close(): void {
    this._phase = 'closed';
  }

  /** Whether `entry` is the one that the learner is working on. */
  isPlaying(entry: ModuleActivity): boolean {
    return this._phase === 'playing' && entry === this.model.currentActivity();
  }

  /** Whether the server is asked to complete the lesson, which the learner has to wait for. */
  get isCompleting(): boolean {
    return this._phase === 'completing';
  }

  /** Moves past `entry`. `skip` omits its progress report. */
  async next(entry: ModuleActivity, { skip = false } = {}): Promise<void> {
    if (!this.isPlaying(entry)) return;
    const { model, _stopwatch: stopwatch } = this;
    clearVideoPausePosition().catch(debugPrint);
    clearSuspendPresentVideo().catch(debugPrint);
    this._keepCompletion();
    if (!skip) this._reportProgress(entry);
    model.recordAnswer();

    const nextModuleName = this._celebratedNextModule();
    if (nextModuleName !== undefined) {
      this._phase = 'moduleEnding';
      await this._view.showModuleEnding(nextModuleName);
      if (this._phase !== 'moduleEnding') return;
    }
    stopwatch.submitTime();
    if (model.isLast()) return model.canShowResult() ? this._gotoResultPage() : this._end({ kind: 'incomplete' });
    stopwatch.startTime();
    model.dataWrapper.next();
    this._showCurrent();
    const upcoming = model.dataWrapper.nextActivity();
    if (upcoming) this._view.preload(upcoming.activity);
  }

  /** Moves past an entry that no page can play. */
  passOver(entry: ModuleActivity): Promise<void> {
    void TallyoUtil.onEventV3('ex_unsupport_act', { act_id: entry.activity.id });
    return this.next(entry);
  }

  /** Drops the lesson's oral activities and moves past `entry` without reporting it. */
  async skipOral(entry: ModuleActivity): Promise<void> {
    if (!this.isPlaying(entry)) return;
    this.model.onSkipOral();
    await this.next(entry, { skip: true });
  }

  switchActivity(entry: ModuleActivity): void {
    if (this._phase !== 'playing') return;
    this.model.dataWrapper.switchActivity(entry);
    this._view.onChange();
  }

  async submitAnswer(
    answer: ExerciseAnswer,
    options: SubmitAnswerOptions,
  ): Promise<RespOfSubmitUserAnswerV2 | undefined> {
    const { model } = this;
    if (options.isFinal && !options.isVideoInsert) {
      const run = model.continuousAnswer(options.isCorrect);
      options.severalCorrectCallback?.(run);
    }
    const response = await submitUserAnswer(model.learner, model.data.id, model.studyProgressId, answer, options);
    const isOpen = this._phase === 'playing' || this._phase === 'moduleEnding';
    if (isOpen && (await model.trySelfAdaption(response))) this._view.onChange();
    options.submitCallback?.(response);
    return response;
  }

  closeLogActivity(entry: ModuleActivity, result?: ActivityLogResult): void {
    if (this.isPlaying(entry)) closeActivity(this.model, this._stopwatch.totalInSeconds(), result);
  }

  /** Reports a span of study time, in seconds since the epoch, for the current activity. */
  reportStudyTime(start: number, end: number): void {
    const { learner, data, studyProgressId } = this.model;
    const activity = this.model.currentActivity()?.activity;
    void reportLessonStudyDuration(learner, data.id, studyProgressId, start, end, activity);
  }

  private _showCurrent(): void {
    this._phase = 'playing';
    this._view.onChange();
    showActivity(this.model);
    this._stopwatch.resetTotal();
  }

  private _reportProgress({ activity, moduleIndex, isNormal }: ModuleActivity): void {
    if (!isNormal) return;
    const { data, studyProgressId } = this.model;
    try {
      const { type, moduleId, activities } = data.modules[moduleIndex]!;
      const report = ReqOfReportStudyProgress.from({
        lessonId: data.id,
        studyProgressId,
        activityId: activity.id,
        moduleType: type,
        moduleId,
        isModuleComplete: activity === activities.at(-1),
      });
      void sendProgress(this.model.learner, report);
    } catch (error) {
      LessonMonitor.report('lesson_progress_error', { error: String(error), ...trackInfo(this.model) });
    }
  }

  /** The next module's title, if the cursor is at the end of a module that gets the ending sheet. */
  private _celebratedNextModule(): string | undefined {
    const { data, dataWrapper } = this.model;
    if (!dataWrapper.isNonFinalModuleEnd()) return undefined;
    if (!CELEBRATED_MODULES.has(data.modules[dataWrapper.currentModuleIndex]!.type)) return undefined;
    return data.modules[dataWrapper.nextModuleIndex()!]!.title;
  }

  private get _completion(): ReqOfCompleteLesson {
    const { data, studyProgressId, maxContinuousCorrectNum: continuousAcc } = this.model;
    return ReqOfCompleteLesson.from({ lessonId: data.id, studyProgressId, continuousAcc });
  }

  /**
   * With its own activities done, the server would start the lesson over. So from then on it is due to be completed,
   * although inserted exercises may still follow: the learner can leave at one of them, or lose the app.
   */
  private _keepCompletion(): void {
    const { model } = this;
    if (model.enterFrom === 'cms' || !model.dataWrapper.isLastNormal() || !model.canShowResult()) return;
    void this._pendingCompletion.save(this._completion);
  }

  private async _gotoResultPage(): Promise<void> {
    if (this.model.enterFrom === 'cms') return this._end({ kind: 'previewed' });
    this._phase = 'completing';
    this._view.onChange();
    await this._completeLessons(this._completion);
  }

  /** Completes a run that was played to its end on an earlier visit. */
  private async _resumeCompletion(request: ReqOfCompleteLesson): Promise<void> {
    this._phase = 'completing';
    // A server that keeps refusing must not lock the learner out of the lesson: the next visit plays it.
    if (await this._completeLessons(request)) await this._pendingCompletion.clear();
  }

  /** Repeats the request until it succeeds or the learner gives up. Resolves with the last response. */
  private async _completeLessons(request: ReqOfCompleteLesson): Promise<RespOfCompleteLesson | undefined> {
    const { learner, data, studyProgressId } = this.model;
    // The learner doesn't study while the lesson is completed, however long they take to retry.
    this._stopwatch.submitTime();
    // Awaited so that the last progress report, which is stored first, is sent before the completion.
    await AnswerDataManager.getInstance().clear(data.id, studyProgressId, learner);
    let response: RespOfCompleteLesson | undefined;
    while (this._phase === 'completing') {
      response = await sendWork(learner, async (api) => {
        const answer = await api.CompleteLesson(request);
        // Here, because a success may come after the time limit, while the learner is asked whether to retry.
        if (answer?.errNo === 0) this._onCompleted(request, answer);
        return answer;
      });
      if (response?.errNo === 0) break;
      if (this.model.isEmpty()) this._end({ kind: 'failed' });
      else if (this._phase === 'completing' && (await this._view.askRetry())) await resendReports(learner);
      else this._end({ kind: 'abandoned' });
    }
    return response;
  }

  private _onCompleted(request: ReqOfCompleteLesson, response: RespOfCompleteLesson): void {
    void this._pendingCompletion.clear();
    void discardProgress(this.model.learner, request.studyProgressId);
    lessonCompletedNotifier.notifyListeners();
    this._end({ kind: 'completed', response });
  }

  private _end(end: SessionEnd): void {
    if (this._phase === 'closed') return;
    this.close();
    this._view.onEnd(end);
  }
}
