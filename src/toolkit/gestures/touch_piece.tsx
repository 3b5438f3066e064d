/** Base of the touch-handling components: tracks the children's elements and renders none of its own. */
import { Fragment, type FragmentInstance, type ReactNode } from 'react';
import { State } from '../core/state';
import { forgetArea, startListening } from './arena';
import { addArea, type HitTestBehavior, markElement, removeArea, type TouchArea } from './touch_areas';

export interface TouchPieceProps {
  children?: ReactNode;
}

/**
 * The component itself is the `TouchArea` registered on its children's elements. Subclasses set
 * the fields in `update`, and `markElement` turns them into attributes on those elements.
 */
export abstract class TouchPieceState<P extends TouchPieceProps> extends State<P> implements TouchArea {
  depth = 0;
  behavior: HitTestBehavior = 'deferToChild';
  blocks?: TouchArea['blocks'];
  drags?: TouchArea['drags'];
  button?: TouchArea['button'];
  readonly elements = new Set<Element>();

  override initState() {
    startListening();
    // Counts the ancestors once, at mount. `addArea` sorts by this number, so it must be final
    // before an element is added.
    for (let node = this.context.parent; node; node = node.parent) this.depth++;
    this.update();
  }

  override didUpdateWidget() {
    // `update` overwrites these fields, so the old values are saved first; the elements are marked
    // again only if one of them changed.
    const { behavior, blocks, drags, button } = this;
    this.update();
    if (behavior === this.behavior && blocks === this.blocks && drags === this.drags && button === this.button) return;
    for (const element of this.elements) markElement(element);
  }

  override dispose() {
    forgetArea(this);
    for (const element of this.elements) removeArea(element, this);
  }

  build(): ReactNode {
    // Without children a filling box stands in, so the area still has an element to be registered
    // on.
    return this.followed(this.widget.children ?? <div className="tk-fill-w tk-fill-h" />);
  }

  protected followed(children: ReactNode): ReactNode {
    // `follow` is a field and keeps its identity, so React doesn't detach and reattach the ref on
    // each render.
    return <Fragment ref={this.follow}>{children}</Fragment>;
  }

  /** Copies the props that the element marks depend on. */
  protected update(): void {}

  /** React reports a fragment's outermost elements, and changes to them, to any observer-shaped object. */
  private readonly follow = (place: FragmentInstance | null) => {
    // `place` is null when React detaches the ref; `dispose` then takes care of the remaining
    // elements.
    place?.observeUsing({
      observe: (element: Element) => {
        this.elements.add(element);
        addArea(element, this);
      },
      unobserve: (element: Element) => {
        this.elements.delete(element);
        removeArea(element, this);
      },
    } as unknown as ResizeObserver);
  };
}
