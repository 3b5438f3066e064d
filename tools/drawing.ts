// Rasterizes drawings with Chromium, so that they look as they would in the app.
import { readFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { type Browser, chromium, type Page } from 'playwright';
import { gradientDefinitions, type Picture } from '../artwork/svg';
import { chromiumOptions } from './set_up.mjs';

const font = readFileSync(join(import.meta.dirname, '../public/assets/fonts/nunito-sans-latin.woff2')).toString(
  'base64',
);
// Chinese text needs a pinned font too: with the system's, every machine would draw different pictures.
const chineseFolder = join(import.meta.dirname, '../node_modules/@fontsource-variable/noto-sans-sc');
/** It comes in about a hundred files, which `openPage` serves under this URL as a page needs them. */
const CHINESE_URL = 'http://localhost/chinese/';
const chineseFaces = readFileSync(join(chineseFolder, 'index.css'), 'utf8').replaceAll('./files/', CHINESE_URL);
const pageStart = `<style>
  ${chineseFaces}
  @font-face { font-family: Latin; src: url(data:font/woff2;base64,${font}); font-weight: 200 1000; }
  body { margin: 0; } svg { display: block; font-family: Latin, 'Noto Sans SC Variable', sans-serif; }
</style>`;

export const openBrowser = () => chromium.launch(chromiumOptions());

/** Opens a page with the given device pixel ratio. */
export async function openPage(browser: Browser, pixelRatio = 3): Promise<Page> {
  const page = await browser.newPage({ deviceScaleFactor: pixelRatio });
  await page.route(`${CHINESE_URL}*`, (route) =>
    route.fulfill({
      path: join(chineseFolder, 'files', basename(route.request().url())),
      headers: { 'access-control-allow-origin': '*' },
    }),
  );
  await page.setContent(`${pageStart}<svg><text>.</text></svg>`);
  await page.evaluate(() => document.fonts.ready);
  return page;
}

export async function draw(page: Page, { width, height, svg }: Picture): Promise<Buffer> {
  await page.setViewportSize({ width: Math.ceil(width), height: Math.ceil(height) });
  const markup = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">${gradientDefinitions(svg)}${svg}</svg>`;
  await page.evaluate(async (content) => {
    document.body.innerHTML = content;
    // Only a layout starts loading the faces that the text needs.
    document.body.getBoundingClientRect();
    await document.fonts.ready;
  }, markup);
  return page.screenshot({ omitBackground: true, clip: { x: 0, y: 0, width, height } });
}
