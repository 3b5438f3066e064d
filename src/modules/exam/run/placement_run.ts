import { askServer } from '@/infra/util/ask_server';
import { isOnline } from '@/infra/util/net_util';
import { sendWork } from '@/infra/util/send_work';
import {
  ExerciseAnswer,
  LevelTestAnswerType,
  type LevelTestDebugData,
  ReqOfGetABSettings,
  ReqOfGetLevelTestHome,
  ReqOfGetLevelTestInfoV2,
  type RespOfGetLevelTestInfoV2,
} from '@/protocol/common';
import type { PlacementConfig } from '../exam_config';
import { handleData } from '../exam_type';
import { ExamRun, type RunPage } from './exam_run';

const NO_CHANCE_LEFT = 16001;

export interface PlacementPage extends RunPage {
  openResultSchema(schema: string): void;
  onNoChanceLeft(): void;
  onDebugData(data: LevelTestDebugData): void;
}

type DefineStatus =
  | 'answering'
  /** The answer's feedback plays while the next question loads. */
  | 'loading'
  /** The next question waits for the feedback to end. */
  | 'loaded'
  /** The learner waits for the next question. */
  | 'await_next'
  | 'load_error'
  | 'finish';

interface NumberedAnswer {
  exerciseSeq: number;
  answer: ExerciseAnswer;
}

/** The server picks every question: the request for the next one carries the answer to the last. */
export class PlacementRun extends ExamRun<PlacementConfig, PlacementPage> {
  private _status: DefineStatus = 'load_error';
  private _progressPercent = 0;
  /** Resent by every retry until the server has accepted it. */
  private _unsent?: NumberedAnswer;

  constructor(config: PlacementConfig, page: PlacementPage) {
    super(config, page);
    if (!config.showOralIntroSkip) this.answerStatus = LevelTestAnswerType.LEVEL_TEST_RESUME_ORAL;
  }

  protected get serverProgress(): number {
    return this._progressPercent / 100;
  }

  load(): void {
    // A second tap on "retry" would send the answer twice.
    if (this._status !== 'load_error') return;
    this._awaitNext();
    void this._fetchQuestion();
  }

  protected onAnswer(delayMs: number, [answer = new ExerciseAnswer()]: readonly ExerciseAnswer[]): void {
    if (this.config.isDebug) {
      this.afterFeedback(delayMs, () => this._next());
      return;
    }
    this._unsent = { exerciseSeq: this.exerciseSeq, answer };
    this._status = 'loading';
    if (delayMs === 0) this._awaitNext();
    else this.afterFeedback(delayMs, () => (this._status === 'loaded' ? this._next() : this._awaitNext()));
    void this._fetchQuestion();
  }

  private _awaitNext(): void {
    this._status = 'await_next';
    this.page.setLoadingState();
  }

  private _next(): void {
    this._status = 'answering';
    if (this.hasNext) this.changePage(this.index + 1);
    else this.page.close();
  }

  /** Ends the feedback too, so that its timer can't replace the error view or the result. */
  private _stop(status: 'load_error' | 'finish'): void {
    this._status = status;
    this.cancelFeedback();
  }

  private async _fetchQuestion(): Promise<void> {
    if (!(await isOnline())) {
      this._stop('load_error');
      this.page.setNetErrorState();
      return;
    }
    this.abEnableDefineTest ??= await lookUpHelps();
    if (this.config.isDebug) return this._onLoaded();
    // Leaving drops only the first request: an answer that was given still goes out.
    if (this.isDisposed && !this._unsent) return;
    const response = await (this._unsent ? this._sendAnswer(this._unsent) : this._ask());
    if (!this.isDisposed) this._onResponse(response);
  }

  /**
   * The server rejects a sequence number that it has seen: that of an answer whose response was lost, or of a question
   * that was answered on another device. A resend could never succeed. Asking without an answer, as a resumed test
   * does, then tells whether the test has moved on.
   */
  private async _sendAnswer(unsent: NumberedAnswer): Promise<RespOfGetLevelTestInfoV2 | undefined> {
    const response = await this._ask(unsent);
    const isRejected = response && response.errNo !== 0 && response.errNo !== NO_CHANCE_LEFT;
    if (!isRejected || this.isDisposed) return response;
    const current = await this._ask();
    const hasMovedOn = current?.errNo === 0 && (current.finished || current.exerciseSeq > unsent.exerciseSeq);
    return hasMovedOn ? current : response;
  }

  private _ask(answer?: NumberedAnswer): Promise<RespOfGetLevelTestInfoV2 | undefined> {
    return this.ask((api) =>
      api.GetLevelTestInfoV2(
        ReqOfGetLevelTestInfoV2.from({
          testId: this.testId,
          ...answer,
          enterFrom: this.config.isLanding ? 'landing' : 'my',
          scene: this.config.scene,
          answerStatus: this.answerStatus,
        }),
      ),
    );
  }

  protected async findStartedTest(): Promise<bigint | undefined> {
    const home = await sendWork(this.learner, (api) => api.GetLevelTestHome(new ReqOfGetLevelTestHome()));
    if (home?.errNo !== 0) return undefined;
    return home.unFinishTestId === this.config.replacedTestId ? 0n : home.unFinishTestId;
  }

  private _onResponse(response: RespOfGetLevelTestInfoV2 | undefined): void {
    if (response) this.page.onDebugData(response.debugData);
    if (response?.errNo === NO_CHANCE_LEFT) {
      this._stop('finish');
      this.page.onNoChanceLeft();
      return;
    }
    if (response?.errNo === 0) {
      this._unsent = undefined;
      this.testId = response.testId;
      this.exerciseSeq = response.exerciseSeq;
      this._progressPercent = response.progress;
      if (response.finished) {
        this._stop('finish');
        this.page.openResultSchema(response.testResultSchema);
        return;
      }
      this.activities.push(...handleData([response.exercise]));
    }
    this._onLoaded();
  }

  private _onLoaded(): void {
    if (!this.hasNext) {
      this._stop('load_error');
      this.page.setServerErrorState();
    } else if (this._status === 'await_next') {
      this._next();
    } else {
      this._status = 'loaded';
      // Moves the progress line while the feedback still plays.
      this.page.setNormalState();
    }
  }
}

async function lookUpHelps(): Promise<boolean> {
  const response = await askServer((api) => api.GetABSettings(ReqOfGetABSettings.from({ abItem: 'level_test' })));
  return response?.errNo === 0 && response.abConfig.get('enable') === 'true';
}
