// Renders the app's artwork: npm run generate:artwork [part of a path ...]
//
// The sources in artwork/ become the files under public/assets/ that the app refers to; the output is committed.
// - Images are rendered at 3x.
// - Named animations: for "assets/flare/x.flr" the player loads the Lottie file "assets/flare/x.json". Each animation
//   in it is a marker whose text is its name, or {"name": …, "loop": true} if it loops.
//
// Without arguments it renders only what is missing or has changed, going by the hashes in artwork/rendered.json:
// Chromium's anti-aliasing varies between runs, so rendering everything would rewrite files that look the same.
// Paths given as arguments are always rendered; "/" renders all.
import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, extname, join } from 'node:path';
import type { Browser } from 'playwright';
import sharp from 'sharp';
import { pictures } from '../artwork';
import { animations } from '../artwork/animation';
import { lottieFile } from '../artwork/animation/lottie';
import type { Picture } from '../artwork/svg';
import { draw, openBrowser, openPage } from './drawing';

const assets = join(import.meta.dirname, '../public/assets');
const hashFile = join(import.meta.dirname, '../artwork/rendered.json');
const wanted = process.argv.slice(2);

function store(path: string, data: string | Buffer) {
  const file = join(assets, path);
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, data);
}

async function encode(path: string, png: Buffer): Promise<Buffer> {
  const image = sharp(png);
  switch (extname(path)) {
    case '.webp':
      return image.webp({ quality: 88 }).toBuffer();
    case '.jpg':
    case '.jpeg':
      return image.flatten({ background: '#ffffff' }).jpeg({ quality: 85, mozjpeg: true }).toBuffer();
    default:
      return image.png({ palette: true, quality: 92, effort: 8, dither: 0.6 }).toBuffer();
  }
}

/** A worker that takes jobs until the queue is empty. */
async function work(browser: Browser) {
  const page = await openPage(browser);
  for (let next = drawings.pop(); next; next = drawings.pop()) {
    const [path, picture] = next;
    store(path, await encode(path, await draw(page, picture)));
  }
  for (let next = movements.pop(); next; next = movements.pop()) {
    const [path, animation] = next;
    const embed = async (picture: Picture) =>
      `data:image/png;base64,${(await encode('.png', await draw(page, picture))).toString('base64')}`;
    store(path, await lottieFile(animation, embed));
  }
}

const hashOf = (source: string) => createHash('sha256').update(source).digest('hex').slice(0, 12);
const sourceOf = async (picture: Picture) => JSON.stringify(picture);
const current: Record<string, string> = {};
for (const [path, picture] of Object.entries(pictures)) current[path] = hashOf(await sourceOf(picture));
for (const [path, animation] of Object.entries(animations))
  current[path] = hashOf(await lottieFile(animation, sourceOf));
const rendered: Record<string, string> = JSON.parse(readFileSync(hashFile, 'utf8'));

const isWanted = ([path]: [string, unknown]) =>
  wanted.length
    ? wanted.some((part) => path.includes(part))
    : rendered[path] !== current[path] || !existsSync(join(assets, path));
const drawings = Object.entries(pictures).filter(isWanted);
const movements = Object.entries(animations).filter(isWanted);
for (const [path] of [...drawings, ...movements]) rendered[path] = current[path];
console.log(`Drawing ${drawings.length} pictures and ${movements.length} animations …`);
const browser = await openBrowser();
await Promise.all(Array.from({ length: 6 }, () => work(browser)));
await browser.close();

const hashes = Object.keys(current)
  .sort()
  .map((path) => [path, rendered[path]]);
writeFileSync(hashFile, `${JSON.stringify(Object.fromEntries(hashes), null, 2)}\n`);
