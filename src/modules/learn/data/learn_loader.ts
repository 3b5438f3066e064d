import { askServer } from '@/infra/util/ask_server';
import { DateUtils } from '@/infra/util/date_utils';
import { CalendarUtils } from '@/modules/attendance/attendance_model';
import { AppStatus } from '@/modules/service/app_status';
import { debugPrint } from '@/platform';
import {
  type HomeMilestoneMap,
  type HomeNotice,
  ReqOfGetHomeMilestoneMap,
  ReqOfHome,
  type RespOfHome,
} from '@/protocol/common';
import { learnLessonAni } from '../learn_notifier';
import { LearnMapDataCenter } from '../map/learn_map_data_center';
import { needSetFirstTimeCompleteLessonPerDay, saveFirstTimeCompleteLessonPerDay } from './learn_data';
import { RequestSlot } from './request_slot';

export type LoadResult =
  /** New home data with a map to show. */
  | 'home'
  /** More node states for the map that is already shown. */
  | 'milestones'
  | 'empty'
  | 'error'
  /** Loading threw for the first time; the page should reload shortly. */
  | 'retry';

export interface LearnLoaderDelegate {
  onResult(result: LoadResult): void;
  /** Called with true when a home request starts, and with false once its result has been delivered. */
  onFetchingHome(isFetching: boolean): void;
  /** Whether the notice opens a level-up pop-up, which the avatar's walk must wait for. */
  holdsWalk(notice: HomeNotice): boolean;
}

/**
 * The map's props in each state: where the latest data came from, and what the avatar's walk after a lesson may do.
 * A walk is "held" while a level-up pop-up is open, and "released" when the pop-up returns home.
 */
const MAP_STATES = {
  home: { isFromHomeReq: true, pauseAni: false, needRefreshAni: true },
  homeHeld: { isFromHomeReq: true, pauseAni: true, needRefreshAni: true },
  milestones: { isFromHomeReq: false, pauseAni: false, needRefreshAni: false },
  milestonesHeld: { isFromHomeReq: false, pauseAni: true, needRefreshAni: false },
  milestonesReleased: { isFromHomeReq: false, pauseAni: false, needRefreshAni: true },
} as const;

type MapState = keyof typeof MAP_STATES;

const HOME_INTERVAL_MS = 3000;
/** Keeps every scroll event from requesting milestones again after a failure. */
const MILESTONES_INTERVAL_MS = 3000;

/**
 * Loads and holds the learn tab's data: the home response, then the node states of the remaining milestones, one
 * request at a time. It has no views; the tab renders when its delegate gets a result, and then calls `didRender`.
 */
export class LearnLoader {
  private _home?: RespOfHome;
  /** The check-in day on which the home data was requested. */
  private _homeDay = CalendarUtils.now();
  private _milestoneMap?: HomeMilestoneMap;
  private _mapState: MapState = 'home';
  private readonly _homeSlot = new RequestSlot(HOME_INTERVAL_MS);
  private readonly _milestonesSlot = new RequestSlot(MILESTONES_INTERVAL_MS);
  private _canRetry = true;
  /** The data centre only knows which milestones are missing once the map has rendered the new data. */
  private _afterRender?: () => void;

  constructor(private readonly _delegate: LearnLoaderDelegate) {}

  get home(): RespOfHome | undefined {
    return this._home;
  }

  /** False on another check-in day, when the study time, the card and the notices no longer hold. */
  get isHomeFromToday(): boolean {
    return DateUtils.isSameDay(this._homeDay, CalendarUtils.now());
  }

  get milestoneMap(): HomeMilestoneMap | undefined {
    return this._milestoneMap;
  }

  get mapProps(): (typeof MAP_STATES)[MapState] {
    return MAP_STATES[this._mapState];
  }

  clearMap(): void {
    this._milestoneMap = undefined;
  }

  releaseWalk(): void {
    this._mapState = this.mapProps.isFromHomeReq ? 'home' : 'milestonesReleased';
  }

  didRender(): void {
    const next = this._afterRender;
    this._afterRender = undefined;
    next?.();
  }

