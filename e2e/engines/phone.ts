import { writeFile } from 'node:fs/promises';
import { setTimeout as sleep } from 'node:timers/promises';
import type { StandIn, SwitchValues } from '../../stand_in/host/switches';
import type { Orders, ReceivedRequest } from '../../stand_in/server/control';
import { CLOCK_KEY } from './clock_plugin';
import type { Driver, Point } from './driver';

/** An element's whole text, `aria-label`, `alt` or placeholder, or a pattern that it matches. */
type Text = string | RegExp;
/** A text stands for its last match on screen; `skip` passes over that many matches from the end. */
export type Label = Text | { text: Text; skip: number };

/** A wait fails after this many steps, which outlast a level test's longest question: 60 s on the fake clock. */
const MAX_STEPS = 200;
/** In real time a step is only a frame, so a wait also has this long. */
const REAL_TIME_LIMIT_MS = 30_000;
const POLL_INTERVAL_MS = 50;
/** Short enough that no toast or countdown passes between two looks at the screen. */
const CLOCK_STEP_MS = 400;
/** One step is not enough: a chat shows a message first and scrolls to it a moment later. */
const STEPS_AT_REST = 2;
const TWO_FRAMES = 'new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done)))';
const SWIPE_STEPS = 10;
const SWIPE_REST_MS = 150;
const SCREEN = `document.querySelector('iframe')`;
const APP_WINDOW = `${SCREEN}.contentWindow`;
const MISMATCHES = `${SCREEN}?.contentWindow.standIn?.mismatches ?? []`;
/** Without a GPU, WebKit spends most of its time painting the phone's rounded corners and shadow. */
const PLAIN_FRAME = `<style>
  body { grid-template-columns: 1fr; background: none }
  aside { display: none }
  .phone, .phone iframe { border-radius: 0 !important; box-shadow: none; scale: none }
</style>`;

interface StartOptions {
  /** Lets the app run in real time. Only for flows without deadlines: a busy machine can miss a toast. */
  realClock?: boolean;
  /** What the app has stored before. */
  preferences?: Record<string, unknown>;
  /** Reach the sample server before the app's first request. */
  orders?: Orders;
}

/**
 * The app as a learner uses it, in any engine: by touches and on-screen texts. It runs in `device.html`, because a
 * WebKit window can't be as narrow as a phone. Methods that take a label wait until it is on screen.
 */
export class Phone {
  /** The app's time, if it runs on the fake clock. */
  private _fakeNow?: number;
  /** From the pages that were left. */
  private readonly _mismatches: string[] = [];

  constructor(
    private readonly _driver: Driver,
    private readonly _appUrl: string,
  ) {}

  /**
   * Starts the app on a fresh device with these switches. The app's time passes only while a method of the phone waits:
   * videos and pauses are short, and a busy machine misses no deadline.
   */
  async start(
    switches: Partial<SwitchValues> = {},
    { realClock, preferences = {}, orders }: StartOptions = {},
  ): Promise<void> {
    this._fakeNow = realClock ? undefined : Date.now();
    // Any page of the app's origin that doesn't start the app will do for writing its storage.
    await this._goto('m/service');
    await this._driver.evaluate('localStorage.clear()');
    await this._store('stand_in.switches', { sound: false, ...switches });
    await this._store('stand_in.preferences', preferences);
    if (orders) {
      // The app's page comes with the cookie by which the sample server tells phones apart.
      await this._driver.evaluate(`fetch('/').then(({ status }) => status)`);
      await this.order(orders);
    }
    await this.restart();
  }

  /** Starts the app again, keeping what the device has stored. */
  async restart(): Promise<void> {
    if (this._fakeNow) await this._store(CLOCK_KEY, this._fakeNow);
    await this._goto('device.html');
    await this._driver.evaluate(`void document.head.insertAdjacentHTML('beforeend', ${JSON.stringify(PLAIN_FRAME)})`);
    while (!(await this._driver.evaluate(`Boolean(${APP_WINDOW}.standIn)`))) await sleep(POLL_INTERVAL_MS);
  }

  /** Lets time pass until `condition` holds. Unlike `expect.poll`, it moves the fake clock. */
  async until(description: string, condition: () => Promise<boolean>): Promise<void> {
    const deadline = this._fakeNow === undefined ? Date.now() + REAL_TIME_LIMIT_MS : 0;
    for (let steps = 0; !(await condition()); steps++) {
      if (steps > MAX_STEPS && Date.now() > deadline) {
        const text = await this._driver.evaluate(`${APP_WINDOW}.document.body.innerText`);
        throw new Error(`Timed out waiting until ${description}. The app shows:\n${text}`);
      }
      await this._step();
    }
  }

  /** Lets exactly this much of the app's time pass. Needs the fake clock. */
  async wait(ms: number): Promise<void> {
    this._fakeNow = (await this._driver.evaluate(`${APP_WINDOW}.fakeClock.advance(${ms})`)) as number;
  }

  see(label: Label): Promise<void> {
    return this.until(`${sourceOf(label)} is on screen`, () => this.shows(label));
  }

