/** A handle to a view, created and kept outside it. It gives access to the view's state and its rect on the screen. */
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

  /** The view's state; null while it is not mounted. */
  get currentState(): S | null {
    return this.node?.mounted ? (this.node.state as S | null) : null;
  }

  get currentContext(): BuildContext | null {
    return this.node?.mounted ? this.node : null;
  }

  /** The view's rect on the screen; null while it is not laid out. */
  get box(): Rect | null {
    if (this.element?.isConnected) return boxOf(this.element);
    return this.currentContext?.box ?? null;
  }
}

function boxOf(element: Element): Rect {
  const { left, top, width, height } = element.getBoundingClientRect();
  return { left, top, width, height };
}
