// Builds the app with its stand-in host and serves it with the sample server. A build loads faster and more reliably
// than a dev server's separate modules; for hot reloading, run `npx vite`.
import { rmSync } from 'node:fs';
import { build, preview } from 'vite';

export async function serveApp(port, host, plugins = []) {
  const outDir = `.cache/app-${port}`;
  process.once('exit', () => rmSync(outDir, { recursive: true, force: true }));
  await build({
    mode: 'stand_in',
    logLevel: 'error',
    plugins,
    build: { outDir, emptyOutDir: true, reportCompressedSize: false },
  });
  const server = await preview({
    mode: 'stand_in',
    logLevel: 'error',
    build: { outDir },
    preview: { port, host, strictPort: true },
  });
  const { network } = server.resolvedUrls;
  return { url: `http://localhost:${port}/`, networkUrl: network[0], close: () => server.close() };
}
