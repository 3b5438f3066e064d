export interface FakeClock {
  /** Runs the timers and animation frames of the next `ms`, lets the browser render, and resolves with the new time. */
  advance(ms: number): Promise<number>;
}

/**
 * Runs in the app's page before the app, so it can't use imports. Stops the clock at `start`, or at the real time if
 * that is later. Time stands still while `pendingWork` names something, so requests take no time and a slow machine
 * sees the same screens as a fast one. Playwright's clock can't do this job: WebKit is driven without it.
 */
export function installFakeClock(start: number, pendingWork: () => string | undefined): FakeClock {
  // Animations go by the time of a frame, so they finish on time with a few frames too.
  const FRAME_MS = 100;
  const WORK_LIMIT_MS = 60_000;
  const { Date: RealDate, setTimeout: setRealTimer, requestAnimationFrame: requestRealFrame } = window;
  const timers = new Map<number, { at: number; run(): void; every?: number }>();
  const frameCallbacks = new Map<number, FrameRequestCallback>();
  const immediates: (() => void)[] = [];
  let now = Math.max(start, RealDate.now());
  const frameOrigin = now - performance.now();
  let lastId = 0;

  const scheduler =
    (repeats: boolean) =>
    (callback: (...args: unknown[]) => void, ms = 0, ...args: unknown[]) => {
      const every = repeats ? Math.max(ms, 1) : undefined;
      timers.set(++lastId, { at: now + Math.max(ms, 0), run: () => callback(...args), every });
      return lastId;
    };
  Object.assign(window, {
    Date: new Proxy(RealDate, {
      construct: (target, args) => Reflect.construct(target, args.length ? args : [now]),
      get: (target, name) => (name === 'now' ? () => now : Reflect.get(target, name)),
    }),
    setTimeout: scheduler(false),
    setInterval: scheduler(true),
    clearTimeout: (id: number) => void timers.delete(id),
    clearInterval: (id: number) => void timers.delete(id),
    // React's scheduler prefers this to a message channel.
    setImmediate: (callback: () => void) => immediates.push(callback),
    requestAnimationFrame(callback: FrameRequestCallback) {
      frameCallbacks.set(++lastId, callback);
      return lastId;
    },
    cancelAnimationFrame: (id: number) => void frameCallbacks.delete(id),
  });

  /** Resolves once all promise callbacks have run. A `MessageChannel` is slow in WebKit: it crosses processes. */
  const nextTask = () =>
    new Promise((resolve) => {
      window.onmessage = ({ source }) => source === window && resolve(null);
      postMessage(null);
    });

  /** Waits for real work and React's renders: the next callback may measure their result. */
  async function settle(): Promise<void> {
    const deadline = RealDate.now() + WORK_LIMIT_MS;
    for (;;) {
      await nextTask();
      if (!pendingWork() && immediates.length === 0) return;
      immediates.splice(0).forEach((run) => void queueMicrotask(run));
      while (pendingWork()) {
        if (RealDate.now() > deadline) throw new Error(`The fake clock is still waiting for ${pendingWork()}`);
        await new Promise((resolve) => setRealTimer(resolve, 5));
      }
    }
  }

  // Callbacks run as microtasks, so that an error reaches the app's handler and not the test.
  async function runTimersUntil(end: number): Promise<void> {
    for (;;) {
      const [due] = [...timers].filter(([, { at }]) => at <= end).sort(([, a], [, b]) => a.at - b.at);
      now = due ? due[1].at : end;
      if (!due) return;
      const [id, timer] = due;
      if (timer.every) timer.at += timer.every;
      else timers.delete(id);
      queueMicrotask(timer.run);
      await settle();
    }
  }

  async function runFrame(): Promise<void> {
    for (const [id, callback] of frameCallbacks) {
      queueMicrotask(() => frameCallbacks.delete(id) && callback(now - frameOrigin));
    }
    await settle();
  }

  return {
    async advance(ms) {
      await settle();
      for (const end = now + ms; now < end; ) {
        await runTimersUntil(Math.min(now + FRAME_MS, end));
        await runFrame();
      }
      // Scroll events and resize observers wait for a real frame.
      await new Promise(requestRealFrame);
      await settle();
      return now;
    },
  };
}
