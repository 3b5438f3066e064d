import { START_TIME } from '../episode';
import { fakeDate } from '../fake_date';

interface Timer {
  at: number;
  run(): void;
  every?: number;
}

/** Animations go by the time of a frame, so they finish on time with a few frames too. */
const FRAME_MS = 150;
const MOST_FRAMES_PER_WAIT = 6;
/** Real work that takes longer than this is given up on. */
const REAL_WAIT_MS = 20_000;

const realSetTimeout = setTimeout.bind(globalThis);
const realClearTimeout = clearTimeout.bind(globalThis);

/**
 * Replaces the page's timers, frames and date. Time moves only in `advance`, and stands still while real work such as a
 * request is under way, so a busy machine changes nothing.
 */
export class Clock {
  /** Run after each frame's callbacks, where the browser would report layout changes. */
  readonly afterFrame: (() => void)[] = [];

  private readonly _timers = new Map<number, Timer>();
  private readonly _frameCallbacks = new Map<number, FrameRequestCallback>();
  private readonly _immediates: (() => void)[] = [];
  private readonly _realWork: Promise<unknown>[] = [];
  private _lastId = 0;

  /** @param now Milliseconds since `START_TIME`. */
  constructor(public now: number) {
    const timer =
      (repeats: boolean) =>
      (callback: (...args: unknown[]) => void, ms = 0, ...args: unknown[]) => {
        const delay = Math.max(1, ms || 0);
        const run = () => callback(...args);
        this._timers.set(++this._lastId, { at: this.now + delay, run, every: repeats ? delay : undefined });
        return this._lastId;
      };
    const clear = (id: number) => void this._timers.delete(id);
    Object.assign(globalThis, {
      setTimeout: timer(false),
      setInterval: timer(true),
      clearTimeout: clear,
      clearInterval: clear,
      // React's scheduler prefers this to a message channel.
      setImmediate: (callback: () => void) => this._immediates.push(callback),
      requestAnimationFrame: (callback: FrameRequestCallback) => {
        this._frameCallbacks.set(++this._lastId, callback);
        return this._lastId;
      },
      cancelAnimationFrame: (id: number) => void this._frameCallbacks.delete(id),
    });
    fakeDate(() => START_TIME + Math.floor(this.now));
    performance.now = () => this.now;
  }

  /** Stops the clock until `work` has settled. */
  waitFor<T>(work: Promise<T>): Promise<T> {
    this._realWork.push(
      new Promise<void>((resolve) => {
        const limit = realSetTimeout(resolve, REAL_WAIT_MS);
        const finish = () => resolve(realClearTimeout(limit));
        work.then(finish, finish);
      }),
    );
    return work;
  }

  /** Runs the timers and frames of the next `ms` milliseconds, ending with a frame. */
  async advance(ms: number): Promise<void> {
    const frames = Math.min(Math.ceil(ms / FRAME_MS), MOST_FRAMES_PER_WAIT);
    const start = this.now;
    // Or the tasks that the walk knows nothing of would starve.
    await nextTask('user-visible');
    await this._settle();
    for (let frame = 1; frame <= frames; frame++) {
      await this._runTimersUntil(start + Math.round((ms * frame) / frames));
      for (const [id, callback] of [...this._frameCallbacks]) {
        if (this._frameCallbacks.delete(id)) guarded(() => callback(this.now));
      }
      this.afterFrame.forEach(guarded);
      await this._settle();
    }
  }

  private async _runTimersUntil(end: number): Promise<void> {
    for (let due = this._firstDue(end); due; due = this._firstDue(end)) {
      const [id, timer] = due;
      this.now = timer.at;
      if (timer.every) timer.at += timer.every;
      else this._timers.delete(id);
      guarded(timer.run);
      await this._settle();
    }
    this.now = end;
  }

  private _firstDue(end: number): [number, Timer] | undefined {
    let first: [number, Timer] | undefined;
    for (const entry of this._timers) if (entry[1].at <= end && (!first || entry[1].at < first[1].at)) first = entry;
    return first;
  }

  private async _settle(): Promise<void> {
    for (;;) {
      await nextTask();
      // Leaves room for the app and a web page in it to exchange messages.
      for (let left = window.length > 0 ? 2 : 0; left > 0; left--) await nextTask('user-visible');
      if (this._realWork.length > 0) await Promise.all(this._realWork.splice(0));
      else if (this._immediates.length > 0) this._immediates.splice(0).forEach(guarded);
      else return;
    }
  }
}

/** Resolves once all promise callbacks have run. At the highest priority, the browser renders few real frames. */
function nextTask(priority: TaskPriority = 'user-blocking'): Promise<void> {
  return scheduler.postTask(() => {}, { priority });
}

/** As in the browser, a callback that throws raises a page error and stops nothing else. */
function guarded(callback: () => void): void {
  try {
    callback();
  } catch (error) {
    reportError(error);
  }
}

/** Resolves after `ms` on the walk's clock. */
export function sleep(ms: number): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve, ms));
}
