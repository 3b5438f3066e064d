/*
 * Draws a placement or level-up test and carries out the navigation at its end. The run made in
 * initState holds the current question and progress, and gets the page itself as the object to
 * call back. The finishing callbacks and the ways of leaving early mostly meet in _navigate, which
 * waits until no sheet or dialog covers the page. Which screen follows depends on three things:
 * the kind of test, whether a placement test is a landing one, and whether its learner is still
 * logged in.
 */
import type { ReactNode } from 'react';
import { VTNetPageMixin } from '@/infra/base';
import { ProjectModePlugin } from '@/infra/plugin/project_mode_plugin';
import { leavePage } from '@/infra/router/leave_page';
import { RouterUtil } from '@/infra/router/router_util';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { openBySchema } from '@/infra/web/webview/open_by_schema';
import { confirm } from '@/infra/widget/dialog/confirm';
import { showKXModalBottomSheet } from '@/infra/widget/dialog/modal_bottom_sheet';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { ActivityStudyTime, reportTestStudyDuration } from '@/modules/activity/study_time';
import { openCamp } from '@/modules/guide/open_camp';
import { LoginService } from '@/modules/login/login_service';
import { UpgradeResult } from '@/modules/upgrade/upgrade_result';
import { Account } from '@/packages/account';
import { unwatched } from '@/platform';
import type { LevelTestDebugData } from '@/protocol/common';
import {
  AnimatedSwitcher,
  type Animation,
  GlobalKey,
  IgnorePointer,
  Moving,
  PageRoute,
  Positioned,
  Stack,
  view,
} from '@/toolkit';
import { isListenTestIntro } from './choice/listen_intro';
import { DebugListButton } from './exam_check/exam_debug_list';
import { ExamCommonView } from './exam_common_view';
import type { ExamConfig, PlacementConfig } from './exam_config';
import { ExamHeader, type ExamHeaderState } from './exam_header';
import { ExamInherited } from './exam_inherited';
import { examTypeOf, TIME_LIMITS } from './exam_type';
import { ExamFeedbackDialog, type ExitReasons } from './feedback/exam_feedback_dialog';
import type { ExamRun } from './run/exam_run';
import { type LevelUpPage, LevelUpRun } from './run/level_up_run';
import { type PlacementPage, PlacementRun } from './run/placement_run';
import { ExamStartCountDownPage } from './start/exam_start_count_down';

const SLIDE_MS = 333;

