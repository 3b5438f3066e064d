import { lifecycle } from './lifecycle';

export class TimeLimitError extends Error {
  override name = 'TimeLimitError';
}

/**
 * Settles like `work`, or rejects with a `TimeLimitError` once the app has been in the foreground for `limitMs` without
 * a break. The user may stay in another app or a system sheet for any time: the count restarts when they return.
 */
export function withTimeLimit<T>(work: Promise<T>, limitMs: number): Promise<T> {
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
      reject(new TimeLimitError());
    };
    restart();
    work.then(stop, stop);
    work.then(resolve, reject);
  });
}
