import { unixSeconds } from '@/infra/util/date_utils';
import { debugPrint } from '@/platform';

const SHORTEST_SPAN_MS = 500;

type Interruption = 'background' | 'dialog';

/**
 * Measures study time in spans. Each span of more than half a second is reported in whole seconds since the epoch.
 * Nothing is measured during an interruption, also if `startTime` is called then.
 */
export class StudyStopwatch {
  /** A placement test never calls `startTime`: its time counts from the first return to the app. */
  private _isStudying = true;
  private readonly _interruptions = new Set<Interruption>();
  private _spanStartMs: number | undefined;
  private _totalSeconds = 0;

  constructor(private readonly _onSpan: (start: number, end: number) => void) {}

  /** Opens a span. One that is already open is dropped. */
  startTime(): void {
    this._isStudying = true;
    this._spanStartMs = this._interruptions.size === 0 ? Date.now() : undefined;
  }

  /** Closes and reports the open span, if any. */
  submitTime(): void {
    this._isStudying = false;
    this._closeSpan();
  }

  interrupt(by: Interruption): void {
    this._interruptions.add(by);
    this._closeSpan();
  }

  /** After a system dialog Android resumes without having paused, so an open span goes on. */
  resume(after: Interruption): void {
    this._interruptions.delete(after);
    if (this._isStudying && this._interruptions.size === 0) this._spanStartMs ??= Date.now();
  }

  /** Returns the seconds since the last reset, the open span included, and resets the total. */
  totalInSeconds(): number {
    const open = this._spanStartMs === undefined ? 0 : unixSeconds() - unixSeconds(this._spanStartMs);
    const total = this._totalSeconds + open;
    this.resetTotal();
    return total;
  }

  resetTotal(): void {
    this._totalSeconds = 0;
  }

  private _closeSpan(): void {
    const start = this._spanStartMs;
    const now = Date.now();
    this._spanStartMs = undefined;
    if (start === undefined || now - start <= SHORTEST_SPAN_MS) return;
    const span = unixSeconds(now) - unixSeconds(start);
    this._totalSeconds += span;
    this._onSpan(unixSeconds(start), unixSeconds(now));
    debugPrint(`上报学习时长: ${span}秒, ${new Date(start).toISOString()} - ${new Date(now).toISOString()}`);
  }
}
