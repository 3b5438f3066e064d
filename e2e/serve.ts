/** Serves the app once for all flows. */

import type { LaunchOptions } from 'playwright';
import type { TestProject } from 'vitest/node';
import { chromiumOptions, freePort, host } from '../tools/set_up.mjs';
import { fakeClockPlugin } from './engines/clock_plugin';

/**
 * Gives inject('appUrl') and inject('chromium') their types in the tests.
 */
declare module 'vitest' {
  export interface ProvidedContext {
    appUrl: string;
    chromium: LaunchOptions;
  }
}

export default async function serve(project: TestProject): Promise<() => Promise<void>> {
  const { serveApp } = await import('../tools/serve_app.mjs');
  // An unset, zero or non-numeric PORT falls through to a free one.
  const app = await serveApp(Number(process.env.PORT) || (await freePort()), host, [fakeClockPlugin()]);
  project.provide('appUrl', app.url);
  project.provide('chromium', chromiumOptions());
  // Vitest calls the returned function after the run, which stops the server.
  return app.close;
}
