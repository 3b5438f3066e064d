import { writeFile } from 'node:fs/promises';
import { vi } from 'vitest';
import type { StandIn, SwitchValues } from '../../stand_in/host/switches';
import type { Orders } from '../../stand_in/server/control';
import type { Driver, Point } from './driver';

/** An element's whole text, `aria-label`, `alt` or placeholder, or a pattern that it matches. */
export type Label = string | RegExp;

const POLLING = { timeout: 20_000, interval: 50 };
const SWIPE_STEPS = 10;
const APP_WINDOW = `document.querySelector('iframe').contentWindow`;

/**
 * The app as a learner uses it, in any engine: by touches and on-screen texts. It runs in `device.html`, because a
 * WebKit window can't be as narrow as a phone. Methods that take a label wait until it is on screen.
 */
export class Phone {
  constructor(
    private readonly _driver: Driver,
    private readonly _appUrl: string,
  ) {}

  /** Starts the app on a fresh device with these switches. */
  async start(switches: Partial<SwitchValues> = {}): Promise<void> {
    // Any page of the app's origin that doesn't start the app will do for writing its storage.
    await this._driver.goto(`${this._appUrl}m/service`);
    const stored = JSON.stringify(JSON.stringify({ sound: false, ...switches }));
    await this._driver.evaluate(`(localStorage.clear(), localStorage.setItem('stand_in.switches', ${stored}))`);
    await this.restart();
  }

  /** Starts the app again, keeping what the device has stored. */
  async restart(): Promise<void> {
    await this._driver.goto(`${this._appUrl}device.html`);
    await vi.waitUntil(() => this._driver.evaluate(`Boolean(${APP_WINDOW}.standIn)`), POLLING);
  }

  async see(label: Label): Promise<void> {
    await vi.waitFor(() => this._locate(label), POLLING);
  }

  async seeNo(label: Label): Promise<void> {
    await vi.waitFor(async () => {
      if (await this.shows(label)) throw new Error(`${label} is still on screen`);
    }, POLLING);
  }

  /** Checks once, without waiting. */
  async shows(label: Label): Promise<boolean> {
    return (await this._find(label)) !== null;
  }

  async tap(label: Label, holdMs = 0): Promise<void> {
    await this._driver.touch([await this._locateAtRest(label)], holdMs);
  }

  async swipe(label: Label, dx: number, dy: number): Promise<void> {
    const { x, y } = await this._locateAtRest(label);
    const step = (i: number) => ({ x: x + (dx * i) / SWIPE_STEPS, y: y + (dy * i) / SWIPE_STEPS });
    await this._driver.touch(
      Array.from({ length: SWIPE_STEPS + 1 }, (_, i) => step(i)),
      0,
    );
  }

  type(text: string): Promise<void> {
    return this._driver.type(text);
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

  async screenshot(path: string): Promise<void> {
    await writeFile(path, await this._driver.screenshot());
  }

  private _find(label: Label): Promise<Point | null> {
    const source = typeof label === 'string' ? JSON.stringify(label) : String(label);
    return this._driver.evaluate(`(${findOnScreen})(${source})`) as Promise<Point | null>;
  }

  private async _locate(label: Label): Promise<Point> {
    const point = await this._find(label);
    if (point) return point;
    const text = await this._driver.evaluate(`${APP_WINDOW}.document.body.innerText`);
    throw new Error(`${label} is not on screen. The app shows:\n${text}`);
  }

  /** Waits until the label stops moving, or a touch during a transition would miss it. */
  private _locateAtRest(label: Label): Promise<Point> {
    return vi.waitFor(async () => {
      const before = await this._locate(label);
      await this._driver.evaluate('new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done)))');
      const after = await this._locate(label);
      if (Math.hypot(after.x - before.x, after.y - before.y) > 0.5) throw new Error(`${label} keeps moving`);
      return after;
    }, POLLING);
  }
}

/** Runs in the page. Returns the centre of the last visible, innermost match, in the top page's coordinates. */
function findOnScreen(label: Label): Point | null {
  const frame = document.querySelector('iframe')!;
  const app = frame.contentWindow!;
  const isLabel = (text: string | null) =>
    typeof label === 'string' ? text?.trim() === label : label.test(text ?? '');
  const matches = (element: Element) =>
    isLabel(element.textContent) ||
    ['aria-label', 'alt', 'placeholder'].some((name) => isLabel(element.getAttribute(name)));
  const isTransparent = (element: Element | null): boolean =>
    element !== null && (Number(app.getComputedStyle(element).opacity) < 0.1 || isTransparent(element.parentElement));
  const outer = frame.getBoundingClientRect();
  const scale = outer.width / app.innerWidth;
  for (const element of [...app.document.querySelectorAll('#app *')].reverse()) {
    if (!matches(element) || [...element.children].some(matches)) continue;
    const box = element.getClientRects()[0];
    if (!box?.width || !box.height || app.getComputedStyle(element).visibility !== 'visible') continue;
    if (isTransparent(element)) continue;
    const [x, y] = [box.x + box.width / 2, box.y + box.height / 2];
    if (x < 0 || y < 0 || x > app.innerWidth || y > app.innerHeight) continue;
    return { x: outer.x + x * scale, y: outer.y + y * scale };
  }
  return null;
}
