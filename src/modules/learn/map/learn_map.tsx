/**
 * The learning map: the course as a scrollable list of tappable nodes. It scrolls to the user's position on mount, and
 * after a lesson animates the user's avatar from the old position to the new one (the "walk").
 */
import { flushSync } from 'react-dom';
import { VTLifecycleState, VTStateMixin } from '@/infra/base';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { preloadHomeRanks } from '@/infra/widget/animation/flare_view';
import { debugPrint } from '@/platform';
import type { HomeMilestoneMap, MapCompanions } from '@/protocol/common';
import {
  AnimatedBuilder,
  BouncingScrollPhysics,
  Box,
  fontsReady,
  GlobalKey,
  ListView,
  MediaInfo,
  type ScrollController,
  sameValue,
  ValueNotifier,
  view,
} from '@/toolkit';
import {
  LearnMapFinishAni,
  LearnMapSpeedInfo,
  learnMapEvents,
  learnMapFinishAniNotifier,
  learnMapSpeedNotifier,
  learnMapTapNotifier,
} from '../learn_notification';
import {
  learnLessonAni,
  learnMapCardChangedNotifier,
  learnMapLevelNotifier,
  learnMapPosVisibleNotifier,
  learnScrollPrepareLesson,
} from '../learn_notifier';
import { LearnLessonAni, type LearnPathInfo } from './avatar/learn_lesson_ani';
import { EndNode, HiddenMap } from './background/map_back_views';
import { getMapBackColor, getTopBottomMileStoneColor } from './background/map_look';
import { LearnMapDataCenter } from './learn_map_data_center';
import {
  getCardHeight,
  getCurrentNodeIndex,
  getFocusHeight,
  getIndexOffset,
  getItemHeight,
  isAvatarVisible,
} from './map_geometry';
import { scrollToIndex } from './map_movement';
import type { LearnInfo } from './map_nodes';
import { LearnItem } from './path/learn_item';
import './learn_map.css';

export interface LearnMapProps {
  milestoneMap: HomeMilestoneMap;
  companions: MapCompanions | undefined;
  /** Owned by the learn tab. */
  scrollController: ScrollController;
  /** True if the map came from a home response, false if from a milestone response. */
  isFromHomeReq: boolean;
  /** Defers the walk after a lesson. */
  pauseAni: boolean;
  /** Key of the card that overlaps the map's bottom. */
  cardKey: GlobalKey;
  /** Whether new data may start a walk. */
  needRefreshAni: boolean;
  studyCount: number;
}

/** Makes the map taller than the screen, so that nothing shows below it. */
const EXTRA_HEIGHT = 50;
/** Duration of the tap effect. */
const TAP_EFFECT_MS = 910;
/** How long a change of card waits for a tap effect before it re-renders the map. */
const RENDER_AFTER_TAP_MS = 900;
/** The pause before a walk: on a map that has just appeared, and after scrolling to the avatar. */
const FIRST_WALK_DELAY_MS = 300;
const WALK_DELAY_MS = 100;
const SPEED_INTERVAL_MS = 100;
/** An update within this time of the previous one doesn't replace a walk. */
const CLOSE_UPDATE_MS = 3000;

class LearnMapState extends VTStateMixin(VTLifecycleState<LearnMapProps>) {
  /** The model that the rows render: the pre-lesson one until the walk ends. */
  private _mapInfo!: LearnInfo;
  private _endMapInfo!: LearnInfo;
  private readonly _avatarKey = new GlobalKey();
  /** Apart from the view's state, since it changes while the map scrolls and the rows needn't render again. */
  private readonly _backColor = this.own(new ValueNotifier<number | undefined>(undefined));
  /** True if the next render should scroll to the user's position. */
  private _needFirstScroll = true;
  private _roomForCard = 0;
  /** As last rendered. Both change when the phone is folded or unfolded. */
  private _rowHeight = 0;
  private _focusHeight = 0;
  private _milestoneMap?: HomeMilestoneMap;
  private _companions?: MapCompanions;
  private _lessonAni?: LearnLessonAni;
  /** Keeps a walk from starting twice. */
  private _isPlaying = false;
  private _lastUpdateTime?: number;
  private _lastSpeed?: { time: number; offset: number };
  private readonly _physics = new BouncingScrollPhysics();

