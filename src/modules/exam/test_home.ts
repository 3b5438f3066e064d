import { askServer } from '@/infra/util/ask_server';
import { ReqOfGetLevelTestHome, type RespOfGetLevelTestHome } from '@/protocol/common';
import { type PlacementConfig, type PlacementOptions, placementTest } from './exam_config';

export const fetchTestHome = () => askServer((api) => api.GetLevelTestHome(new ReqOfGetLevelTestHome()));

/** Continues the unfinished test if there is one. */
export function placementTestOf(home: RespOfGetLevelTestHome, options: Partial<PlacementOptions>): PlacementConfig {
  return placementTest({
    testId: home.unFinishTestId,
    lessonId: home.lessonId,
    userFeedBack: home.feedBack,
    preIndex: home.answerProgress,
    totalCount: home.estimateExerCnt,
    campUrl: home.campSchema,
    replacedTestId: options.testId === 0n ? home.unFinishTestId : 0n,
    ...options,
  });
}
