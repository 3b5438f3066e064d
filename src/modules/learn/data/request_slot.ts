import { Account } from '@/packages/account';

/**
 * Allows one request at a time, and throttles how often one starts. A stale request doesn't block the slot.
 */
export class RequestSlot {
  private _running?: RequestTicket;
  private _lastStartTime = 0;

  constructor(private readonly _minIntervalMs: number) {}

  /** Returns undefined if a request is running or, unless `force` is set, one started within the minimum interval. */
  tryStart({ force = false } = {}): RequestTicket | undefined {
    const now = Date.now();
    if (this._running && !this._running.isStale) return undefined;
    // The last time lies in the future if the device's clock was set back.
    if (!force && Math.abs(now - this._lastStartTime) < this._minIntervalMs) return undefined;
    this._lastStartTime = now;
    this._running = new RequestTicket();
    return this._running;
  }

  /** Frees the slot. Returns false, and does nothing, if a later request has taken it over. */
  finish(ticket: RequestTicket): boolean {
    if (this._running !== ticket) return false;
    this._running = undefined;
    return true;
  }

  /** Makes the running request stale: its response may be older than a change on the server. */
  expire(): void {
    this._running?.expire();
  }

  resetThrottle(): void {
    this._lastStartTime = 0;
  }
}

class RequestTicket {
  private _session?: number = Account.instance.session;

  expire(): void {
    this._session = undefined;
  }

  /** The user, or what the request asks for, has changed since it started. */
  get isStale(): boolean {
    return this._session !== Account.instance.session;
  }
}
