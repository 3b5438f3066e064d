import { isOnline } from '@/infra/util/net_util';
import { sendWork } from '@/infra/util/send_work';
import type { StudyStopwatch } from '@/modules/activity/study_time';
import { AdvanceTestPartType, type ExerciseAnswer, ReqOfGetAdvanceTestInfo } from '@/protocol/common';
import type { LevelUpConfig } from '../exam_config';
import { handleData } from '../exam_type';
import { ExamRun, type RunPage } from './exam_run';
import { ReportManager } from './report_manager';

export interface LevelUpPage extends RunPage {
  readonly stopwatch: StudyStopwatch;
  openUpgradeResult(testId: bigint): void;
}

/** The questions come as one list for each part. Neither the next part nor the result overtakes a queued answer. */
export class LevelUpRun extends ExamRun<LevelUpConfig, LevelUpPage> {
  private readonly _queue = new ReportManager(this.learner);
  private _partType = this.config.type;
  /** What happens once the queue is empty; a retry repeats it. Undefined while nothing is due. */
  private _dueStep?: 'part' | 'result' = 'part';

  protected get serverProgress(): number {
    return (this.config.preIndex + this.index) / Math.max(this.config.totalCount, this.activities.length);
  }

  load(): void {
    if (!this._dueStep) return;
    this.page.setLoadingState();
    this._finishCommit();
  }

  override dispose(): void {
    super.dispose();
    this._queue.onDestroy();
  }

  protected onAnswer(delayMs: number, answers: readonly ExerciseAnswer[]): void {
    this.page.stopwatch.submitTime();
    this._queue.submitAnswer(this.config.lessonId, answers, this.testId);
    this.afterFeedback(delayMs, () => this._next());
  }

  private _next(): void {
    if (this.hasNext) {
      this.page.stopwatch.startTime();
      this.changePage(this.index + 1);
    } else if (this.config.isDebug) {
      this.page.close();
    } else if (this._partType === AdvanceTestPartType.PartTypeWritingTest) {
      this._partType = AdvanceTestPartType.PartTypeOralTest;
      this._dueStep = 'part';
      this.load();
    } else {
      this._dueStep = 'result';
      this._finishCommit();
    }
  }

  private _finishCommit(): void {
    this._queue.finishCommit(
      () => this._runDueStep(),
      (reason) => (reason === 'offline' ? this.page.setNetErrorState() : this.page.setServerErrorState()),
    );
  }

  private _runDueStep(): void {
    const step = this._dueStep;
    this._dueStep = undefined;
    if (step === 'result') this.page.openUpgradeResult(this.testId);
    else if (step === 'part') void this._loadPart();
  }

  private async _loadPart(): Promise<void> {
    this.page.setLoadingState();
    const isConnected = await isOnline();
    if (isConnected && !this.config.isDebug) await this._fetchQuestions();
    if (this.isDisposed) return;
    if (isConnected && this.hasNext) return this._next();
    this._dueStep = 'part';
    if (isConnected) this.page.setServerErrorState();
    else this.page.setNetErrorState();
  }

  private async _fetchQuestions(): Promise<void> {
    const request = ReqOfGetAdvanceTestInfo.from({ partType: this._partType, testId: this.testId });
    const response = await sendWork(this.learner, (api) => api.GetAdvanceTestInfo(request));
    if (response?.errNo !== 0 || response.exercises.length === 0) return;
    this.testId = response.testId;
    this.activities.push(...handleData(response.exercises));
  }
}
