/** An animation computed from a parent animation. It has no state, so it needs no disposal. */
import type { Listener } from '../core/notifiers';
import type { Animation, AnimationStatus, StatusListener } from './controller';

export class DerivedAnimation<T> implements Animation<T> {
  constructor(
    protected readonly parent: Animation<number>,
    /** For instance a curve. */
    private readonly read: (value: number) => T,
  ) {}

  get value(): T {
    return this.read(this.parent.value);
  }

  get status(): AnimationStatus {
    return this.parent.status;
  }

  addListener(listener: Listener): void {
    this.parent.addListener(listener);
  }

  removeListener(listener: Listener): void {
    this.parent.removeListener(listener);
  }

  addStatusListener(listener: StatusListener): void {
    this.parent.addStatusListener(listener);
  }

  removeStatusListener(listener: StatusListener): void {
    this.parent.removeStatusListener(listener);
  }
}
