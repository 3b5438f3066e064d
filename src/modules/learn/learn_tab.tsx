/**
 * The first tab of the home page: the course as a map, with what floats over it. It loads the home data, fetches what is
 * missing of the map while the learner scrolls, and loads anew when the learner comes back or another one logs in.
 */
import { PageStatus, VTNetPageMixin, VTStatusBarModeState } from '@/infra/base';
import { CommonPlugin } from '@/infra/plugin/common_plugin';
import { LoginService } from '@/modules/login/login_service';
import { AppStatus } from '@/modules/service/app_status';
import { Account } from '@/packages/account';
import { debugPrint } from '@/platform';
import { apiClient } from '@/protocol/client';
import { type HomeMilestoneMap, ReqOfGetHomeMilestoneMap, ReqOfHome, type RespOfHome } from '@/protocol/common';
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
import { LearnCardLayer } from './learn_card_layer';
import {
  learnDataOnLoginStatusChange,
  needSetFirstTimeCompleteLessonPerDay,
  saveFirstTimeCompleteLessonPerDay,
} from './learn_data';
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
import { LearnMapDataCenter } from './map/learn_map_data_center';
import { getNeedLoadIdList } from './map/map_geometry';
import { scrollToCurrent } from './map/map_movement';
import { LearnDialogIntroManager } from './notification/learn_dialog_intro_manager';

export interface LearnTabProps {
  /** The tab that the home page shows. */
  homeTabNotifier?: ValueNotifier<number>;
}

const LEARN_TAB = 0;
/** Without a special cause the data is not loaded again so soon. */
const FETCH_INTERVAL = 3000;
const RETRY_DELAY = 600;
const LOGIN_RELOAD_DELAY = 200;
const SHOW_HOME_DELAY = 150;
/** Scrolling does not ask at every step for milestones that did not come. */
const MILESTONES_INTERVAL = 3000;

export class LearnTabState extends VTNetPageMixin(VTStatusBarModeState<LearnTabProps>) {
  private _milestoneMap?: HomeMilestoneMap;
  /** The last answer for the home page. */
  private _home?: RespOfHome;
  /** What is on screen came with the home page's data, not as milestones that were missing. */
  private _isFromHomeReq = false;
  /** The walk on the map waits for a pop-up about a new level. */
  private _pauseAni = false;
  private _needRefreshAni = true;
  /** Whose home data, and whose milestones, are being loaded: nobody waits for an answer to the user before. */
  private _homeSession?: number;
  private _milestonesSession?: number;
  private _lastFetchTime = 0;
  private _canRetry = true;
  /** When milestones were asked for that have not come yet. */
  private _lastMilestonesTime = 0;
  /** Loading until the map has been laid out once, out of sight. */
  private _shownStatus?: PageStatus;
  private _needResumeRefresh = true;
  private _whenBuilt?: () => void;
  private readonly _scrollController = this.own(new ScrollController());
  private readonly _cardKey = new GlobalKey();
  private readonly _inherited: LearnInherited = {
    cardKey: this._cardKey,
    setNeedResumeRefresh: (value) => this.setNeedResumeRefresh(value),
    setFetchHomeData: (force) => this.setFetchHomeData(force),
  };

  override initState() {
    super.initState();
    this.setStatusBarDarkMode(true);
    LearnDialogIntroManager.instance.reset();
    const { homeTabNotifier } = this.widget;
    if (homeTabNotifier) this.own(homeTabNotifier.listen(() => this._handleHomeTabNotifier()));
    LoginService.onLoginStatus(this, (isLogin) => this._handleLoginStatus(isLogin));
    this.own(() => LoginService.offLoginStatus(this));
    this.own(this._scrollController.listen(() => this._onScroll()));
    this.own(learnMapLevelUpdateNotifier.listen(() => this._onMapUpgradeNotify()));
    this.own(learnLessonAni.listen(() => this._loadNextMilestones()));
    void this.loadData({ showLoading: true });
  }

  override request(): Promise<void> {
    return this._fetchHomeData(true);
  }

  override afterBuild() {
    super.afterBuild();
    const next = this._whenBuilt;
    this._whenBuilt = undefined;
    next?.();
    if (this.pageStatus === PageStatus.normal && this._shownStatus === PageStatus.loading) this._reveal();
  }

