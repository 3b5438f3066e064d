import { sendWork } from '@/infra/util/send_work';
import type { Learner } from '@/packages/account';
import type { RynClientApi } from '@/protocol/client';
import { type Activity, type ExerciseAnswer, LevelTestAnswerType } from '@/protocol/common';
import type { ExamConfig } from '../exam_config';

/** What a run needs of its page. */
export interface RunPage {
  setLoadingState(): void;
  /** Shows the current question. */
  setNormalState(): void;
  setNetErrorState(): void;
  setServerErrorState(): void;
  /** A debug run has no questions left. */
  close(): void;
}

/**
 * The flow of one test, without views: which question is on screen, what happens to its answer, and what the page shows
 * in between. It takes one answer for each question.
 */
export abstract class ExamRun<Config extends ExamConfig = ExamConfig, Page extends RunPage = RunPage> {
  /** Every question received so far. */
  readonly activities: Activity[];
  /** Of the question on screen; -1 before the first. */
  index = -1;
  /** Updated by every response. */
  testId: bigint;
  /** Sent with every placement request. */
  answerStatus = LevelTestAnswerType.LEVEL_TEST_DEFAULT_ANSWER;
  /** The server's number of the latest placement question. */
  exerciseSeq = 0;
  /** Undefined until the placement test has looked it up. */
  abEnableDefineTest?: boolean;

  /** The test is theirs, whoever logs in while its page is open. */
  readonly learner: Learner;
  protected isDisposed = false;
  private _mayHaveStarted = false;
  private _isAnswerDue = false;
  private _streak = { isRight: false, count: 0 };
  private _feedbackTimer?: ReturnType<typeof setTimeout>;

  constructor(
    protected readonly config: Config,
    protected readonly page: Page,
  ) {
    this.learner = config.learner;
    this.testId = config.testId;
    this.activities = config.isDebug ? [...config.activities] : [];
  }

  /** Starts the run, or retries the step that failed. */
  abstract load(): void;

  /** Asks which test the learner has begun. Resolves with 0 if there is none, and with `undefined` after a failure. */
  protected abstract findStartedTest(): Promise<bigint | undefined>;

  protected abstract get serverProgress(): number;

  protected abstract onAnswer(delayMs: number, answers: readonly ExerciseAnswer[]): void;

  get current(): Activity | undefined {
    return this.activities[this.index];
  }

  /** From 0 to 1. */
  get progress(): number {
    return this.config.isDebug ? this.index / this.activities.length : this.serverProgress;
  }

  /**
   * Asks for questions. A request without a test id starts a test, which costs a chance. If it gets no response, the
   * test may have begun all the same, so a retry first looks for it.
   */
  protected async ask<T extends { errNo: number; testId: bigint }>(
    call: (api: RynClientApi) => Promise<T | undefined>,
  ): Promise<T | undefined> {
    if (!this.current && this.testId === 0n && this._mayHaveStarted) {
      const started = await this.findStartedTest();
      if (started === undefined) return undefined;
      this.testId ||= started;
    }
    const response = await sendWork(this.learner, async (api) => {
      const answer = await call(api);
      // Here, because it may come after the time limit.
      if (answer?.errNo === 0) this.testId ||= answer.testId;
      return answer;
    });
    this._mayHaveStarted ||= !response;
    return response;
  }

  protected get hasNext(): boolean {
    return this.index < this.activities.length - 1;
  }

  /** @param delayMs how long the view's feedback plays before the next question */
  submitAnswer(delayMs: number, isRight: boolean, answers: readonly ExerciseAnswer[]): void {
    if (!this._isAnswerDue || this.isDisposed) return;
    this._isAnswerDue = false;
    this._streak = { isRight, count: this.continueCount(isRight) + 1 };
    this.onAnswer(delayMs, answers);
  }

  /** The number of right, or wrong, answers in a row, the latest included. */
  continueCount(isRight: boolean): number {
    return this._streak.isRight === isRight ? this._streak.count : 0;
  }

  changePage(index: number): void {
    if (index === this.index) return;
    this.cancelFeedback();
    this.index = index;
    this._isAnswerDue = true;
    this.page.setNormalState();
  }

  dispose(): void {
    this.isDisposed = true;
    this.cancelFeedback();
  }

  protected afterFeedback(delayMs: number, callback: () => void): void {
    this._feedbackTimer = setTimeout(callback, delayMs);
  }

  protected cancelFeedback(): void {
    clearTimeout(this._feedbackTimer);
  }
}
