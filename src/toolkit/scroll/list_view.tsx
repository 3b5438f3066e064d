/** A virtualized list with known row heights: only rows near the viewport are rendered. */
import type { ReactNode } from 'react';
import { GlobalKey } from '../core/global_key';
import type { ValueNotifier } from '../core/notifiers';
import { State } from '../core/state';
import { view } from '../core/view';
import type { ScrollPosition } from './scroll_position';
import { ScrollView, type ScrollViewProps, type ScrollViewState } from './scroll_view';

/** A visible row. Its edges are fractions of the viewport height, 0 at the top. */
export interface VisibleItem {
  readonly index: number;
  readonly leadingEdge: number;
  readonly trailingEdge: number;
}

export interface ListViewProps extends Omit<ScrollViewProps, 'axis' | 'children' | 'range'> {
  itemCount: number;
  itemExtent: number | ((index: number) => number);
  itemBuilder(index: number): ReactNode;
  /** Updated whenever the visible rows or their edges change. */
  visibleItems?: ValueNotifier<readonly VisibleItem[]>;
}

/** Overscan: rows within this distance of the viewport are rendered too. */
const AHEAD = 250;
/** A far jump renders only the visible rows, and the overscan this much later, so that it fits in one frame. */
const OVERSCAN_DELAY_MS = 50;
/** The viewport height assumed before the first layout. */
const USUAL_HEIGHT = 800;

export class ListViewState extends State<ListViewProps> {
  /** The offset of each row, plus one entry for the end. */
  private starts: number[] = [];
  private shown: readonly [first: number, end: number] = [0, 0];
  /** Rows cached since the last props change, so that scrolling builds only new ones. */
  private built = new Map<number, ReactNode>();
  /** Set while the overscan is delayed. */
  private cancelOverscanDelay?: () => void;
  private cancelRebuild?: () => void;
  /** Set by new props: the browser may have to clamp the offset to their height. */
  private isChanged = true;
  private readonly scroll = new GlobalKey<ScrollViewState>();

  /** Scrolls the row to the top, clamped to the end of the list. */
  jumpToItem(index: number): void {
    if (index < this.shown[0] || index >= this.shown[1]) this.delayOverscan();
    this.scroll.currentState?.position.jumpTo(this.offsetOf(index));
  }

  offsetOf(index: number): number {
    return this.starts[Math.min(index, this.widget.itemCount)] ?? 0;
  }

  override initState() {
    this.measure();
  }

  override didUpdateWidget() {
    this.measure();
    this.built.clear();
    this.isChanged = true;
  }

  override afterBuild() {
    // A rebuild on scrolling has been reported, and reading the position now would force a layout.
    if (!this.isChanged) return;
    this.isChanged = false;
    this.report(this.scroll.currentState!.position);
  }

  build() {
    const { itemCount, itemExtent, itemBuilder, visibleItems, onScroll, ...scroll } = this.widget;
    this.shown = this.near();
    const rows = [];
    const kept = this.built;
    this.built = new Map();
    for (let i = this.shown[0]; i < this.shown[1]; i++) {
      const [top, end] = [this.starts[i]!, this.starts[i + 1]!];
      const height = end - top;
      const row = kept.get(i) ?? itemBuilder(i);
      this.built.set(i, row);
      rows.push(
        <div key={i} className="tk-one tk-w tk-h tk-row-at" style={{ top, height, marginBottom: -height }}>
          {row}
        </div>,
      );
    }
    return (
      <ScrollView {...scroll} className="tk-fill-w tk-fill-h" globalKey={this.scroll} onScroll={this.follow}>
        <div style={{ position: 'relative', height: this.starts.at(-1) }}>
          <div className="tk-rows">{rows}</div>
        </div>
      </ScrollView>
    );
  }

  private measure(): void {
    const { itemCount, itemExtent } = this.widget;
    this.starts = [0];
    for (let i = 0; i < itemCount; i++) {
      this.starts.push(this.starts[i]! + (typeof itemExtent === 'number' ? itemExtent : itemExtent(i)));
    }
  }

  /** Updates the overscan after this frame, which on a slow phone has no time left for building a row. */
  private rebuildSoon(): void {
    this.cancelRebuild ??= this.after(0, () => {
      this.cancelRebuild = undefined;
      this.setState();
    });
  }

  private delayOverscan(): void {
    this.cancelOverscanDelay?.();
    this.cancelOverscanDelay = this.after(OVERSCAN_DELAY_MS, () => {
      this.setState(() => (this.cancelOverscanDelay = undefined));
    });
  }

  private near(overscan = this.cancelOverscanDelay ? 0 : AHEAD): readonly [first: number, end: number] {
    const position = this.scroll.currentState?.position;
    const top = position?.pixels ?? this.widget.controller?.initialOffset ?? 0;
    const height = position?.viewport ?? USUAL_HEIGHT;
    return [this.rowAt(top - overscan), Math.min(this.widget.itemCount, this.rowAt(top + height + overscan) + 1)];
  }

  private rowAt(offset: number): number {
    let [low, high] = [0, this.widget.itemCount];
    while (low < high) {
      const middle = (low + high) >> 1;
      if (this.starts[middle + 1]! <= offset) low = middle + 1;
      else high = middle;
    }
    return low;
  }

  private readonly follow = (position: ScrollPosition) => {
    this.report(position);
    this.widget.onScroll?.(position);
  };

  private report(position: ScrollPosition): void {
    const [first, end] = this.near();
    const [firstInView, endInView] = this.near(0);
    if (firstInView < this.shown[0] || endInView > this.shown[1]) this.setState();
    else if (first !== this.shown[0] || end !== this.shown[1]) this.rebuildSoon();
    const { visibleItems } = this.widget;
    if (!visibleItems) return;
    // Read once: both getters query the DOM.
    const { pixels, viewport } = position;
    if (viewport === 0) return;
    const share = (index: number) => (this.starts[index]! - pixels) / viewport;
    const items: VisibleItem[] = [];
    for (let index = first; index < end; index++) {
      const [leadingEdge, trailingEdge] = [share(index), share(index + 1)];
      if (trailingEdge > 0 && leadingEdge < 1) items.push({ index, leadingEdge, trailingEdge });
    }
    // A listener may rebuild the list, so notifying without a change would loop.
    if (!sameItems(items, visibleItems.value)) visibleItems.value = items;
  }
}

function sameItems(some: readonly VisibleItem[], others: readonly VisibleItem[]): boolean {
  const isSame = ({ index, leadingEdge, trailingEdge }: VisibleItem, other: VisibleItem) =>
    index === other.index && leadingEdge === other.leadingEdge && trailingEdge === other.trailingEdge;
  return some.length === others.length && some.every((item, i) => isSame(item, others[i]!));
}

export const ListView = view(ListViewState);
