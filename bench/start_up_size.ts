// The size of the code needed before a first page, excluding the app's own: React, the toolkit and the channels. Lazily
// loaded chunks (the animation player, the screenshot library) don't count.
import { gzipSync } from 'node:zlib';
import { build, type Rolldown } from 'vite';

const ENTRY = 'bench/support/first_page.tsx';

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
  return texts.reduce((sum, text) => sum + gzipSync(text).length, 0) / 1000;
}

export async function run(): Promise<void> {
  const rolldownOptions = { input: ENTRY };
  const bundle = await build({ logLevel: 'error', build: { write: false, copyPublicDir: false, rolldownOptions } });
  const size = sizeOf(bundle as Rolldown.RolldownOutput);
  console.log(`start-up code without the app: ${size.toFixed(0)} kB compressed (under 100 kB)`);
}
