/** Objects that tell their listeners of changes: at once, in order of registration, whatever one of them throws. */
import { callAll } from './errors';

export type Listener = () => void;

export interface Listenable {
  addListener(listener: Listener): void;
  removeListener(listener: Listener): void;
}

/** After `dispose` listeners are neither taken nor called. */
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

  /** Adds the listener and gives what takes it away again, for `own()`. */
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

/** Values that compare by content, as protocol messages do. */
interface Comparable {
  equals(other: unknown): boolean;
}

export function sameValue(a: unknown, b: unknown): boolean {
  if (Object.is(a, b)) return true;
  const comparable = typeof a === 'object' && a !== null && typeof (a as Comparable).equals === 'function';
  return comparable && typeof b === 'object' && b !== null && (a as Comparable).equals(b);
}

/** Holds one value and tells its listeners when another one is written. */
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
