/*
 * Builds the bundle once and runs it against a host made of Playwright hooks, to check the link
 * between the app and a host outside its page. A call leaves through `nativeHost.postMessage`, is
 * looked up in a test's table of replies, and is answered through `nativeHostMessage`. The tests
 * differ mainly in how much that table implements, from one method up to a logged-in session. The
 * last one just reads a file of the build.
 */
import { existsSync } from 'node:fs';
import { readFile, rm } from 'node:fs/promises';
import type { Page } from 'playwright';
import { build } from 'vite';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { fromJson, toJson } from '@/platform/link/values';
import { ACCOUNT_HEADER, writeAccount } from '../stand_in/contract';
import { appUrl, newPage } from './app';

/**
 * The process id keeps test runs in parallel from overwriting or deleting each other's bundle.
 */
const outDir = `.cache/bundle-${process.pid}`;

beforeAll(() => build({ logLevel: 'error', build: { outDir } }));
afterAll(() => rm(outDir, { recursive: true, force: true }));

interface Call {
  type: string;
  id: number;
  channel: string;
  method: string;
  args: any;
}

/**
 * Opens the bundle in a host outside the page, which serves it from a subfolder and responds "missing" to every call
 * without a reply here. It tags all integers, as a host may that doesn't look at their size.
 */
async function openInHost(page: Page, replies: Record<string, (args: any) => unknown>): Promise<Call[]> {
  // The caller gets this same array, which keeps growing as calls come in. It has to wait for
  // something on the page before it reads the array.
  const asked: Call[] = [];
  await page.route('https://device.example/bundle/**', (route) => {
    // The path `/bundle/index.html` becomes `/index.html` below the output folder.
    const path = outDir + new URL(route.request().url()).pathname.slice('/bundle'.length);
    return route.fulfill(existsSync(path) ? { path } : { status: 404 });
  });
  await page.exposeFunction('askHost', async (text: string) => {
    const message = fromJson(JSON.parse(text)) as Call;
    asked.push(message);
    const { type, id, method, args } = message;
    // Other messages are recorded but get no answer.
    if (type !== 'call') return;
    // `Object.hasOwn` keeps a method called `toString` from finding the inherited function. A
    // reply function that returns undefined still counts as a reply, not as "missing".
    const answer = Object.hasOwn(replies, method)
      ? { type: 'reply', id, value: tagged(toJson(await replies[method]!(args))) }
      : { type: 'missing', id };
    await page.evaluate((json) => (window as any).nativeHostMessage(json), JSON.stringify(answer));
  });
  // Init scripts run before the page's own, so the bundle finds its host from the start. `void`
  // hides the promise of `askHost`: answers arrive only as separate messages.
  await page.addInitScript(() => {
    const scope = window as any;
    scope.nativeHost = { postMessage: (text: string) => void scope.askHost(text) };
  });
  await page.goto('https://device.example/bundle/index.html');
  return asked;
}

/**
 * Wraps integers at any depth: `{ a: 1, b: [2.5] }` becomes `{ a: { $int: '1' }, b: [2.5] }`. A
 * tag that is already there holds a string, so it isn't wrapped twice.
 */
function tagged(json: unknown): unknown {
  if (Number.isInteger(json)) return { $int: String(json) };
  if (Array.isArray(json)) return json.map(tagged);
  if (typeof json !== 'object' || json === null) return json;
  return Object.fromEntries(Object.entries(json).map(([key, value]) => [key, tagged(value)]));
}

/** Passes the request on to the sample server. */
async function send({ method, url, headers, body }: any, session?: Record<string, string>) {
  // Only the path and the query are kept, so that whichever host the app asks for, the request
  // goes to `appUrl`. The session's headers come last and win over the app's.
  const { pathname, search } = new URL(url);
  const request = { method, headers: { ...headers, ...session }, body };
  const response = await fetch(new URL(pathname + search, appUrl), request);
  return { status_code: response.status, body: new Uint8Array(await response.arrayBuffer()) };
}

const insets = { top: 44, bottom: 34, left: 0, right: 0 };
const device = { platform: 'android', processId: 4711, lifecycle: 'resumed', insets };

test('the bundle starts in a native host that implements one method', async () => {
  const page = await newPage();
  const asked = await openInHost(page, { getDevice: () => device });
  // Apart from `getDevice`, every call is answered with "missing", and the app must still render
  // something.
  await page.locator('#app > *').first().waitFor({ state: 'attached' });
  expect(asked[0]).toMatchObject({ type: 'call', channel: 'platform', method: 'getDevice' });
  expect(await page.evaluate('typeof standIn')).toBe('undefined');
});

test('a logged-in learner reaches the map through a host that tags every integer', async () => {
  // The id is above 9007199254740991, the largest integer that a number holds exactly. It
  // therefore has to cross the link as a bigint, or its last digits would change.
  const user = { status: true, userID: 7251234567890123456n, gender: 1, mobile: '13800000001', name: '小明' };
  const account = { id: String(user.userID), name: '小明', avatarUrl: '', gender: 1, phone: user.mobile, isNew: false };
  const page = await newPage();
  await openInHost(page, {
    getDevice: () => device,
    getConnection: () => 'wifi',
    load: () => ({}),
    set: () => true,
    getUserAgent: () => 'test',
    getLoginStatus: () => true,
    getUserProfile: () => user,
    send: (request) => send(request, { [ACCOUNT_HEADER]: writeAccount(account) }),
  });
  await page.getByText('开始学习').waitFor();
});

test.each(['android', 'ios'])('the first calls of a new host lead to the welcome on %s', async (platform) => {
  const page = await newPage();
  await openInHost(page, {
    getDevice: () => ({ ...device, platform }),
    getConnection: () => 'wifi',
    load: () => ({}),
    set: () => true,
    send,
    fetchImage: () => undefined,
    ...(platform === 'ios' && { getVersion: () => '1.9.0' }),
  });
  // The consent covers the welcome on iOS only. Spreading the `false` that Android gets adds no
  // method, so `getVersion` stays "missing" there.
  if (platform === 'ios') await page.getByRole('button', { name: '我知道了' }).click();
  await page.getByText('GO').waitFor();
});

test('the bundle names the license of every package in it', async () => {
  // Reads the output of the build in `beforeAll`, so it checks what is in the bundle's folder and
  // not the sources.
  const notices = await readFile(`${outDir}/licenses.txt`, 'utf8');
  for (const holder of ['Buf Technologies', 'Google Inc.', 'Bodymovin', 'Meta Platforms', 'Timmy Willison', 'sql.js']) {
    expect(notices).toContain(holder);
  }
});
