import { pushPage } from '@/infra/router/push_page';
import { askServer } from '@/infra/util/ask_server';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { ActivityMain } from '@/modules/activity/activity_main';
import { LessonTagType, ReqOfGetCMSLessonDetail, ReqOfGetExerciseIdsOfKP } from '@/protocol/common';
import type { State } from '@/toolkit';
import { lessonRequestOf } from './typed_ids';

/** Fetches content from the CMS and plays it above a page. A preview is never completed on the server. */
export class CmsPreview {
  constructor(
    private readonly _page: Pick<State, 'context' | 'mounted'>,
    private readonly _noResponseToast: string,
  ) {}

  /** Plays a lesson id or a list of exercise ids. */
  async playTyped(text: string): Promise<void> {
    if (text) await this._play(lessonRequestOf(text));
    else ToastUtil.showShortToast('id不能为空');
  }

  playExercises(exerciseIds: bigint[]): Promise<void> {
    return this._play(ReqOfGetCMSLessonDetail.from({ exerciseIds }));
  }

  /** Resolves with the exercises of a knowledge point, or shows a toast and resolves with `undefined`. */
  async exerciseIdsOf(kpId: bigint): Promise<bigint[] | undefined> {
    const response = await askServer((api) => api.GetExerciseIdsOfKP(ReqOfGetExerciseIdsOfKP.from({ kpId })));
    if (!response) ToastUtil.showShortToast(this._noResponseToast);
    return response?.exerciseIds;
  }

  private async _play(request: ReqOfGetCMSLessonDetail): Promise<void> {
    const response = await askServer((api) => api.GetCMSLessonDetail(request));
    if (response?.errNo !== 0) return void ToastUtil.showShortToast(response?.errTips ?? this._noResponseToast);
    if (!this._page.mounted) return;
    const { lesson } = response;
    const isNew = lesson.tagType === LessonTagType.LESSON_TAG_TYPE_NEW;
    const player = <ActivityMain data={lesson} studyProgressId={0n} isNew={isNew} enterFrom="cms" />;
    void pushPage(this._page.context, player);
  }
}
