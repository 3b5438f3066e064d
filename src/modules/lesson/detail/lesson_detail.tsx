import type { ReactNode } from 'react';
import { VTLifecycleState, VTNetPageMixin } from '@/infra/base';
import { leavePage } from '@/infra/router/leave_page';
import { SLIDE_ROUTE } from '@/infra/router/router_style';
import { RouterUtil } from '@/infra/router/router_util';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { preloadLessonPlayer } from '@/modules/activity/open_player';
import type { StudyType } from '@/modules/activity/saved_progress';
import { AnswerDataManager } from '@/modules/activity/saved_progress';
import { EXAM_ROUTE } from '@/modules/exam/open_exam';
import { saveLearned } from '@/modules/learn/intro_data';
import { LoginService } from '@/modules/login/login_service';
import { debugPrint } from '@/platform';
import { IMLessonType, type LessonID, LessonTagType, RespOfGetLessonDetail } from '@/protocol/common';
import { PageRoute, view } from '@/toolkit';
import { learnDetailNotifier } from '../lesson_entry';
import { getLessonDetail } from '../lesson_requests';
import { LessonList } from '../list/lesson_list';
import { startLesson } from '../start_lesson';
import { templateRuns } from './lesson_detail_model';
import { assembleModel, type LessonDetailActions, lessonParams, recommendationOf } from './lesson_detail_normal_model';
import { LessonDetailUI } from './lesson_detail_ui';
import { showReviewGuidance, takeReviewGuidance } from './review/review_detail_guidance';
import { ReviewLessonDetailUI } from './review/review_lesson_detail_ui';

const REVIEW_NOTICE_MS = 1500;
const LEARNED_DELAY_MS = 3000;
/** The lesson player and the level tests. */
const STUDY_ROUTES = new Set<string | undefined>([SLIDE_ROUTE, EXAM_ROUTE]);

export interface LessonDetailProps {
  lessonId: LessonID;
  /** For analytics; "push" also turns a review lesson that is under way into a trip home. */
  enterFrom: string;
}

/**
 * The page of one lesson before it is studied. It reloads whenever the learner returns to it from the player, and
 * removes itself once the lesson has been completed.
 */
class LessonDetailState extends VTNetPageMixin(VTLifecycleState<LessonDetailProps>) {
  private _id!: LessonID;
  private _enterFrom = '';
  private _response = new RespOfGetLessonDetail();
  /** The review view's banner text. */
  private _message = '';
  private _needReload = true;
  private _needEnterLog = true;

  private readonly _actions: LessonDetailActions = {
    gotoStudyInterceptor: (studyType, moduleIndex) =>
      void this._gotoStudyInterceptor(studyType, moduleIndex).catch(debugPrint),
    onSwitchLessonTap: () => void this._switchLesson(),
    resultCallBack: () =>
      void this._withoutReload(() => RouterUtil().navigator(this.context, this._response.studyReportSchema)),
  };

  override initState() {
    super.initState();
    this._id = this.widget.lessonId;
    this._enterFrom = this.widget.enterFrom;
    void this.loadData();
    this.own(learnDetailNotifier.listen(() => leavePage(this.context)));
    // Starts loading the saved answers, so that they are there when the learner taps the button.
    AnswerDataManager.getInstance();
  }

  override didPopNext(): void {
    super.didPopNext();
    if (this._needReload) void this.loadData();
  }

  override async request() {
    const response = await getLessonDetail(this._id);
    return () => {
      if (!this.serverErrorInterceptor(response)) this._show(response).catch(debugPrint);
    };
  }

  private async _show(response: RespOfGetLessonDetail): Promise<void> {
    const { lesson, userNoticeToast } = response;
    this._id = lesson.id;
    this._response = response;
    if (this._isPushedReviewUnderWay()) {
      // Going home would end a lesson or test below this page.
      const isStudying = this.context.navigator!.routes.some(({ settings }) => STUDY_ROUTES.has(settings.name));
      return isStudying ? leavePage(this.context) : RouterUtil().goHome(this.context, {});
    }

    const recommendation = templateRuns(recommendationOf(lesson)).join('');
    this._message = lesson.reviewNoticeMsg || recommendation;
    this.setNormalState();
    preloadLessonPlayer().catch(debugPrint);
    this._enterLog();
    if (userNoticeToast) ToastUtil.showShortToast(userNoticeToast);

    const guidedPoint = await takeReviewGuidance(lesson);
    if (guidedPoint) await this._withoutReload(() => showReviewGuidance(this.context, guidedPoint));
    const noticeMs = lesson.reviewNoticeMsg ? REVIEW_NOTICE_MS : 0;
    const endNotice = () => response === this._response && this.setState(() => (this._message = recommendation));
    if (noticeMs) this.after(noticeMs, endNotice);
    // Not `after()`: the visit counts even if the page has closed by then.
    setTimeout(() => saveLearned().catch(debugPrint), noticeMs + LEARNED_DELAY_MS);
  }

  buildDataWidget(): ReactNode {
    const { _response: response, _actions: actions } = this;
    if (response.lesson.tagType === LessonTagType.LESSON_TAG_TYPE_REVIEW) {
      return <ReviewLessonDetailUI response={response} message={this._message} actions={actions} />;
    }
    return <LessonDetailUI model={assembleModel(this._enterFrom, response, actions)} />;
  }

  private _isPushedReviewUnderWay(): boolean {
    const { type } = this.widget.lessonId;
    const { lesson, uncompleteAiStudyProgressId } = this._response;
    return (
      this._enterFrom === 'push' &&
      (type === IMLessonType.LESSON_TYPE_REVIEW || type === IMLessonType.LESSON_TYPE_EXPERIENCE_REVIEW) &&
      (lesson.studyProgressId !== 0n || uncompleteAiStudyProgressId !== 0n)
    );
  }

  private _enterLog(): void {
    if (!this._needEnterLog) return;
    this._needEnterLog = false;
    const { lesson, studyReportSchema } = this._response;
    const isExperience = lesson.id.type === IMLessonType.LESSON_TYPE_EXPERIENCE_REVIEW;
    void TallyoUtil.onEventV3('enter_page', {
      // Misspelt in the analytics data as well.
      content: isExperience ? 'review_lesson_preview' : 'leeson_preview',
      ...lessonParams(lesson, this._enterFrom),
      is_report_show: studyReportSchema ? '1' : '0',
    });
  }

  private async _gotoStudyInterceptor(studyType: StudyType, moduleIndex?: number): Promise<void> {
    if (this.isLoggedOut) return void (await LoginService.requestLogin(this.context, this._enterFrom));
    const options = { learner: this.learner, enterFrom: this._enterFrom, studyType, moduleIndex };
    return startLesson(this.context, this._response.lesson, options);
  }

  private async _switchLesson(): Promise<void> {
    if (this.logoutInterceptor()) return;
    const { recommendLessons, uncompleteAiStudyProgressId, lesson } = this._response;
    const list = (
      <LessonList data={recommendLessons} isStudying={uncompleteAiStudyProgressId > 0n} currentId={lesson.id} />
    );
    const picked = await this._withoutReload(() => this.context.navigator?.push(new PageRoute<LessonID>(() => list)));
    if (!picked) return;
    this._id = picked;
    this._enterFrom = 'change';
    this._needEnterLog = true;
    void this.loadData();
  }

  /** Opens something above the page whose closing changes nothing about the lesson. */
  private async _withoutReload<T>(open: () => Promise<T> | undefined): Promise<T | undefined> {
    this._needReload = false;
    try {
      return await open();
    } finally {
      this._needReload = true;
    }
  }
}

export const LessonDetail = view(LessonDetailState);
