/*
 * Tests `findTooNew` in two ways: on the app's own source, which must yield no reports, and on a
 * small script and stylesheet written to a temporary folder, which must yield a known list.
 */
import { mkdirSync, mkdtempSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { expect, onTestFinished, test } from 'vitest';
import { findTooNew } from './compatibility';

test('the app uses nothing that the oldest supported web views lack', () => {
  const files = readdirSync('src', { recursive: true, encoding: 'utf8' })
    .filter((path) => /\.(tsx?|css)$/.test(path) && !/\.test\.tsx?$|^protocol\/common\//.test(path))
    .map((path) => `src/${path}`);
  expect(findTooNew(files)).toEqual([]);
});

const SCRIPT = `
  import type { CSSProperties } from 'react';
  URL.canParse('a');
  requestIdleCallback(() => {});
  new OffscreenCanvas(1, 1);
  document.createElement('canvas').getContext('2d')!.roundRect(0, 0, 1, 1);
  document.body.style.backdropFilter = 'none';
  /(?<=a)b/.test('ab');
  export const clipped: CSSProperties = { overflow: 'clip', translate: '1px' };

  structuredClone([1].at(-1));
  ({ canParse: true, overflow: 'clip' }).canParse;
  export const blurred: CSSProperties = { backdropFilter: 'blur(1px)', WebkitBackdropFilter: 'blur(1px)' };
  // compat: skipped where it is missing.
  document.body.checkVisibility?.();
`;

const STYLESHEET = `
  a:has(b) { height: 100dvh; color: color-mix(in srgb, red, blue); }
  @container (width > 0) { a { inset: 0; } }
  @supports (overflow: clip) { a { overflow: clip; } }
`;

test('reports newer features, but not look-alikes or guarded uses', () => {
  mkdirSync('.cache', { recursive: true });
  // The folder is inside the project so that the script's import of React's types resolves from
  // node_modules.
  const folder = mkdtempSync('.cache/compatibility-');
  onTestFinished(() => rmSync(folder, { recursive: true }));
  writeFileSync(`${folder}/a.ts`, SCRIPT);
  writeFileSync(`${folder}/a.css`, STYLESHEET);
  const found = findTooNew([`${folder}/a.ts`, `${folder}/a.css`]);
  expect(found[0]).toBe(`${folder}/a.ts:3 URL.canParse needs Chromium 120, iOS 17`);
  // Order matters: the script's uses as they occur in it, then the stylesheet's.
  expect(found.map((line) => / (.*) needs/.exec(line)![1])).toEqual([
    'URL.canParse',
    'requestIdleCallback',
    'OffscreenCanvas',
    'CanvasRenderingContext2D.roundRect',
    'backdrop-filter',
    'lookbehind',
    'overflow: clip',
    'translate',
    ':has',
    'the unit dvh',
    'color-mix()',
    '@container',
  ]);
});
