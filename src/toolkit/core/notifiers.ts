/** Observables. Listeners are called synchronously in subscription order; one that throws does not stop the others. */
import { sameValue } from './equality';
import { callAll } from './errors';

export type Listener = () => void;

export interface Listenable {
  addListener(listener: Listener): void;
  removeListener(listener: Listener): void;
}

/** After `dispose`, listeners are neither added nor called. */
export class ChangeNotifier implements Listenable {
  private listeners: Listener[] | null = [];

  get hasListeners(): boolean {
    return (this.listeners?.length ?? 0) > 0;
  }

  addListener(listener: Listener): void {
    this.listeners?.push(listener);
  }

  removeListener(listener: Listener): void {
    const at = this.listeners?.indexOf(listener) ?? -1;
    if (at >= 0) this.listeners!.splice(at, 1);
  }

  /** Subscribes the listener. Returns the disposer, for `own()`. */
  listen(listener: Listener): () => void {
    this.addListener(listener);
    return () => this.removeListener(listener);
  }

  notifyListeners(): void {
    for (const listener of [...(this.listeners ?? [])]) {
      if (this.listeners?.includes(listener)) callAll([listener]);
    }
  }

  dispose(): void {
    this.listeners = null;
  }
}

/** One or more listenables from a view's props; a rebuild may replace them. */
export type Followed = Listenable | readonly Listenable[] | undefined;

/** Keeps one listener subscribed to the listenables last passed in. */
export class Follower {
  private followed: readonly Listenable[] = [];

  constructor(private readonly listener: Listener) {}

  follow(by: Followed): void {
    const next = by === undefined ? [] : ([by].flat() as Listenable[]);
    if (next.length === this.followed.length && next.every((one, i) => one === this.followed[i])) return;
    for (const one of this.followed) one.removeListener(this.listener);
    for (const one of next) one.addListener(this.listener);
    this.followed = next;
  }

  dispose(): void {
    this.follow(undefined);
  }
}

/** Holds a value and notifies its listeners when it changes. */
export class ValueNotifier<T> extends ChangeNotifier {
  constructor(private current: T) {
    super();
  }

  get value(): T {
    return this.current;
  }

  set value(next: T) {
    if (sameValue(this.current, next)) return;
    this.current = next;
    this.notifyListeners();
  }
}
