import { askServer } from '@/infra/util/ask_server';
import { waitingTap } from '@/infra/util/timing/waiting_tap';
import { debugPrint, withTimeLimit } from '@/platform';
import {
  type Activity,
  ActivityFeedbackOptionsReq,
  type FeedbackOption,
  type FeedbackSource,
  ReqOfGetFeedbackOptions,
} from '@/protocol/common';
import type { BuildContext } from '@/toolkit';

/**
 * Returns the function that fetches the options of one form. It resolves with none after a failure or the time limit,
 * and when the page of `context` has closed or been covered meanwhile.
 *
 * @param limitMs how long the learner waits for the form
 */
export function feedbackOptionsLoader(source: FeedbackSource, limitMs = 30_000) {
  return waitingTap(async (context: BuildContext, { id, type }: Activity): Promise<FeedbackOption[]> => {
    const activityFeedback = ActivityFeedbackOptionsReq.from({ id, type });
    const request = ReqOfGetFeedbackOptions.from({ source, activityFeedback });
    const loading = askServer((api) => api.GetFeedbackOptions(request));
    const response = await withTimeLimit(loading, limitMs).catch(debugPrint);
    return response && context.route?.isCurrent ? response.options : [];
  });
}
