/**
 * Named channels to the host. A `MethodChannel` carries calls both ways and keeps their order; an `EventChannel`
 * carries a stream from the host. `values.ts` says what may travel.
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

/** Nobody answers this method on the other side. */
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

  /** Calls the host. The reply comes as the host gave it; the caller checks its type. */
  async invoke<T = unknown>(method: string, args?: unknown): Promise<T> {
    return link().invoke(this.name, method, args) as Promise<T>;
  }

  /** Answers the host's calls on this channel; a thrown `PlatformError` reaches the host as such. */
  setHandler(handler: MethodHandler | null): void {
    link().setHandler(this.name, handler);
  }
}

export class EventChannel {
  constructor(readonly name: string) {}

  /** The host learns of the first listener and of the end of the last one. */
  listen(onData: (event: any) => void, onError?: (error: unknown) => void): Subscription {
    return link().listen(this.name, onData, onError);
  }
}
