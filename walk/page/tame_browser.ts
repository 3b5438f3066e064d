/** Puts everything that the browser does in its own time on the walk's clock, so that a seed replays the same. */
import { type Clock, sleep } from './clock';
import type { Random } from './random';

export function tameBrowser(clock: Clock, random: Random): void {
  // Laid out and hit-tested as usual, but never rasterized.
  document.documentElement.style.opacity = '0';
  Math.random = () => random.next();
  window.open = () => null;
  // Throws for the walk's touches, whose events always go to the element that was pressed.
  Element.prototype.setPointerCapture = () => {};
  // The stand-in draws other apps in a closed shadow root.
  const { attachShadow } = Element.prototype;
  Element.prototype.attachShadow = function () {
    return attachShadow.call(this, { mode: 'open' });
  };
  tameFetch(clock);
  tameLoading(clock);
  reportResizesOnFrames(clock);
  reportScrollsOnFrames(clock);
}

/** Sends one request at a time, and returns responses whose body has arrived. */
function tameFetch(clock: Clock): void {
  const realFetch = fetch.bind(globalThis);
  const load = async (url: RequestInfo | URL, init?: RequestInit) => {
    const real = await realFetch(url, { ...init, signal: null });
    const bytes = await real.arrayBuffer();
    const text = async () => new TextDecoder().decode(bytes);
    const json = async () => JSON.parse(await text());
    return Object.assign(new Response(bytes, real), { arrayBuffer: async () => bytes, text, json });
  };
  globalThis.fetch = async (url, init) => {
    await sleep(1);
    return clock.waitFor(load(url, init));
  };
}

/** Stops the clock while pictures, fonts, web pages and the like load. */
function tameLoading(clock: Clock): void {
  const waitForCalls = (owner: any, name: string) => {
    const real = owner[name];
    owner[name] = function (...args: unknown[]) {
      return clock.waitFor(real.apply(this, args));
    };
  };
  waitForCalls(Blob.prototype, 'arrayBuffer');
  waitForCalls(OffscreenCanvas.prototype, 'convertToBlob');
  waitForCalls(document.fonts, 'load');
  waitForCalls(globalThis, 'createImageBitmap');
  waitForCalls(WebAssembly, 'instantiate');
  // The response only arrives if the clock goes on.
  WebAssembly.instantiateStreaming = async (response, imports) =>
    WebAssembly.instantiate(await (await response).arrayBuffer(), imports);
  // The real one waits for a real frame.
  HTMLImageElement.prototype.decode = async () => {};

  const { toBlob } = HTMLCanvasElement.prototype;
  HTMLCanvasElement.prototype.toBlob = function (callback, ...format) {
    void clock.waitFor(new Promise<Blob | null>((resolve) => toBlob.call(this, resolve, ...format))).then(callback);
  };

  const waitForLoad = (element: EventTarget) =>
    void clock.waitFor(
      new Promise((resolve) => {
        element.addEventListener('load', resolve, { once: true });
        element.addEventListener('error', resolve, { once: true });
      }),
    );
  const { readAsDataURL } = FileReader.prototype;
  FileReader.prototype.readAsDataURL = function (blob) {
    readAsDataURL.call(this, blob);
    waitForLoad(this);
  };
  for (const { prototype } of [HTMLImageElement, HTMLIFrameElement]) {
    const source = Object.getOwnPropertyDescriptor(prototype, 'src')!;
    Object.defineProperty(prototype, 'src', {
      ...source,
      set(this: HTMLImageElement | HTMLIFrameElement, url: string) {
        source.set!.call(this, url);
        if (this instanceof HTMLImageElement ? !this.complete : this.isConnected) waitForLoad(this);
      },
    });
  }
}

function reportResizesOnFrames(clock: Clock): void {
  const active = new Set<FrameResizeObserver>();

  class FrameResizeObserver implements ResizeObserver {
    private readonly _sizes = new Map<Element, string>();

    /** The app's callbacks measure for themselves, so they get no entries. */
    constructor(private readonly _callback: ResizeObserverCallback) {}

    observe(element: Element): void {
      if (!this._sizes.has(element)) this._sizes.set(element, '0 0');
      active.add(this);
    }

    unobserve(element: Element): void {
      this._sizes.delete(element);
    }

    disconnect(): void {
      this._sizes.clear();
      active.delete(this);
    }

    check(): void {
      let hasChanged = false;
      for (const [element, before] of this._sizes) {
        const size = `${element.clientWidth} ${element.clientHeight}`;
        this._sizes.set(element, size);
        hasChanged ||= size !== before;
      }
      if (hasChanged) this._callback([], this);
    }
  }

  globalThis.ResizeObserver = FrameResizeObserver;
  clock.afterFrame.push(() => {
    for (const observer of [...active]) observer.check();
  });
}

function reportScrollsOnFrames(clock: Clock): void {
  const offsets = new WeakMap<Element, string>();
  const scrollers = document.getElementsByClassName('tk-scroll');
  addEventListener('scroll', (event) => event.isTrusted && event.stopImmediatePropagation(), { capture: true });
  clock.afterFrame.push(() => {
    for (const scroller of [...scrollers]) {
      const offset = `${scroller.scrollLeft} ${scroller.scrollTop}`;
      if (offset === (offsets.get(scroller) ?? '0 0')) continue;
      offsets.set(scroller, offset);
      scroller.dispatchEvent(new Event('scroll'));
    }
  });
}
