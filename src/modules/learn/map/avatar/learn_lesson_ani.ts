/**
 * The timeline of the walk after a lesson: the avatar leaves its node, moves up the path while the map scrolls along,
 * and lands on the new node. The map's rows render from its values. The path takes one second per node; `T` is its
 * total duration minus one second.
 */
import { livelySpring, smoothCurve, swiftCurve } from '@/constants/movements';
import {
  type Animation,
  type AnimationController,
  ChangeNotifier,
  type Curve,
  Curves,
  interval,
  type SpringDescription,
  SpringSimulation,
  Tween,
} from '@/toolkit';
import { LearnMapDataCenter } from '../learn_map_data_center';
import type { LearnInfo, LearnNodeModel } from '../map_nodes';
import { Motion } from '../motion';

/** Lengths are in steps, one step being the distance between two nodes. */
export interface LearnPathInfo {
  /** Always positive. */
  readonly pathLength: number;
  /** Start offset above the old node. */
  readonly prevOffset: number;
  /** End offset above the new node. */
  readonly curOffset: number;
}

const STEP_MS = 1000;
const MIN_TIME_OFFSET_MS = -600;
/** Time from the end of the path to the end of the animation. */
const ARRIVAL_MS = 1770;

type Moves = Record<
  | 'prevHeaderScale'
  | 'prevHeaderOpacity'
  | 'prevLessonScale'
  | 'path'
  | 'scroll'
  | 'currentHeaderOpacity'
  | 'currentLessonScale'
  | 'finishReviewOpacity'
  | 'milestoneSmall'
  | 'learnReviewOpacity'
  | 'milestoneLock',
  Animation<number>
>;

/** Notifies its listeners on every frame of the walk. */
export class LearnLessonAni extends ChangeNotifier {
  /**
   * Returns the path from the user's position before the last lesson to the current one, or undefined if there is no
   * walk.
   */
  static lessonAniPath(): LearnPathInfo | undefined {
    const { prevInfo, curInfo } = LearnMapDataCenter.instance;
    const steps = (prevInfo?.currentIndex ?? Number.NaN) - (curInfo?.currentIndex ?? Number.NaN);
    if (!prevInfo || !curInfo || !(steps >= 0)) {
      LearnMapDataCenter.instance.cleanPrevInfo();
      return undefined;
    }
    const reviewCounts = [prevInfo.getReviewCount(), curInfo.getReviewCount()] as const;
    return LearnLessonAni.calPathInfo(steps, ...reviewCounts, prevInfo.isOnEdge, curInfo.isOnEdge);
  }

  static calPathInfo(
    steps: number,
    prevReviewCount: number,
    curReviewCount: number,
    prevOnEdge: boolean,
    curOnEdge: boolean,
  ): LearnPathInfo | undefined {
    const prevOffset = edgeOffset(prevOnEdge, prevReviewCount);
    const curOffset = edgeOffset(curOnEdge, curReviewCount);
    const pathLength = steps - prevOffset + curOffset;
    return pathLength > 0 ? { pathLength, prevOffset, curOffset } : undefined;
  }

  /** Returns the node that the walking avatar has reached, or the user's node if there is no walk. */
  static getAniCurrentNode(ani: LearnLessonAni | undefined, info: LearnInfo): LearnNodeModel | undefined {
    if (!ani) return info.getCurrentNode();
    const passed = Math.floor((ani.pathValue ?? 0) + (ani.pathInfo?.prevOffset ?? 0));
    return info.nodes[(info.currentIndex ?? Number.NaN) - passed] ?? info.getCurrentNode();
  }

  pathInfo?: LearnPathInfo;
  /** The path's duration minus one second. */
  private _timeOffset = 0;
  private _main?: AnimationController;
  private _moves?: Moves;
  private _headerSize?: AnimationController;
  private _milestoneSize?: AnimationController;
  private _reviewSize?: AnimationController;
  private _motion?: Motion;

  setupAni(pathInfo: LearnPathInfo, beginOffset: number, endOffset: number, onFinish: () => void): void {
    this.pathInfo = pathInfo;
    this._timeOffset = Math.max(MIN_TIME_OFFSET_MS, Math.trunc((pathInfo.pathLength - 1) * STEP_MS));
    const motion = new Motion(() => this.notifyListeners());
    const main = motion.controller({ duration: this._timeOffset + ARRIVAL_MS });
    main.addStatusListener((status) => {
      if (status !== 'completed') return;
      this._moves = undefined;
      onFinish();
    });
    this._motion = motion;
    this._main = main;
    this._moves = this._setupMoves(main, pathInfo.pathLength, beginOffset, endOffset);
    this._headerSize = motion.controller({ upperBound: 60, duration: 760 });
    this._milestoneSize = motion.controller({ lowerBound: 0.7, upperBound: 2, duration: 770 });
    this._reviewSize = motion.controller({ upperBound: 60, duration: 760 });
  }

