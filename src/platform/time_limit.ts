import { lifecycle } from './device/lifecycle';
import type { MethodChannel } from './link/channel';

export class TimeLimitError extends Error {
  override name = 'TimeLimitError';
}

/**
 * Settles like `work`, or rejects with a `TimeLimitError` once the app has been in the foreground for `limitMs` without
 * a break. The user may stay in another app or a system sheet for any time: the count restarts when they return.
 */
export function withTimeLimit<T>(work: Promise<T>, limitMs: number, name = 'The work'): Promise<T> {
  return new Promise((resolve, reject) => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const restart = () => {
      clearTimeout(timer);
      if (lifecycle.state === 'resumed') timer = setTimeout(expire, limitMs);
    };
    const subscription = lifecycle.listen(restart);
    const stop = () => {
      clearTimeout(timer);
      subscription.cancel();
    };
    const expire = () => {
      stop();
      reject(new TimeLimitError(`${name} took more than ${limitMs} ms`));
    };
    restart();
    work.then(stop, stop);
    work.then(resolve, reject);
  });
}

/** A host needs milliseconds for the calls that `askHost` is meant for. */
export const PROMPT_REPLY_LIMIT_MS = 10_000;

/**
 * Makes a call that the host answers by itself, without the user or the network. It rejects if the reply doesn't come,
 * so that no screen or lock waits for good.
 */
export function askHost<T = unknown>(channel: MethodChannel, method: string, args?: unknown): Promise<T> {
  return withTimeLimit(channel.invoke<T>(method, args), PROMPT_REPLY_LIMIT_MS, `${channel.name} ${method}`);
}