  /** Does nothing while a home request is running or, unless forced, shortly after one started. */
  async fetchHome(force: boolean): Promise<void> {
    const ticket = this._homeSlot.tryStart({ force });
    if (!ticket) return;
    const day = CalendarUtils.now();
    this._delegate.onFetchingHome(true);
    try {
      const isFirstToday = await needSetFirstTimeCompleteLessonPerDay();
      const request = ReqOfHome.from({
        homeMapHash: this._milestoneMap?.homeMapHash ?? '',
        firstTimeCompleteLessonPerDay: isFirstToday,
        userPosition: LearnMapDataCenter.instance.userPosition,
      });
      const response = await askServer((api) => api.HomeV2(request));
      // `askServer` drops an earlier user's response. That is no failure, so it must not show the error view.
      if (!ticket.isStale) this._delegate.onResult(this._takeHome(response, isFirstToday, day));
    } catch (error) {
      if (!ticket.isStale) this._retryOnce(error);
    } finally {
      if (this._homeSlot.finish(ticket)) {
        this._delegate.onFetchingHome(false);
        if (ticket.isStale) void this.fetchHome(true);
      }
    }
  }

  /** Fetches data from after a change. The response to a running request is dropped. */
  refetchHome(): Promise<void> {
    this._homeSlot.expire();
    return this.fetchHome(true);
  }

  loadNextMilestones(): void {
    this._milestonesSlot.resetThrottle();
    void this.loadMilestones(LearnMapDataCenter.instance.needLoadIds([]));
  }

  /** Leaves the map unchanged on failure. Does nothing during a walk; the tab asks again when the walk ends. */
  async loadMilestones(milestoneIds: bigint[]): Promise<void> {
    const isWalking = learnLessonAni.value !== null && !this.mapProps.pauseAni;
    if (milestoneIds.length === 0 || isWalking || !AppStatus.instance.getLocalAppStatusWithLogin()) return;
    const ticket = this._milestonesSlot.tryStart();
    if (!ticket) return;
    const home = this._home;
    try {
      const homeMapHash = this._milestoneMap?.homeMapHash ?? '';
      const request = ReqOfGetHomeMilestoneMap.from({ milestoneIds, homeMapHash });
      const response = await askServer((api) => api.GetHomeMilestoneMap(request));
      // A response from before the last home data has an older user position, to which the avatar would move back.
      if (!this._milestoneMap || home !== this._home || response?.errNo !== 0) return;
      const map = withNodes(response.homeMilestoneMap, this._milestoneMap);
      if (map.mapNodes.length > 0) this._takeMilestones(map, milestoneIds);
    } catch (error) {
      debugPrint(`Load Error: ${error}`);
    } finally {
      this._milestonesSlot.finish(ticket);
      // The new map has asked for its milestones while this request was running, or will ask once it has rendered.
      if (this._milestoneMap && home !== this._home && !this._afterRender) this.loadNextMilestones();
    }
  }

  private _takeHome(home: RespOfHome | undefined, isFirstToday: boolean, day: Date): LoadResult {
    if (home?.errNo !== 0) return 'error';
    this._home = home;
    this._homeDay = day;
    this._milestoneMap = home.has('milestoneMap') ? withNodes(home.milestoneMap, this._milestoneMap) : undefined;
    this._mapState = this._delegate.holdsWalk(home.notice) ? 'homeHeld' : 'home';
    if (!this._milestoneMap?.mapNodes.length) return 'empty';
    if (isFirstToday) void saveFirstTimeCompleteLessonPerDay();
    this._afterRender = () => this.loadNextMilestones();
    return 'home';
  }

  private _takeMilestones(map: HomeMilestoneMap, milestoneIds: bigint[]): void {
    this._milestoneMap = map;
    this._mapState = this.mapProps.pauseAni ? 'milestonesHeld' : 'milestones';
    this._afterRender = () => {
      if (LearnMapDataCenter.instance.hasLoadIds(milestoneIds)) this.loadNextMilestones();
    };
    this._delegate.onResult('milestones');
  }

  /** Only the first exception in the loader's life is retried; later ones show the error view and are rethrown. */
  private _retryOnce(error: unknown): void {
    if (!this._canRetry) {
      this._delegate.onResult('error');
      throw error;
    }
    this._canRetry = false;
    debugPrint(error);
    this._delegate.onResult('retry');
  }
}

/** The server omits the nodes when their hash matches that of the map we already have. */
function withNodes(map: HomeMilestoneMap, held: HomeMilestoneMap | undefined): HomeMilestoneMap {
  if (held && map.homeMapHash === held.homeMapHash) map.mapNodes = held.mapNodes;
  return map;
}
