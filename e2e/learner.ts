import { setTimeout as sleep } from 'node:timers/promises';
import type { Locator, Page, Request } from 'playwright';
import { vi } from 'vitest';
import type { SwitchValues } from '../stand_in/host/switches';
import { appUrl, newPage } from './app';

/** An element's whole text, or a locator for anything else. */
type Target = string | Locator;

const DAY_MS = 86_400_000;
const CLOCK_STEP_MS = 400;
const FRAMES_MS = 35;
const MAX_TAPS = 200;
const DRAG_STEPS = 8;
const DRAG_REST_MS = 150;
const POLLING = { timeout: 30_000, interval: 10 };

/**
 * Uses the app in Chromium by touches, on a paused clock that advances only while a method waits for its target to be
 * on screen. A scripted pause costs no real time, and no count-down runs out on a busy machine. Unlike `Phone`, it
 * reaches into web pages.
 */
export class Learner {
  private readonly _requests = new Set<Request>();

  private constructor(readonly page: Page) {
    page.on('request', (request) => request.resourceType() !== 'media' && this._requests.add(request));
    page.on('requestfinished', (request) => this._requests.delete(request));
    page.on('requestfailed', (request) => this._requests.delete(request));
  }

  /** Starts the app on a fresh device with these switches. */
  static async start(switches: Partial<SwitchValues> = {}): Promise<Learner> {
    const page = await newPage();
    const now = Date.now();
    await page.clock.install({ time: now - DAY_MS });
    await page.clock.pauseAt(now);
    await page.addInitScript(
      (stored) => {
        const key = 'stand_in.switches';
        if (window === window.top && !localStorage.getItem(key)) localStorage.setItem(key, stored);
      },
      JSON.stringify({ sound: false, ...switches }),
    );
    const learner = new Learner(page);
    await learner.restart();
    return learner;
  }

  /** Starts the app again, keeping what the device has stored. */
  async restart(): Promise<void> {
    await this.page.goto(`${appUrl}index.html`);
    this._requests.clear();
  }

  /** A text of the web page that the app shows. */
  onWebPage(text: string): Locator {
    return this.page.locator('iframe').last().contentFrame().getByText(text).last();
  }

  async see(target: Target): Promise<void> {
    await this._locate(target);
  }

  async seeNo(target: Target): Promise<void> {
    await this._until(async () => !(await this._find(target)), `${target} is still on screen`);
  }

  async tap(target: Target): Promise<void> {
    const { x, y } = await this._locate(target);
    await this.page.touchscreen.tap(x, y);
  }

  /** Taps `target` whenever it is on screen, until `goal` is. */
  async tapUntil(target: Target, goal: Target): Promise<void> {
    const step = async () => ((await this._find(goal)) ? 'done' : this._find(target));
    for (let taps = 0; taps < MAX_TAPS; taps++) {
      const next = await this._until(step, `Neither ${target} nor ${goal} is on screen`);
      if (next === 'done') return;
      await this.page.touchscreen.tap(next.x, next.y);
    }
    throw new Error(`${goal} did not appear after ${MAX_TAPS} taps on ${target}`);
  }

  /** Drags up or down, and rests before lifting so that nothing is flung. */
  async drag(target: Target, dy: number): Promise<void> {
    const { x, y } = await this._locate(target);
    const devtools = await this.page.context().newCDPSession(this.page);
    await devtools.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x, y }] });
    for (let step = 1; step <= DRAG_STEPS; step++) {
      const touchPoints = [{ x, y: y + (dy * step) / DRAG_STEPS }];
      await devtools.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints });
    }
    // Events carry real timestamps.
    await sleep(DRAG_REST_MS);
    await devtools.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  }

  /** Lets time pass in the app. */
  async wait(ms: number): Promise<void> {
    for (let passed = 0; passed < ms; passed += CLOCK_STEP_MS) {
      // Rendering every frame would be slower than real time; a few let chained timers and rebuilds run.
      await this.page.clock.fastForward(CLOCK_STEP_MS - FRAMES_MS);
      await this.page.clock.runFor(FRAMES_MS);
    }
  }

  /** Waits until the target rests, or a touch during a transition would miss it. */
  private _locate(target: Target) {
    let before: { x: number; y: number } | undefined;
    return this._until(async () => {
      const now = await this._find(target);
      const isAtRest = now && before && Math.hypot(now.x - before.x, now.y - before.y) < 0.5;
      before = now;
      return isAtRest ? now : undefined;
    }, `${target} is not on screen`);
  }

  /** Resolves with the target's centre if that is on screen. */
  private async _find(target: Target) {
    const all = typeof target === 'string' ? this.page.getByText(target, { exact: true }) : target;
    const locator = all.filter({ visible: true }).last();
    const box = (await locator.count()) ? await locator.boundingBox({ timeout: 1000 }).catch(() => null) : null;
    if (!box) return undefined;
    const [x, y] = [box.x + box.width / 2, box.y + box.height / 2];
    const { width, height } = this.page.viewportSize()!;
    return x > 0 && y > 0 && x < width && y < height ? { x, y } : undefined;
  }

  private _until<T>(check: () => Promise<T | undefined | false>, failure: string): Promise<T> {
    return vi.waitFor(async () => {
      // Running ahead of a pending response would make the app time out on a busy machine.
      await vi.waitUntil(() => this._requests.size === 0, POLLING);
      await this.wait(CLOCK_STEP_MS);
      const result = await check();
      if (result) return result;
      throw new Error(`${failure}. The app shows:\n${await this.page.locator('body').innerText()}`);
    }, POLLING);
  }
}
