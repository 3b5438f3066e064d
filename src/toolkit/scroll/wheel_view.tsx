/**
 * A picker wheel: fixed-height rows that snap so that the selected one is centred. Screen readers treat it as a slider.
 */
import type { KeyboardEvent, ReactNode } from 'react';
import { State } from '../core/state';
import { view } from '../core/view';
import { ScrollController } from './scroll_controller';
import { SnappingScrollPhysics } from './scroll_physics';
import type { ScrollPosition } from './scroll_position';
import { ScrollView } from './scroll_view';

export class FixedExtentScrollController extends ScrollController {
  /** Set by the wheel. @internal */
  itemExtent = 0;
  /**
   * Kept as an index and not as an offset, so it is valid before a position exists and before
   * `itemExtent` is known.
   */
  private lastItem: number;

  constructor(readonly initialItem = 0) {
    super();
    this.lastItem = initialItem;
  }

  /** The index of the centred row; in a looping wheel it can be out of range. */
  get selectedItem(): number {
    return this.lastItem;
  }

  /** Fires `onSelectedItemChanged` if the row changes. */
  jumpToItem(item: number): void {
    // Without a view the index is just remembered, and `placeIn` turns it into an offset later.
    if (this.hasClients) this.jumpTo(item * this.itemExtent);
    else this.lastItem = item;
  }

  override placeIn(position: ScrollPosition, isNew: boolean): number {
    // Row 3 at an extent of 40 starts at offset 120. A resize keeps the offset, since a row's
    // offset does not depend on the viewport.
    return isNew ? this.lastItem * this.itemExtent : position.pixels;
  }

  override attach(position: ScrollPosition, isNew: boolean): void {
    super.attach(position, isNew);
    // A position that is already placed dictates the row. A new one has no meaningful offset yet,
    // and reading it would overwrite the row that `placeIn` needs.
    if (!isNew) this.lastItem = Math.round(position.pixels / this.itemExtent);
  }

  override moved(position: ScrollPosition): void {
    this.lastItem = Math.round(position.pixels / this.itemExtent);
    super.moved(position);
  }
}

export interface WheelViewProps {
  controller?: FixedExtentScrollController;
  itemExtent: number;
  itemCount: number;
  itemBuilder(index: number): ReactNode;
  onSelectedItemChanged?(index: number): void;
  looping?: boolean;
  /** The drum's diameter divided by the wheel's height. Without it the rows are flat. */
  diameterRatio?: number;
  /** How tightly rows are packed on the drum; 1 is their natural spacing. */
  squeeze?: number;
}

class WheelViewState extends State<WheelViewProps> {
  private readonly ownController = new FixedExtentScrollController();
  /**
   * A function, so that the snapping follows a changed `itemExtent`.
   */
  private readonly snapping = new SnappingScrollPhysics(() => this.widget.itemExtent, true);
  private element: HTMLElement | null = null;
  private selected = 0;
  private pixels = 0;
  private height = 0;

  private get controller(): FixedExtentScrollController {
    const controller = this.widget.controller ?? this.ownController;
    // Every access refreshes the extent, because the controller divides and multiplies by it when
    // the scroll view places or moves the position.
    controller.itemExtent = this.widget.itemExtent;
    return controller;
  }

  override initState() {
    this.selected = this.controller.selectedItem;
    // Lets the first build render the rows around the selected one, before the scroll view has
    // been placed.
    this.pixels = this.selected * this.widget.itemExtent;
  }

  override afterBuild() {
    const { position } = this.controller;
    // The height is known only after layout, so the first build is followed by another. The
    // comparison keeps this from repeating endlessly.
    if (position && position.viewport !== this.height) this.setState(() => (this.height = position.viewport));
    this.element!.ariaValueText = this.element!.querySelector('[data-middle]')?.textContent ?? '';
  }

  private get middle(): number {
    return Math.round(this.pixels / this.widget.itemExtent);
  }

