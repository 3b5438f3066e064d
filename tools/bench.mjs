// `npm run bench`: runs every file in bench/ that exports `run()`, one after the other. `*.browser.ts(x)` run in
// Chromium, built as the app is; all others run in Node. Each prints its own figures.
import { readdirSync, rmSync } from 'node:fs';
import { chromiumOptions, ensureChromium, ensurePackages, freePort, say } from './set_up.mjs';

await ensurePackages();
/** Scrolled beside every measurement of frames: it tells a busy machine from a slow app. */
const PLAIN_LIST = 'plain_list.browser.ts';
const files = readdirSync('bench').filter(
  (file) => /^[^.]+(\.browser)?\.tsx?$/.test(file) && file !== 'page.ts' && file !== PLAIN_LIST,
);
const wanted = process.argv[2] ?? '';
const chosen = files.filter((file) => file.includes(wanted));

const { tsImport } = await import('tsx/esm/api');
for (const file of chosen.filter((name) => !name.includes('.browser.'))) {
  say(file);
  const { run } = await tsImport(`../bench/${file}`, import.meta.url);
  await run();
}
const pages = chosen.filter((name) => name.includes('.browser.'));
if (pages.length) await runInChromium(pages);

function spoil(reason) {
  console.log(`This measurement is not valid: ${reason}`);
  process.exitCode = 1;
}

async function runInChromium(names) {
  await ensureChromium();
  const { build, preview } = await import('vite');
  const port = await freePort();
  const outDir = `.cache/bench-${port}`;
  process.once('exit', () => rmSync(outDir, { recursive: true, force: true }));
  await build({ logLevel: 'error', build: { outDir, rolldownOptions: { input: 'bench/index.html' } } });
  const server = await preview({ build: { outDir }, preview: { port, host: '127.0.0.1' } });
  const { chromium } = await import('playwright');
  const browser = await chromium.launch(chromiumOptions());
  for (const name of names) {
    say(name);
    const lines = await measure(name);
    if (!lines.some(isAboutFrames)) {
      for (const line of lines) console.log(line);
      continue;
    }
    // Some frames are lost to chance, so their figures are the medians of three runs.
    const runs = [lines, await measure(name), await measure(name)];
    for (const [i, line] of lines.entries()) {
      const sorted = runs.map((run) => run[i]).sort((a, b) => missedFrames(a) - missedFrames(b));
      console.log(isAboutFrames(line) ? sorted[1] : line);
    }
    for (const line of await measure(PLAIN_LIST)) console.log(line);
  }
  await browser.close();
  await server.close();

  /** Runs the file on a new page. Resolves with the lines that it prints. */
  async function measure(name) {
    const lines = [];
    const page = await browser.newPage({ viewport: { width: 375, height: 812 } });
    page.on('console', (message) => lines.push(message.text()));
    // A page that lacks its pictures or has crashed is cheap to draw, and its figures would mean nothing.
    page.on('response', (response) => response.status() >= 400 && spoil(`${response.status()} ${response.url()}`));
    page.on('pageerror', (error) => spoil(error.stack));
    const session = await page.context().newCDPSession(page);
    const throttle = (rate) => session.send('Emulation.setCPUThrottlingRate', { rate });
    await page.exposeFunction('setCpuThrottlingRate', throttle);
    await page.exposeFunction('countAfterGarbageCollection', async () => {
      await session.send('HeapProfiler.collectGarbage');
      return session.send('Memory.getDOMCounters');
    });
    await page.goto(`${server.resolvedUrls.local[0]}bench/index.html`);
    await page.evaluate((file) => globalThis.bench(file), name);
    await page.close();
    return lines;
  }
}

function isAboutFrames(line) {
  return missedFrames(line) !== undefined;
}

/** The percentage in a line about frames. */
function missedFrames(line) {
  const percentage = /([\d.]+) % of \d+ frames missed/.exec(line)?.[1];
  return percentage && Number(percentage);
}
