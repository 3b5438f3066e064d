/** A stretch of reading, in whole seconds since the epoch. */
import { unixSeconds } from '@/infra/util/date_utils';

export interface ReadingSpan {
  start: number;
  end: number;
}

export interface ReadingPeriod {
  spans: ReadingSpan[];
  seconds: number;
}

/**
 * Measures how long a page is read. A gap between two signs of reading counts only up to `maxGapMs`; a longer one also
 * splits the reading into two spans. Nothing is measured between `stop` and the next `start`.
 */
export class ReadingTime {
  maxGapMs = 0;
  private _period?: { spans: ReadingSpan[]; totalMs: number; spanStartMs: number; lastActivityMs: number };

  /** Does nothing while running: after a system dialog Android resumes without having paused. */
  start(): void {
    const now = Date.now();
    this._period ??= { spans: [], totalMs: 0, spanStartMs: now, lastActivityMs: now };
  }

  /** Notes a sign of reading, such as the end of a scroll. */
  record({ closeSpan = false } = {}): void {
    const period = this._period;
    if (!period) return;
    const now = Date.now();
    const gapMs = Math.max(0, now - period.lastActivityMs);
    if (closeSpan || gapMs > this.maxGapMs) {
      const readMs = Math.max(0, period.lastActivityMs - period.spanStartMs) + Math.min(gapMs, this.maxGapMs);
      const span = { start: unixSeconds(period.spanStartMs), end: unixSeconds(period.spanStartMs + readMs) };
      if (span.start < span.end) period.spans.push(span);
      period.totalMs += readMs;
      period.spanStartMs = now;
    }
    period.lastActivityMs = now;
  }

  /** Returns what was read since `start`; a second call returns nothing. */
  stop(): ReadingPeriod {
    this.record({ closeSpan: true });
    const { spans = [], totalMs = 0 } = this._period ?? {};
    this._period = undefined;
    return { spans, seconds: Math.floor(totalMs / 1000) };
  }
}
