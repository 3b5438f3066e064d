/** Serves the web pages that the app opens, by the last segment of their path. */
import type { IncomingMessage, ServerResponse } from 'node:http';
import { ACCOUNT_HEADER, readAccount } from '../../contract';
import { HttpError, readBody, send, sendJson } from '../http';
import type { World } from '../world';
import { bridgePages } from './bridge';
import { campPages, takeCampStep } from './camp';
import { documentPages } from './documents';
import { layOut, type Pages } from './layout';
import { lessonReportPages } from './lesson_report';
import { profilePages } from './profile';
import { testResultPages } from './test_result';

const pages: Pages = {
  ...documentPages,
  ...lessonReportPages,
  ...testResultPages,
  ...campPages,
  ...profilePages,
  ...bridgePages,
};

export async function sendPage(request: IncomingMessage, response: ServerResponse, url: URL, world: World) {
  response.setHeader('Access-Control-Allow-Origin', '*');
  const name = url.pathname.split('/').findLast(Boolean)!;
  if (name === 'echo') return echo(request, response, url);
  if (!Object.hasOwn(pages, name)) throw new HttpError(404, `There is no sample page ${name}`);
  if (request.method === 'POST' && Object.hasOwn(campPages, name)) {
    takeCampStep(world.user(readAccount(request.headers[ACCOUNT_HEADER] as string | undefined)), url.searchParams);
    return sendJson(response, {});
  }
  // A real web view has the session in a cookie. An iframe's request carries no account, so take the app's last one.
  send(response, 'text/html; charset=utf-8', layOut(pages[name]!(world.latest, url.searchParams)));
}

/** Echoes the request back to the caller. */
async function echo(request: IncomingMessage, response: ServerResponse, url: URL): Promise<void> {
  const body = new TextDecoder().decode(await readBody(request));
  const { method, headers } = request;
  sendJson(response, { method, query: Object.fromEntries(url.searchParams), headers, body });
}
