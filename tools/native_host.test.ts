/**
 * Looks for what docs/native_host.md has and the app's source has not. The other way round, every test fails whose
 * calls are not documented (`test_setup.ts`), and so do the flows in e2e/.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { appCalls, events } from '../stand_in/host/reference';

const code = readdirSync('src', { recursive: true, encoding: 'utf8' })
  .filter((path) => /\.tsx?$/.test(path) && !/\.test\.|testing|^protocol/.test(path))
  .map((path) => readFileSync(join('src', path), 'utf8').replace(/\/\*[\s\S]*?\*\/|^\s*\/\/.*$/gm, ''))
  .join('\n');

const unique = (names: string[]) => [...new Set(names)].sort();
const find = (pattern: RegExp, text = code) => [...text.matchAll(pattern)].map(([, found]) => found!);

/** Evaluates a channel's name: constants are looked up, and any other value stands for an id. */
function channelName(expression: string): string {
  const constant = (name: string) => find(new RegExp(`const ${name} = '(.+)'`, 'g'))[0];
  if (/^\w+$/.test(expression)) return constant(expression)!;
  return expression
    .slice(1, -1)
    .replace(/\$\{(\w+)\}/g, (_, name) => (/^[A-Z_]+$/.test(name) ? constant(name)! : 'ID'));
}

test('the documented channels are those that the app opens', () => {
  expect(unique(find(/new MethodChannel\((.+?)\)/g).map(channelName))).toEqual(Object.keys(appCalls).sort());

  const followed = find(/new EventChannel\((.+?)\)/g).map(channelName);
  const device = find(/(?:platformEvents|new HostValue<\w+>|new Lifecycle)\('(\w+)'/g).map(
    (feature) => `platform/${feature}`,
  );
  const video = find(/videoEvents\('(\w+)'/g).map((source) => `plugins.vantoria.io/videoPlayer/videoEvents${source}`);
  expect(unique([...followed.filter((name) => name !== 'platform/ID'), ...device, ...video])).toEqual(
    Object.keys(events).sort(),
  );
});

test('the app calls every documented method', () => {
  const methods = Object.values(appCalls).flatMap(Object.keys);
  expect(methods.filter((name) => !code.includes(`'${name}'`))).toEqual([]);
});

test('the documented build settings are those of the source', () => {
  const settings = (text: string) => unique(find(/\b(VITE_\w+)/g, text));
  const documentation = readFileSync('docs/native_host.md', 'utf8').split('\n## ');
  const documented = documentation.find((section) => section.startsWith('Build settings'))!;
  expect(settings(documented)).toEqual(settings(readFileSync('src/constants/build_settings.ts', 'utf8')));
});