  override initState(): void {
    super.initState();
    this._setupAnimation(this._setupMapInfo());
    this._addScrollListener();
    this._addNotifyListener();
    // Some rows are sized by their text, so re-render once the fonts have loaded.
    void fontsReady().then(() => this.setState());
  }

  override didUpdateWidget(old: Readonly<LearnMapProps>): void {
    super.didUpdateWidget(old);
    const { needRefreshAni, pauseAni } = this.widget;
    const isClose = this._isCloseUpdate();
    if (needRefreshAni && !pauseAni) this._playAni();
    // Updates during a walk are deferred until it ends. A held walk is replaced, unless the update follows immediately.
    if (this._isPlaying || (this._lessonAni && isClose)) return;
    this._takeData(needRefreshAni);
  }

  override dispose(): void {
    this._dropAni();
    // The timer that would clear this is cancelled with the state.
    learnMapEvents.mapTapNodeInfo = null;
    super.dispose();
  }

  /** On return, updates the back-to-position button without showing its coach mark again. */
  override onResume(fromApp: boolean): void {
    if (fromApp) return;
    if (this._needHideMap) learnMapPosVisibleNotifier.value = false;
    else this._tellAvatarVisible();
  }

  override build() {
    debugPrint('Build Learn Map............');
    if (this._needHideMap) {
      this._needFirstScroll = true;
      return <HiddenMap />;
    }
    const rowHeight = getItemHeight(this.context);
    if (this._needFirstScroll || this._rowHeight === 0) {
      this._needFirstScroll = false;
      queueMicrotask(() => this._showUser());
    } else if (this._rowHeight !== rowHeight) {
      const rowInFocus = (this.widget.scrollController.offset + this._focusHeight) / this._rowHeight;
      queueMicrotask(() => this._keepInFocus(rowInFocus));
    }
    this._rowHeight = rowHeight;
    this._focusHeight = getFocusHeight(this.context, this.widget.cardKey);
    const { width, height } = MediaInfo.of(this.context).size;
    const list = this._buildList(this._mapInfo.nodes.length);
    return (
      <AnimatedBuilder by={this._backColor}>
        {() => (
          <Box width={width} height={height + EXTRA_HEIGHT} color={this._backColor.value}>
            {list}
          </Box>
        )}
      </AnimatedBuilder>
    );
  }

  private _buildList(count: number) {
    const rowHeight = getItemHeight(this.context);
    const cardHeight = getCardHeight(this.widget.cardKey);
    this._roomForCard = cardHeight;
    const heightOf = (row: number) => {
      if (row === 0 || row === count) return rowHeight / 2;
      return row > count ? cardHeight : rowHeight;
    };
    return (
      <ListView
        controller={this.widget.scrollController}
        physics={this._physics}
        itemCount={count + 2}
        itemExtent={heightOf}
        itemBuilder={(row) => {
          if (row === 0) return <EndNode count={count} />;
          if (row > count) return <Box color={getTopBottomMileStoneColor(false, count)} />;
          return (
            <LearnItem
              mapInfo={this._mapInfo}
              endMapInfo={this._endMapInfo}
              index={row - 1}
              avatarKey={this._avatarKey}
              lessonAni={this._lessonAni}
            />
          );
        }}
      />
    );
  }

  private get _needHideMap(): boolean {
    return learnMapLevelNotifier.value !== 0;
  }

  // Model

  private _notChangeData(): boolean {
    const { milestoneMap, companions } = this.widget;
    return sameValue(milestoneMap, this._milestoneMap) && sameValue(companions, this._companions);
  }

  /** Rebuilds the model and returns the path that the user has moved along since the last data. */
  private _setupMapInfo(): LearnPathInfo | undefined {
    debugPrint('Setup Learn Map............');
    const { milestoneMap, companions, isFromHomeReq } = this.widget;
    this._milestoneMap = milestoneMap;
    this._companions = companions;
    const center = LearnMapDataCenter.instance;
    center.buildLearnInfo(milestoneMap, companions, isFromHomeReq);
    const path = LearnLessonAni.lessonAniPath();
    this._endMapInfo = center.curInfo!;
    this._mapInfo = path ? center.prevInfo! : center.curInfo!;
    return path;
  }

