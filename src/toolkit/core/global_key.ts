/** A key made outside the view and kept by whoever wants to reach it: its state's methods, its place on the screen. */
import type { BuildContext, Rect } from './context';
import type { State } from './state';

export class GlobalKey<S extends State<any> = State<any>> {
  /** @internal */
  node: BuildContext | null = null;
  /** The DOM element, for layout pieces that carry the key. @internal */
  element: HTMLElement | null = null;
  /** The `ref` of the element that stands for the key. @internal */
  readonly takeElement = (element: HTMLElement | null): void => {
    this.element = element;
  };

  /** The view's state, none while it is not shown. */
  get currentState(): S | null {
    return this.node?.mounted ? (this.node.state as S | null) : null;
  }

  get currentContext(): BuildContext | null {
    return this.node?.mounted ? this.node : null;
  }

  /** Where the view stands on the screen, none while it is not laid out. */
  get box(): Rect | null {
    if (this.element?.isConnected) return boxOf(this.element);
    return this.currentContext?.box ?? null;
  }
}

function boxOf(element: Element): Rect {
  const { left, top, width, height } = element.getBoundingClientRect();
  return { left, top, width, height };
}
