/** The unpublished lessons that a preview user may play. */
import { BasePageState, VTAppBar } from '@/infra/base';
import { askServer } from '@/infra/util/ask_server';
import { waitingTap } from '@/infra/util/timing/waiting_tap';
import { medium } from '@/infra/widget/text/text_styles';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { openLessonPlayer } from '@/modules/activity/open_player';
import { isNewLesson } from '@/modules/lesson/lesson_entry';
import {
  type LessonID,
  type PreviewLesson,
  ReqOfGetCMSLessonDetail,
  type RespOfGetCMSLessonDetail,
} from '@/protocol/common';
import { ListTile, ListView, SafeArea, Text, view } from '@/toolkit';

const titleStyle = medium(16, 0xff222222);

class CMSLessonListState extends BasePageState<{ lessons: readonly PreviewLesson[] }> {
  override buildAppBar() {
    return <VTAppBar title={<Text style={titleStyle}>CMS Lesson</Text>} />;
  }

  buildContentWidget() {
    const { lessons } = this.widget;
    const buildRow = (index: number) => {
      const { title, lessonId } = lessons[index]!;
      return <ListTile title={title} onTap={() => void this._onTapLesson(lessonId)} />;
    };
    return (
      <SafeArea>
        <ListView itemCount={lessons.length} itemExtent={50} itemBuilder={buildRow} />
      </SafeArea>
    );
  }

  private readonly _onTapLesson = waitingTap(async (lessonId: LessonID) => {
    const response = await askServer((api) => api.GetCMSLessonDetail(ReqOfGetCMSLessonDetail.from({ lessonId })));
    if (!this.context.route?.isCurrent) return;
    if (response?.errNo === 0) await this._gotoLesson(response);
    else ToastUtil.showShortToast(response?.errTips ?? '接口错误哦');
  });

  private _gotoLesson({ lesson }: RespOfGetCMSLessonDetail): Promise<void> {
    const isNew = isNewLesson(lesson);
    return openLessonPlayer(this.context, { data: lesson, studyProgressId: 0n, isNew, enterFrom: 'cms' });
  }
}

export const CMSLessonList = view(CMSLessonListState);
