/** The level selector's items and geometry, without any view. */
import type { MileStoneSettingIntro, PlanSettingLevelIntro, RespOfGetLevelInfo } from '@/protocol/common';
import { clamp } from '@/toolkit';
import type { CoursePosition } from '../plan_estimate';

export const HANDLE_WIDTH = 50;
/** The heights of the first and the last line, from the bottom of their labels. */
export const LOWEST_TOP = 47;
export const HIGHEST_TOP = 202;
/** Of the quadratic Bézier curve through the line tops, which runs from (0, 0) to (1, 1). */
export const CONTROL_POINT = { x: 0.75, y: 0.25 };
/** Between the selector's edges and the outer lines' slots. */
export const INSET = 16;
const SLOT_GAP = 2;
const OVERSHOOT = 10;

export interface LevelSelectorItemModel extends CoursePosition {
  levelName: string;
  stoneName: string;
  /** What the learner can do at this point. */
  describe: string[];
  isCurrent: boolean;
  isRecommend: boolean;
}

/** Such as "A2中级" or "B2等级". */
export function gradeName({
  levelName = '',
  stoneName = '',
  stoneId = 0,
}: Partial<LevelSelectorItemModel> = {}): string {
  return `${levelName}${stoneId > 0 ? stoneName : '等'}级`;
}

/** The course's positions in ascending order. */
function selectorItems({ levelIntro, userLevel, mileStone }: RespOfGetLevelInfo): LevelSelectorItemModel[] {
  const convert = (level: PlanSettingLevelIntro, stone?: MileStoneSettingIntro): LevelSelectorItemModel => ({
    levelName: level.levelName,
    levelId: level.levelId,
    stoneName: stone?.stoneName ?? '',
    stoneId: stone?.stoneId ?? 0,
    describe: (stone ?? level).levelAbilityDesc
      .split('\n')
      .map((line) => line.trim())
      .filter(Boolean),
    isCurrent: level.levelId === userLevel && (!stone || stone.stoneId === mileStone),
    isRecommend: (stone ?? level).tagUrl !== '',
  });
  return levelIntro
    .flatMap((level) => (level.mileStone.length ? level.mileStone.map((one) => convert(level, one)) : convert(level)))
    .sort((a, b) => a.levelId - b.levelId || a.stoneId - b.stoneId);
}

/** Which items can be chosen, and which one is at first. */
export class LevelChoices {
  readonly items: LevelSelectorItemModel[];
  readonly currentIndex: number;
  /** -1 if there is none. */
  readonly recommendIndex: number;
  readonly initialIndex: number;

  constructor(levelInfo: RespOfGetLevelInfo) {
    const { aimLevel, aimMileStone } = levelInfo;
    this.items = selectorItems(levelInfo);
    this.currentIndex = Math.max(
      0,
      this.items.findLastIndex((item) => item.isCurrent),
    );
    this.recommendIndex = this.items.findLastIndex((item) => item.isRecommend);
    const storedIndex = this.items.findLastIndex(
      ({ levelId, stoneId }) => levelId === aimLevel && (stoneId === aimMileStone || stoneId === 0),
    );
    this.initialIndex = this.nearestChoice(aimLevel ? storedIndex : this.recommendIndex);
  }

  get lastIndex(): number {
    return this.items.length - 1;
  }

  /** A target lies beyond the current item, unless that is the last. */
  nearestChoice(index: number): number {
    return clamp(index, this.currentIndex + 1, this.lastIndex);
  }
}

/** Positions within a selector of the given content width. */
export class SelectorGeometry {
  readonly slotWidth: number;
  private readonly _step: number;

  constructor(
    private readonly _choices: LevelChoices,
    width: number,
  ) {
    const count = _choices.items.length;
    const rowWidth = width - 2 * INSET;
    this.slotWidth = (rowWidth - SLOT_GAP * (count + 1)) / Math.max(1, count);
    this._step = (rowWidth - this.slotWidth) / Math.max(1, count - 1);
  }

  centreOf(index: number): number {
    return INSET + this.slotWidth / 2 + this._step * index;
  }

  /** The height of the item's line. */
  topOf(index: number): number {
    return LOWEST_TOP + (HIGHEST_TOP - LOWEST_TOP) * bezierUnitY(index / Math.max(1, this._choices.lastIndex));
  }

  /** The handle's left edge when it rests under the item. */
  handleAt(index: number): number {
    return this.centreOf(index) - HANDLE_WIDTH / 2;
  }

  clampHandle(position: number): number {
    const lowest = this.handleAt(this._choices.nearestChoice(0)) - OVERSHOOT;
    return clamp(position, lowest, this.handleAt(this._choices.lastIndex) + OVERSHOOT);
  }

  choiceAt(handlePosition: number): number {
    return this._choices.nearestChoice(Math.round((handlePosition - this.handleAt(0)) / this._step));
  }
}

/** Solves the curve's x for its parameter, and returns the y there. */
function bezierUnitY(x: number): number {
  const a = 1 - 2 * CONTROL_POINT.x;
  const b = 2 * CONTROL_POINT.x;
  const t = (Math.sqrt(b * b + 4 * a * x) - b) / (2 * a);
  return 2 * CONTROL_POINT.y * (1 - t) * t + t * t;
}
