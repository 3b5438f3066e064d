/** A handle to a view, created and kept outside it. It gives access to the view's state and its rect on the screen. */
import type { FragmentInstance } from 'react';
import type { BuildContext, Rect } from './context';
import type { State } from './state';

export class GlobalKey<S extends State<any> = State<any>> {
  /** @internal */
  node: BuildContext | null = null;
  /** The DOM element, for layout pieces that carry the key. @internal */
  element: HTMLElement | null = null;
  /** The `ref` callback for the key's element. @internal */
  readonly takeElement = (element: HTMLElement | null): void => {
    this.element = element;
  };
  private place: FragmentInstance | null = null;
  /** The `ref` callback for the elements of the key's view. @internal */
  readonly takePlace = (place: FragmentInstance | null): void => {
    this.place = place;
  };

  /** The view's state; null while it is not mounted. */
  get currentState(): S | null {
    return this.node?.mounted ? (this.node.state as S | null) : null;
  }

  get currentContext(): BuildContext | null {
    return this.node?.mounted ? this.node : null;
  }

  /** The view's rect on the screen; null while it is not laid out. */
  get box(): Rect | null {
    if (this.element?.isConnected) return boxAround([this.element.getBoundingClientRect()]);
    return boxAround(this.place?.getClientRects() ?? []);
  }
}

function boxAround(boxes: readonly DOMRect[]): Rect | null {
  if (boxes.length === 0) return null;
  const left = Math.min(...boxes.map((box) => box.left));
  const top = Math.min(...boxes.map((box) => box.top));
  const right = Math.max(...boxes.map((box) => box.right));
  const bottom = Math.max(...boxes.map((box) => box.bottom));
  return { left, top, width: right - left, height: bottom - top };
}
