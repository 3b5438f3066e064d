/** A value that the host keeps up to date: known from the start, followed by an event for each change. */
import type { Subscription } from './channel';
import { platformEvents } from './platform_channel';

export class HostValue<T> {
  constructor(
    private readonly feature: string,
    private value: T,
  ) {}

  get current(): T {
    return this.value;
  }

  listen(listener: (value: T) => void): Subscription {
    return platformEvents(this.feature).listen(listener);
  }

  /** Listens first, so that `current` is new when the others hear of a change. */
  start(value: T): void {
    this.value = value;
    this.listen((next) => {
      this.value = next;
    });
  }
}
