import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { MediaStatus, mediaNotifier } from '@/infra/audio/media_notifier';
import { VTScaffold } from '@/infra/base';
import { leavePage } from '@/infra/router/leave_page';
import { RouterUtil } from '@/infra/router/router_util';
import { LoadingBar } from '@/infra/widget/loading/loading_bar';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { showReviewReportPopUpNotice } from '@/modules/learn/review_report';
import { learnDetailNotifier } from '@/modules/lesson/lesson_entry';
import { LoginService } from '@/modules/login/login_service';
import { Account } from '@/packages/account';
import { debugPrint } from '@/platform';
import { type Activity, ActivityType, type RespOfCompleteLesson } from '@/protocol/common';
import {
  AnimatedSwitcher,
  type Animation,
  BackScope,
  Box,
  GlobalKey,
  IgnorePointer,
  Moving,
  Positioned,
  Stack,
  view,
} from '@/toolkit';
import { ActivityInherited } from './activity_inherited';
import { activityPageOf } from './activity_pages';
import type { ModuleActivity } from './data/activity_data_wrapper';
import { ActivityModel, type LessonRun } from './data/activity_model';
import { reportTerminateLessonEvent } from './data/activity_requests';
import { preloadActivity } from './data/preload_activity';
import { ActivityEndingManager } from './ending/activity_ending';
import { ActivityHeader, type ActivityHeaderState } from './header/activity_header';
import { ActivityStudyTime } from './main/activity_study_time';
import {
  askToRetryCompletion,
  askToStay,
  COMPLETION_FAILED,
  closeDialogsOn,
  closeLessonDetailBelow,
} from './main/leave_lesson';
import { LessonSession, type SessionEnd } from './main/lesson_session';
import { clickRetrieveDialog, exitLog, showRetrieveDialog } from './monitor/activity_log';
import { ActivityLearnNextTimeFeedback } from './widget/feedback/learn_next_time_feedback';

const PAGE_FADE_MS = 120;
const CLOSE_DELAY_MS = 300;
const FAREWELL_MS = 2000;
const LOADING_DELAY_MS = 500;

export interface ActivityMainProps extends LessonRun {
  /** Chooses an activity's page. Defaults to the app's table. */
  pageOf?: typeof activityPageOf;
}

/**
 * The lesson player: one activity at a time under the header. `LessonSession` decides what happens; this page draws it,
 * shows its dialogs and navigates. The back key is refused, so the close icon is the only early way out.
 */
class ActivityMainState extends ActivityStudyTime<ActivityMainProps> {
  private _session!: LessonSession;
  /** The page on show. Its key is not the rank: skipping oral practice can give the next entry the same one. */
  private _page?: { key: number; holder: ActivityInherited };
  private _isCloseDisabled = false;
  private _onCovered?: () => void;
  private readonly _header = new GlobalKey<ActivityHeaderState>();

  private get _model(): ActivityModel {
    return this._session.model;
  }

  override initState() {
    super.initState();
    this._session = new LessonSession(new ActivityModel(this.widget), this.stopwatch, {
      onChange: () => this.setState(() => this._followCursor()),
      preload: preloadActivity,
      showModuleEnding: (nextModuleName) =>
        new Promise((next) => ActivityEndingManager.show({ context: this.context, nextModuleName, next })),
      askRetry: () => this._askRetry(),
      onEnd: (end) => this._onEnd(end),
    });
    this.own(() => this._session.close());
    this.own(Account.instance.addObserver({ observer: this, callback: () => this._closeForNextLearner() }));
    void this._session.start();
  }

  override didPushNext(): void {
    super.didPushNext();
    this._onCovered?.();
  }

  onSubmitTime(start: number, end: number): void {
    this._session.reportStudyTime(start, end);
  }

  build() {
    return (
      <BackScope onBack={() => false}>
        <VTScaffold
          body={
            this._page ? (
              this._body(this._page.key, this._page.holder)
            ) : (
              <LoadingBar initialShow delay={LOADING_DELAY_MS} />
            )
          }
        />
      </BackScope>
    );
  }

  private _body(key: number, holder: ActivityInherited): ReactNode {
    const { activity } = holder.currentActivity;
    return (
      <Stack fit="expand">
        <AnimatedSwitcher duration={PAGE_FADE_MS} fit="expand" newBelow transition={fadeOutgoing}>
          <ActivityInherited.Provider key={key} value={holder}>
            {this._pageOf(activity)?.(activity, this._model) ?? <Box color={Palette.white} />}
          </ActivityInherited.Provider>
        </AnimatedSwitcher>
        <Positioned left={0} top={0} right={0}>
          <ActivityHeader
            globalKey={this._header}
            player={holder}
            useWhiteX={isDarkPage(activity, this._model)}
            onCloseTap={() => void this._onCloseTap()}
          />
        </Positioned>
        {this._session.isCompleting && <LoadingBar initialShow delay={LOADING_DELAY_MS} isDarkTheme hasBackground />}
      </Stack>
    );
  }

  private _pageOf(activity: Activity) {
    return (this.widget.pageOf ?? activityPageOf)(activity);
  }

  private _followCursor(): void {
    const entry = this._model.currentActivity();
    if (!entry || entry === this._page?.holder.currentActivity) return;
    this._page = { key: (this._page?.key ?? 0) + 1, holder: this._holderOf(entry) };
    if (!this._pageOf(entry.activity)) this.after(0, () => void this._session.passOver(entry));
  }

