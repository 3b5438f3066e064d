/** A value that the host keeps up to date: set at start-up, then updated by events. */
import type { Subscription } from '../link/channel';
import { tellAll } from '../report';
import { platformEvents } from './platform_channel';

export class HostValue<T> {
  private readonly listeners = new Set<(value: T) => void>();

  constructor(
    private readonly feature: string,
    private value: T,
  ) {}

  get current(): T {
    return this.value;
  }

  /** May be called before a host is connected. `current` is updated before listeners are notified. */
  listen(listener: (value: T) => void): Subscription {
    const own = (value: T) => listener(value);
    this.listeners.add(own);
    return { cancel: () => this.listeners.delete(own) };
  }

  start(value: T): void {
    this.value = value;
    platformEvents(this.feature).listen((next) => this.change(next));
  }

  change(value: T): void {
    this.value = value;
    tellAll(this.listeners, (listener) => listener(value));
  }
}
