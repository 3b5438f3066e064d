/**
 * Controls scroll views and reads their offset. One controller may be attached to several views; reads use the latest.
 * Without a view, moves do nothing.
 */
import { ChangeNotifier } from '../core/notifiers';
import type { ScrollAnimation, ScrollPosition } from './scroll_position';

export class ScrollController extends ChangeNotifier {
  readonly positions: ScrollPosition[] = [];

  constructor(readonly initialOffset = 0) {
    super();
  }

  get hasClients(): boolean {
    return this.positions.length > 0;
  }

  get position(): ScrollPosition | undefined {
    return this.positions.at(-1);
  }

  get offset(): number {
    return this.position?.pixels ?? this.initialOffset;
  }

  /** The offset, if exactly one view is attached. */
  get safeOffset(): number | undefined {
    return this.positions.length === 1 ? this.positions[0]!.pixels : undefined;
  }

  get minExtent(): number {
    return this.position?.minExtent ?? 0;
  }

  get maxExtent(): number {
    return this.position?.maxExtent ?? 0;
  }

  jumpTo(offset: number): void {
    for (const position of [...this.positions]) position.jumpTo(offset);
  }

  async animateTo(offset: number, animation: ScrollAnimation): Promise<void> {
    await Promise.all(this.positions.map((position) => position.animateTo(offset, animation)));
  }

  /** Returns the offset for a view that was just attached or resized. @internal */
  placeIn(position: ScrollPosition, isNew: boolean): number {
    return isNew ? this.initialOffset : position.pixels;
  }

  /** @internal */
  moved(_position: ScrollPosition): void {
    this.notifyListeners();
  }

  /** @internal */
  attach(position: ScrollPosition, _isNew: boolean): void {
    this.positions.push(position);
  }

  /** @internal */
  detach(position: ScrollPosition): void {
    const at = this.positions.indexOf(position);
    if (at >= 0) this.positions.splice(at, 1);
  }
}
