/**
 * The sample lesson's scene video inside the lesson player, on a slow phone: playing with subtitles and key points,
 * and with its handle being dragged. The picture is a real `<video>`, as a native host attaches one.
 */
import { SpKeys } from '@/constants/sp_keys';
import { navigatorKey, routeObserver } from '@/global';
import { ActivityMain } from '@/modules/activity/activity_main';
import { LessonIntroType } from '@/modules/activity/intro/lesson_intro_flags';
import { lessonOf, lessonServer, moduleOf } from '@/modules/activity/testing_lessons';
import { VIDEO_PLAYER_CHANNEL } from '@/packages/vt_video_player/channel';
import { fakePlayers } from '@/packages/vt_video_player/testing';
import { debugPrinter, textures } from '@/platform';
import { fakeHost } from '@/platform/testing';
import { Navigator, PageRoute, runApp, ScreenMedia } from '@/toolkit';
import { sampleActivity } from '../stand_in/server/lessons/samples';
import { SLOW_PHONE, slowDownCpu } from './support/cpu';
import { frameCounter } from './support/frames';
import { centerOf, tap, touch } from './support/touch';

const DRAG_MS = 8000;
const FILM_SLICE_MS = 250;
const FILM_SLICES = 12;
const COVER = '<svg xmlns="http://www.w3.org/2000/svg" width="720" height="1280"><circle r="700" fill="teal"/></svg>';

const labelled = (label: string) => document.querySelector(`[aria-label="${label}"]`)!;

/** Records a short clip of 720 x 1280 in which every frame differs, and returns an element that loops it. */
async function film(): Promise<HTMLVideoElement> {
  const canvas = Object.assign(document.createElement('canvas'), { width: 720, height: 1280 });
  const pen = canvas.getContext('2d')!;
  const recorder = new MediaRecorder(canvas.captureStream(25));
  const slices: Blob[] = [];
  recorder.addEventListener('dataavailable', ({ data }) => data.size > 0 && slices.push(data));
  recorder.start(FILM_SLICE_MS);
  // Counts slices, not time: on a busy machine the encoder starts late.
  while (slices.length < FILM_SLICES) {
    pen.fillStyle = `hsl(${(await new Promise(requestAnimationFrame)) / 10}, 40%, 40%)`;
    pen.fillRect(0, 0, canvas.width, canvas.height);
  }
  recorder.stop();
  await new Promise((resolve) => recorder.addEventListener('stop', resolve));
  const src = URL.createObjectURL(new Blob(slices));
  const video = Object.assign(document.createElement('video'), { src, loop: true, muted: true });
  video.style.cssText = 'width: 100%; height: 100%';
  return video;
}

/** Counts the different results of `read` from now on. It looks only now and then, to stay out of the figures. */
function countVariants(read: () => unknown): () => number {
  const seen = new Set();
  const timer = setInterval(() => seen.add(read()), 500);
  return () => {
    clearInterval(timer);
    return seen.size;
  };
}

export async function run(): Promise<void> {
  const activity = sampleActivity('scene_video');
  const { subtitles } = activity.sceneVideoActivity;
  // A question would pause the video.
  for (const line of subtitles) if (line.has('extend')) line.extend.exerciseActivities = [];
  const duration = subtitles.at(-1)!.end;

  debugPrinter.print = () => {};
  const host = fakeHost(
    {
      tallyo: { onEventV3: () => null },
      mirel: { mirel_info: () => null },
      vl_image: { fetchImage: () => ({ data: new TextEncoder().encode(COVER) }) },
      project_mode: { isProjectMode: () => false },
      common: { getAppInfo: () => ({}) },
    },
    { preferences: { [SpKeys.videoLookUpWord]: true, [LessonIntroType.dialogVideo]: true } },
  );
  lessonServer(host);
  const players = fakePlayers(host, { duration });
  const video = await film();
  const missedIn = await frameCounter(2);

  const data = lessonOf([moduleOf([activity])]);
  const page = new PageRoute(() => <ActivityMain data={data} studyProgressId={7n} isNew enterFrom="bench" />);
  runApp(
    <ScreenMedia>
      <Navigator globalKey={navigatorKey} observers={[routeObserver]} initialRoutes={() => [page]} />
    </ScreenMedia>,
  );
  while (!players[0]?.isPlaying) await missedIn(100);
  textures.attach(players[0].textureId, video);
  await missedIn(500);
  await video.play();
  if (!video.isConnected) throw new Error('The picture is not on the page');

  await slowDownCpu();
  const start = performance.now();
  let polls = 0;
  const position = () => {
    polls++;
    return Math.min(duration, Math.round(performance.now() - start));
  };
  host.answer({ [VIDEO_PLAYER_CHANNEL]: { position } });
  const texts = countVariants(() => document.body.textContent);
  console.log(`playing with subtitles, CPU ${SLOW_PHONE} times slower: ${await missedIn(duration)}`);
  const pollsPerSecond = Math.round(polls / (duration / 1000));
  console.log(`  ${pollsPerSecond} polls a second (20), ${texts()} different texts (at least ${subtitles.length})`);

  tap(labelled('暂停'));
  video.pause();
  await missedIn(500);
  const handle = labelled('播放进度');
  const { x, y } = centerOf(handle);
  const places = countVariants(() => centerOf(handle).x);
  const dragStart = performance.now();
  touch('pointerdown', { x, y });
  // Back over most of the subtitles and forward again, every four seconds.
  let frame = requestAnimationFrame(function drag(now) {
    touch('pointermove', { x: x - 80 * (1 - Math.cos((now - dragStart) / 640)), y });
    frame = requestAnimationFrame(drag);
  });
  console.log(`dragging the handle, CPU ${SLOW_PHONE} times slower: ${await missedIn(DRAG_MS)}`);
  console.log(`  the handle was seen in ${places()} places (at least 5)`);
  cancelAnimationFrame(frame);
}