  private _takeData(mayWalk: boolean): void {
    if (this._notChangeData()) return;
    const path = this._setupMapInfo();
    if (mayWalk) this._setupAnimation(path);
    if (!this._lessonAni) this._mapInfo = this._endMapInfo;
    if (!this._mapInfo.needScrollToCurrent) return;
    this._mapInfo.needScrollToCurrent = false;
    this._glideToAvatar();
  }

  private _isCloseUpdate(): boolean {
    const last = this._lastUpdateTime;
    this._lastUpdateTime = Date.now();
    return last !== undefined && this._lastUpdateTime - last < CLOSE_UPDATE_MS;
  }

  // The walk after a lesson

  private _dropAni(): void {
    this._lessonAni?.dispose();
    this._lessonAni = undefined;
    this._isPlaying = false;
  }

  private _setupAnimation(path: LearnPathInfo | undefined): void {
    this._dropAni();
    if (!path) {
      learnLessonAni.value = null;
      return;
    }
    // The medals in view start animating as the avatar lands.
    preloadHomeRanks();
    try {
      const ani = new LearnLessonAni();
      this._lessonAni = ani;
      learnLessonAni.value = ani;
      ani.addListener(() => this._onAniTick());
      ani.setupAni(path, this._offsetOf(this._mapInfo), this._offsetOf(this._endMapInfo), () => this._finishAni());
      if (!this.widget.pauseAni) this._playAni();
    } catch (error) {
      debugPrint(error);
      this._finishAni();
    }
  }

  private _offsetOf({ currentIndex = 0, isOnEdge }: LearnInfo): number {
    const { scrollController, cardKey } = this.widget;
    return getIndexOffset(currentIndex, this.context, scrollController, cardKey, isOnEdge);
  }

  /** Scrolls to the avatar first, then starts the walk. */
  private _playAni(): void {
    const ani = this._lessonAni;
    if (!ani || this._isPlaying) return;
    this._isPlaying = true;
    const isNew = this._needFirstScroll;
    const play = () => {
      if (ani !== this._lessonAni) return;
      if (this.widget.pauseAni) this._isPlaying = false;
      else ani.playAni();
    };
    queueMicrotask(() => {
      this._whenUncovered(() => this.after(isNew ? FIRST_WALK_DELAY_MS : this._glideToAvatar() + WALK_DELAY_MS, play));
    });
  }

  /** Runs `action` once a closing page has finished its transition. */
  private _whenUncovered(action: () => void): void {
    const above = this.context.route?.secondaryAnimation;
    if (!above?.isMoving) {
      action();
      return;
    }
    const stop = above.listen(() => {
      if (above.isMoving) return;
      stop();
      action();
    });
    this.own(stop);
  }

  /** The map follows the avatar. */
  private _onAniTick(): void {
    const scroll = this._lessonAni?.scrollAnimation;
    if (scroll?.status === 'forward' && scroll.value > 0) {
      this.widget.scrollController.jumpTo(scroll.value);
      learnMapPosVisibleNotifier.value = false;
    }
  }

  private _finishAni(): void {
    this._dropAni();
    learnLessonAni.value = null;
    LearnMapDataCenter.instance.cleanPrevInfo();
    const rankOf = (info: LearnInfo) => info.getCurrentNode()?.rank ?? 0;
    const isSurpass = rankOf(this._mapInfo) > rankOf(this._endMapInfo) ? 1 : 0;
    void TallyoUtil.onEventV3('show', { target_type: 'friends', content: 'after_study', is_surpass: isSurpass });
    this._mapInfo = this._endMapInfo;
    learnMapFinishAniNotifier.value = new LearnMapFinishAni(this.widget.studyCount);
    this.setState(() => this._takeData(true));
  }

  // Scrolling

  private _showUser(): void {
    if (!this.mounted) return;
    // The card is laid out in the same pass as the map, so the list can only leave room for it now.
    if (getCardHeight(this.widget.cardKey) !== this._roomForCard) flushSync(() => this.setState());
    this._scrollTo(getCurrentNodeIndex(), false, this._mapInfo.isOnEdge);
    queueMicrotask(() => {
      learnMapPosVisibleNotifier.value = false;
    });
  }

