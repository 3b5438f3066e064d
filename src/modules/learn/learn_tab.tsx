/**
 * The home page's first tab: the course map with its overlays. `LearnLoader` fetches the data; the tab decides when to
 * refresh it (on return, tab selection, login changes and completed lessons) and renders the result.
 */
import { isInView, PageStatus, VTNetPageMixin, VTStatusBarModeState } from '@/infra/base';
import { CommonPlugin } from '@/infra/plugin/common_plugin';
import { LEARN_TAB } from '@/modules/home/home_notifiers';
import { lessonCompletedNotifier } from '@/modules/lesson/lesson_entry';
import { LoginService } from '@/modules/login/login_service';
import { debugPrint } from '@/platform';
import {
  GlobalKey,
  NotificationListener,
  Opacity,
  PositionedFill,
  ScrollController,
  Stack,
  type ValueNotifier,
  view,
} from '@/toolkit';
import { learnDataOnLoginStatusChange } from './data/learn_data';
import { LearnLoader, type LoadResult } from './data/learn_loader';
import { LearnCardLayer } from './learn_card_layer';
import { LearnInherited } from './learn_inherited';
import { LearnLevel } from './learn_level';
import { LearnNodeNotification } from './learn_notification';
import {
  learnLessonAni,
  learnMapLevelUpdateNotifier,
  learnMapTeacherBubbleNotifier,
  learnRefreshCard,
} from './learn_notifier';
import { LearnMap } from './map/learn_map';
import { getNeedLoadIdList } from './map/map_geometry';
import { scrollToCurrent } from './map/map_movement';
import { LearnDialogIntroManager } from './notification/learn_dialog_intro_manager';

export interface LearnTabProps {
  /** Index of the home page's selected tab. */
  homeTabNotifier?: ValueNotifier<number>;
}

const RETRY_DELAY_MS = 600;
const LOGIN_RELOAD_DELAY_MS = 200;
const LOGIN_RETURN_MS = 3000;
const SHOW_HOME_DELAY_MS = 150;

class LearnTabState extends VTNetPageMixin(VTStatusBarModeState<LearnTabProps>) {
  private readonly _loader = new LearnLoader({
    onResult: (result) => this._onResult(result),
    onFetchingHome: (isFetching) => this._onFetchingHome(isFetching),
    holdsWalk: (notice) => LearnDialogIntroManager.instance.needShowAdvancePop(notice),
  });
  /** Coming from the loading view, the map is laid out invisibly once so that it appears at the user's position. */
  private _isLayingOut = false;
  /** Until then, a return from another page doesn't refetch the home data. */
  private _resumeRefreshMs = 0;
  private readonly _scrollController = this.own(new ScrollController());
  private readonly _cardKey = new GlobalKey();
  private readonly _inherited: LearnInherited = {
    cardKey: this._cardKey,
    tabContext: () => this.context,
    setNeedResumeRefresh: (value) => this.setNeedResumeRefresh(value),
    setFetchHomeData: () => void this._loader.refetchHome(),
  };

  override initState() {
    super.initState();
    LearnDialogIntroManager.instance.reset();
    // At a start by a notification, its page may lie above already.
    LearnDialogIntroManager.instance.setIsInLearn(isInView(this.context));
    const { homeTabNotifier } = this.widget;
    if (homeTabNotifier) this.own(homeTabNotifier.listen(() => this._handleHomeTabNotifier()));
    LoginService.onLoginStatus(this, (isLogin) => this._handleLoginStatus(isLogin));
    this.own(() => LoginService.offLoginStatus(this));
    this.own(this._scrollController.listen(() => this._onScroll()));
    this.own(learnMapLevelUpdateNotifier.listen(() => this._onMapUpgradeNotify()));
    this.own(lessonCompletedNotifier.listen(() => this._onLessonCompleted()));
    this.own(learnLessonAni.listen(() => this._loader.loadNextMilestones()));
    void this.loadData({ showLoading: true });
  }

  override request(): Promise<void> {
    return this._loader.fetchHome(true);
  }

  override get followsLogins(): boolean {
    return false;
  }

  override afterBuild() {
    super.afterBuild();
    this._loader.didRender();
    this._updateStatusBar();
    if (this.pageStatus === PageStatus.normal && this._isLayingOut) this._reveal();
  }

  setNeedResumeRefresh(value: boolean): void {
    this._resumeRefreshMs = value ? 0 : Infinity;
  }

  private get _needResumeRefresh(): boolean {
    return Date.now() >= this._resumeRefreshMs;
  }

  // Refresh triggers

  override onResume(fromApp: boolean): void {
    if (this.context.navigator?.canPop()) return;
    debugPrint(`learn tab resume refresh ${fromApp}, ${this._needResumeRefresh}`);
    if (this._showsAnotherDay) void this._loader.refetchHome();
    else if (!fromApp && this._needResumeRefresh) void this._loader.fetchHome(true);
    this.setNeedResumeRefresh(true);
    LearnDialogIntroManager.instance.setIsInLearn(true);
  }

  override onPause(): void {
    LearnDialogIntroManager.instance.setIsInLearn(false);
  }

