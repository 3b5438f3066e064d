import { VTLifecycleState, VTNetPageMixin } from '@/infra/base';
import { askServer } from '@/infra/util/ask_server';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { waitingTap } from '@/infra/util/timing/waiting_tap';
import { VTButtonStyle } from '@/infra/widget/vt_button';
import { AnsweredTest } from '@/modules/exam/answered_test';
import { levelUpTest } from '@/modules/exam/exam_config';
import { openExam } from '@/modules/exam/open_exam';
import { LessonDetailCardStatus, type LessonDetailModel, LessonDetailUI } from '@/modules/lesson/detail_layout';
import { TagType } from '@/modules/lesson/lesson_entry';
import {
  type AdvanceTestPart,
  ReqOfAdvanceTestPreview,
  type RespOfAdvanceTestPreview,
  TestPartStatus,
} from '@/protocol/common';
import { view } from '@/toolkit';

const { TestPartStatusUnStart, TestPartStatusDoing, TestPartStatusFinish } = TestPartStatus;

const CARD_STATUS = {
  [TestPartStatusUnStart]: LessonDetailCardStatus.uncompleted,
  [TestPartStatusDoing]: LessonDetailCardStatus.studying,
  [TestPartStatusFinish]: LessonDetailCardStatus.completed,
};

/** The entrance to the level-up test: its parts as the steps of a lesson detail page. */
class UpgradeTestPreviewState extends VTNetPageMixin(VTLifecycleState<{ enterFrom: string }>) {
  private _preview?: RespOfAdvanceTestPreview;

  override get needsLogin() {
    return true;
  }

  override initState() {
    super.initState();
    void this.loadData();
  }

  override onResume(): void {
    void this.loadData({ showLoading: false });
  }

  override async request() {
    const preview = await askServer((api) => api.AdvanceTestPreview(new ReqOfAdvanceTestPreview()));
    return () => {
      if (this.serverErrorInterceptor(preview)) return;
      if (!this._preview) {
        const params = { content: 'advance_pre_entrance', enter_from: this.widget.enterFrom, level: preview.levelName };
        void TallyoUtil.onEventV3('enter_page', params);
      }
      this._preview = preview;
      this.setNormalState();
    };
  }

  buildDataWidget() {
    const preview = this._preview!;
    return <LessonDetailUI model={assembleLevelTestDetailModel(preview, () => void this._start(preview))} />;
  }

  private readonly _start = waitingTap(async (preview: RespOfAdvanceTestPreview) => {
    if (this.logoutInterceptor()) return;
    const { lessonId, parts } = preview;
    const answered = await new AnsweredTest(this.learner).find(preview);
    const part =
      parts.findLast(({ partStatus }) => partStatus === TestPartStatusDoing) ?? parts[lastFinished(parts) + 1];
    const test = levelUpTest({
      learner: this.learner,
      testId: answered?.testId ?? preview.testId,
      lessonId,
      type: part?.partType,
      answered,
      userFeedBack: preview.feedBack,
      preIndex: preview.answerProgress,
      totalCount: preview.totalExerciseCnt,
      enterFrom: this.widget.enterFrom,
      level: preview.levelName,
    });
    await openExam(this.context, test);
  });
}

export const UpgradeTestPreview = view(UpgradeTestPreviewState);

function lastFinished(parts: readonly AdvanceTestPart[]): number {
  return parts.findLastIndex(({ partStatus }) => partStatus === TestPartStatusFinish);
}

function assembleLevelTestDetailModel(preview: RespOfAdvanceTestPreview, onStart: () => void): LessonDetailModel {
  const { parts, testId } = preview;
  const next = lastFinished(parts) + 1;
  return {
    coverImageUrl: 'assets/images/upgrade/upgrade_test.jpg',
    isCoverImgFromNet: false,
    tagType: TagType.TEST,
    title: preview.title,
    templateTextData: { template: preview.desc, values: [] },
    cardModels: parts.map((part, index) => ({
      index,
      cardNum: parts.length,
      lastCompletedIndex: lastFinished(parts.slice(0, index + 1)),
      title: part.partName,
      isLocked: false,
      status: CARD_STATUS[part.partStatus],
      predictCostSec: part.estimateTime,
      content: [part.desc],
      iconImageUrl: part.iconUrl,
    })),
    bottomButtons: [
      {
        content: testId !== 0n && parts[next] ? `继续「0${next + 1}.${parts[next].partName}」` : '开始测试',
        buttonStyle: VTButtonStyle.green,
        isDisable: parts.every(({ partStatus }) => partStatus === TestPartStatusUnStart),
        onTap: onStart,
      },
    ],
  };
}
