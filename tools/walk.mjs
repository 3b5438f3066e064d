// `npm run walk`: a seeded random walk over the built app under faults. See walk/README.md.
import { rmSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { parseArgs } from 'node:util';
import { ensureChromium, ensurePackages, freePort, say, stop } from './set_up.mjs';

const options = readOptions();
await ensurePackages();
await ensureChromium();

say('Building the app with the walker');
const { build, preview } = await import('vite');
const port = await freePort();
const outDir = `.cache/walk-${port}`;
process.once('exit', () => rmSync(outDir, { recursive: true, force: true }));
const entry = { order: 'pre', handler: (html) => html.replace('/src/main.tsx', '/walk/page/main.ts') };
await build({
  logLevel: 'error',
  plugins: [{ name: 'walker', transformIndexHtml: entry }],
  // Views and stack frames keep their names, and a lazy page arrives without a real wait.
  build: { outDir, minify: false, rolldownOptions: { output: { minify: false, codeSplitting: false } } },
});
// Spares each of the app's many starts from asking for its files again.
const headers = { 'Cache-Control': 'max-age=86400' };
const server = await preview({ logLevel: 'error', build: { outDir }, preview: { port, host: '127.0.0.1', headers } });

const { tsImport } = await import('tsx/esm/api');
const { walk } = await tsImport('../walk/walk.ts', import.meta.url);
const passed = await walk(server.resolvedUrls.local[0], options);
await server.close();
process.exit(passed ? 0 : 1);

function readOptions() {
  const names = ['seed', 'steps', 'workers', 'episode'];
  const usage = `Usage: npm run walk -- ${names.map((name) => `[--${name} N]`).join(' ')}`;
  const numbers = { seed: 1, steps: 20_000, workers: Math.min(4, Math.ceil(availableParallelism() / 2)) };
  try {
    const { values } = parseArgs({ options: Object.fromEntries(names.map((name) => [name, { type: 'string' }])) });
    for (const [name, text] of Object.entries(values)) numbers[name] = Number(text);
  } catch {
    stop(usage);
  }
  if (!Object.values(numbers).every((number) => Number.isInteger(number) && number > 0)) stop(usage);
  return numbers;
}
