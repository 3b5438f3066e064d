/** A lesson video on a slow phone: playing with subtitles and key points, and with its handle being dragged. */
import { SpKeys } from '@/constants/sp_keys';
import { CommonVideo } from '@/modules/activity/video/common_video';
import { lineOf } from '@/modules/activity/video/testing_videos';
import { fakePlayers } from '@/packages/vt_video_player/testing';
import { debugPrinter } from '@/platform';
import { fakeHost } from '@/platform/testing';
import { VideoStruct } from '@/protocol/common';
import { Navigator, PageRoute, runApp } from '@/toolkit';
import { slowDownCpu } from './support/cpu';
import { frameCounter } from './support/frames';

const LINE_MS = 2000;
const RUN_MS = 8000;

const subtitles = Array.from({ length: 30 }, (_, index) => {
  const english = `Line ${index}: the fitting room is over there.`;
  return lineOf(index * LINE_MS, (index + 1) * LINE_MS - 300, english, {
    keyPoint: index % 4 === 2 ? english : undefined,
  });
});

function touch(type: string, x: number, y: number): void {
  const details = { clientX: x, clientY: y, pointerId: 1, pointerType: 'touch', isPrimary: true, bubbles: true };
  document.elementFromPoint(x, y)!.dispatchEvent(new PointerEvent(type, details));
}

export async function run(): Promise<void> {
  document.head.append(Object.assign(document.createElement('base'), { href: '/' }));
  const silent = () => null;
  const replies = {
    tallyo: { onEventV3: silent },
    mirel: { mirel_info: silent },
    vl_image: { fetchImage: () => new Promise(silent) },
  };
  const players = fakePlayers(fakeHost(replies, { preferences: { [SpKeys.videoLookUpWord]: true } }));
  debugPrinter.print = silent;

  const missedIn = await frameCounter(2);
  const video = (
    <CommonVideo videoData={VideoStruct.from({ vid: 'v1' })} subtitles={subtitles} width={375} height={812} />
  );
  runApp(<Navigator initialRoutes={() => [new PageRoute(() => video)]} />);
  await missedIn(1000);
  await slowDownCpu(4);
  const start = performance.now();
  const clock = setInterval(() => (players[0]!.position = Math.round(performance.now() - start)), 50);
  console.log(`CPU slowed 4 times, playing with subtitles: ${await missedIn(RUN_MS)}`);
  clearInterval(clock);

  touch('pointerdown', 180, 200);
  touch('pointerup', 180, 200);
  await missedIn(500);
  const handle = document.querySelector('[aria-label="播放进度"]')!.getBoundingClientRect();
  const [x, y] = [handle.left + handle.width / 2, handle.top + handle.height / 2];
  const dragStart = performance.now();
  touch('pointerdown', x, y);
  let frame = requestAnimationFrame(function drag(now) {
    touch('pointermove', x + 60 * (1 - Math.cos((now - dragStart) / 1000)), y);
    frame = requestAnimationFrame(drag);
  });
  console.log(`CPU slowed 4 times, dragging the handle: ${await missedIn(RUN_MS)}`);
  cancelAnimationFrame(frame);
}
