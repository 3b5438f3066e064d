// Measures the time from navigation to a visible home page for a returning learner, compared with a bare React page.
import { type Browser, type BrowserContext, chromium } from 'playwright';
import { build, preview } from 'vite';
import { HOME_PAGE } from './support/home_page';

const ROUNDS = 15;
const PHONE = { viewport: { width: 375, height: 812 } };
const SHOWN = { home: HOME_PAGE, empty: '[data-shown]' };

async function serveEmptyPage(port: number) {
  const outDir = '.cache/bench-empty';
  const config = { root: 'bench/empty_page', configFile: false, logLevel: 'error' } as const;
  await build({ ...config, build: { outDir: `../../${outDir}`, emptyOutDir: true } });
  return preview({ ...config, build: { outDir: `../../${outDir}` }, preview: { port, host: '127.0.0.1' } });
}

async function newDevice(browser: Browser): Promise<BrowserContext> {
  const context = await browser.newContext(PHONE);
  await context.addInitScript((selectors) => {
    // With a debugger attached, as here, every `Error` makes the engine parse the whole bundle again.
    Error.stackTraceLimit = 0;
    new MutationObserver((_, observer) => {
      if (!document.querySelector(selectors)) return;
      observer.disconnect();
      requestAnimationFrame(() => setTimeout(() => console.log('shown at', performance.now())));
    }).observe(document, { childList: true, subtree: true });
  }, Object.values(SHOWN).join());
  return context;
}

/** Returns the milliseconds from navigation to the first frame with content. */
async function open(context: BrowserContext, url: string): Promise<number> {
  const page = await context.newPage();
  // The page reports the time itself: `evaluate` would make it parse extra code during start-up.
  const [shown] = await Promise.all([
    page.waitForEvent('console', (message) => message.text().startsWith('shown at')),
    page.goto(url),
  ]);
  await page.close();
  return Number(shown.text().split(' ').at(-1));
}

export async function run(): Promise<void> {
  const { chromiumOptions, ensureChromium, freePort, host } = await import('../tools/set_up.mjs');
  const { serveApp } = await import('../tools/serve_app.mjs');
  await ensureChromium();
  const app = await serveApp(await freePort(), host);
  const empty = await serveEmptyPage(await freePort());
  const browser = await chromium.launch(chromiumOptions());
  const context = await newDevice(browser);
  const times = { home: [] as number[], empty: [] as number[] };
  for (let round = 0; round <= ROUNDS; round++) {
    const home = await open(context, `${app.url}index.html`);
    const least = await open(context, empty.resolvedUrls!.local[0]!);
    // The first round warms the browser's caches and stores that the user has finished onboarding.
    if (round === 0) continue;
    times.home.push(home);
    times.empty.push(least);
  }
  // Use the minimum: machine load only ever adds time.
  const [home, least] = [Math.min(...times.home), Math.min(...times.empty)];
  console.log(`from opening the page to the home page: ${home.toFixed(0)} ms (at most 200 ms more than the next line)`);
  console.log(`from opening a page to an empty React view: ${least.toFixed(0)} ms`);
  await browser.close();
  await app.close();
  await empty.close();
}
