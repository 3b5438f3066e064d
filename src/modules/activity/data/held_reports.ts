/**
 * Answers and study time. A report whose learner is logged out is held until they are back. Other failures lose it: the
 * server may have taken it already, and would count the time twice.
 */
import { SpKeys } from '@/constants/sp_keys';
import { sendWork } from '@/infra/util/send_work';
import { StoredRequests } from '@/infra/util/stored_requests';
import type { Learner } from '@/packages/account';
import type { RynClientApi } from '@/protocol/client';
import { ReqOfReportLessonStudyDuration, ReqOfSubmitUserAnswerV2 } from '@/protocol/common';
import type { Message } from '@/protocol/message';

class HeldReports<Request extends Message, Response extends { errNo: number }> {
  constructor(
    private readonly _key: string,
    private readonly _decode: (bytes: Uint8Array) => Request,
    private readonly _call: (api: RynClientApi, request: Request) => Promise<Response | undefined>,
  ) {}

  send(learner: Learner, request: Request): Promise<Response | undefined> {
    const hold = () => void this._storeOf(learner).update((held) => [...held, request]);
    return sendWork(learner, (api) => this._call(api, request), hold);
  }

  async resend(learner: Learner): Promise<void> {
    let held: Request[] = [];
    await this._storeOf(learner).update((all) => {
      held = all;
      return [];
    });
    await Promise.all(held.map((request) => this.send(learner, request)));
  }

  private _storeOf(learner: Learner): StoredRequests<Request> {
    return new StoredRequests(this._key, this._decode, learner);
  }
}

export const answerReports = new HeldReports(
  SpKeys.heldAnswers,
  (bytes) => ReqOfSubmitUserAnswerV2.decode(bytes),
  (api, request) => api.SubmitUserAnswerV2(request),
);

export const studyTimeReports = new HeldReports(
  SpKeys.heldStudyTime,
  (bytes) => ReqOfReportLessonStudyDuration.decode(bytes),
  (api, request) => api.ReportLessonStudyDuration(request),
);
