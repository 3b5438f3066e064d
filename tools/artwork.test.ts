import { existsSync, readFileSync } from 'node:fs';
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
    const size = existsSync(file(path)) ? await sharp(file(path)).metadata() : { width: 0, height: 0 };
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
