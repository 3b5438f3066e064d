import { readFileSync } from 'node:fs';
import type { ReactElement } from 'react';
import { expect, test } from 'vitest';
import { FlareView, type FlareViewProps } from './flare_view';

const views: Record<string, ReactElement<FlareViewProps>> = {
  'horn, playing': FlareView.horn({ isPlaying: true }),
  'hornBlack, playing': FlareView.hornBlack({ isPlaying: true }),
  recordWave: FlareView.recordWave({}),
  confetti: FlareView.confetti({}),
  ...Object.fromEntries(['1', '2', '3'].map((level) => [`rank ${level}`, FlareView.homeRank({ level })])),
  ...Object.fromEntries(['A1', 'A2', 'B1'].map((level) => [`badge ${level}`, FlareView.levelBadge({ level })])),
};

test.each(Object.entries(views))('the file of %s contains the named animation', (_, { props }) => {
  const file = readFileSync(`public/${props.path.replace('.flr', '.json')}`, 'utf8');
  const names = JSON.parse(file).markers.map(({ cm }: { cm: string }) =>
    cm.startsWith('{') ? JSON.parse(cm).name : cm,
  );
  expect(names).toContain(props.name);
});

test("the caller's size and fit override the defaults", () => {
  expect(FlareView.horn({ width: 32, height: 32 }).props).toMatchObject({ width: 32, height: 32, fit: 'cover' });
});
