// The compressed size of the start-up code: of the real app up to its home page, and of a first page that uses only
// React, the toolkit and the channels.
import { readFileSync, rmSync } from 'node:fs';
import { gzipSync } from 'node:zlib';
import { chromium, type Page } from 'playwright';
import { build, preview, type Rolldown } from 'vite';
import { HOME_PAGE } from './support/home_page';

const OUT_DIR = '.cache/bench-size';
const HOST_SCRIPT = 'stand_in_host.js';

const kilobytes = (texts: (string | Buffer)[]) => texts.reduce((sum, text) => sum + gzipSync(text).length, 0) / 1000;

/** Builds what `npm run build` does and, apart from it so that it isn't counted, the stand-in host. */
async function buildApp(): Promise<void> {
  await build({ logLevel: 'error', build: { outDir: OUT_DIR, emptyOutDir: true } });
  const output = { entryFileNames: HOST_SCRIPT, codeSplitting: false };
  await build({
    configFile: false,
    logLevel: 'error',
    resolve: { tsconfigPaths: true },
    build: {
      outDir: OUT_DIR,
      emptyOutDir: false,
      copyPublicDir: false,
      rolldownOptions: { input: 'stand_in/install.ts', output },
    },
  });
}

/** Resolves with the files of the app's scripts and styles that were requested before the home page appeared. */
async function filesBeforeHomePage(page: Page, url: string): Promise<string[]> {
  const html = readFileSync(`${OUT_DIR}/index.html`, 'utf8');
  const body = html.replace('<script', `<script type="module" src="/${HOST_SCRIPT}"></script><script`);
  await page.route(url, (route) => route.fulfill({ body, contentType: 'text/html' }));
  await page.addInitScript((selector) => {
    new MutationObserver((_, observer) => {
      if (!document.querySelector(selector)) return;
      observer.disconnect();
      performance.mark('home');
    }).observe(document, { childList: true, subtree: true });
  }, HOME_PAGE);
  // The first start stores that the learner has finished onboarding; the second is measured.
  for (let start = 0; start < 2; start++) {
    await page.goto(url);
    await page.waitForSelector(HOME_PAGE, { state: 'attached' });
    await page.waitForLoadState('networkidle');
  }
  const paths = await page.evaluate(() => {
    const [home] = performance.getEntriesByName('home');
    const early = performance.getEntriesByType('resource').filter(({ startTime }) => startTime < home.startTime);
    return early.map(({ name }) => new URL(name).pathname);
  });
  return [...new Set(paths)].filter((path) => /^\/assets\/.*\.(js|css)$/.test(path));
}

async function measureApp(): Promise<void> {
  const { chromiumOptions, ensureChromium, freePort } = await import('../tools/set_up.mjs');
  await ensureChromium();
  await buildApp();
  const address = { port: await freePort(), host: '127.0.0.1' };
  const server = await preview({ logLevel: 'error', build: { outDir: OUT_DIR }, preview: address });
  const browser = await chromium.launch(chromiumOptions());
  try {
    const page = await browser.newPage({ viewport: { width: 375, height: 812 } });
    const files = await filesBeforeHomePage(page, server.resolvedUrls!.local[0]!);
    const size = kilobytes(files.map((path) => readFileSync(OUT_DIR + path)));
    console.log(`code before the home page: ${size.toFixed(0)} kB compressed, ${files.length} files (at most 220 kB)`);
  } finally {
    await browser.close();
    await server.close();
    rmSync(OUT_DIR, { recursive: true, force: true });
  }
}

/** Returns the compressed kilobytes of the entry and its static imports. */
function sizeOf({ output }: Rolldown.RolldownOutput): number {
  const files = new Map(output.map((file) => [file.fileName, file]));
  const needed = new Set(output.filter((file) => file.type === 'chunk' && file.isEntry).map((file) => file.fileName));
  for (const name of needed) {
    const file = files.get(name);
    if (file?.type === 'chunk') for (const other of file.imports) needed.add(other);
  }
  const texts = [...needed].map((name) => (files.get(name) as Rolldown.OutputChunk).code);
  const styles = output.filter((file) => file.type === 'asset' && file.fileName.endsWith('.css'));
  for (const style of styles) texts.push(String((style as Rolldown.OutputAsset).source));
  return kilobytes(texts);
}

export async function run(): Promise<void> {
  await measureApp();
  const rolldownOptions = { input: 'bench/support/first_page.tsx' };
  const bundle = await build({ logLevel: 'error', build: { write: false, copyPublicDir: false, rolldownOptions } });
  const size = sizeOf(bundle as Rolldown.RolldownOutput);
  console.log(`start-up code without the app: ${size.toFixed(0)} kB compressed (under 100 kB)`);
}