/** The page of a placement or level-up test. Its `run` decides what is shown; the page draws it and navigates. */
class ExamMainState
  extends VTNetPageMixin(ActivityStudyTime<ExamConfig>)
  implements ExamInherited, PlacementPage, LevelUpPage
{
  override interceptBack = true;
  /**
   * Set once in initState, according to isAdvance, before anything here reads it.
   */
  run!: ExamRun;
  /**
   * True while the countdown covers the first question. The question is already built beneath it
   * but takes no touches.
   */
  isCutDown = false;
  hasShowOralIntro = false;
  hadShowTripleWrong = false;
  showOralIntro = false;

  /**
   * Reaches the header's state directly, so that a change of the time or the hint does not rebuild
   * the whole page.
   */
  private readonly _header = new GlobalKey<ExamHeaderState>();
  private _isProjectMode = false;
  /**
   * Serves as a token as well as a callback: _navigate compares it by identity to find out whether
   * a later call has overtaken it.
   */
  private _latestNavigation?: () => void;

  get isAdvance(): boolean {
    return this.widget.isAdvance;
  }

  get abEnableDefineTest(): boolean {
    return this.run.abEnableDefineTest ?? false;
  }

  get showOralIntroSkip(): boolean {
    return this._placement?.showOralIntroSkip ?? false;
  }

  /**
   * Undefined for a level-up test, so an optional chain on it takes the other branch there.
   */
  private get _placement(): PlacementConfig | undefined {
    return this.widget.isAdvance ? undefined : this.widget;
  }

  override initState() {
    super.initState();
    const config = this.widget;
    if (config.isAdvance) {
      this.run = this.own(new LevelUpRun(config, this));
      void TallyoUtil.onEventV3('enter_page', { content: 'advance_entrance', level: config.level });
    } else {
      this.run = this.own(new PlacementRun(config, this));
      this.isCutDown = config.showOralIntroSkip;
      void unwatched(isListenTestIntro());
      // Arrives some time after the page has opened. It needs no setState, because nothing drawn
      // depends on it; debug data that comes earlier is not shown.
      void unwatched(ProjectModePlugin.isProjectMode().then((isOn) => (this._isProjectMode = isOn)));
      const params = { content: 'test_page', enter_from: config.enterFrom, test_id: String(config.testId) };
      void TallyoUtil.onEventV3('enter_page', params);
    }
    // Comes last because the run works through callbacks on this page, and they read the run field
    // assigned above.
    this.run.load();
  }

  /** The test belongs to its learner. The next one gets a page of their own. */
  override startAnew(): void {
    this._realExit();
  }

  override async refreshPage(): Promise<void> {
    const { run, context } = this;
    // The answers of a learner who was logged out during the test wait for their return.
    if (!run.learner.isCurrent) await LoginService.requestLogin(context, this.widget.enterFrom);
    // The page can be gone by the time the login ends. What the login led to is not examined here;
    // the run is loaded again in any case.
    if (this.mounted) run.load();
  }

  onSubmitTime(start: number, end: number): void {
    // The learner comes from the run, not from the current account, so time is booked to whoever
    // took the test even after a change of login.
    const { learner, testId } = this.run;
    void reportTestStudyDuration(learner, this.widget.lessonId, testId, start, end);
  }

  progress(warning: boolean, time: number): void {
    // The header exists only once there is a question. Until then currentState is undefined and
    // the call does nothing.
    this._header.currentState?.refresh(warning, time);
  }

  hideHint(isShown: boolean): void {
    this._header.currentState?.hideHint(isShown);
  }

  // The ends of a run

  close(): void {
    leavePage(this.context);
  }

  openResultSchema(schema: string): void {
    // A schema that can't be opened must not leave the learner stuck: the page goes back to its
    // current question, or exits if there is none.
    this._openResult(() => {
      if (openBySchema(this.context, schema, { closeCurrent: true })) return;
      // A test that was finished before it was resumed has no question to stay on.
      if (this.run.current) this.setNormalState();
      else this._realExit();
    });
  }

  openUpgradeResult(testId: bigint): void {
    // Runs beside the navigation; the result page does not wait for the fresh account data.
    void unwatched(Account.instance.fetchUserInfo());
    // Only a level-up test that was opened with earlier answers counts as a retry. An empty but
    // defined value counts too.
    const isRetry = this.widget.isAdvance && this.widget.answered !== undefined;
    const result = <UpgradeResult testId={testId} isRetry={isRetry} />;
    const route = new PageRoute(() => result, { name: 'upgrade_result' });
    this._openResult(() => void this.context.navigator?.pushReplacement(route));
  }

  /** Opens nothing once another learner has logged in. The page then closes by itself. */
  private _openResult(open: () => void): void {
    void this._navigate(() => {
      // Opens for the test's own learner and also when nobody is logged in. Only a different
      // learner who is logged in stops it.
      if (this.run.learner.isCurrent || !Account.instance.isLogin) open();
    });
  }

  onNoChanceLeft(): void {
    ToastUtil.showShortToast('三次测试机会已用完');
    // Disposes of the run before _navigate rather than inside it, since the navigation may have to
    // wait and the run has nothing left to do.
    this.run.dispose();
    void this._navigate(() => openCamp(this.context, this._placement?.campUrl ?? ''));
  }

  onDebugData({ entranceLevel, exportLevel }: LevelTestDebugData): void {
    if (this._isProjectMode) ToastUtil.showLongToast(`${entranceLevel} : ${exportLevel}`);
  }

  // Leaving early

  override async onBackPressed(): Promise<boolean> {
    if (this.isCutDown) this._realExit();
    else if (this.showOralIntro) void this._confirmExit(() => this._realExit());
    else this._askForReasons();
    return false;
  }

  override get backCallBack(): () => void {
    return () => {
      // Only a landing test returns to its camp. If that camp can't be opened, the regular exit
      // takes over instead of a plain close.
      const campUrl = this._placement?.isLanding ? this._placement.campUrl : '';
      if (openBySchema(this.context, campUrl, { closeCurrent: true })) return;
      // In onboarding there is no page beneath, or one that leads back to the same test.
      if (campUrl || !this.context.navigator?.canPop()) this._realExit();
      else this.close();
    };
  }

  /** During the oral intro the close button leads elsewhere than the back key. */
  private _onCloseButton(): void {
    if (!this.showOralIntro) return void this.onBackPressed();
    void this._confirmExit(() => {
      if (!this._placement?.isLanding) this.close();
      else this._leaveFor('//grading_test', { show_close: false, user_landing: true, log_enter_from: 'exam' });
    });
  }

  private async _confirmExit(exit: () => void): Promise<void> {
    const title = '一鼓作气完成测试结果最准确哦~\n确定要退出吗？';
    const goesOn = await confirm(this.context, { title, negative: '退出', positive: '继续测试' });
    // Leaves only on an explicit false from the negative button. Any other result keeps the
    // learner in the test.
    if (goesOn === false) exit();
  }

  private _askForReasons(): void {
    // The sheet reports its reasons just before it closes, so the exit that follows starts while
    // the sheet is still on top. _navigate then holds it back until the sheet is gone.
    void showKXModalBottomSheet(this.context, () => (
      <ExamFeedbackDialog feedBack={this.widget.userFeedBack} exitCallBack={(reasons) => this._onReasons(reasons)} />
    ));
  }

  private _onReasons(reasons: ExitReasons): void {
    // Without a current question the id is sent as an empty string, and a negative index is raised
    // to 0, so -1 is reported as order 0.
    const config = this.widget;
    void TallyoUtil.onEventV3('click', {
      ...reasons,
      target_type: 'feedback',
      ...(config.isAdvance ? { position: 'advance_result', level: config.level } : { position: 'define_reslut' }),
      enter_from: config.enterFrom,
      excise_id: this.run.current?.id ?? '',
      order: Math.max(0, this.run.index),
    });
    this._realExit();
  }

  private _realExit(): void {
    // A landing test goes to the skip page, another placement test to its entrance while the
    // learner is logged in. A level-up test, or a placement test after a logout, just submits its
    // study time and closes.
    const placement = this._placement;
    if (placement?.isLanding) {
      this._leaveFor('//skip_test', { camp_url: placement.campUrl, no_level: false });
    } else if (placement && !this.isLoggedOut) {
      const { campUrl, enterFrom } = placement;
      this._leaveFor('//grading_test', { user_landing: false, camp_url: campUrl, log_enter_from: enterFrom });
    } else {
      // After a logout, the placement test's entrance would begin a test for the guest.
      this.stopwatch.submitTime();
      void this._navigate(() => this.close());
    }
  }

  private _leaveFor(url: string, params: Record<string, unknown>): void {
    // Stops the run at once, although the page may stay for a while until it is on top.
    this.run.dispose();
    void this._navigate(() => {
      void unwatched(RouterUtil().navigator(this.context, url, { params, navigatorType: 'pushReplacement' }));
    });
  }

  /**
   * Waits until this page is on top: a replacement would otherwise take the place of an open sheet or dialog. Only the
   * latest navigation counts.
   */
  private async _navigate(navigation: () => void): Promise<void> {
    // If A and then B are requested under an open sheet, both wait. When the sheet closes, the
    // field holds B, so A fails the comparison and only B runs. Without a route nothing runs.
    this._latestNavigation = navigation;
    if ((await this.context.route?.whenCurrent()) && navigation === this._latestNavigation) navigation();
  }

  /**
   * The question view is keyed by run.index: a new index makes the switcher slide in a fresh view,
   * while a rebuild at the same index keeps the view and its state. Nothing is drawn until the run
   * has a question.
   */
  buildDataWidget(): ReactNode {
    const { run, isCutDown } = this;
    if (!run.current) return null;
    return (
      <ExamInherited.Provider value={this}>
        <Stack fit="expand" clip>
          <IgnorePointer ignoring={isCutDown}>
            <Stack fit="expand">
              <AnimatedSwitcher duration={SLIDE_MS} fit="expand" transition={slide}>
                <ExamCommonView key={run.index} data={run.current} isCutDown={isCutDown} />
              </AnimatedSwitcher>
              <Positioned left={0} top={0} right={0}>
                <ExamHeader
                  globalKey={this._header}
                  progress={run.progress}
                  initialTime={TIME_LIMITS[examTypeOf(run.current)]}
                  exerciseSeq={run.exerciseSeq}
                  onClose={() => this._onCloseButton()}
                />
              </Positioned>
              {this.widget.isDebug && <DebugListButton run={run} />}
            </Stack>
          </IgnorePointer>
          {isCutDown && <ExamStartCountDownPage cutCallBack={() => this.setState(() => (this.isCutDown = false))} />}
        </Stack>
      </ExamInherited.Provider>
    );
  }
}

export const ExamMain = view(ExamMainState);

/** In from the right, out to the left. */
function slide(child: ReactNode, animation: Animation<number>, leaves: boolean): ReactNode {
  // At value 1 the child is in place, at 0 a full width away. At 0.25 an arriving question stands
  // 75% to the right, a leaving one 75% to the left. The leaving one ignores touches, so a late
  // tap can't answer it.
  const style = () => ({ transform: `translate3d(${(1 - animation.value) * (leaves ? -100 : 100)}%,0,0)` });
  return (
    <Moving by={animation} style={style}>
      <IgnorePointer ignoring={leaves}>{child}</IgnorePointer>
    </Moving>
  );
}
