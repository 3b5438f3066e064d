/** A value that the host keeps up to date: known from the start, followed by an event for each change. */
import type { Subscription } from './channel';
import { platformEvents } from './platform_channel';
import { tellAll } from './report';

export class HostValue<T> {
  private readonly listeners = new Set<(value: T) => void>();

  constructor(
    private readonly feature: string,
    private value: T,
  ) {}

  get current(): T {
    return this.value;
  }

  /** Possible before a host is connected; `current` is new when a listener hears of it. */
  listen(listener: (value: T) => void): Subscription {
    const own = (value: T) => listener(value);
    this.listeners.add(own);
    return { cancel: () => this.listeners.delete(own) };
  }

  start(value: T): void {
    this.value = value;
    platformEvents(this.feature).listen((next) => this.change(next));
  }

  private change(value: T): void {
    this.value = value;
    tellAll(this.listeners, (listener) => listener(value));
  }
}
