/** Enforces the layers: a file imports only from its own layer and those below, and without cycles. */
import { readdirSync, readFileSync } from 'node:fs';
import { join, normalize } from 'node:path';
import { expect, test } from 'vitest';

/** From the bottom up. The messages are plain data, so the packages may use them. */
const layers = [
  ['platform/', 'protocol/message/', 'protocol/common/'],
  ['toolkit/'],
  ['packages/'],
  ['protocol/'],
  ['infra/', 'constants/', 'generated/', 'global.ts', 'network_config.ts'],
  ['modules/'],
  ['debug_tool/'],
];

const files = readdirSync('src', { recursive: true, encoding: 'utf8' }).filter(
  (path) => /\.tsx?$/.test(path) && !/\.test\.tsx?$/.test(path),
);
/**
 * Paths relative to `src/`, without the tests, so an import that leads to a test file doesn't
 * count as known.
 */
const known = new Set(files);

/** The files of `src/` that a file imports; `types` adds type imports and `import()`, which form no cycle at load. */
function importsOf(file: string, types: boolean): string[] {
  // Drops comments first, or an import mentioned in one would count. A comment that follows code
  // on its line stays.
  const source = readFileSync(join('src', file), 'utf8').replace(/\/\*[\s\S]*?\*\/|^\s*\/\/.*$/gm, '');
  // The groups are the word `type`, the path of a static import or export, and the path of an
  // `import()`. The names before `from` may span several lines but hold no quote or semicolon,
  // which keeps a match within one statement.
  const statements = source.matchAll(
    /^(?:import|export)\s+(type\s)?(?:[^'";]*?from\s*)?'([^']+)'|\bimport\('([^']+)'\)/gm,
  );
  return [...statements]
    .filter(([, isType, named]) => types || (!isType && named))
    .flatMap(([, , named, loaded]) => resolve(file, named ?? loaded!) ?? []);
}

/**
 * Returns `undefined` for a package. From `modules/a/b.ts`, `../c` becomes `modules/c`, which is
 * then tried with each ending.
 */
function resolve(from: string, target: string): string | undefined {
  if (!/^(\.|@\/)/.test(target)) return undefined;
  const path = normalize(target.startsWith('@/') ? target.slice(2) : join(from, '..', target));
  const found = ['', '.ts', '.tsx', '/index.ts', '/index.tsx']
    .map((ending) => path + ending)
    .find((it) => known.has(it));
  // An unknown path is kept, so that the layer test can report one that starts with `..`.
  return found ?? path;
}

/**
 * The lowest match wins: `protocol/message/` is in layer 0 although `protocol/` in layer 3 fits
 * too. A file in no layer counts as above them all, so it may import everything, but no file in a
 * layer may import it.
 */
function layerOf(file: string): number {
  const layer = layers.findIndex((paths) => paths.some((path) => file.startsWith(path)));
  return layer === -1 ? layers.length : layer;
}

test('no file imports from a layer above its own or from outside src/', () => {
  const wrong = files.flatMap((file) =>
    importsOf(file, true)
      .filter((target) => target.startsWith('..') || layerOf(target) > layerOf(file))
      .map((target) => `${file} imports ${target}`),
  );
  expect(wrong).toEqual([]);
});

test("an area imports only the files at the top of another area's folder", () => {
  // `modules/a/b.ts` has three parts and is open to other areas; `modules/a/b/c.ts` has four and
  // is not.
  const areaOf = (path: string) => path.match(/^modules\/(\w+)\//)?.[1];
  const wrong = files
    .filter((file) => areaOf(file) && !file.includes('/testing'))
    .flatMap((file) =>
      importsOf(file, true)
        .filter((target) => areaOf(target) && areaOf(target) !== areaOf(file) && target.split('/').length > 3)
        .map((target) => `${file} imports ${target}`),
    );
  expect(wrong).toEqual([]);
});

test('there are no import cycles', () => {
  const done = new Set<string>();
  const circles: string[] = [];
  // Walks the imports depth first, where `path` is the chain of files that led here. If a imports
  // b, b imports c and c imports b, the chain is a, b, c when b comes up again, and `b -> c -> b`
  // is recorded. A file is done only after all its imports, so each is followed once.
  const visit = (file: string, path: string[]) => {
    if (path.includes(file)) circles.push([...path.slice(path.indexOf(file)), file].join(' -> '));
    if (done.has(file) || path.includes(file)) return;
    for (const target of importsOf(file, false).filter((it) => known.has(it))) visit(target, [...path, file]);
    done.add(file);
  };
  for (const file of files) visit(file, []);
  expect(circles).toEqual([]);
});
