/*
 * Loads docs/native_player.js into a real browser page and checks how it recovers from errors,
 * loops and reaches its end. openPlayer plays the app's part: it passes messages to hostPlayer and
 * collects in sent what comes back through nativeHostMessage. The tests steer the player with call
 * and look at the element through read. The clip is a silent WAV built in memory, unless a test
 * lets its request hang or fail.
 */
import type { Route } from 'playwright';
import { expect, test } from 'vitest';
import { newPage } from './app';

const CHANNEL = 'plugins.vantoria.io/videoPlayer';
const CLIP_URL = 'https://clips.example/clip.wav';

/** The player of the documentation in a page of its own, with the app's side of the messages. */
async function openPlayer(answer: (route: Route) => unknown) {
  const page = await newPage();
  const crashes: string[] = [];
  page.on('pageerror', ({ message }) => crashes.push(message));
  // Other addresses on the host get an empty HTML page, so the page shares its origin with the
  // clip.
  await page.route('https://clips.example/**', (route) =>
    route.request().url() === CLIP_URL ? answer(route) : route.fulfill({ contentType: 'text/html' }),
  );
  await page.goto('https://clips.example/');
  // These globals are set after goto, because a navigation would discard them, and before the
  // script that uses them is added.
  await page.evaluate(() => {
    const scope = window as any;
    scope.hostTextures = { attach: (_: number, element: HTMLElement) => (scope.video = element), detach: () => {} };
    scope.sent = [];
    scope.nativeHostMessage = (text: string) => scope.sent.push(JSON.parse(text));
  });
  await page.addScriptTag({ path: 'docs/native_player.js' });
  const hand = (message: object, ...more: unknown[]) =>
    page.evaluate((args) => (window as any).hostPlayer(...args), [{ channel: CHANNEL, ...message }, ...more]);
  const call = (method: string, args: object = {}, ...more: unknown[]) =>
    hand({ type: 'call', id: 1, method, args: { textureId: 7, ...args } }, ...more);
  await call('create', { type: 'videoId', videoId: 'clip' }, 7, CLIP_URL);
  return {
    page,
    crashes,
    call,
    listen: () => page.evaluate(`hostPlayer('{"type":"listen","channel":"${CHANNEL}/videoEvents7"}')`),
    // Takes the messages out of the list, so the next call returns only what arrived since.
    sent: async () => (await page.evaluate('sent.splice(0)')) as { type: string; value: any }[],
    read: (expression: string) => page.evaluate(expression),
  };
}

test('the player of the documentation plays on after a failure where it stopped, at the same speed', async () => {
  const { page, call, listen, sent, read } = await openPlayer(sendClip);
  await expect.poll(() => read('video.readyState')).toBeGreaterThan(0);
  expect(await sent()).toEqual([{ type: 'reply', id: 1, value: { textureId: 7 } }]);
  await listen();
  const initialized = { event: 'initialized', duration: 20_000, width: 0, height: 0 };
  expect(await sent()).toContainEqual(expect.objectContaining({ value: initialized }));

  // Locations are in milliseconds, so 9000 becomes a currentTime of 9. Loading again resets an
  // element's position and speed, so [9, 2] below shows that the player restored both.
  await call('seekTo', { location: 9000 });
  await call('setSpeed', { speed: { $real: '2' } });
  // The element loads again for real, but stands still, so that its position can be compared.
  await page.evaluate(
    `video.play = async () => {}; Object.defineProperty(video, 'error', { value: { message: 'lost' } })`,
  );
  await page.evaluate(`video.dispatchEvent(new Event('error'))`);
  expect((await sent()).at(-1)).toMatchObject({ type: 'event_error', message: 'lost' });
  await call('play');
  await expect.poll(() => read('[video.currentTime, video.playbackRate]')).toEqual([9, 2]);
});

test('after a connection that hangs it makes a new one, and a retry that fails keeps its place', async () => {
  // Leaves the request unanswered, as on a connection that hangs. The handler below reads this
  // variable at each request, so a later assignment changes the next answer.
  let answer: (route: Route) => unknown = () => {};
  const { call, listen, sent, read } = await openPlayer((route) => answer(route));
  await listen();
  await call('seekTo', { location: 9000 });
  await call('play');
  // The app gives up after 20 s, and its page may pause the player once more.
  await call('pause');
  await call('pause');
  answer = (route) => route.abort();
  await call('play');
  await expect.poll(sent).toContainEqual(expect.objectContaining({ type: 'event_error' }));
  answer = sendClip;
  await call('play');
  // Gives 0 while nothing has played, since start(0) throws on an empty list. A 9 shows that
  // playback began at the sought place.
  await expect.poll(() => read('video.played.length && video.played.start(0)')).toBe(9);
});

test('a looping clip can be disposed at its end', async () => {
  const { page, crashes, call, read } = await openPlayer(sendClip);
  await call('setLooping', { looping: true });
  await expect.poll(() => read('video.readyState')).toBeGreaterThan(0);
  await call('play');
  await page.evaluate(`video.dispatchEvent(new Event('ended'))`);
  await call('dispose');
  await page.waitForTimeout(100);
  expect(crashes).toEqual([]);
});

test('a paused clip that is moved to its end stays paused, and completes when it plays on', async () => {
  const { page, call, listen, sent, read } = await openPlayer(sendClip);
  await listen();
  await expect.poll(() => read('video.readyState')).toBeGreaterThan(0);
  await call('play');
  await call('pause');
  await call('seekTo', { location: 20_000 });
  await page.waitForTimeout(200);
  const events = async () => (await sent()).map(({ value }) => value?.event);
  expect(await events()).not.toContain('completed');
  await call('play');
  await expect.poll(events, { timeout: 3000 }).toContain('completed');
});

/** With ranges, without which the clip can't seek. */
function sendClip(route: Route) {
  const clip = silence(20);
  // A header of bytes=30000- gives 30000, and the answer runs from there to the last byte, 60043
  // of 60044. Without the header it starts at 0.
  const start = Number(/\d+/.exec(route.request().headers().range ?? '0'));
  const headers = { 'Content-Range': `bytes ${start}-${clip.length - 1}/${clip.length}`, 'Accept-Ranges': 'bytes' };
  return route.fulfill({ status: 206, contentType: 'audio/wav', headers, body: clip.subarray(start) });
}

function silence(seconds: number): Buffer {
  const rate = 3000;
  // One byte per sample, where 128 is the middle of unsigned 8-bit audio, hence silence. Twenty
  // seconds give 60,000 samples after the 44-byte header.
  const bytes = Buffer.alloc(44 + rate * seconds, 128);
  bytes.write('RIFF', 0);
  bytes.writeUInt32LE(bytes.length - 8, 4);
  bytes.write('WAVEfmt ', 8);
  // Two of these words pack a pair of 16-bit fields, low half first: 0x10001 is PCM with one
  // channel, 0x80001 a one-byte frame with 8 bits per sample.
  for (const [at, value] of [16, 0x10001, rate, rate, 0x80001].entries()) bytes.writeUInt32LE(value, 16 + 4 * at);
  bytes.write('data', 36);
  bytes.writeUInt32LE(rate * seconds, 40);
  return bytes;
}
