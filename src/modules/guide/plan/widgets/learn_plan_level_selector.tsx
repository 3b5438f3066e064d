import type { ReactNode } from 'react';
import { Util } from '@/infra/util/util';
import { unwatched } from '@/platform';
import type { RespOfGetLevelInfo } from '@/protocol/common';
import {
  AnimatedBuilder,
  AnimationController,
  Box,
  Column,
  FadeTransition,
  GestureDetector,
  MediaInfo,
  Moving,
  Padding,
  Picture,
  Positioned,
  SizedBox,
  Stack,
  State,
  ValueNotifier,
  view,
} from '@/toolkit';
import { LevelChart } from './level_chart';
import {
  HANDLE_WIDTH,
  HIGHEST_TOP,
  LevelChoices,
  type LevelSelectorItemModel,
  SelectorGeometry,
} from './level_selector_model';

const MARGIN = 16;
/** How long a choice must rest before its arrow appears. */
const ARROW_DELAY_MS = 500;
const MIN_SNAP_MS = 200;
const SNAP_MS_PER_PIXEL = 2.5;

/** The arrows that cheer a high target. Their insets are fractions of the chart's size. */
const arrows = [
  { fromIndex: 6, left: 0.17, top: 0.47, right: 0.53, bottom: 0.38 },
  { fromIndex: 9, left: 0.3, top: 0.25, right: 0.3, bottom: 0.4 },
];

export interface LevelSelectorProps {
  /** Read once, on mount. */
  levelInfo: RespOfGetLevelInfo;
  /** Called after mount and with each new choice; never if there is nothing to choose. */
  resultCallback(item: LevelSelectorItemModel): void;
}

/**
 * Chooses the plan's target by dragging a handle under the course's levels, or by tapping one. The handle moves without
 * a rebuild; a new choice re-renders only the chart's markers.
 */
class LearnPlanLevelSelectorState extends State<LevelSelectorProps> {
  /** The handle's left edge. It only animates while it snaps. */
  private readonly _handle = this.own(
    new AnimationController({ lowerBound: -Infinity, upperBound: Infinity, value: 0 }),
  );
  private readonly _arrowFade = this.own(new AnimationController({ duration: 120 }));
  private _choices!: LevelChoices;
  private _geometry!: SelectorGeometry;
  private _width = 0;
  private readonly _chosenIndex = this.own(new ValueNotifier(0));
  private readonly _arrowIndex = this.own(new ValueNotifier(-1));
  private _cancelArrow?: () => void;

  override initState() {
    this._choices = new LevelChoices(this.widget.levelInfo);
    this._chosenIndex.value = this._choices.initialIndex;
    this.after(0, () => this._report());
    this._scheduleArrow();
  }

  override didChangeDependencies() {
    this._width = MediaInfo.of(this.context).size.width - 2 * MARGIN;
    this._geometry = new SelectorGeometry(this._choices, this._width);
    this._handle.value = this._geometry.handleAt(this._chosenIndex.value);
  }

  private _report(): void {
    const item = this._choices.items[this._chosenIndex.value];
    if (item) this.widget.resultCallback(item);
  }

  private _choose(index: number): void {
    if (index === this._chosenIndex.value) return;
    this._chosenIndex.value = index;
    void unwatched(Util.impactFeedback({ time: 50 }));
    // After this frame, which on a slow phone has no time left for the page's texts.
    this.after(0, () => this._report());
  }

  private _onDragUpdate(deltaX: number): void {
    if (this._handle.isAnimating) return;
    this._handle.value = this._geometry.clampHandle(this._handle.value + deltaX);
    this._choose(this._geometry.choiceAt(this._handle.value));
  }

  private _onDragEnd(): void {
    this._scheduleArrow();
    if (this._handle.isAnimating) return;
    const target = this._geometry.handleAt(this._chosenIndex.value);
    const duration = Math.trunc(Math.max(MIN_SNAP_MS, SNAP_MS_PER_PIXEL * Math.abs(target - this._handle.value)));
    void this._handle.animateTo(target, { duration });
  }

  private _onTapLine(tapped: number): void {
    const index = this._choices.nearestChoice(tapped);
    if (index !== this._choices.currentIndex) {
      this._hideArrow();
      this._scheduleArrow();
    }
    this._choose(index);
    this._handle.value = this._geometry.handleAt(index);
  }

  private _hideArrow(): void {
    this._cancelArrow?.();
    void this._arrowFade.reverse();
  }

  private _scheduleArrow(): void {
    this._cancelArrow?.();
    this._cancelArrow = this.after(ARROW_DELAY_MS, () => {
      this._arrowIndex.value = arrows.findLastIndex(({ fromIndex }) => this._chosenIndex.value >= fromIndex);
      void this._arrowFade.forward();
    });
  }

  build() {
    if (!this._choices.items.length) return null;
    return (
      <Padding padding={{ horizontal: MARGIN, vertical: 20 }}>
        <Column mainSize="min" cross="stretch">
          <SizedBox height={HIGHEST_TOP}>
            <LevelChart
              choices={this._choices}
              geometry={this._geometry}
              chosenIndex={this._chosenIndex}
              arrow={<AnimatedBuilder by={this._arrowIndex}>{() => this._buildArrow()}</AnimatedBuilder>}
              onTapLine={(index) => this._onTapLine(index)}
            />
          </SizedBox>
          <SizedBox height={30}>{this._buildDrag()}</SizedBox>
        </Column>
      </Padding>
    );
  }

  private _buildArrow(): ReactNode {
    const index = this._arrowIndex.value;
    const arrow = arrows[index];
    if (!arrow) return null;
    const [width, height] = [this._width, HIGHEST_TOP];
    return (
      <Positioned
        left={arrow.left * width}
        right={arrow.right * width}
        top={arrow.top * height}
        bottom={arrow.bottom * height}
      >
        <FadeTransition by={this._arrowFade}>
          <Picture src={`assets/images/guide/learn_plan_level_selector_arrow_${index}.png`} fit="fill" />
        </FadeTransition>
      </Positioned>
    );
  }

  private _buildDrag(): ReactNode {
    const start = this._geometry.centreOf(0);
    const end = this._geometry.centreOf(this._choices.lastIndex);
    return (
      <Stack>
        <Positioned left={start} width={end - start} top={14} height={5.5}>
          <Box radius={3} color={0xfff1f3f7} />
        </Positioned>
        <Positioned left={0} bottom={0} width={HANDLE_WIDTH} height={26}>
          <Moving
            by={this._handle}
            className="tk-one"
            style={() => ({ transform: `translate3d(${this._handle.value}px,0,0)` })}
          >
            <GestureDetector
              dragStartBehavior="down"
              onHorizontalDragStart={() => this._hideArrow()}
              onHorizontalDragUpdate={({ delta }) => this._onDragUpdate(delta.x)}
              onHorizontalDragEnd={() => this._onDragEnd()}
              onHorizontalDragCancel={() => this._onDragEnd()}
            >
              <Picture src="assets/images/guide/guide_indicator.png" fit="contain" label="拖动选择目标" />
            </GestureDetector>
          </Moving>
        </Positioned>
      </Stack>
    );
  }
}

export const LearnPlanLevelSelector = view(LearnPlanLevelSelectorState);
