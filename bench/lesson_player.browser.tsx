/** The lesson player: how soon the first activity shows, and what a lesson of 60 activities leaves behind. */
import { navigatorKey, routeObserver } from '@/global';
import { OKToast } from '@/infra/widget/toast/toast';
import { ActivityInherited } from '@/modules/activity/activity_inherited';
import { LessonIntroType } from '@/modules/activity/intro/lesson_intro_flags';
import { lessonOf, lessonServer, moduleOf } from '@/modules/activity/testing_lessons';
import { LessonDetail } from '@/modules/lesson/detail/lesson_detail';
import { fakeSpeechEngine } from '@/packages/oral_engine/testing';
import { fakePlayers } from '@/packages/vt_video_player/testing';
import { debugPrinter } from '@/platform';
import { fakeHost } from '@/platform/testing';
import { Activity, RespOfGetLessonDetail, RespOfStartNewLesson } from '@/protocol/common';
import { Box, type BuildContext, ChangeNotifier, Navigator, PageRoute, runApp } from '@/toolkit';
import { sampleLesson } from '../stand_in/server/lessons/samples';
import { tap } from './support/touch';

const ACTIVITIES = 60;
/** Long enough for a page to start its media and timers. */
const ACTIVITY_MS = 300;
const PICTURE = '<svg xmlns="http://www.w3.org/2000/svg" width="400" height="300"><circle r="300" fill="teal"/></svg>';

const frame = () => new Promise(requestAnimationFrame);
const sleep = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));
const findText = (text: string) => [...document.querySelectorAll('.tk-text')].find((one) => one.textContent === text);

/** The sample lesson's activities, repeated. It has no study progress yet. */
function longLesson() {
  const samples = sampleLesson().modules.flatMap(({ activities }) => activities);
  const activities = Array.from({ length: ACTIVITIES }, (_, i) =>
    Object.assign(Activity.decode(samples[i % samples.length]!.encode()), { id: `activity ${i}` }),
  );
  const modules = [moduleOf(activities.slice(0, ACTIVITIES / 2)), moduleOf(activities.slice(ACTIVITIES / 2))];
  return Object.assign(lessonOf(modules), { studyProgressId: 0n });
}

/** Returns a function that counts the listeners of all notifiers that are still reachable. */
function watchNotifiers(): () => number {
  const seen = new WeakSet<ChangeNotifier>();
  const notifiers: WeakRef<any>[] = [];
  const { addListener } = ChangeNotifier.prototype;
  ChangeNotifier.prototype.addListener = function (listener) {
    if (!seen.has(this)) notifiers.push(new WeakRef(this));
    seen.add(this);
    addListener.call(this, listener);
  };
  return () => notifiers.reduce((sum, notifier) => sum + (notifier.deref()?.listeners?.length ?? 0), 0);
}

function playerBelow(context: BuildContext | null): ActivityInherited | undefined {
  const player = ActivityInherited.of(context);
  if (player) return player.currentActivity === player.model.currentActivity() ? player : undefined;
  return [...(context?.children ?? [])].map(playerBelow).find(Boolean);
}

/** Plays the lesson from its detail page to its end. Resolves with the time from the tap to the first activity. */
async function play(): Promise<number> {
  const navigator = navigatorKey.currentState!;
  const player = () => playerBelow(navigator.overlayContext);
  void navigator.push(new PageRoute(() => <LessonDetail lessonId={longLesson().id} enterFrom="bench" />));
  await sleep(1500);
  const start = performance.now();
  tap(findText('开始学习')!);
  while (!player()) await frame();
  await frame();
  const firstActivityMs = performance.now() - start;
  while (navigator.canPop()) {
    await sleep(ACTIVITY_MS);
    await player()?.next();
  }
  await sleep(3000);
  return firstActivityMs;
}

export async function run(): Promise<void> {
  debugPrinter.print = () => {};
  const notifierListeners = watchNotifiers();
  const preferences = Object.fromEntries(Object.values(LessonIntroType).map((key) => [key, true]));
  const fetchImage = () => ({ data: new TextEncoder().encode(PICTURE) });
  const host = fakeHost(
    {
      vl_image: { fetchImage },
      tallyo: { onEventV3: () => null },
      mirel: { mirel_info: () => null },
      project_mode: { isProjectMode: () => false },
      common: { getAppInfo: () => ({}) },
    },
    { preferences },
  );
  const players = fakePlayers(host);
  fakeSpeechEngine(host);
  const server = lessonServer(host);
  server.answer({
    GetLessonDetail: () => RespOfGetLessonDetail.from({ lesson: longLesson() }),
    StartNewLesson: () => RespOfStartNewLesson.from({ studyProgesssId: 7n }),
  });
  const home = new PageRoute(() => <Box />);
  runApp(
    <OKToast>
      <Navigator globalKey={navigatorKey} observers={[routeObserver]} initialRoutes={() => [home]} />
    </OKToast>,
  );
  await sleep(500);

  const count = async () => {
    // Provided by `tools/bench.mjs`. Its nodes include the detached ones that something still holds.
    const { nodes, jsEventListeners } = await (globalThis as any).countAfterGarbageCollection();
    const livePlayers = players.filter(({ isDisposed }) => !isDisposed).length;
    return `${nodes} DOM nodes, ${jsEventListeners} DOM listeners, ${notifierListeners()} notifier listeners, ${livePlayers} host players`;
  };
  // The first lesson leaves the preload links of the player's code, and the pictures that are now in the image cache.
  console.log(`Before the first lesson, which loads code and pictures: ${await count()}`);
  const firstMs = await play();
  const before = await count();
  const secondMs = await play();
  const played = server.requestsOf('ReportStudyProgress').length / 2;
  console.log(
    `From the tap to the first activity: ${firstMs.toFixed(0)} ms, later ${secondMs.toFixed(0)} ms (at most 150 ms)`,
  );
  console.log(`Before a lesson of ${played} activities: ${before}`);
  console.log(`After it: ${await count()} (no more than before)`);
}
