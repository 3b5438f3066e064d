/*
 * Takes the learner through the parts of a level-up test, handing each answer to an upload queue
 * and holding the next transition in `_dueStep`. `load` is the first start, the passage from one
 * part to the next and the retry alike, and does nothing unless that field is set. A part that
 * can't be loaded sets it again, which is what makes a retry possible. `_answeredTest` receives
 * the unsent answers at the last question and is told of each one that the queue has settled.
 */
import { isOnline } from '@/infra/util/net_util';
import { sendWork } from '@/infra/util/send_work';
import type { StudyStopwatch } from '@/modules/activity/study_time';
import {
  AdvanceTestPartType,
  type ExerciseAnswer,
  ReqOfAdvanceTestPreview,
  ReqOfGetAdvanceTestInfo,
} from '@/protocol/common';
import { AnsweredTest } from '../answered_test';
import type { LevelUpConfig } from '../exam_config';
import { handleData } from '../exam_type';
import { ExamRun, type RunPage } from './exam_run';
import { ReportManager } from './report_manager';

export interface LevelUpPage extends RunPage {
  readonly stopwatch: StudyStopwatch;
  openUpgradeResult(testId: bigint): void;
}

/**
 * The questions come as one list for each part. Neither the next part nor the result overtakes a queued answer. After
 * the last answer the learner can leave, or lose the app: the next visit sends what is left and opens the result.
 */
export class LevelUpRun extends ExamRun<LevelUpConfig, LevelUpPage> {
  private readonly _answeredTest = new AnsweredTest(this.learner);
  private readonly _queue = new ReportManager(
    this.learner,
    (answer) => void this._answeredTest.drop(answer),
    this.config.answered?.unsent,
  );
  private _partType = this.config.type;
  /** What happens once the queue is empty; a retry repeats it. Undefined while nothing is due. */
  private _dueStep?: 'part' | 'result' = this.config.answered ? 'result' : 'part';

  protected get serverProgress(): number {
    // A configured total below the number of loaded questions gives way to that number. With
    // preIndex 1, totalCount 4 and index 2 the result is 3 / 4.
    return (this.config.preIndex + this.index) / Math.max(this.config.totalCount, this.activities.length);
  }

  load(): void {
    if (!this._dueStep) return;
    this._queue.finishCommit(
      () => this._runDueStep(),
      (reason) => (reason === 'offline' ? this.page.setNetErrorState() : this.page.setServerErrorState()),
    );
    // Still due, so the queue is not empty.
    if (this._dueStep) this.page.setLoadingState();
  }

  override dispose(): void {
    super.dispose();
    this._queue.onDestroy();
  }

  protected onAnswer(delayMs: number, answers: readonly ExerciseAnswer[]): void {
    this.page.stopwatch.submitTime();
    this._queue.submitAnswer(this.config.lessonId, answers, this.testId);
    // Runs after `submitAnswer`, so that the saved list includes the last answer itself, be it
    // queued or already in flight.
    if (this._isLastQuestion && !this.config.isDebug) void this._answeredTest.save(this._queue.unsent);
    this.afterFeedback(delayMs, () => this._next());
  }

  private get _isLastQuestion(): boolean {
    return !this.hasNext && this._partType !== AdvanceTestPartType.PartTypeWritingTest;
  }

  private _next(): void {
    if (this.hasNext) {
      this.page.stopwatch.startTime();
      this.changePage(this.index + 1);
    } else if (this.config.isDebug) {
      this.page.close();
    } else {
      // Must be read before `_partType` changes: `_isLastQuestion` depends on it, and after the
      // writing part it would otherwise yield 'result' and skip the oral part.
      this._dueStep = this._isLastQuestion ? 'result' : 'part';
      // No other part has one after it.
      this._partType = AdvanceTestPartType.PartTypeOralTest;
      this.load();
    }
  }

  private _runDueStep(): void {
    const step = this._dueStep;
    // Cleared before the step runs, so that `load` ignores a further call while a part is being
    // fetched.
    this._dueStep = undefined;
    if (step === 'result') this.page.openUpgradeResult(this.testId);
    else if (step === 'part') void this._loadPart();
  }

  private async _loadPart(): Promise<void> {
    this.page.setLoadingState();
    const isConnected = await isOnline();
    if (isConnected && !this.config.isDebug) await this._fetchQuestions();
    if (this.isDisposed) return;
    // `_fetchQuestions` reports no failure of its own; a question to move on to is the sign of
    // success.
    if (isConnected && this.hasNext) return this._next();
    this._dueStep = 'part';
    if (isConnected) this.page.setServerErrorState();
    else this.page.setNetErrorState();
  }

  private async _fetchQuestions(): Promise<void> {
    const response = await this.ask((api) =>
      api.GetAdvanceTestInfo(ReqOfGetAdvanceTestInfo.from({ partType: this._partType, testId: this.testId })),
    );
    if (response?.errNo !== 0 || response.exercises.length === 0) return;
    this.testId = response.testId;
    this.activities.push(...handleData(response.exercises));
  }

  protected async findStartedTest(): Promise<bigint | undefined> {
    const preview = await sendWork(this.learner, (api) => api.AdvanceTestPreview(new ReqOfAdvanceTestPreview()));
    return preview?.errNo === 0 ? preview.testId : undefined;
  }
}
