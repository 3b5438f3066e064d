/** The app's end of the link, over any port. */

import { tellAll } from '../report';
import { Calls } from './calls';
import { type MethodHandler, MissingHandlerError, PlatformError, type Subscription } from './channel';
import type { HostLink, HostMessage, HostPort } from './link';

interface Listener {
  onData(event: unknown): void;
  onError?(error: unknown): void;
}

export class MessageLink implements HostLink {
  /**
   * Matches replies and answers the host's calls; this class itself handles only events.
   */
  private readonly calls: Calls;
  private readonly handlers = new Map<string, MethodHandler>();
  /**
   * A channel has an entry only between the `listen` and the `cancel` message sent for it, so the
   * map tells whether the host has been asked for events.
   */
  private readonly listeners = new Map<string, Set<Listener>>();

  constructor(private readonly port: HostPort) {
    this.calls = new Calls(
      (message) => port.post(message),
      (channel, method, args) => {
        // Looked up for each call, so a handler can be replaced or removed at any time. `Calls`
        // turns the error below into a "missing" reply.
        const handler = this.handlers.get(channel);
        if (!handler) throw new MissingHandlerError(channel, method);
        return handler(method, args);
      },
    );
    port.onMessage = (message) => this.receive(message);
  }

  invoke(channel: string, method: string, args: unknown): Promise<unknown> {
    return this.calls.invoke(channel, method, args);
  }

  setHandler(channel: string, handler: MethodHandler | null): void {
    if (handler) this.handlers.set(channel, handler);
    else this.handlers.delete(channel);
  }

  listen(channel: string, onData: (event: any) => void, onError?: (error: unknown) => void): Subscription {
    // A new object for each subscription: the same function can listen twice, and each `cancel`
    // removes just its own entry.
    const listener: Listener = { onData, onError };
    let listeners = this.listeners.get(channel);
    if (!listeners) {
      listeners = new Set();
      this.listeners.set(channel, listeners);
      // Posting before the listener is added loses nothing, because a port delivers no message
      // until `post` has returned.
      this.port.post({ type: 'listen', channel });
    }
    listeners.add(listener);
    return { cancel: () => this.cancel(channel, listener) };
  }

  private cancel(channel: string, listener: Listener): void {
    const listeners = this.listeners.get(channel);
    // `delete` is false on a repeated cancel, so the host gets no second notice, even if others
    // have subscribed to the channel since.
    if (!listeners?.delete(listener) || listeners.size > 0) return;
    this.listeners.delete(channel);
    this.port.post({ type: 'cancel', channel });
  }

  private receive(message: HostMessage): void {
    if (message.type === 'event') {
      this.tell(message.channel, (listener) => listener.onData(message.value));
    } else if (message.type === 'event_error') {
      const error = new PlatformError(message.code, message.message, message.details);
      this.tell(message.channel, (listener) => listener.onError?.(error));
    } else {
      this.calls.receive(message);
    }
  }

  private tell(channel: string, call: (listener: Listener) => void): void {
    const listeners = this.listeners.get(channel);
    // An event still under way when the last listener cancelled finds no entry and is dropped.
    if (listeners) tellAll(listeners, call);
  }
}