  /** Keeps the same part of the map in view after a change of the row height. */
  private _keepInFocus(row: number): void {
    // A walk scrolls between two offsets, so it has to start again.
    if (this._lessonAni) this.setState(() => this._setupAnimation(this._lessonAni!.pathInfo));
    // The avatar's row only renders after the jump, which would report the avatar as out of sight.
    const isAvatarAway = learnMapPosVisibleNotifier.value;
    this.widget.scrollController.jumpTo(row * this._rowHeight - this._focusHeight);
    learnMapPosVisibleNotifier.value = isAvatarAway;
  }

  /** Returns the scroll duration in milliseconds. */
  private _glideToAvatar(): number {
    const { currentIndex = 0, isOnEdge } = this._mapInfo;
    return this._scrollTo(currentIndex, true, isOnEdge);
  }

  private _scrollTo(index: number, animate: boolean, isOnEdge: boolean): number {
    const { scrollController, cardKey } = this.widget;
    return scrollToIndex(index, animate, this.context, scrollController, cardKey, isOnEdge);
  }

  private _addScrollListener(): void {
    learnMapPosVisibleNotifier.value = false;
    this._backColor.value = getTopBottomMileStoneColor(true, this._mapInfo.nodes.length);
    this.own(this.widget.scrollController.listen(() => this._onScroll()));
  }

  private _onScroll(): void {
    this._backColor.value = getMapBackColor(this.widget.scrollController, this._mapInfo);
    if (this._lessonAni) learnMapPosVisibleNotifier.value = false;
    else this._tellAvatarVisible();
    this._calSpeed(this.widget.scrollController.safeOffset);
  }

  private _tellAvatarVisible(): void {
    const isVisible = isAvatarVisible(this.context, false, this._avatarKey, this.widget.cardKey);
    learnMapPosVisibleNotifier.value = !isVisible;
  }

  private _calSpeed(offset: number | undefined): void {
    if (offset === undefined) return;
    const time = Date.now();
    const last = this._lastSpeed;
    if (last && !this._lessonAni) {
      if (Math.abs(time - last.time) < SPEED_INTERVAL_MS) return;
      const speed = Math.abs(offset - last.offset) / (time - last.time);
      learnMapSpeedNotifier.value = new LearnMapSpeedInfo(speed, getCardHeight(this.widget.cardKey));
    }
    this._lastSpeed = { time, offset };
  }

  // Notifier subscriptions

  private _addNotifyListener(): void {
    this.own(learnMapLevelNotifier.listen(() => this._onMapLevelNotify()));
    this.own(learnMapCardChangedNotifier.listen(() => this._onMapLevelNotify()));
    this.own(learnMapTapNotifier.listen(() => this._onMapNodeTap()));
    this.own(learnScrollPrepareLesson.listen(() => this._onScrollToPrepareLesson()));
  }

  /** Doesn't interrupt a tap effect that is still playing. */
  private _onMapLevelNotify(): void {
    if (learnMapEvents.mapTapNodeInfo) this.after(RENDER_AFTER_TAP_MS, () => this.setState());
    else queueMicrotask(() => this.setState());
  }

  private _onMapNodeTap(): void {
    queueMicrotask(() => {
      const tap = learnMapEvents.mapTapNodeInfo;
      if (!tap) return;
      this.after(TAP_EFFECT_MS, () => {
        if (learnMapEvents.mapTapNodeInfo !== tap) return;
        learnMapEvents.mapTapNodeInfo = null;
        this.setState();
      });
      this.setState();
      const content = tap.isCurrent ? 'current_unit' : tap.isLocked ? 'lock_unit' : 'unlocked_unit';
      const position = { target_type: 'button', position: 'home' };
      void TallyoUtil.onEventV3('click', { ...position, content, on_edge: tap.isOnEdge ? 1 : 0 });
    });
  }

  private _onScrollToPrepareLesson(): void {
    const index = learnMapEvents.scrollPrepareLessonIndex;
    if (index >= 0) this._scrollTo(index, true, false);
  }
}

export const LearnMap = view(LearnMapState);