  private _holderOf(entry: ModuleActivity): ActivityInherited {
    const { _session: session, _model: model, stopwatch } = this;
    // A page lives on while it fades out, and must not disturb its successor.
    const isCurrent = () => entry === model.currentActivity();
    return {
      model,
      data: model.data,
      studyProgressId: model.studyProgressId,
      currentActivity: entry,
      next: (options) => session.next(entry, options),
      nextButtonContent: () => model.nextButtonText(),
      switchActivity: (target) => session.switchActivity(target),
      onSkipOral: () => session.skipOral(entry),
      submitAnswer: (answer, options) => session.submitAnswer(answer, options),
      closeLogActivity: (result) => session.closeLogActivity(entry, result),
      startTime: () => void (isCurrent() && stopwatch.startTime()),
      submitTime: () => void (isCurrent() && stopwatch.submitTime()),
      onCloseStyleChange: (isWhite) => void (isCurrent() && this._header.currentState?.onCloseStyleChange(isWhite)),
      disableCloseStatus: (milliseconds = 0) => {
        this._isCloseDisabled = true;
        this.after(milliseconds, () => (this._isCloseDisabled = false));
      },
    };
  }

  private async _onCloseTap(): Promise<void> {
    if (this._isCloseDisabled) return;
    const { _model: model } = this;
    this.stopwatch.interrupt('dialog');
    showRetrieveDialog(model);
    const stays = await askToStay(this.context, model);
    if (stays === undefined) return;
    if (stays) this.stopwatch.resume('dialog');
    else await this._leave();
    clickRetrieveDialog(model, stays);
  }

  /** Closes the lesson when another learner logs in. The one who began it continues on their next visit. */
  private _closeForNextLearner(): void {
    if (!Account.instance.isLogin || this._model.learner.isCurrent) return;
    this._session.close();
    this._quitStudy();
  }

  private async _askRetry(): Promise<boolean> {
    // A late success may have completed the lesson while another page was in front.
    if (!(await this.context.route?.whenCurrent()) || !this._session.isCompleting) return false;
    const retries = await askToRetryCompletion(this.context);
    // Only the learner who played the lesson can complete it.
    if (retries && !this._model.learner.isCurrent) await LoginService.requestLogin(this.context, 'lesson');
    return retries;
  }

  private async _leave(): Promise<void> {
    const { _model: model } = this;
    const { activity } = model.currentActivity()!;
    this._session.close();
    // The page stays while the farewell form loads. Nothing may play on until it has gone.
    this.context.route!.isFinished = true;
    mediaNotifier.announce(MediaStatus.Play);
    void reportTerminateLessonEvent(model.learner, model.data.id, activity);
    exitLog(model);
    await ActivityLearnNextTimeFeedback.show(this.context, activity, model.data);
    // Removed first, or uncovering it would reload it.
    closeLessonDetailBelow(this.context.route);
    this._quitStudy();
  }

  private _onEnd(end: SessionEnd): void {
    switch (end.kind) {
      case 'completed':
        this._openReport(end.response).catch(debugPrint);
        break;
      case 'previewed':
        this.after(CLOSE_DELAY_MS, () => this._quitStudy());
        break;
      case 'incomplete':
        ToastUtil.showShortToast('学习完成！继续加油哦~');
        this.after(FAREWELL_MS, () => this._quitStudy());
        break;
      case 'failed':
        ToastUtil.showShortToast(COMPLETION_FAILED);
        this._quitStudy();
        break;
      case 'abandoned':
        this._quitStudy();
        break;
    }
  }

  private async _openReport(response: RespOfCompleteLesson): Promise<void> {
    const { context } = this;
    const { enterFrom } = this._model;
    // An open leave dialog would otherwise outlive the player, under the report.
    closeDialogsOn(context.route);
    if (!(await context.route?.whenCurrent())) return;
    if (response.reportSummary.partKps.length > 0) await showReviewReportPopUpNotice(context, response, enterFrom);
    else {
      // The report's code may have to load first. Closing before that would uncover the map, whose walk would then
      // play unseen under the report.
      await new Promise((resolve) => {
        this._onCovered = () => resolve(undefined);
        RouterUtil()
          .navigator(context, response.h5ReportSchema, { params: { log_enter_from: enterFrom } })
          .catch(debugPrint)
          .then(resolve);
      });
    }
    learnDetailNotifier.notifyListeners();
    this.after(CLOSE_DELAY_MS, () => leavePage(context));
  }

  private _quitStudy(): void {
    closeDialogsOn(this.context.route);
    leavePage(this.context);
  }
}

export const ActivityMain = view(ActivityMainState);

/** The new page is there at once; the old one fades away above it and takes no touches. */
function fadeOutgoing(page: ReactNode, animation: Animation<number>, leaves: boolean): ReactNode {
  return (
    <Moving by={animation} className="tk-one" style={() => ({ opacity: leaves ? animation.value : 1 })}>
      <IgnorePointer ignoring={leaves}>{page}</IgnorePointer>
    </Moving>
  );
}

/** Whether the activity fills the screen with a video, on which the header needs its white style. */
function isDarkPage({ type }: Activity, model: ActivityModel): boolean {
  if (type === ActivityType.ACTIVITY_TYPE_PRESENT_VIDEO) return !model.isPresentMessage;
  return type === ActivityType.ACTIVITY_TYPE_SCENE_VIDEO || type === ActivityType.ACTIVITY_TYPE_ORAL_DIALOGUE;
}