  // What the views below ask for.

  setFetchHomeData(force: boolean): void {
    void this._fetchHomeData(force);
  }

  setNeedResumeRefresh(value: boolean): void {
    this._needResumeRefresh = value;
  }

  // When the data is loaded anew.

  override onResume(fromApp: boolean): void {
    if (this.context.navigator?.canPop()) return;
    debugPrint(`learn tab resume refresh ${fromApp}, ${this._needResumeRefresh}`);
    if (!fromApp && this._needResumeRefresh) this.setFetchHomeData(true);
    this._needResumeRefresh = true;
    LearnDialogIntroManager.instance.setIsInLearn(true);
  }

  override onPause(): void {
    LearnDialogIntroManager.instance.setIsInLearn(false);
  }

  private _handleHomeTabNotifier(): void {
    if (this.widget.homeTabNotifier?.value !== LEARN_TAB) return;
    this.setFetchHomeData(false);
    this.setStatusBarDarkMode(true);
  }

  /** Nothing of one user's map may stay for the next one. */
  private _handleLoginStatus(isLogin: boolean): void {
    // The login page returns after this and need not load again.
    this._needResumeRefresh = !this.context.navigator?.canPop();
    this._milestoneMap = undefined;
    this.setLoadingState();
    this.own(setTimeout(() => void this.loadData(), LOGIN_RELOAD_DELAY));
    void learnDataOnLoginStatusChange(isLogin);
  }

  /** A page about a new level went back home: now the map may show the way there. */
  private _onMapUpgradeNotify(): void {
    this.setState(() => {
      this._pauseAni = false;
      this._needRefreshAni = true;
    });
  }

  // The home data

  private async _fetchHomeData(force: boolean): Promise<void> {
    const now = Date.now();
    const { session } = Account.instance;
    if (this._homeSession === session || (!force && now - this._lastFetchTime < FETCH_INTERVAL)) return;
    const isOutdated = () => session !== Account.instance.session;
    this._homeSession = session;
    this._lastFetchTime = now;
    LearnDialogIntroManager.instance.isFetchingHomeData = true;
    try {
      const isFirstToday = await needSetFirstTimeCompleteLessonPerDay();
      const response = await this._askForHome(isFirstToday);
      if (!isOutdated()) this._takeHome(response, isFirstToday);
    } catch (error) {
      if (!isOutdated()) this._onFetchError(error);
    } finally {
      if (this._homeSession === session) {
        this._homeSession = undefined;
        LearnDialogIntroManager.instance.isFetchingHomeData = false;
        if (isOutdated()) this.setFetchHomeData(true);
      }
      if (this.pageStatus !== PageStatus.normal) CommonPlugin.showHome().catch(debugPrint);
    }
  }

  private async _askForHome(firstTimeCompleteLessonPerDay: boolean): Promise<RespOfHome | undefined> {
    const request = ReqOfHome.from({
      homeMapHash: this._milestoneMap?.homeMapHash ?? '',
      firstTimeCompleteLessonPerDay,
      userPosition: LearnMapDataCenter.instance.userPosition,
    });
    return (await apiClient())?.HomeV2(request);
  }

  private _takeHome(home: RespOfHome | undefined, isFirstToday: boolean): void {
    this._home = home;
    this._milestoneMap = home?.has('milestoneMap') ? withNodes(home.milestoneMap, this._milestoneMap) : undefined;
    this._isFromHomeReq = true;
    if (this.serverErrorInterceptor(home)) return;
    this._pauseAni = LearnDialogIntroManager.needShowAdvancePop(home.notice);
    this._needRefreshAni = true;
    if (!this._milestoneMap?.mapNodes.length) {
      this.setEmptyState();
      return;
    }
    this._shownStatus = this.pageStatus;
    if (isFirstToday) void saveFirstTimeCompleteLessonPerDay();
    this._whenBuilt = () => this._loadNextMilestones();
    this.setNormalState();
    learnRefreshCard.value++;
  }

  /** Once the page tries again by itself. */
  private _onFetchError(error: unknown): void {
    if (!this._canRetry) {
      this.setServerErrorState();
      throw error;
    }
    this._canRetry = false;
    debugPrint(error);
    this.own(setTimeout(() => void this.loadData({ showLoading: true }), RETRY_DELAY));
  }

  // The rest of the map

