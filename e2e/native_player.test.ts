import { expect, test } from 'vitest';
import { newPage } from './app';

test('the player of the documentation plays on after a failure where it stopped, at the same speed', async () => {
  const page = await newPage();
  await page.evaluate(() => {
    const scope = window as any;
    scope.hostTextures = { attach: (_: number, element: HTMLElement) => (scope.video = element), detach: () => {} };
    scope.sent = [];
    scope.nativeHostMessage = (text: string) => scope.sent.push(JSON.parse(text));
  });
  await page.addScriptTag({ path: 'docs/native_player.js' });
  const channel = 'plugins.vantoria.io/videoPlayer';
  const hand = (message: object, ...more: unknown[]) =>
    page.evaluate((args) => (window as any).hostPlayer(...args), [{ channel, ...message }, ...more]);
  const call = (method: string, args: object, ...more: unknown[]) =>
    hand({ type: 'call', id: 1, method, args }, ...more);
  const sent = async () => (await page.evaluate('sent.splice(0)')) as { type: string; value: any }[];

  await call('create', { type: 'videoId', videoId: 'clip' }, 7, silence(20));
  await expect.poll(() => page.evaluate('video.readyState')).toBeGreaterThan(0);
  expect(await sent()).toEqual([{ type: 'reply', id: 1, value: { textureId: 7 } }]);
  await hand({ type: 'listen', channel: `${channel}/videoEvents7` });
  expect((await sent())[0]!.value).toEqual({ event: 'initialized', duration: 20_000, width: 0, height: 0 });

  await call('seekTo', { textureId: 7, location: 9000 });
  await call('setSpeed', { textureId: 7, speed: { $real: '2' } });
  // The element loads again for real, but stands still, so that its position can be compared.
  await page.evaluate(
    `video.play = async () => {}; Object.defineProperty(video, 'error', { value: { message: 'lost' } })`,
  );
  await page.evaluate(`video.dispatchEvent(new Event('error'))`);
  expect((await sent()).at(-1)).toMatchObject({ type: 'event_error', message: 'lost' });
  await call('play', { textureId: 7 });
  await expect.poll(() => page.evaluate('[video.currentTime, video.playbackRate]')).toEqual([9, 2]);
});

/** A silent sound file as a URL. */
function silence(seconds: number): string {
  const rate = 3000;
  const bytes = Buffer.alloc(44 + rate * seconds, 128);
  bytes.write('RIFF', 0);
  bytes.writeUInt32LE(bytes.length - 8, 4);
  bytes.write('WAVEfmt ', 8);
  for (const [at, value] of [16, 0x10001, rate, rate, 0x80001].entries()) bytes.writeUInt32LE(value, 16 + 4 * at);
  bytes.write('data', 36);
  bytes.writeUInt32LE(rate * seconds, 40);
  return `data:audio/wav;base64,${bytes.toString('base64')}`;
}
