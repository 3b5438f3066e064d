/*
 * Compares the files under public/assets with what refers to them: the drawings, the animations
 * and the app's source. Nothing is rendered; the tests only read files, so they catch output that
 * is out of step with its sources. The first and last gather all offending paths and compare them
 * with an empty list, so one failure names each of them.
 */
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import sharp from 'sharp';
import { expect, test } from 'vitest';
import { pictures } from '../artwork';
import { animations } from '../artwork/animation';

const file = (path: string) => join(import.meta.dirname, '../public/assets', path);

// Fails when a drawing was added or resized without running "npm run generate:artwork".
test('every drawing has a file at 3x resolution', async () => {
  const wrong: string[] = [];
  for (const [path, { width, height }] of Object.entries(pictures)) {
    // A missing file counts as 0 × 0, so it is listed with the wrongly sized ones instead of
    // making sharp throw.
    const size = existsSync(file(path)) ? await sharp(file(path)).metadata() : { width: 0, height: 0 };
    // Allows for rounding: a width of 33.5 asks for 100.5 pixels, and 99 to 102 pass.
    if (Math.abs(size.width - width * 3) > 2 || Math.abs(size.height - height * 3) > 2) wrong.push(path);
  }
  expect(wrong).toEqual([]);
});

test('every animation file holds its named parts', () => {
  for (const [path, { parts = [], frames }] of Object.entries(animations)) {
    const { markers, op } = JSON.parse(readFileSync(file(path), 'utf8'));
    expect(op, path).toBe(frames);
    const names = markers.map(({ cm }: { cm: string }) => (cm.startsWith('{') ? JSON.parse(cm).name : cm));
    expect(names, path).toEqual(parts.map(({ name }) => name));
  }
});

// A picture without a file shows as a labelled placeholder. A path with `${…}` in it must match at least one file.
test('every asset that the app names has a file', () => {
  const source = join(import.meta.dirname, '../src');
  const assets = readdirSync(file(''), { recursive: true, encoding: 'utf8' });
  const named = readdirSync(source, { recursive: true, encoding: 'utf8' })
    .filter((name) => /(?<!\.test)\.tsx?$/.test(name))
    .map((name) => readFileSync(join(source, name), 'utf8').replace(/\/\*[\s\S]*?\*\/|^\s*\/\/.*/gm, ''))
    .flatMap((code) =>
      [...code.matchAll(/['"`]assets\/((?:[\w./-]|\$\{[^}]*\})+\.\w+)['"`]/g)].map(([, path]) => path),
    );
  const exists = (path: string) => {
    // The still rule must come first, because the second would turn its path into a .json one.
    const name = path.replace('_still.flr', '_still.png').replace(/\.flr$/, '.json');
    const pattern = new RegExp(`^${name.replace(/\$\{[^}]*\}/g, '.*')}$`);
    return assets.some((asset) => pattern.test(asset));
  };
  // If the pattern above stopped matching, the next check would pass on an empty list.
  expect(named.length).toBeGreaterThan(100);
  expect(named.filter((path) => !exists(path))).toEqual([]);
});
