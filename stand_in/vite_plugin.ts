/**
 * Injects the stand-in host into the app's page and mounts the sample server, for the served app and its tests. The
 * bundle for a native host includes neither.
 */
import type { IncomingMessage, ServerResponse } from 'node:http';
import { type Connect, type Plugin, runnerImport } from 'vite';

type Handler = (request: IncomingMessage, response: ServerResponse, next: () => void) => void;

const STATIC_FILE = /^\/(assets|__vitest__)\//;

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
      rejectMalformedUrls(server.middlewares);
      server.middlewares.use((request, response, next) => {
        // A page asks for hundreds of modules and files, and none of them should wait for the sample server to load. A
        // browser test often ends before that, and Vite would report the unfinished import.
        if (request.headers['sec-fetch-dest'] === 'script' || STATIC_FILE.test(request.url!)) return next();
        server
          .ssrLoadModule('/stand_in/server/index.ts')
          .then(({ handle }) => (handle as Handler)(request, response, next), next);
      });
    },
    async configurePreviewServer(server) {
      rejectMalformedUrls(server.middlewares);
      const { module } = await runnerImport<{ handle: Handler }>('./stand_in/server/index.ts', {
        resolve: { alias: server.config.resolve.alias },
      });
      server.middlewares.use(module.handle);
    },
  };
}

/** Connect parses the URL before any middleware runs and throws on one like `http://[`, which would end the process. */
function rejectMalformedUrls(app: Connect.Server): void {
  const handle = app.handle.bind(app);
  app.handle = (request, response, next) => {
    try {
      handle(request, response, next);
    } catch {
      response.writeHead(400).end('The request has no valid URL');
    }
  };
}
