/** Turns the server's lesson detail into the model of the normal (not review) view. */
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { VTButtonStyle } from '@/infra/widget/vt_button';
import { StudyType } from '@/modules/activity/saved_progress';
import {
  LessonModuleType,
  LessonTagType,
  type RespOfGetLessonDetail,
  type UserLessonDetail,
  type UserLessonModule,
  UserLessonModuleStatus,
} from '@/protocol/common';
import { isNewLesson, logLessonType, TagType } from '../lesson_entry';
import {
  type LessonDetailBottomButton,
  type LessonDetailCardModel,
  LessonDetailCardStatus,
  type LessonDetailModel,
  type TemplateTextModel,
} from './lesson_detail_model';

/** What the page does for its views. */
export interface LessonDetailActions {
  gotoStudyInterceptor(studyType: StudyType, moduleIndex?: number): void;
  onSwitchLessonTap(): void;
  /** Opens the study report. */
  resultCallBack(): void;
}

type ButtonName = 'start' | 'resume' | 'change';

/** Sends a button's "show" event and returns its tap handler, which also sends the "click" event. */
type Logged = (name: ButtonName, action: () => void) => () => void;

const TAGS: Partial<Record<LessonTagType, TagType>> = {
  [LessonTagType.LESSON_TAG_TYPE_LEARNED]: TagType.LEARNED,
  [LessonTagType.LESSON_TAG_TYPE_REVIEW]: TagType.REVIEW,
};

const BUTTON_PARAMS = { target_type: 'button', position: 'lesson_preview' };

/** Each call sends the "show" events of the model's buttons. */
export function assembleModel(
  enterFrom: string,
  response: RespOfGetLessonDetail,
  actions: LessonDetailActions,
): LessonDetailModel {
  const { lesson } = response;
  const logged: Logged = (content, action) => {
    const params = { content, ...lessonParams(lesson, enterFrom), ...BUTTON_PARAMS };
    void TallyoUtil.onEventV3('show', params);
    return () => {
      action();
      void TallyoUtil.onEventV3('click', params);
    };
  };
  return {
    coverImageUrl: lesson.coverImage.url,
    isCoverImgFromNet: true,
    tagType: TAGS[lesson.tagType] ?? TagType.NEW_LESSON,
    title: lesson.title,
    templateTextData: recommendationOf(lesson),
    cardModels: cardsOf(lesson.modules, actions),
    bottomButtons: buttonsOf(response, actions, logged),
    onSwitchLesson: response.recommendLessons.length > 0 ? logged('change', actions.onSwitchLessonTap) : undefined,
  };
}

export function recommendationOf({ recommendMsg }: UserLessonDetail): TemplateTextModel {
  return { template: recommendMsg.template, values: recommendMsg.holds };
}

/** The analytics parameters that all events of the lesson detail share. */
export function lessonParams(lesson: UserLessonDetail, enterFrom: string) {
  return {
    enter_from: enterFrom,
    lesson_id: lesson.id.id,
    lesson_type: logLessonType(lesson.id),
    is_new: isNewLesson(lesson) ? '1' : '0',
  };
}

function statusOf({ isLocked, studyStatus }: UserLessonModule): LessonDetailCardStatus {
  if (isLocked) return LessonDetailCardStatus.locked;
  if (studyStatus === UserLessonModuleStatus.MODULE_STATUS_COMPLETED) return LessonDetailCardStatus.completed;
  if (studyStatus === UserLessonModuleStatus.MODULE_STATUS_STUDYING) return LessonDetailCardStatus.studying;
  return LessonDetailCardStatus.uncompleted;
}

function cardsOf(modules: readonly UserLessonModule[], actions: LessonDetailActions): LessonDetailCardModel[] {
  const lastReached = modules.findLastIndex((module) => !module.isLocked);
  return modules.map((module, index) => ({
    index,
    cardNum: modules.length,
    lastCompletedIndex: lastReached,
    title: module.title,
    isLocked: module.isLocked,
    status: statusOf(module),
    predictCostSec: module.predictCostSec,
    content:
      module.type === LessonModuleType.LESSON_MODULE_TYPE_EXPLAIN ? module.knowledgePoints : [module.description],
    iconImageUrl: module.iconImageUrl,
    onTap: () => {
      if (module.isLocked) ToastUtil.showShortToast('请耐心按学习步骤解锁课程哟');
      else actions.gotoStudyInterceptor(StudyType.moduleStudy, index);
    },
  }));
}

function buttonsOf(
  { lesson, studyReportSchema }: RespOfGetLessonDetail,
  actions: LessonDetailActions,
  logged: Logged,
): LessonDetailBottomButton[] {
  const { modules } = lesson;
  const nextIndex = modules.findLastIndex((module) => statusOf(module) === LessonDetailCardStatus.completed) + 1;
  const next = modules[nextIndex];
  if (next && lesson.studyProgressId > 0n && modules.some((module) => module.lastCompletedActivityId)) {
    const onTap = logged('resume', () => actions.gotoStudyInterceptor(StudyType.continueStudy));
    return [{ content: `继续「0${nextIndex + 1}.${next.title}」`, buttonStyle: VTButtonStyle.green, onTap }];
  }
  const report: LessonDetailBottomButton = {
    content: '查看学习报告',
    buttonStyle: VTButtonStyle.greenBorder,
    onTap: () => {
      actions.resultCallBack();
      void TallyoUtil.onEventV3('click', { content: 'study_report', ...BUTTON_PARAMS });
    },
  };
  const start: LessonDetailBottomButton = {
    content: '开始学习',
    buttonStyle: VTButtonStyle.green,
    isDisable: modules.every((module) => module.isLocked),
    onTap: logged('start', () => actions.gotoStudyInterceptor(StudyType.startStudy)),
  };
  return studyReportSchema ? [report, start] : [start];
}
