export interface FakeClock {
  /** Runs the timers of the next `ms` and one frame, then resolves with the new time. */
  advance(ms: number): Promise<number>;
}

/**
 * Runs in the page, so it can't use imports. Stops the app's clock at `start`, or at the real time if that is later.
 * Timers that are already set stay real. Playwright's clock can't do this job: WebKit is driven without it.
 */
export function installFakeClock(app: typeof window, start: number): FakeClock {
  const { Date: RealDate, fetch, clearTimeout: clearRealTimer, requestAnimationFrame } = app;
  const timers = new Map<number, { at: number; run(): void; every?: number }>();
  let now = Math.max(start, RealDate.now());
  // Far above the ids of real timers.
  let lastId = 1e9;
  let requests = 0;

  app.Date = new Proxy(RealDate, {
    construct: (target, args) => Reflect.construct(target, args.length ? args : [now]),
    get: (target, name) => (name === 'now' ? () => now : Reflect.get(target, name)),
  });
  const frameOrigin = now - app.performance.now();
  app.requestAnimationFrame = (callback) => requestAnimationFrame(() => callback(now - frameOrigin));

  const scheduler =
    (repeats: boolean) =>
    (callback: (...args: unknown[]) => void, ms = 0, ...args: unknown[]) => {
      const every = repeats ? Math.max(ms, 1) : undefined;
      timers.set(++lastId, { at: now + Math.max(ms, 0), run: () => callback(...args), every });
      return lastId;
    };
  const clear = (id: number) => void (timers.delete(id) || clearRealTimer(id));
  Object.assign(app, {
    setTimeout: scheduler(false),
    setInterval: scheduler(true),
    clearTimeout: clear,
    clearInterval: clear,
  });

  // Requests take no time, so a slow machine can't make one time out.
  app.fetch = (...args) => {
    requests++;
    return fetch(...args).finally(() => requests--);
  };

  const nextTask = () =>
    new Promise((resolve) => {
      const { port1, port2 } = new MessageChannel();
      port1.onmessage = resolve;
      port2.postMessage(null);
    });

  return {
    async advance(ms) {
      const end = now + ms;
      while (requests === 0) {
        const [due] = [...timers].filter(([, { at }]) => at <= end).sort(([, a], [, b]) => a.at - b.at);
        now = due ? due[1].at : end;
        if (!due) break;
        const [id, timer] = due;
        if (timer.every) timer.at += timer.every;
        else timers.delete(id);
        // As a microtask of the app's window, so that an error reaches the app's handler and not the test.
        app.queueMicrotask(timer.run);
        // React renders in a task that the timer posts, and the next timer may measure the result.
        await nextTask();
        await nextTask();
      }
      await new Promise(requestAnimationFrame);
      return now;
    },
  };
}
