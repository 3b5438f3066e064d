/**
 * A view that remembers something. The class holds the state and builds the view; `view()` makes the component of it.
 *
 * Order: `initState`, `didChangeDependencies`, `build`, `afterBuild`; at each rebuild by the parent
 * `didUpdateWidget(old)` first; at the end `deactivate`, `dispose`.
 */
import type { ReactNode } from 'react';
import type { BuildContext } from './context';
import { reportError } from './errors';
import { Owner, type Releasable } from './owner';

/** The component's side of a state; only `view()` makes one. */
export interface StateHost {
  redraw(): void;
}

export abstract class State<P extends object = object> {
  /** The current parameters. */
  widget!: Readonly<P>;
  context!: BuildContext;
  /** An inherited value that this view asked for is another one now. @internal */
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
  /** Runs once after each build, with the layout in place. */
  afterBuild(): void {}
  deactivate(): void {}
  dispose(): void {}

  /** Runs the change at once and asks for one redraw, which reads the fields as they are then. */
  setState(change?: () => void): void {
    if (!this.host) return;
    change?.();
    this.host?.redraw();
  }

  /** Releases the timer, listener, controller or subscription when this view goes. */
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
