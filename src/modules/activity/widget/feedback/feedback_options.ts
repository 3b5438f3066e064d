import { askServer } from '@/infra/util/ask_server';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { debugPrint, withTimeLimit } from '@/platform';
import {
  type Activity,
  ActivityFeedbackOptionsReq,
  type FeedbackOption,
  type FeedbackSource,
  ReqOfGetFeedbackOptions,
} from '@/protocol/common';
import type { BuildContext } from '@/toolkit';

/** Fetches the options of one form, one request at a time. */
export class FeedbackOptionsLoader {
  private _locked = false;

  /** @param _limitMs how long the learner waits for the form */
  constructor(
    private readonly _source: FeedbackSource,
    private readonly _limitMs = 30_000,
  ) {}

  get isLocked(): boolean {
    return this._locked;
  }

  /**
   * Resolves with none while another request runs, after a failure or the time limit, and when the page of `context`
   * has closed or been covered meanwhile.
   */
  async load(context: BuildContext, { id, type }: Activity): Promise<FeedbackOption[]> {
    if (this._locked) return [];
    const activityFeedback = ActivityFeedbackOptionsReq.from({ id, type });
    const request = ReqOfGetFeedbackOptions.from({ source: this._source, activityFeedback });
    this._locked = true;
    const loading = askServer((api) => api.GetFeedbackOptions(request)).finally(() => (this._locked = false));
    const inTime = withTimeLimit(loading, this._limitMs).catch(debugPrint);
    const response = await ToastUtil.duringSlowLoading(inTime);
    if (!response?.options.length || !context.route?.isCurrent) return [];
    return response.options;
  }
}
