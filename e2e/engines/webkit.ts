import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { vi } from 'vitest';
import { freePort } from '../../tools/set_up.mjs';
import { type Driver, MOVE_INTERVAL_MS, type Point, WINDOW } from './driver';

const TIMEOUT_MS = 120_000;

/** Launches WebKitGTK on a virtual display and drives it over WebDriver. Touches arrive as mouse pointer events. */
export async function launchWebKit(): Promise<Driver> {
  let port: number;
  // `-displayfd 1` picks a free display and prints its number.
  const screen = `${WINDOW.width}x${WINDOW.height}x24`;
  const xvfb = spawn('Xvfb', ['-displayfd', '1', '-screen', '0', screen], { stdio: ['ignore', 'pipe', 'ignore'] });
  const processes = [xvfb.kill.bind(xvfb)];
  const stop = () => {
    for (const kill of processes.reverse()) kill();
  };

  async function request(method: string, path: string, body?: object): Promise<any> {
    const response = await fetch(`http://127.0.0.1:${port}${path}`, { method, body: JSON.stringify(body) });
    const { value } = await response.json();
    if (!response.ok) throw new Error(`WebKit ${path}: ${value.error}: ${value.message}`);
    return value;
  }

  try {
    const [display] = await once(xvfb.stdout, 'data', { signal: AbortSignal.timeout(TIMEOUT_MS) });
    const env = {
      ...process.env,
      DISPLAY: `:${Number(display)}`,
      GDK_BACKEND: 'x11',
      // Without a GPU, Skia's GPU threads paint through Mesa's software driver, which now and then crashes the web
      // process. The test then fails with "invalid session id".
      WEBKIT_SKIA_ENABLE_CPU_RENDERING: '1',
    };
    // Chosen only now, so that no other test takes it meanwhile.
    port = await freePort();
    const server = spawn('WebKitWebDriver', [`--port=${port}`], { env, stdio: 'ignore' });
    processes.push(server.kill.bind(server));
    await vi.waitFor(() => request('GET', '/status'), TIMEOUT_MS);
    const session = `/session/${(await request('POST', '/session', { capabilities: {} })).sessionId}`;
    const post = (path: string, body: object) => request('POST', session + path, body);
    await post('/window/rect', WINDOW);
    await post('/timeouts', { script: TIMEOUT_MS });

    return {
      goto: (url) => post('/url', { url }),
      evaluate: (expression) => post('/execute/sync', { script: `return ${expression}`, args: [] }),
      touch: ([first, ...rest], holdMs) =>
        post('/actions', {
          actions: [
            {
              type: 'pointer',
              id: 'finger',
              parameters: { pointerType: 'mouse' },
              actions: [
                moveTo(first, 0),
                { type: 'pointerDown', button: 0 },
                ...rest.map((point) => moveTo(point, MOVE_INTERVAL_MS)),
                { type: 'pause', duration: holdMs },
                { type: 'pointerUp', button: 0 },
              ],
            },
          ],
        }),
      type(text) {
        const actions = [...text].flatMap((value) => ['keyDown', 'keyUp'].map((type) => ({ type, value })));
        return post('/actions', { actions: [{ type: 'key', id: 'keyboard', actions }] });
      },
      screenshot: async () => Buffer.from(await request('GET', `${session}/screenshot`), 'base64'),
      close: () => request('DELETE', session).finally(stop),
    };
  } catch (error) {
    stop();
    throw error;
  }
}

function moveTo({ x, y }: Point, duration: number) {
  return { type: 'pointerMove', x: Math.round(x), y: Math.round(y), duration };
}
