import { SpKeys } from '@/constants/sp_keys';
import { StoredRequests } from '@/infra/util/stored_requests';
import type { Learner } from '@/packages/account';
import { type LessonID, ReqOfCompleteLesson } from '@/protocol/common';

/** Longer than a progress report: a late completion takes nothing back that was done on another device. */
const KEPT_DAYS = 60;

/**
 * The completion request of one run, kept until the server has accepted it. Without it, a lesson that was played to its
 * end but not completed would start over when it is continued. Nothing here rejects.
 */
export class PendingCompletion {
  private readonly _stored: StoredRequests<ReqOfCompleteLesson>;

  constructor(
    learner: Learner,
    private readonly _lessonId: LessonID,
    private readonly _studyProgressId: bigint,
  ) {
    const decode = (bytes: Uint8Array) => ReqOfCompleteLesson.decode(bytes);
    this._stored = new StoredRequests(SpKeys.pendingCompletions, decode, learner, KEPT_DAYS);
  }

  async read(): Promise<ReqOfCompleteLesson | undefined> {
    return (await this._stored.read()).find((request) => this._isOwn(request));
  }

  async save(request: ReqOfCompleteLesson): Promise<void> {
    await this._stored.update((requests) => [...this._ofOtherRuns(requests), request]);
  }

  async clear(): Promise<void> {
    await this._stored.update((requests) => this._ofOtherRuns(requests));
  }

  private _ofOtherRuns(requests: ReqOfCompleteLesson[]): ReqOfCompleteLesson[] {
    return requests.filter((request) => !this._isOwn(request));
  }

  private _isOwn({ lessonId, studyProgressId }: ReqOfCompleteLesson): boolean {
    return studyProgressId === this._studyProgressId && lessonId.equals(this._lessonId);
  }
}
