/**
 * Remembers where the callback that ran last had been handed over. An error inside a timer's or a frame's callback has
 * no other trace of the code that asked for it. (Awaited code needs none: the engine's own stacks reach across `await`.)
 */
type Callback = (...args: any[]) => unknown;

let lastOrigin: Error | undefined;

export function lastStackTrace(): string | undefined {
  return lastOrigin && currentStackTrace(lastOrigin);
}

/** The text of an error's stack without the error's own text. */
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
