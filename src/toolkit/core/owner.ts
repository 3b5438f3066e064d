/** A resource that its owner must release. Register it in the line that creates it. */

export type Releasable =
  | (() => void)
  | { dispose(): void }
  | { cancel(): void }
  | ReturnType<typeof setTimeout>
  | ReturnType<typeof setInterval>;

/** About 24.8 days. `setTimeout` fires at once for any longer delay. */
const MAX_TIMEOUT_MS = 2 ** 31 - 1;

function release(thing: Releasable): void {
  if (typeof thing === 'function') thing();
  else if (typeof thing === 'object' && 'dispose' in thing) thing.dispose();
  else if (typeof thing === 'object' && 'cancel' in thing) thing.cancel();
  else clearTimeout(thing as ReturnType<typeof setTimeout>);
}

/**
 * Collects resources and releases them once, in reverse order. Anything added after disposal is released immediately.
 */
export class Owner {
  private things: Releasable[] = [];
  private ended = false;

  own<T extends Releasable>(thing: T): T {
    if (this.ended) release(thing);
    else this.things.push(thing);
    return thing;
  }

  /** Starts a timer that is cancelled on disposal. Returns a function that cancels it earlier. */
  after(ms: number, callback: () => void): () => void {
    let timer: ReturnType<typeof setTimeout>;
    const cancel = () => {
      clearTimeout(timer);
      this.things = this.things.filter((thing) => thing !== cancel);
    };
    const fire = () => {
      cancel();
      callback();
    };
    const wait = (left: number) => {
      timer = left > MAX_TIMEOUT_MS ? setTimeout(wait, MAX_TIMEOUT_MS, left - MAX_TIMEOUT_MS) : setTimeout(fire, left);
    };
    wait(ms);
    return this.own(cancel);
  }

  releaseAll(onError: (error: unknown) => void): void {
    this.ended = true;
    for (const thing of this.things.splice(0).reverse()) {
      try {
        release(thing);
      } catch (error) {
        onError(error);
      }
    }
  }
}
