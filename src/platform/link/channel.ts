/**
 * Named channels to the host. A `MethodChannel` carries ordered calls in both directions; an `EventChannel` carries a
 * stream from the host. `values.ts` lists the supported value types.
 */
import { link } from './link';

/** A failure that the host reported for one call. */
export class PlatformError extends Error {
  override name = 'PlatformError';
  constructor(
    readonly code: string,
    message?: string,
    readonly details?: unknown,
  ) {
    super(message ?? code);
  }
}

/** The other side has no handler for this method. */
export class MissingHandlerError extends Error {
  override name = 'MissingHandlerError';
  constructor(channel: string, method: string) {
    super(`No handler for ${method} on channel ${channel}`);
  }
}

export interface Subscription {
  cancel(): void;
}

/** Throws `MissingHandlerError` for a method it does not know. */
export type MethodHandler = (method: string, args: any) => unknown;

export class MethodChannel {
  constructor(readonly name: string) {}

  /** Calls the host. Resolves with the unchecked reply; the caller validates its type. */
  async invoke<T = unknown>(method: string, args?: unknown): Promise<T> {
    return link().invoke(this.name, method, args) as Promise<T>;
  }

  /** Handles the host's calls on this channel. A thrown `PlatformError` is passed to the host. */
  setHandler(handler: MethodHandler | null): void {
    link().setHandler(this.name, handler);
  }
}

export class EventChannel {
  constructor(readonly name: string) {}

  /** The host is notified when the first listener subscribes and when the last one cancels. */
  listen(onData: (event: any) => void, onError?: (error: unknown) => void): Subscription {
    return link().listen(this.name, onData, onError);
  }
}
