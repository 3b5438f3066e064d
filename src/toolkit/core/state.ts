/**
 * Base class of a stateful view; `view()` turns it into a component. Lifecycle: `initState`, `didChangeDependencies`,
 * `build`, `afterBuild`. Each re-render by the parent starts with `didUpdateWidget(old)`. Unmounting calls
 * `deactivate`, then `dispose`.
 */
import type { ReactNode } from 'react';
import type { BuildContext } from './context';
import { reportError } from './errors';
import { Owner, type Releasable } from './owner';

/** The component that hosts a state; implemented only by `view()`. */
export interface StateHost {
  redraw(): void;
}

export abstract class State<P extends object = object> {
  /** The current props. */
  widget!: Readonly<P>;
  context!: BuildContext;
  /** Set when an inherited value that this view depends on has changed. @internal */
  dependenciesChanged = false;
  private host: StateHost | null = null;
  private readonly owner = new Owner();

  get mounted(): boolean {
    return this.host !== null;
  }

  initState(): void {}
  didChangeDependencies(): void {}
  didUpdateWidget(_old: Readonly<P>): void {}
  abstract build(context: BuildContext): ReactNode;
  /** Called once after each build, when the DOM is laid out. */
  afterBuild(): void {}
  deactivate(): void {}
  dispose(): void {}

  /** Runs `change` synchronously and schedules one rebuild. */
  setState(change?: () => void): void {
    if (!this.host) return;
    change?.();
    this.host?.redraw();
  }

  /** Releases the timer, listener, controller or subscription when this view is disposed. */
  own<T extends Releasable>(thing: T): T {
    return this.owner.own(thing);
  }

  /** Runs `callback` after `ms` unless this view is disposed first. Returns a function that cancels the timer. */
  after(ms: number, callback: () => void): () => void {
    return this.owner.after(ms, callback);
  }

  /** @internal */
  attach(host: StateHost, context: BuildContext, widget: Readonly<P>): void {
    this.host = host;
    this.context = context;
    this.widget = widget;
  }

  /** @internal */
  detach(): void {
    const report = (error: unknown) => reportError(error, `disposing ${this.constructor.name}`);
    for (const step of [() => this.deactivate(), () => this.dispose()]) {
      try {
        step();
      } catch (error) {
        report(error);
      }
    }
    this.owner.releaseAll(report);
    this.host = null;
    this.context.end();
  }
}
