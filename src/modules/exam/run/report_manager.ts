import { askServer } from '@/infra/util/ask_server';
import { isOnline } from '@/infra/util/net_util';
import { Account } from '@/packages/account';
import { Mirel } from '@/packages/vt_mirel';
import { type ExerciseAnswer, type LessonID, ReqOfSubmitUserAnswer } from '@/protocol/common';

const MAX_UPLOADS = 3;
const NEXT_PASS_DELAY_MS = 3000;

interface ReportBean {
  readonly request: ReqOfSubmitUserAnswer;
  tryCount: number;
}

/**
 * Uploads the answers of a level-up test, one at a time. A failed upload goes to the back of the queue and is dropped
 * after the third try. Without a network the queue waits, and nothing is lost, until it is used again.
 */
export class ReportManager {
  private readonly _reportList: ReportBean[] = [];
  private readonly _session = Account.instance.session;
  private _isReporting = false;
  private _waiting?: { onDone(): void; onNoNetwork(): void };

  submitAnswer(lessonId: LessonID, answers: readonly ExerciseAnswer[], testId: bigint): void {
    const request = ReqOfSubmitUserAnswer.from({ lessonId, answers: [...answers], testId, studyProgressId: 0n });
    this._reportList.push({ request, tryCount: 0 });
    void this._dispatch();
  }

  /** Calls `onDone` once nothing is queued or in flight. Replaces the callbacks of an earlier call. */
  finishCommit(onDone: () => void, onNoNetwork: () => void): void {
    this._waiting = { onDone, onNoNetwork };
    void this._dispatch();
  }

  /** Drops the queued answers. An upload in flight goes on, with its retries. */
  onDestroy(): void {
    this._reportList.length = 0;
    this._waiting = undefined;
  }

  private async _dispatch(): Promise<void> {
    if (this._isReporting) return;
    if (this._reportList.length === 0) {
      const waiting = this._waiting;
      this._waiting = undefined;
      waiting?.onDone();
      return;
    }
    this._isReporting = true;
    const outcome = await this._runPass();
    this._isReporting = false;
    if (outcome === 'offline') this._waiting?.onNoNetwork();
    else if (outcome === 'dropped' || this._reportList.length === 0) void this._dispatch();
    else setTimeout(() => void this._dispatch(), NEXT_PASS_DELAY_MS);
  }

  /** The list shrinks as `step` grows, so one pass sends only part of a longer queue. */
  private async _runPass(): Promise<'ended' | 'dropped' | 'offline'> {
    for (let step = 0; step < this._reportList.length; step++) {
      const bean = this._reportList.shift()!;
      // A retry can outlive the page, and must not go out under the next login.
      if (bean.tryCount >= MAX_UPLOADS || Account.instance.session !== this._session) return 'dropped';
      if (!(await isOnline())) {
        this._reportList.unshift(bean);
        return 'offline';
      }
      bean.tryCount++;
      if (!(await submitUserAnswer(bean.request))) this._reportList.push(bean);
    }
    return 'ended';
  }
}

async function submitUserAnswer(request: ReqOfSubmitUserAnswer): Promise<boolean> {
  const response = await askServer((api) => api.SubmitUserAnswer(request));
  if (response?.errNo === 0) return true;
  void Mirel.error('submit_answer', response?.errTips ?? '');
  return false;
}