  playAni(): void {
    const T = this._timeOffset;
    void this._main?.forward(0);
    this._springAfter(T + 1000, this._headerSize, 0.5, livelySpring);
    this._springAfter(T + 1120, this._milestoneSize, 0.7, { mass: 1, stiffness: 342.1, damping: 16.06 });
    this._springAfter(T + 1120, this._reviewSize, 0.5, livelySpring);
  }

  override dispose(): void {
    super.dispose();
    this._motion?.dispose();
    this._headerSize = this._milestoneSize = this._reviewSize = undefined;
  }

  /** Steps travelled. */
  get pathValue() {
    return this._moves?.path.value;
  }

  /** The map's scroll offset. */
  get scrollAnimation() {
    return this._moves?.scroll;
  }

  /** Scale of the departing avatar. */
  get prevHeaderScaleValue() {
    return this._moves?.prevHeaderScale.value;
  }

  get prevHeaderOpacityValue() {
    return this._moves?.prevHeaderOpacity.value;
  }

  /** Scale of the node that it leaves. */
  get prevLessonScaleValue() {
    return this._moves?.prevLessonScale.value;
  }

  /** Opacity of the arriving avatar. */
  get currentHeaderOpacityValue() {
    return this._moves?.currentHeaderOpacity.value;
  }

  get headerSizeValue() {
    return this._headerSize?.value;
  }

  /** Scale of the node that it lands on. */
  get currentLessonScaleValue() {
    return this._moves?.currentLessonScale.value;
  }

  /** Animates the avatar into a milestone's badge. */
  get milestoneLockValue() {
    return this._moves?.milestoneLock.value;
  }

  get milestoneSizeValue() {
    return this._milestoneSize?.value;
  }

  /** Shrinks the badge that the avatar replaces. */
  get milestoneSmallValue() {
    return this._moves?.milestoneSmall.value;
  }

  /** Opacity of the pending review counts: at other nodes, and at the new one. */
  get opacityForFinishReview() {
    return this._moves?.finishReviewOpacity.value;
  }

  get opacityForLearnReview() {
    return this._moves?.learnReviewOpacity.value;
  }

  get reviewSizeValue() {
    return this._reviewSize?.value;
  }

  private _setupMoves(main: AnimationController, pathLength: number, beginOffset: number, endOffset: number): Moves {
    const T = this._timeOffset;
    const total = T + ARRIVAL_MS;
    const move = (from: number, to: number, begin: number, end: number, curve: Curve = swiftCurve) =>
      new Tween(from, to).animate(main, interval(begin / total, end / total, curve));
    return {
      prevHeaderScale: move(1, 0.5, 0, 180),
      prevHeaderOpacity: move(1, 0, 0, 180),
      prevLessonScale: move(0.5, 1, 0, 180),
      path: move(0, pathLength, 0, T + 1000, smoothCurve),
      scroll: move(beginOffset, endOffset, 0, T + 1000, smoothCurve),
      currentHeaderOpacity: move(0, 1, T + 999, T + 1180, Curves.linear),
      currentLessonScale: move(1, 0.5, T + 999, T + 1180),
      finishReviewOpacity: move(0, 1, T + 1000, T + 1180),
      milestoneSmall: move(0, 1, T + 1000, T + 1200),
      learnReviewOpacity: move(0, 1, T + 1120, T + 1300),
      milestoneLock: move(0, 1, T + 1120, T + 1770),
    };
  }

  private _springAfter(
    delay: number,
    size: AnimationController | undefined,
    from: number,
    spring: SpringDescription,
  ): void {
    this._motion?.after(delay, () => void size?.animateWith(new SpringSimulation(spring, from, 1, 0)));
  }
}

/** The avatar stands halfway along the path, or further up if reviews are pending there. */
function edgeOffset(isOnEdge: boolean, reviewCount: number): number {
  if (!isOnEdge) return 0;
  return reviewCount > 0 ? 0.66 : 0.5;
}
