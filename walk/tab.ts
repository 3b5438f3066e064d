import { setTimeout as sleep } from 'node:timers/promises';
import type { Browser, Page } from 'playwright';
import type { Episode } from './episode';

const SCREENS = [
  { width: 375, height: 812 },
  { width: 320, height: 568 },
  { width: 430, height: 932 },
];
/** Real time for one run of the app, generous enough for a busy machine. */
const HANG_MS = 300_000;
/** Spares every walk the full wait for its own endless loop. */
const DELIBERATE_HANG_MS = 10_000;

/** A browser tab that plays one episode after another, each on a wiped device. Reusing it keeps the compiled code. */
export class Tab {
  private _starts = 0;

  private constructor(
    private _page: Page,
    private readonly _url: string,
  ) {}

  static async open(browser: Browser, url: string): Promise<Tab> {
    const context = await browser.newContext({ hasTouch: true });
    context.setDefaultTimeout(HANG_MS);
    return new Tab(await context.newPage(), url);
  }

  /** Resolves with the episode as it ended. */
  async play(fresh: Episode): Promise<Episode> {
    await this._wipe();
    await this._page.setViewportSize(SCREENS[(fresh.random >>> 8) % SCREENS.length]);
    let episode = fresh;
    while (!episode.outcome) episode = await this._runApp(episode);
    return episode;
  }

  async screenshot(path: string): Promise<void> {
    await this._page.screenshot({ path, style: 'html { opacity: 1 !important }' });
  }

  private async _wipe(): Promise<void> {
    const session = await this._page.context().newCDPSession(this._page);
    // Without its cookie, the device also gets a new world in the sample server.
    const storageTypes = 'cookies,local_storage,indexeddb';
    await session.send('Storage.clearDataForOrigin', { origin: new URL(this._url).origin, storageTypes });
    await session.detach();
  }

  private async _runApp(episode: Episode): Promise<Episode> {
    const page = this._page;
    // Past the cache, since the sample server sets its cookie on this response.
    await page.goto(`${this._url}?start=${++this._starts}`);
    const limitMs = episode.sabotage === 'hang' ? DELIBERATE_HANG_MS : HANG_MS;
    const finished = new AbortController();
    try {
      return await Promise.race([
        page.evaluate<Episode>(`walk(${JSON.stringify(episode)})`),
        sleep(limitMs, null, finished).then(() => Promise.reject(new Error('The page stopped responding'))),
      ]);
    } catch (error) {
      this._page = await page.context().newPage();
      await page.close();
      return { ...episode, outcome: { kind: 'hang', detail: `after this step: ${error}` } };
    } finally {
      finished.abort();
    }
  }
}
