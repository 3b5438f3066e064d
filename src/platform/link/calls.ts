/**
 * Request/response handling over a port, used by both ends: sends calls, matches their replies, and handles incoming
 * calls.
 */
import { MissingHandlerError, PlatformError } from './channel';
import type { HostMessage } from './link';

interface PendingCall {
  channel: string;
  method: string;
  resolve(value: unknown): void;
  reject(error: Error): void;
}

/** Throws `MissingHandlerError` for an unhandled call. */
export type CallHandler = (channel: string, method: string, args: any) => unknown;

export class Calls {
  /**
   * Calls sent and not yet settled, by id. `receive` takes an entry out before settling it; a call
   * that never gets a reply stays here.
   */
  private readonly pending = new Map<number, PendingCall>();
  private lastId = 0;

  constructor(
    private readonly post: (message: HostMessage) => void,
    private readonly handle: CallHandler,
  ) {}

  invoke(channel: string, method: string, args: unknown): Promise<unknown> {
    return new Promise((resolve, reject) => {
      // Ids start at 1 and are never reused, so a late reply cannot settle a newer call.
      const id = ++this.lastId;
      this.pending.set(id, { channel, method, resolve, reject });
      try {
        this.post({ type: 'call', id, channel, method, args });
      } catch (error) {
        // A message that could not be posted will get no reply, so its entry goes. Throwing inside
        // the promise's executor rejects the promise; `invoke` itself does not throw.
        this.pending.delete(id);
        throw error;
      }
    });
  }

  receive(message: HostMessage): void {
    if (message.type === 'call') {
      // Not awaited: the handler starts at once, so calls start in order of arrival even if an
      // earlier one hangs. Replies may leave in another order and are matched by id.
      void this.answer(message.id, message.channel, message.method, message.args);
      return;
    }
    if (message.type !== 'reply' && message.type !== 'error' && message.type !== 'missing') return;
    const call = this.pending.get(message.id);
    // A second reply to the same id, or one to an unknown id, is ignored.
    if (!call) return;
    this.pending.delete(message.id);
    if (message.type === 'reply') call.resolve(message.value);
    else if (message.type === 'error') call.reject(new PlatformError(message.code, message.message, message.details));
    else call.reject(new MissingHandlerError(call.channel, call.method));
  }

  private async answer(id: number, channel: string, method: string, args: unknown): Promise<void> {
    try {
      // Posting happens inside the `try` as well, so a result that the port refuses to send
      // becomes an error reply and the caller does not wait forever.
      this.post({ type: 'reply', id, value: await this.handle(channel, method, args) });
    } catch (error) {
      this.post(
        error instanceof MissingHandlerError ? { type: 'missing', id } : { type: 'error', id, ...failure(error) },
      );
    }
  }
}

/** Serializes an error for the other side. */
export function failure(error: unknown): { code: string; message: string; details: unknown } {
  if (error instanceof PlatformError) return { code: error.code, message: error.message, details: error.details };
  return { code: 'error', message: String(error), details: null };
}
