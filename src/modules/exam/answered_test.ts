import { SpKeys } from '@/constants/sp_keys';
import { StoredRequests } from '@/infra/util/stored_requests';
import type { Learner } from '@/packages/account';
import { ReqOfSubmitUserAnswer, type RespOfAdvanceTestPreview, TestPartStatus } from '@/protocol/common';

const KEPT_DAYS = 60;

export interface Answered {
  readonly testId: bigint;
  /** The answers that the server has not accepted yet. */
  readonly unsent: readonly ReqOfSubmitUserAnswer[];
}

/**
 * The level-up test that a learner has answered to its end, kept until they have its result. Without it, the server
 * would ask all questions again. It is kept here, because the server names a failed test in the same way, which the
 * learner may repeat. Nothing here rejects.
 */
export class AnsweredTest {
  /** The first request has no answer: it names the test. */
  private readonly _stored: StoredRequests<ReqOfSubmitUserAnswer>;

  constructor(learner: Learner) {
    const decode = (bytes: Uint8Array) => ReqOfSubmitUserAnswer.decode(bytes);
    this._stored = new StoredRequests(SpKeys.answeredTest, decode, learner, KEPT_DAYS);
  }

  /** Resolves with the test if the preview still waits for its result. */
  async find({ testId, lessonId, parts }: RespOfAdvanceTestPreview): Promise<Answered | undefined> {
    const [test, ...unsent] = await this._stored.read();
    // The server names no test once it has made up the result, which the learner may not have received.
    if (!test?.lessonId.equals(lessonId) || ![0n, test.testId].includes(testId)) return undefined;
    if (testId === 0n || parts.every(({ partStatus }) => partStatus === TestPartStatus.TestPartStatusFinish)) {
      return { testId: test.testId, unsent: [] };
    }
    // Without an answer to send, the questions that are left were asked by another device.
    return unsent.length > 0 ? { testId: test.testId, unsent } : undefined;
  }

  /** @param unsent includes the last answer */
  async save(unsent: readonly ReqOfSubmitUserAnswer[]): Promise<void> {
    const { testId, lessonId } = unsent.at(-1)!;
    await this._stored.update(() => [ReqOfSubmitUserAnswer.from({ testId, lessonId }), ...unsent]);
  }

  async drop(answer: ReqOfSubmitUserAnswer): Promise<void> {
    await this._stored.update((requests) => requests.filter((request) => !request.equals(answer)));
  }

  async clear(testId: bigint): Promise<void> {
    await this._stored.update((requests) => requests.filter((request) => request.testId !== testId));
  }
}
