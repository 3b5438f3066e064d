/** The hidden page of the QA chooser, which passes on the ids that a tester sends from the panel. */
import type { IncomingMessage, ServerResponse } from 'node:http';
import type { OrderHandlers } from '../control';
import { send, sendJson } from '../http';
import { html } from '../web/html';
import { layOut } from '../web/layout';
import type { World } from '../world';

declare module '../control' {
  interface AreaOrders {
    qaRelay: { send: string };
  }
}

const newOutbox = (): string[] => [];

export const orders: OrderHandlers = {
  qaRelay: (user, order) => void user.part(newOutbox).push(order.send),
};

const POLLING_SCRIPT = `
  setInterval(async () => {
    const response = await fetch(location.pathname, { method: 'POST' });
    for (const value of await response.json()) call('app.send', { value });
  }, 500);`;

/** Serves the page, and the waiting ids when the page polls. */
export function serveRelay(request: IncomingMessage, response: ServerResponse, url: URL, world: World) {
  if (request.method === 'POST') return sendJson(response, world.latest.part(newOutbox).splice(0));
  const body = html`<p>Relay ${url.searchParams.get('id') ?? ''}</p>`;
  send(response, 'text/html; charset=utf-8', layOut({ title: 'Relay', body, script: POLLING_SCRIPT }));
}
