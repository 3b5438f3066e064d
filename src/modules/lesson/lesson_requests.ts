/** The requests with which a lesson is loaded and started. */
import { askServer } from '@/infra/util/ask_server';
import { isOnline } from '@/infra/util/net_util';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { resendReports } from '@/modules/activity/saved_progress';
import type { Learner } from '@/packages/account';
import {
  type LessonID,
  ReqOfGetLessonDetail,
  ReqOfStartNewLesson,
  type RespOfGetLessonDetail,
  type RespOfStartNewLesson,
} from '@/protocol/common';

const showNetworkError = () => void ToastUtil.showShortToast('网络异常，请检查网络设置');

export async function getLessonDetail(lessonId: LessonID): Promise<RespOfGetLessonDetail | undefined> {
  // The response decides where the lesson resumes, so the server must first hear what was played offline.
  await resendReports();
  return askServer((api) => api.GetLessonDetail(ReqOfGetLessonDetail.from({ lessonId })));
}

/** Resolves only with a response that holds a lesson; any failure shows a toast. */
export async function getLessonDetailWithCatch(lessonId: LessonID): Promise<RespOfGetLessonDetail | undefined> {
  const response = (await isOnline()) ? await getLessonDetail(lessonId) : undefined;
  return response?.errNo === 0 && response.has('lesson') ? response : showNetworkError();
}

/** Creates a study progress, unless its learner is no longer logged in. Shows a toast when offline. */
export async function startNewLesson(learner: Learner, lessonId: LessonID): Promise<RespOfStartNewLesson | undefined> {
  if (!(await isOnline())) return showNetworkError();
  if (!learner.isCurrent) return undefined;
  return askServer((api) => api.StartNewLesson(ReqOfStartNewLesson.from({ lessonId })));
}
