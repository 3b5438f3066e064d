/**
 * The host's end of the link for in-page hosts: the stand-in and test hosts. Values are copied, so neither side can
 * mutate the other's data.
 */

import { reportUncaught } from '../report';
import { type CallHandler, Calls, failure } from './calls';
import type { HostMessage, HostPort } from './link';
import { copyValue } from './values';

export class PageHost {
  /** What the app connects to. */
  readonly port: HostPort = {
    onMessage: null,
    post: (message) => {
      const copy = copyValue(message) as HostMessage;
      soon(() => this.receive(copy));
    },
  };
  /** Called when the app subscribes to or unsubscribes from an event channel. */
  onListen?: (channel: string, listening: boolean) => void;

  private readonly followed = new Set<string>();
  private readonly calls: Calls;

  /**
   * @param handle handles the app's calls
   * @param inTurn runs the delivery of each message to the app later, in order; by default as a microtask
   */
  constructor(
    handle: CallHandler,
    private readonly inTurn: (deliver: () => void) => void = soon,
  ) {
    this.calls = new Calls((message) => this.post(message), handle);
  }

  /** Calls the app. */
  invoke(channel: string, method: string, args?: unknown): Promise<unknown> {
    return this.calls.invoke(channel, method, args);
  }

  isFollowed(channel: string): boolean {
    return this.followed.has(channel);
  }

  /** Sends an event. It is dropped if the app is not subscribed. */
  emit(channel: string, value: unknown): void {
    if (this.followed.has(channel)) this.post({ type: 'event', channel, value });
  }

  emitError(channel: string, error: unknown): void {
    if (this.followed.has(channel)) this.post({ type: 'event_error', channel, ...failure(error) });
  }

  private post(message: HostMessage): void {
    const copy = copyValue(message) as HostMessage;
    this.inTurn(() => this.port.onMessage?.(copy));
  }

  private receive(message: HostMessage): void {
    if (message.type === 'listen' || message.type === 'cancel') {
      const listening = message.type === 'listen';
      if (listening) this.followed.add(message.channel);
      else this.followed.delete(message.channel);
      this.onListen?.(message.channel, listening);
    } else {
      this.calls.receive(message);
    }
  }
}

function soon(run: () => void): void {
  Promise.resolve().then(run).catch(reportUncaught);
}
