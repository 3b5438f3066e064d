/**
 * Records where the most recently run callback was scheduled. An error in a timer or animation frame callback has no
 * other trace of that code. (Awaited code needs none: the engine's stacks span `await`.)
 */
type Callback = (...args: any[]) => unknown;

let lastOrigin: Error | undefined;

export function lastStackTrace(): string | undefined {
  return lastOrigin && currentStackTrace(lastOrigin);
}

/** Returns an error's stack without its message. */
export function currentStackTrace(from = new Error()): string {
  const head = String(from);
  const stack = from.stack ?? '';
  return stack.startsWith(head) ? stack.slice(head.length).replace(/^\n/, '') : stack;
}

export function rememberOrigins(): void {
  const target = globalThis as unknown as Record<string, Callback>;
  for (const name of ['setTimeout', 'setInterval', 'requestAnimationFrame', 'queueMicrotask']) {
    const register = target[name].bind(globalThis);
    target[name] = (callback: unknown, ...rest: unknown[]) =>
      register(typeof callback === 'function' ? withOrigin(callback as Callback) : callback, ...rest);
  }
}

function withOrigin(callback: Callback): Callback {
  const origin = new Error();
  return (...args) => {
    lastOrigin = origin;
    return callback(...args);
  };
}
