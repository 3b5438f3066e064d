import { unixSeconds } from '@/infra/util/date_utils';
import { debugPrint } from '@/platform';

const SHORTEST_SPAN_MS = 500;

/** Measures study time in spans. Each span of more than half a second is reported in whole seconds since the epoch. */
export class StudyStopwatch {
  private _spanStartMs: number | undefined;
  private _totalSeconds = 0;

  constructor(private readonly _onSpan: (start: number, end: number) => void) {}

  get isRunning(): boolean {
    return this._spanStartMs !== undefined;
  }

  /** Opens a span. One that is already open is dropped. */
  startTime(): void {
    this._spanStartMs = Date.now();
  }

  /** Closes and reports the open span, if any. */
  submitTime(): void {
    const start = this._spanStartMs;
    const now = Date.now();
    this._spanStartMs = undefined;
    if (start === undefined || now - start <= SHORTEST_SPAN_MS) return;
    const span = unixSeconds(now) - unixSeconds(start);
    this._totalSeconds += span;
    this._onSpan(unixSeconds(start), unixSeconds(now));
    debugPrint(`上报学习时长: ${span}秒, ${new Date(start).toISOString()} - ${new Date(now).toISOString()}`);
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
}
