export interface RealWork {
  /** Counts `work` as pending until it settles, and returns it. */
  track<T>(name: string, work: Promise<T>): Promise<T>;
  /** Names something that the browser is still loading or storing. */
  pending(): string | undefined;
}

/** Runs in the app's page before the app, so it can't use imports. Watches what takes real time on any clock. */
export function watchRealWork(): RealWork {
  const jobs = new Set<{ name: string; element?: Element }>();

  function track<T>(name: string, work: Promise<T>, element?: Element): Promise<T> {
    const job = { name, element };
    jobs.add(job);
    return work.finally(() => jobs.delete(job));
  }

  const firstEvent = (target: EventTarget, ...types: string[]) =>
    new Promise((resolve) => {
      for (const type of types) target.addEventListener(type, resolve, { once: true });
    });

  /** Without `endEvents`, the method returns a promise. */
  function trackCalls(owner: any, method: string, ...endEvents: string[]): void {
    const real = owner[method];
    owner[method] = function (...args: unknown[]) {
      const result = real.apply(this, args);
      const name = `${method}(${args[0] ?? ''})`;
      if (endEvents.length === 0) return track(name, result);
      void track(name, firstEvent(result, ...endEvents));
      return result;
    };
  }

  trackCalls(window, 'fetch');
  for (const method of ['arrayBuffer', 'json', 'text']) trackCalls(Response.prototype, method);
  trackCalls(HTMLImageElement.prototype, 'decode');
  trackCalls(document.fonts, 'load');
  trackCalls(WebAssembly, 'instantiateStreaming');
  trackCalls(IDBFactory.prototype, 'open', 'success', 'error');
  trackCalls(IDBDatabase.prototype, 'transaction', 'complete', 'abort');

  for (const { prototype } of [HTMLImageElement, HTMLIFrameElement]) {
    const source = Object.getOwnPropertyDescriptor(prototype, 'src')!;
    Object.defineProperty(prototype, 'src', {
      ...source,
      set(this: HTMLImageElement | HTMLIFrameElement, url: string) {
        source.set!.call(this, url);
        if (!('complete' in this && this.complete)) void track(url, firstEvent(this, 'load', 'error'), this);
      },
    });
  }

  /** A frame loads only while it is in the page, and an image that is taken out may never fire its event. */
  const isUnderWay = (element?: Element) =>
    element instanceof HTMLImageElement ? !element.complete : (element?.isConnected ?? true);

  return { track, pending: () => [...jobs].find(({ element }) => isUnderWay(element))?.name };
}