  private get _showsAnotherDay(): boolean {
    return this.pageStatus === PageStatus.normal && !this._loader.isHomeFromToday;
  }

  private _handleHomeTabNotifier(): void {
    this._updateStatusBar();
    if (this._isSelected) void this._loader.fetchHome(false);
  }

  private get _isSelected(): boolean {
    return this.widget.homeTabNotifier?.value === LEARN_TAB;
  }

  /** Only the map is dark, not the loading and error views. */
  private _updateStatusBar(): void {
    this.setStatusBarDarkMode(this._isSelected && this.pageStatus === PageStatus.normal);
  }

  /** Hides the map immediately, so that the next user never sees the previous user's. */
  private _handleLoginStatus(isLogin: boolean): void {
    // The login page is about to pop; that must not trigger a second fetch. A page that stays open may change the data.
    this._resumeRefreshMs = Date.now() + LOGIN_RETURN_MS;
    this._loader.clearMap();
    this.setLoadingState();
    this.after(LOGIN_RELOAD_DELAY_MS, () => void this.loadData());
    void learnDataOnLoginStatusChange(isLogin);
  }

  /** Otherwise the map would offer the lesson again, for instance on the return from a pop-up's page. */
  private _onLessonCompleted(): void {
    if (this.context.route?.isCurrent) void this._loader.refetchHome();
    else this.setNeedResumeRefresh(true);
  }

  /** A level-up page returned home, so the walk may start. */
  private _onMapUpgradeNotify(): void {
    this.setState(() => this._loader.releaseWalk());
  }

  private _onScroll(): void {
    const offset = this._scrollController.safeOffset;
    if (offset !== undefined) void this._loader.loadMilestones(getNeedLoadIdList(offset, this.context));
  }

  // Loader results

  private _onResult(result: LoadResult): void {
    switch (result) {
      case 'home':
        this._isLayingOut = this.pageStatus === PageStatus.loading;
        this.setNormalState();
        learnRefreshCard.value++;
        learnMapTeacherBubbleNotifier.value = this._loader.home!.notice.imNotice;
        break;
      case 'milestones':
        this.setNormalState();
        break;
      case 'empty':
        this.setEmptyState();
        break;
      case 'error':
        // A phone that has just been unlocked may have no network yet. The next return tries again.
        if (this._showsAnotherDay) break;
        this._loader.clearMap();
        this.setServerErrorState();
        break;
      case 'retry':
        this.after(RETRY_DELAY_MS, () => void this.loadData({ showLoading: true }));
        break;
    }
  }

  private _onFetchingHome(isFetching: boolean): void {
    LearnDialogIntroManager.instance.isFetchingHomeData = isFetching;
    // Without a map `_reveal` never runs, but the host must still hide its launch screen.
    if (!isFetching && this.pageStatus !== PageStatus.normal) CommonPlugin.showHome().catch(debugPrint);
  }

  // Rendering

  buildDataWidget() {
    return (
      <Stack>
        <PositionedFill>{this._isLayingOut && this.buildLoadingWidget()}</PositionedFill>
        <PositionedFill>
          <Opacity opacity={this._isLayingOut ? 0 : 1}>{this._buildContentWidget()}</Opacity>
        </PositionedFill>
      </Stack>
    );
  }

  private _reveal(): void {
    this.after(0, () => {
      if (!this._isLayingOut) return;
      this.setState(() => (this._isLayingOut = false));
      this.after(SHOW_HOME_DELAY_MS, () => CommonPlugin.showHome().catch(debugPrint));
    });
  }

  private _buildContentWidget() {
    const home = this._loader.home!;
    const { isFromHomeReq, pauseAni, needRefreshAni } = this._loader.mapProps;
    return (
      <LearnInherited.Provider value={this._inherited}>
        <NotificationListener type={LearnNodeNotification} onNotification={this._onNodeNotification}>
          <Stack>
            <PositionedFill>
              <LearnMap
                milestoneMap={this._loader.milestoneMap!}
                companions={home.mapCompanions}
                scrollController={this._scrollController}
                isFromHomeReq={isFromHomeReq}
                pauseAni={pauseAni}
                cardKey={this._cardKey}
                needRefreshAni={needRefreshAni}
                studyCount={home.userStudyLessonCount}
              />
            </PositionedFill>
            <PositionedFill>
              <LearnLevel isFromHomeReq={isFromHomeReq} />
            </PositionedFill>
            <PositionedFill>
              <LearnCardLayer
                card={home.card}
                notice={home.has('notice') ? home.notice : undefined}
                calendarEntrance={home.calendarEntrance}
                isFromHomeReq={isFromHomeReq}
              />
            </PositionedFill>
          </Stack>
        </NotificationListener>
      </LearnInherited.Provider>
    );
  }

  private readonly _onNodeNotification = ({ scrollToCurrent: isAsked }: LearnNodeNotification): boolean => {
    if (isAsked) scrollToCurrent(this.context, this._scrollController, this._cardKey);
    return true;
  };
}

export const LearnTab = view(LearnTabState);