  seeNo(label: Label): Promise<void> {
    return this.until(`${sourceOf(label)} is gone`, async () => !(await this.shows(label)));
  }

  /** Resolves with the label's centre if it is on screen now. */
  find(label: Label): Promise<Match | null> {
    return this._driver.evaluate(`(${findOnScreen})(${sourceOf(label)})`) as Promise<Match | null>;
  }

  /** Checks once, without waiting. */
  async shows(label: Label): Promise<boolean> {
    return (await this.find(label)) !== null;
  }

  /** Taps the labels one after the other. */
  async tap(...labels: Label[]): Promise<void> {
    for (const label of labels) await this._driver.touch([(await this._locateAtRest(label)).point], 0);
  }

  /** Taps `label` whenever it is on screen, until `goal` is. */
  async tapUntil(label: Label, goal: Label): Promise<void> {
    for (;;) {
      const { match, point } = await this._locateAtRest(goal, label);
      if (match === goal) return;
      await this._driver.touch([point], 0);
    }
  }

  /** The finger rests before it lifts: how far a fling goes would depend on the machine's speed. */
  async swipe(label: Label, dx: number, dy: number): Promise<void> {
    const { x, y } = (await this._locateAtRest(label)).point;
    const step = (i: number) => ({ x: x + (dx * i) / SWIPE_STEPS, y: y + (dy * i) / SWIPE_STEPS });
    await this._driver.touch(
      Array.from({ length: SWIPE_STEPS + 1 }, (_, i) => step(i)),
      SWIPE_REST_MS,
    );
  }

  /** Swipes from the left edge to the right, over whatever is in the middle of the screen. */
  async swipeBack(): Promise<void> {
    const screen = `(({ x, y, width, height }) => ({ x, y, width, height }))(${SCREEN}.getBoundingClientRect())`;
    const { x, y, width, height } = (await this._driver.evaluate(screen)) as Point & { width: number; height: number };
    const step = (i: number) => ({ x: x + 5 + (width * i) / SWIPE_STEPS / 1.2, y: y + height / 2 });
    await this._driver.touch(
      Array.from({ length: SWIPE_STEPS + 1 }, (_, i) => step(i)),
      SWIPE_REST_MS,
    );
  }

  type(text: string): Promise<void> {
    return this._driver.type(text);
  }

  back(): Promise<void> {
    return this.standIn((standIn) => standIn.back());
  }

  /** Opens a page as a tapped notification does. */
  openRoute(url: string): Promise<void> {
    return this.standIn((standIn, route) => standIn.openRoute(route!), url);
  }

  /** Whether a route whose name ends like this is mounted, be it covered or leaving. */
  async hasRoute(name: string): Promise<boolean> {
    return Boolean(await this._driver.evaluate(`!!${APP_WINDOW}.document.querySelector('[data-route$="${name}"]')`));
  }

  /** All of the app's text, also what is covered or off screen. */
  async text(): Promise<string> {
    return String(await this._driver.evaluate(`${APP_WINDOW}.document.body.textContent`));
  }

  /** Runs `callback` in the page. It is sent as source text, so it can't use variables from the test; pass `arg`. */
  standIn<T, Arg = undefined>(callback: (standIn: StandIn, arg: Arg) => T, arg?: Arg): Promise<T> {
    return this._driver.evaluate(`(${callback})(${APP_WINDOW}.standIn, ${JSON.stringify(arg)})`) as Promise<T>;
  }

  /** Sends orders to the sample server for this phone's profile. */
  async order(orders: Orders): Promise<void> {
    const init = JSON.stringify({ method: 'POST', body: JSON.stringify(orders) });
    const status = await this._driver.evaluate(`fetch('/sample/control', ${init}).then(({ status }) => status)`);
    if (status !== 200) throw new Error(`The sample server refused the orders with status ${status}`);
  }

  /** The requests of this operation that the sample server has received from this phone. */
  async requests(operation: string): Promise<Record<string, unknown>[]> {
    const received = await this._driver.evaluate(`fetch('/sample/control').then((response) => response.json())`);
    return (received as ReceivedRequest[]).filter((one) => one.operation === operation).map(({ request }) => request);
  }

  /** The arguments of the app's calls of this host method since it started. */
  calls(method: string): Promise<any[]> {
    return this.standIn(
      ({ calls }, name) => calls.filter((call) => call.method === name).map(({ args }) => args),
      method,
    );
  }

  /** The parameters of the analytics events since the app started, or of those with this name. */
  async events(name?: string): Promise<Record<string, unknown>[]> {
    const events = (await this.calls('onEventV3')).filter(({ event }) => !name || event === name);
    return events.map(({ extJsonStr }) => JSON.parse(extJsonStr));
  }

  /** The errors that the app has reported to its host since it started. */
  crashReports(): Promise<unknown[]> {
    return this.calls('reportDartError');
  }

  /** The messages between the app and its host that were not as documented, since the phone was created. */
  async mismatches(): Promise<string[]> {
    return this._mismatches.concat((await this._driver.evaluate(MISMATCHES)) as string[]);
  }

  async screenshot(path: string): Promise<void> {
    await writeFile(path, await this._driver.screenshot());
  }

