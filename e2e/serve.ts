/** Serves the app once for all flows. */
import type { TestProject } from 'vitest/node';
import { findChromium, freePort, host } from '../tools/set_up.mjs';

declare module 'vitest' {
  export interface ProvidedContext {
    appUrl: string;
    chromium: string | undefined;
  }
}

export default async function serve(project: TestProject): Promise<() => Promise<void>> {
  const { serveApp } = await import('../tools/serve_app.mjs');
  const app = await serveApp(Number(process.env.PORT) || (await freePort()), host);
  project.provide('appUrl', app.url);
  project.provide('chromium', findChromium());
  return app.close;
}
