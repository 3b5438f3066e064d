/**
 * Puts the stand-in host into the app's page and the sample server behind it, for the served app and its tests. The
 * bundle for a native host has neither.
 */
import type { IncomingMessage, ServerResponse } from 'node:http';
import { type Plugin, runnerImport } from 'vite';

type Handler = (request: IncomingMessage, response: ServerResponse, next: () => void) => void;

export function standIn(): Plugin {
  let active = false;
  return {
    name: 'stand-in',
    config(_, { command, mode }) {
      active = command === 'serve' || mode === 'stand_in';
      return active ? { build: { rolldownOptions: { input: ['index.html', 'device.html'] } } } : undefined;
    },
    transformIndexHtml: {
      order: 'pre',
      handler: (html) => (active ? html.replace('/src/main.tsx', '/stand_in/main.ts') : html),
    },
    configureServer(server) {
      server.middlewares.use(async (request, response, next) => {
        const { handle } = await server.ssrLoadModule('/stand_in/server/index.ts');
        (handle as Handler)(request, response, next);
      });
    },
    async configurePreviewServer(server) {
      const { module } = await runnerImport<{ handle: Handler }>('./stand_in/server/index.ts', {
        resolve: { alias: server.config.resolve.alias },
      });
      server.middlewares.use(module.handle);
    },
  };
}