  build() {
    const { itemCount, itemExtent, itemBuilder, looping } = this.widget;
    const { middle } = this;
    // A height of 200 with rows of 40 gives 2.5, rounded up to 3, plus one spare: four rows on
    // each side of the middle.
    const aside = Math.ceil(this.height / itemExtent / 2) + 1;
    const rows = [];
    for (let i = middle - aside; i <= middle + aside; i++) {
      if (!looping && (i < 0 || i >= itemCount)) continue;
      rows.push(
        <div
          key={i}
          className="tk-one tk-w tk-h tk-row-at"
          style={this.placeOf(i)}
          data-middle={i === middle || undefined}
        >
          {itemBuilder(modulo(i, itemCount))}
        </div>,
      );
    }
    return (
      <div
        className="tk-one tk-fill-w tk-fill-h"
        role="slider"
        tabIndex={0}
        aria-orientation="vertical"
        aria-valuenow={modulo(middle, itemCount)}
        aria-valuemax={itemCount - 1}
        onKeyDown={this.step}
        ref={(element) => void (this.element = element)}
      >
        <ScrollView
          className="tk-fill-w tk-fill-h"
          controller={this.controller}
          physics={this.snapping}
          range={() => (looping ? [-Infinity, Infinity] : [0, Math.max(0, itemCount - 1) * itemExtent])}
          onScroll={this.follow}
        >
          {rows}
        </ScrollView>
      </div>
    );
  }

  /** As on any slider, ArrowUp increments: it selects the next row. */
  private readonly step = ({ key }: KeyboardEvent) => {
    const way = { ArrowUp: 1, ArrowDown: -1 }[key];
    if (way) this.controller.jumpToItem(this.controller.selectedItem + way);
  };

  private placeOf(index: number) {
    const { itemExtent, diameterRatio, squeeze = 1.45 } = this.widget;
    // The rows' container has no height of its own, so it must not limit theirs.
    const style = {
      top: (this.height - itemExtent) / 2 + index * itemExtent,
      height: itemExtent,
      maxHeight: 'none',
    };
    // Until the height is measured, the angle below would divide by zero.
    if (diameterRatio === undefined || this.height === 0) return style;
    const fromMiddle = index * itemExtent - this.pixels;
    const radius = (this.height * diameterRatio) / 2;
    // `Math.min` keeps `asin` defined for ratios below 1. With a height of 200, a ratio of 1 and a
    // squeeze of 1, a row 40 pixels from the middle turns by π/5.
    const angle = (2 * Math.asin(Math.min(1, 1 / diameterRatio)) * fromMiddle) / this.height / squeeze;
    // The row already sits at its flat place, so only the difference is applied: in that example,
    // 100 · sin(π/5) − 40, or about 18.8 pixels.
    const moved = radius * Math.sin(angle) - fromMiddle;
    const transform = `translateY(${moved}px) perspective(1000px) rotateX(${-angle}rad)`;
    // Rows turned by a quarter or more would face away from the viewer.
    return { ...style, transform, visibility: Math.abs(angle) < Math.PI / 2 ? undefined : ('hidden' as const) };
  }

  private readonly follow = (position: ScrollPosition) => {
    // Taken before `pixels` changes, as the getter derives the row from it. Flat rows move with
    // the content and need a new build only when another row reaches the middle or the height
    // changes.
    const { middle } = this;
    this.pixels = position.pixels;
    // On a drum, every scroll step changes each row's rotation.
    const turns = this.widget.diameterRatio !== undefined;
    if (turns || middle !== this.middle || position.viewport !== this.height) this.setState();
    const { selectedItem } = this.controller;
    if (selectedItem === this.selected) return;
    this.selected = selectedItem;
    // Changes are detected on the raw index, but the callback gets one within the item count.
    this.widget.onSelectedItemChanged?.(modulo(selectedItem, this.widget.itemCount));
  };
}

/**
 * The remainder keeps the sign of `index` in JavaScript: for -1 of 7 it is -1, and adding 7 gives
 * 6.
 */
const modulo = (index: number, count: number) => ((index % count) + count) % count;

export const WheelView = view(WheelViewState);