  private _onScroll(): void {
    const offset = this._scrollController.safeOffset;
    if (offset !== undefined) void this._loadMilestones(getNeedLoadIdList(offset, this.context));
  }

  private _loadNextMilestones(): void {
    this._lastMilestonesTime = 0;
    void this._loadMilestones(LearnMapDataCenter.instance.needLoadIds([]));
  }

  /** Without a usable answer the map stays as it is. A walk on the map is not disturbed: its end asks again. */
  private async _loadMilestones(milestoneIds: bigint[]): Promise<void> {
    const { session } = Account.instance;
    const isWalking = learnLessonAni.value !== null && !this._pauseAni;
    if (milestoneIds.length === 0 || this._milestonesSession === session || isWalking) return;
    if (!AppStatus.instance.getLocalAppStatusWithLogin()) return;
    const now = Date.now();
    if (now - this._lastMilestonesTime < MILESTONES_INTERVAL) return;
    this._lastMilestonesTime = now;
    this._milestonesSession = session;
    try {
      const homeMapHash = this._milestoneMap?.homeMapHash ?? '';
      const request = ReqOfGetHomeMilestoneMap.from({ milestoneIds, homeMapHash });
      const response = await (await apiClient())?.GetHomeMilestoneMap(request);
      if (session !== Account.instance.session || !this._milestoneMap || response?.errNo !== 0) return;
      const map = withNodes(response.homeMilestoneMap, this._milestoneMap);
      if (map.mapNodes.length > 0) this._takeMilestones(map, milestoneIds);
    } catch (error) {
      debugPrint(`Load Error: ${error}`);
    } finally {
      if (this._milestonesSession === session) this._milestonesSession = undefined;
    }
  }

  private _takeMilestones(map: HomeMilestoneMap, milestoneIds: bigint[]): void {
    this._milestoneMap = map;
    this._isFromHomeReq = false;
    this._needRefreshAni = false;
    // The map learns what is still missing when it is built.
    this._whenBuilt = () => {
      if (LearnMapDataCenter.instance.hasLoadIds(milestoneIds)) this._loadNextMilestones();
    };
    this.setNormalState();
  }

  // The page

  buildDataWidget() {
    const isHidden = this._shownStatus === PageStatus.loading;
    return (
      <Stack>
        <PositionedFill>{isHidden && this.buildLoadingWidget()}</PositionedFill>
        <PositionedFill>
          <Opacity opacity={isHidden ? 0 : 1}>{this._buildContentWidget()}</Opacity>
        </PositionedFill>
      </Stack>
    );
  }

  private _reveal(): void {
    setTimeout(() => {
      if (this._shownStatus !== PageStatus.loading) return;
      this.setState(() => {
        this._shownStatus = PageStatus.normal;
      });
      setTimeout(() => CommonPlugin.showHome().catch(debugPrint), SHOW_HOME_DELAY);
    });
  }

  private _buildContentWidget() {
    const home = this._home!;
    learnMapTeacherBubbleNotifier.value = home.notice.imNotice;
    return (
      <LearnInherited.Provider value={this._inherited}>
        <NotificationListener type={LearnNodeNotification} onNotification={this._onNodeNotification}>
          <Stack>
            <PositionedFill>
              <LearnMap
                milestoneMap={this._milestoneMap!}
                companions={home.mapCompanions}
                scrollController={this._scrollController}
                isFromHomeReq={this._isFromHomeReq}
                pauseAni={this._pauseAni}
                cardKey={this._cardKey}
                needRefreshAni={this._needRefreshAni}
                studyCount={home.userStudyLessonCount}
              />
            </PositionedFill>
            <PositionedFill>
              <LearnLevel isFromHomeReq={this._isFromHomeReq} />
            </PositionedFill>
            <PositionedFill>
              <LearnCardLayer
                card={home.card}
                notice={home.has('notice') ? home.notice : undefined}
                calendarEntrance={home.calendarEntrance}
                isFromHomeReq={this._isFromHomeReq}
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

/** The server leaves the list of nodes out when it is that of the map at hand. */
function withNodes(map: HomeMilestoneMap, held: HomeMilestoneMap | undefined): HomeMilestoneMap {
  if (held && map.homeMapHash === held.homeMapHash) map.mapNodes = held.mapNodes;
  return map;
}
