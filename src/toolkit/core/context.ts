/**
 * A view's position in the tree. Callbacks use it long after the build, so every lookup returns nothing once the view
 * is unmounted. A route's page is a descendant of the navigator, not of the view that pushed it.
 */
import { createContext, use, useLayoutEffect, useReducer } from 'react';
import type { NavigatorState } from '../navigation/navigator';
import type { OverlayState } from '../navigation/overlay';
import type { ModalRoute } from '../navigation/route';
import type { InheritedHolder, InheritedType } from './inherited';
import type { State } from './state';

/** A rectangle in screen coordinates, in logical pixels. */
export interface Rect {
  left: number;
  top: number;
  width: number;
  height: number;
}

export type StateClass<S> = abstract new (...args: any[]) => S;

/** An event that bubbles up the view tree. A listener stops it by returning true. */
export abstract class Notification {
  dispatch(context: BuildContext | null | undefined): void {
    context?.dispatch(this);
  }
}

export class BuildContext {
  /** Set only on the nodes that provide one; descendants look up the nearest. */
  ownNavigator?: NavigatorState;
  ownOverlay?: OverlayState;
  ownRoute?: ModalRoute;
  ownInherited?: InheritedHolder<any>;
  ownListener?: (notification: Notification) => boolean | void;

  /** The direct child views and providers, in mount order. */
  readonly children = new Set<BuildContext>();

  private alive = true;
  private dependencies?: Set<InheritedHolder<any>>;
  /** Re-render the function components that use this context. */
  private redraws?: Set<() => void>;

  constructor(
    readonly parent: BuildContext | null,
    readonly state: State<any> | null = null,
  ) {
    parent?.children.add(this);
  }

  get mounted(): boolean {
    return this.alive;
  }

  get navigator(): NavigatorState | null {
    return this.nearest((node) => node.ownNavigator);
  }

  get rootNavigator(): NavigatorState | null {
    let found: NavigatorState | null = null;
    if (this.alive) for (let n: BuildContext | null = this; n; n = n.parent) found = n.ownNavigator ?? found;
    return found;
  }

  get overlay(): OverlayState | null {
    return this.nearest((node) => node.ownOverlay);
  }

  /** The page, dialog or sheet that the view belongs to. */
  get route(): ModalRoute | null {
    return this.nearest((node) => node.ownRoute);
  }

  /** Returns the nearest inherited value without subscribing to it. */
  read<T>(type: InheritedType<T>): T | undefined {
    return this.holder(type)?.value;
  }

  /** Returns the nearest inherited value and rebuilds this view when it changes. */
  depend<T>(type: InheritedType<T>): T | undefined {
    const holder = this.holder(type);
    if (holder && !this.dependencies?.has(holder)) {
      this.dependencies ??= new Set();
      this.dependencies.add(holder);
      holder.dependents.add(this);
    }
    return holder?.value;
  }

  /** Called after an inherited value that was read here has changed. */
  dependencyChanged(): void {
    // A build may have come first.
    if (this.state?.dependenciesChanged) this.state.setState();
    for (const redraw of this.redraws ?? []) redraw();
  }

  /** Returns the disposer. */
  addRedraw(redraw: () => void): () => void {
    this.redraws ??= new Set();
    this.redraws.add(redraw);
    return () => void this.redraws!.delete(redraw);
  }

  dispatch(notification: Notification): void {
    if (!this.alive) return;
    for (let n: BuildContext | null = this; n; n = n.parent) if (n.ownListener?.(notification) === true) return;
  }

  /** Called by the toolkit on unmount. */
  end(): void {
    this.alive = false;
    this.parent?.children.delete(this);
    for (const holder of this.dependencies ?? []) holder.dependents.delete(this);
  }

  private holder<T>(type: InheritedType<T>): InheritedHolder<T> | null {
    return this.nearest((node) => (node.ownInherited?.type === type ? node.ownInherited : undefined));
  }

  private nearest<T>(pick: (node: BuildContext) => T | undefined): T | null {
    if (!this.alive) return null;
    for (let n: BuildContext | null = this; n; n = n.parent) {
      const found = pick(n);
      if (found !== undefined) return found;
    }
    return null;
  }
}

export const ContextNode = createContext<BuildContext | null>(null);

/** Returns the `BuildContext` for a function component, which also re-renders when an inherited value changes. */
export function useBuildContext(): BuildContext {
  const context = use(ContextNode);
  if (!context) throw new Error('This view is outside the app root');
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  useLayoutEffect(() => context.addRedraw(redraw), [context]);
  return context;
}
