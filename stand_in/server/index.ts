/**
 * The sample server. It handles the app's operations on the origin that serves the app, and serves the images, clips
 * and web pages that its responses refer to. All state is in memory.
 */
import { randomUUID } from 'node:crypto';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { RespOfUploadImage } from '@/protocol/common';
import { orderHandlers } from './areas';
import { findClip } from './clips';
import type { AreaOrders, Orders } from './control';
import { HttpError, readBody, send, sendJson } from './http';
import { notify } from './notices';
import { answerAs, answerOperation } from './operations';
import { drawPicture } from './pictures';
import { serveRelay } from './qa_relay';
import { findUpload, storeUpload } from './uploads';
import { sendPage } from './web/pages';
import { forgetWorld, worldOf } from './world';

const PROFILE_COOKIE = 'sample_profile';

type Route = (request: IncomingMessage, response: ServerResponse, url: URL) => void | Promise<void>;

/**
 * The first matching pattern wins, so the upload path must stay above the general /ryn/app/
 * pattern, which would match it too.
 */
const routes: [RegExp, Route][] = [
  [/^\/ryn\/app\/v1\/upload_image$/, takeUpload],
  [/^\/ryn\/app\//, (request, response, url) => answerOperation(request, response, url, worldOf(profileOf(request)))],
  [/^\/sample\/control$/, obey],
  [/^\/pictures\//, sendPicture],
  [/^\/clips\//, sendClip],
  [/^\/uploads\//, sendUpload],
  [/^\/node_websocket$/, (request, response, url) => serveRelay(request, response, url, worldOf(profileOf(request)))],
  [/^\/(m|magic)\//, (request, response, url) => sendPage(request, response, url, worldOf(profileOf(request)))],
];

/** Middleware: handles the server's own paths and passes other requests on. */
export async function handle(request: IncomingMessage, response: ServerResponse, next: () => void): Promise<void> {
  try {
    const url = urlOf(request);
    const route = routes.find(([path]) => path.test(url.pathname))?.[1];
    // The await keeps a rejected handler inside this try; returning the bare promise would let its
    // error escape the catch below.
    if (route) return await route(request, response, url);
    // Only page loads such as / or /index.html get a profile cookie, not scripts or images. The
    // header has to be set before next() hands the response on.
    if (/(\/|\.html)$/.test(url.pathname)) markProfile(request, response);
    next();
  } catch (error) {
    const status = error instanceof HttpError ? error.status : 500;
    if (!(error instanceof HttpError)) console.error(error);
    // Once the headers are out, the status can no longer change, so cutting the connection is the
    // one way left to signal the failure.
    if (response.headersSent) response.destroy();
    else send(response, 'text/plain; charset=utf-8', String(error), status);
  }
}

function urlOf(request: IncomingMessage): URL {
  try {
    return new URL(request.url ?? '/', `http://${request.headers.host}`);
  } catch {
    throw new HttpError(400, 'The request has no valid URL');
  }
}

async function takeUpload(request: IncomingMessage, response: ServerResponse): Promise<void> {
  // The body is read and stored before the answer is prepared, so the callback only hands back a
  // finished result.
  const stored = await storeUpload(request);
  await answerAs(worldOf(profileOf(request)).answeringFor('UploadImage'), response, RespOfUploadImage, () => stored);
}

async function obey(request: IncomingMessage, response: ServerResponse): Promise<void> {
  const profile = profileOf(request);
  // A GET changes nothing and returns what this profile's world has received; other methods are
  // read as orders in JSON.
  if (request.method === 'GET') return sendJson(response, worldOf(profile).received);
  const orders: Orders = JSON.parse(new TextDecoder().decode(await readBody(request)));
  const status = orders.answering?.status;
  // Runs before anything is changed, so a refused order leaves the world as it was. 204 passes,
  // 100 does not because 1xx statuses are interim, and an absent status skips the check.
  if (status && !(Number.isInteger(status) && status >= 200 && status <= 599)) {
    throw new HttpError(400, `${status} is not a final HTTP status`);
  }
  // The reset comes before the lookup, so the remaining orders act on the world found afterwards
  // and not on the forgotten one.
  if (orders.reset) forgetWorld(profile);
  const world = worldOf(profile);
  if (orders.answering) world.change(orders.answering);
  // Areas are steered in the order of orderHandlers, whatever the order of keys in the body. Only
  // an absent area is skipped: null, false and 0 are passed on as orders.
  for (const [area, steer] of Object.entries(orderHandlers)) {
    const order = orders[area as keyof AreaOrders];
    if (order !== undefined) steer(world.latest, order as never);
  }
  // The notice goes out last, after the area orders have been applied.
  sendJson(response, orders.notify ? { messageId: String(notify(world.latest, orders.notify)) } : {});
}

/** Accepts the image service's size suffix: "hills.svg~300x200.jpg". */
function sendPicture(_: IncomingMessage, response: ServerResponse, { pathname }: URL): void {
  // For /pictures/hills.svg~300x200.jpg this yields hills, 300 and 200. Only the last extension is
  // dropped, so a.b.svg has the id a.b. Without a size, width and height are undefined and
  // drawPicture receives NaN for both.
  const [, id, width, height] = /^\/pictures\/([^/~]+?)(?:\.\w+)?(?:~(?:(\d+)x(\d+))?.*)?$/.exec(pathname) ?? [];
  if (!id) throw new HttpError(404, 'A picture needs a name');
  response.setHeader('Access-Control-Allow-Origin', '*');
  send(response, 'image/svg+xml', drawPicture(decodeURIComponent(id), Number(width), Number(height)));
}

function sendClip(_: IncomingMessage, response: ServerResponse, { pathname }: URL): void {
  const clip = findClip(decodeURIComponent(pathname.slice('/clips/'.length).replace(/\.json$/, '')));
  if (!clip) throw new HttpError(404, 'No clip has this id');
  response.setHeader('Access-Control-Allow-Origin', '*');
  sendJson(response, clip);
}

function sendUpload(_: IncomingMessage, response: ServerResponse, { pathname }: URL): void {
  // Drops a size suffix: abc~300x200.jpg looks up abc, so the stored picture is sent at its own
  // size.
  const picture = findUpload(pathname.slice('/uploads/'.length).split('~')[0]!);
  if (!picture) throw new HttpError(404, 'This picture is gone');
  response.setHeader('Access-Control-Allow-Origin', '*');
  send(response, picture.type, picture.bytes);
}

function profileOf(request: IncomingMessage): string {
  // The allowed characters cover the UUIDs that markProfile issues, and the match ends at the
  // semicolon before the next cookie.
  return new RegExp(`${PROFILE_COOKIE}=([\\w-]+)`).exec(request.headers.cookie ?? '')?.[1] ?? '';
}

function markProfile(request: IncomingMessage, response: ServerResponse): void {
  // A browser that already has a profile keeps it, so reloading a page does not switch it to
  // another world.
  if (profileOf(request)) return;
  // Takes effect from the browser's next request; the current one still counts as having no
  // profile. With no expiry given, the cookie lasts for the browser session.
  response.setHeader('Set-Cookie', `${PROFILE_COOKIE}=${randomUUID()}; Path=/; SameSite=Lax; HttpOnly`);
}
