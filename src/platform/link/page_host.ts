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
    post: (message) => this.deliver(message, (copy) => this.receive(copy)),
  };
  /** Called when the app subscribes to or unsubscribes from an event channel. */
  onListen?: (channel: string, listening: boolean) => void;

  private readonly followed = new Set<string>();
  private readonly calls: Calls;

  /** `handle` handles the app's calls. */
  constructor(handle: CallHandler) {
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
    this.deliver(message, (copy) => this.port.onMessage?.(copy));
  }

  private deliver(message: HostMessage, receive: (message: HostMessage) => void): void {
    const copy = copyValue(message) as HostMessage;
    Promise.resolve(copy).then(receive).catch(reportUncaught);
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
