import { isOnline } from '@/infra/util/net_util';
import { sendWork } from '@/infra/util/send_work';
import type { Learner } from '@/packages/account';
import { Mirel } from '@/packages/vt_mirel';
import { type ExerciseAnswer, type LessonID, ReqOfSubmitUserAnswer } from '@/protocol/common';

const MAX_UPLOADS = 3;
const NEXT_PASS_DELAY_MS = 3000;
/** The page has no close button while it waits, and a server that hangs can hold the queue up for minutes. */
const WAIT_LIMIT_MS = 30_000;

interface ReportBean {
  readonly request: ReqOfSubmitUserAnswer;
  tryCount: number;
  /** The server has answered an upload with an error. */
  isRefused: boolean;
}

const beanOf = (request: ReqOfSubmitUserAnswer): ReportBean => ({ request, tryCount: 0, isRefused: false });

/** Why the queue has stopped: no network, or the answers can't be delivered now, for instance to a logged-out user. */
export type Blockage = 'offline' | 'failed';

/**
 * Uploads the answers of a level-up test, one at a time. A failed upload goes to the back of the queue. After the third
 * try, an answer that the server refuses is dropped. Any other stays: the queue waits, and nothing is lost, until it is
 * used again. So it does without a network, and while the learner is logged out.
 */
export class ReportManager {
  private readonly _reportList: ReportBean[];
  private _uploading?: ReportBean;
  private _isReporting = false;
  private _waiting?: {
    onDone(): void;
    onBlocked(reason: Blockage): void;
    limit: ReturnType<typeof setTimeout>;
  };

  /**
   * @param _onSettled gets each answer that the server has accepted or that was dropped after its last try
   * @param unsent the answers of an earlier visit
   */
  constructor(
    private readonly _learner: Learner,
    private readonly _onSettled: (answer: ReqOfSubmitUserAnswer) => void,
    unsent: readonly ReqOfSubmitUserAnswer[] = [],
  ) {
    this._reportList = unsent.map(beanOf);
  }

  /** The answers that are queued or in flight. */
  get unsent(): ReqOfSubmitUserAnswer[] {
    const beans = new Set([this._uploading ?? [], this._reportList].flat());
    return [...beans].map(({ request }) => request);
  }

  submitAnswer(lessonId: LessonID, answers: readonly ExerciseAnswer[], testId: bigint): void {
    this._reportList.push(
      beanOf(ReqOfSubmitUserAnswer.from({ lessonId, answers: [...answers], testId, studyProgressId: 0n })),
    );
    void this._dispatch();
  }

  /**
   * Calls `onDone` once nothing is queued or in flight, also after `onBlocked` has been called for a queue that takes
   * too long. Replaces the callbacks of an earlier call.
   */
  finishCommit(onDone: () => void, onBlocked: (reason: Blockage) => void): void {
    clearTimeout(this._waiting?.limit);
    this._waiting = { onDone, onBlocked, limit: setTimeout(() => onBlocked('failed'), WAIT_LIMIT_MS) };
    void this._dispatch();
  }

  /** Drops the queued answers. An upload in flight goes on, with its retries. */
  onDestroy(): void {
    this._reportList.length = 0;
    clearTimeout(this._waiting?.limit);
    this._waiting = undefined;
  }

  private async _dispatch(): Promise<void> {
    if (this._isReporting) return;
    if (this._reportList.length === 0) {
      const waiting = this._waiting;
      this._waiting = undefined;
      clearTimeout(waiting?.limit);
      waiting?.onDone();
      return;
    }
    this._isReporting = true;
    const outcome = await this._runPass();
    this._isReporting = false;
    if (outcome === 'offline' || outcome === 'failed') {
      clearTimeout(this._waiting?.limit);
      this._waiting?.onBlocked(outcome);
    } else if (outcome === 'dropped' || this._reportList.length === 0) void this._dispatch();
    else setTimeout(() => void this._dispatch(), NEXT_PASS_DELAY_MS);
  }

  /** The list shrinks as `step` grows, so one pass sends only part of a longer queue. */
  private async _runPass(): Promise<'ended' | 'dropped' | Blockage> {
    for (let step = 0; step < this._reportList.length; step++) {
      const bean = this._reportList.shift()!;
      if (bean.tryCount >= MAX_UPLOADS && bean.isRefused) {
        this._onSettled(bean.request);
        return 'dropped';
      }
      this._uploading = bean;
      const blockage = await this._upload(bean);
      this._uploading = undefined;
      if (blockage) {
        this._reportList.unshift(bean);
        return blockage;
      }
    }
    return 'ended';
  }

  private async _upload(bean: ReportBean): Promise<Blockage | undefined> {
    if (bean.tryCount >= MAX_UPLOADS) {
      bean.tryCount = 0;
      return 'failed';
    }
    if (!this._learner.isCurrent) return 'failed';
    if (!(await isOnline())) return 'offline';
    const response = await sendWork(this._learner, (api) => api.SubmitUserAnswer(bean.request));
    if (response?.errNo === 0) {
      this._onSettled(bean.request);
      return undefined;
    }
    void Mirel.error('submit_answer', response?.errTips ?? '');
    bean.tryCount++;
    bean.isRefused ||= response !== undefined;
    this._reportList.push(bean);
    return undefined;
  }
}