  /** Resolves with the red, green and blue of the screen's pixel there. */
  async colorAt({ x, y }: Point): Promise<number[]> {
    const picture = `data:image/png;base64,${Buffer.from(await this._driver.screenshot()).toString('base64')}`;
    return this._driver.evaluate(`(${readPixel})('${picture}', ${x}, ${y})`) as Promise<number[]>;
  }

  private async _goto(path: string): Promise<void> {
    this._mismatches.push(...((await this._driver.evaluate(MISMATCHES)) as string[]));
    await this._driver.goto(this._appUrl + path);
  }

  /** Waits until one of the labels is uncovered and has stopped moving, or a touch would miss it. */
  private async _locateAtRest(...labels: Label[]): Promise<{ match: Label; point: Point }> {
    let last: { match: Label; point: Point } | undefined;
    let steps = 0;
    await this.until(`${labels.map(sourceOf).join(' or ')} is on top and at rest`, async () => {
      const before = last?.point;
      last = undefined;
      for (const match of labels) {
        const found = await this.find(match);
        if (found && !found.isCovered) last ??= { match, point: { x: found.x, y: found.y } };
      }
      const rests = before && last && Math.hypot(last.point.x - before.x, last.point.y - before.y) <= 0.5;
      steps = rests ? steps + 1 : 0;
      return steps === STEPS_AT_REST;
    });
    return last!;
  }

  /** Lets at least one frame pass. */
  private async _step(): Promise<void> {
    if (this._fakeNow === undefined) await this._driver.evaluate(TWO_FRAMES);
    else await this.wait(CLOCK_STEP_MS);
  }

  private async _store(key: string, value: unknown): Promise<void> {
    await this._driver.evaluate(`localStorage.setItem('${key}', ${JSON.stringify(JSON.stringify(value))})`);
  }
}

/** Runs in the page. */
async function readPixel(picture: string, x: number, y: number): Promise<number[]> {
  const image = new Image();
  image.src = picture;
  await image.decode();
  const canvas = document.createElement('canvas').getContext('2d')!;
  canvas.drawImage(image, -x, -y);
  return [...canvas.getImageData(0, 0, 1, 1).data.slice(0, 3)];
}

/** The label as the arguments of `findOnScreen`. */
function sourceOf(label: Label): string {
  if (typeof label === 'string') return JSON.stringify(label);
  return label instanceof RegExp ? String(label) : `${sourceOf(label.text)}, ${label.skip}`;
}

interface Match extends Point {
  /** A touch there would reach another route, such as a dialog's barrier, or a dialog that is closing. */
  isCovered: boolean;
}

/**
 * Runs in the page. Returns the centre of the last visible, innermost match, in the top page's coordinates. It also
 * looks into the web pages that the app shows.
 */
function findOnScreen(label: Text, skip = 0): Match | null {
  const isLabel = (text: string | null) =>
    text !== null && (typeof label === 'string' ? text.trim() === label : label.test(text));
  const isNamed = (element: Element) =>
    ['aria-label', 'alt', 'placeholder'].some((name) => isLabel(element.getAttribute(name)));
  const matches = (element: Element) => isLabel(element.textContent) || isNamed(element);
  const routeOf = (element: Element | null) => element?.closest('[data-route], [role=dialog]');

  function findIn(frame: HTMLIFrameElement, selector: string): Match | null {
    const page = frame.contentDocument;
    const view = page?.defaultView;
    if (!page || !view) return null;
    const isTransparent = (element: Element | null): boolean =>
      element !== null &&
      (Number(view.getComputedStyle(element).opacity) < 0.1 || isTransparent(element.parentElement));
    const centreOf = (element: Element) => {
      const box = element.getClientRects()[0];
      return box?.width && box.height
        ? { x: box.x + box.width / 2, y: box.y + box.height / 2, isCovered: false }
        : null;
    };
    const outer = frame.getBoundingClientRect();
    const scale = outer.width / view.innerWidth;
    for (const element of [...page.querySelectorAll(selector)].reverse()) {
      const isWebPage = element.tagName === 'IFRAME';
      if (!isWebPage && (!matches(element) || [...element.children].some(matches))) continue;
      if (view.getComputedStyle(element).visibility !== 'visible' || isTransparent(element)) continue;
      // A caption can repeat the name of the button beside it, which is what takes the touch.
      const button = [...(element.parentElement?.parentElement?.querySelectorAll('[role=button]') ?? [])].find(isNamed);
      const match = isWebPage
        ? findIn(element as HTMLIFrameElement, 'body *')
        : centreOf(isNamed(element) ? element : (button ?? element));
      if (!match) continue;
      const { x, y } = match;
      if (x < 0 || y < 0 || x > view.innerWidth || y > view.innerHeight) continue;
      if (!isWebPage && skip-- > 0) continue;
      const route = routeOf(element);
      const isCovered = routeOf(page.elementFromPoint(x, y)) !== route || !!route?.hasAttribute('data-absorb');
      return { x: outer.x + x * scale, y: outer.y + y * scale, isCovered };
    }
    return null;
  }

  return findIn(document.querySelector('iframe')!, '#app *');
}
