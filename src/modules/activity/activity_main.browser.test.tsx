/*
 * Plays whole lessons in the lesson player and checks what can be seen from outside: the text, the
 * stack of routes, and the requests and events sent. `play` opens a lesson whose pages show their
 * id and finish on a tap, so a test walks through it by tapping `[a]`, `[b]` and so on. The tests
 * advance the timers themselves, so their waits are matched to the player's own delays. The last
 * cases need no full run and call the ending dialog, the intro or the lesson request directly.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { routerHooks } from '@/infra/router/router_hooks';
import { VideoPlayerWidget } from '@/infra/video/video_player';
import { showDialog } from '@/infra/widget/dialog/dialog';
import { getLessonDetail } from '@/modules/lesson/lesson_requests';
import { Account } from '@/packages/account';
import { switchUser } from '@/packages/account/testing';
import { VIDEO_PLAYER_CHANNEL } from '@/packages/vt_video_player/channel';
import { fakePlayers } from '@/packages/vt_video_player/testing';
import { debugPrinter } from '@/platform';
import { fakeHost } from '@/platform/testing';
import {
  Activity,
  ActivityType,
  KnowledgePointMasterDegree,
  LessonID,
  LessonModuleType,
  LessonStudyReportSummary,
  RespOfCompleteLesson,
  RespOfGetLessonDetail,
  SceneVideoActivity,
  SpecialEventType,
  VideoStruct,
} from '@/protocol/common';
import { Center, GestureDetector, lazyPage, PageRoute, Text, useBuildContext } from '@/toolkit';
import { Finger, holdTime, tap, wait } from '@/toolkit/testing';
import { ActivityInherited } from './activity_inherited';
import { ActivityMain, type ActivityMainProps } from './activity_main';
import { StudyType } from './data/resume_point';
import { getVideoPausePositionInMilliSecond } from './data/video_stores';
import { DialogVideoEndingManager } from './ending/video_ending';
import { LessonIntro, tryShowLessonIntro } from './intro/lesson_intro';
import { LessonIntroType } from './intro/lesson_intro_flags';
import { type LessonAppOptions, showLesson, showLessonApp } from './testing';
import { lessonOf, moduleOf } from './testing_lessons';
import { CommonVideo } from './video/common_video';

holdTime();

/**
 * Set by `Page` as it renders, so that tests can call holder methods that the page has no button
 * for, such as `onSkipOral`.
 */
let player: ActivityInherited;

/** A page that reads its activity's id and finishes when tapped. */
function Page({ id }: { id: string }) {
  const holder = ActivityInherited.of(useBuildContext())!;
  // A page may still render while it fades out, holding an entry that is no longer current.
  // Without this check it could put its stale holder back into `player`.
  if (holder.currentActivity === holder.model.currentActivity()) player = holder;
  return (
    <GestureDetector behavior="opaque" onTap={() => void holder.next()}>
      <Center>
        <Text>{`[${id}]`}</Text>
      </Center>
    </GestureDetector>
  );
}

/**
 * A recap gets no page, which makes the player treat it as unsupported.
 */
const pageOf = ({ id, type }: Activity) =>
  type === ActivityType.ACTIVITY_TYPE_RECAP ? undefined : () => <Page id={id} />;

/**
 * `run` is spread last, so a test can also replace the pages.
 */
const play = (modules: Parameters<typeof lessonOf>[0], run?: Partial<ActivityMainProps>, options?: LessonAppOptions) =>
  showLesson({ data: lessonOf(modules), pageOf, ...run }, options);

const tapClose = () => tap(document.querySelector('img[srcset*="back_close"]')!);
/**
 * With no knowledge points in its summary, this response leads straight to the report page instead
 * of the review pop-up.
 */
const completed = () => RespOfCompleteLesson.from({ h5ReportSchema: '//report' });

beforeEach(() => {
  vi.spyOn(debugPrinter, 'print').mockImplementation(() => {});
  // Each URL opens a page with that URL as its text, so a report can be recognised by text as well
  // as by route name.
  routerHooks.routes = { findTarget: (url) => <Text>{url}</Text> };
});

describe('playing', () => {
  it('shows the ending sheet after a grammar module, and replaces itself with the report', async () => {
    const grammar = moduleOf(['a'], { type: LessonModuleType.LESSON_MODULE_TYPE_GRAMMAR });
    const app = await play(
      [grammar, moduleOf(['b'], { title: '句型' })],
      {},
      { answers: { CompleteLesson: completed } },
    );
    await app.tapText('[a]');
    await wait(1000);
    expect(app.text()).toContain('进入句型（2）');
    // Neither the back key nor a tap on the sheet's text may cut the countdown short.
    await app.navigator.maybePop();
    await app.tapText('干得不错，继续进入句型吧~');
    expect(app.routeNames()).toEqual(['home', 'slide', 'sheet']);

    // The sheet showed 2 after one second, so two more seconds end the countdown. The extra 300 ms
    // let it close before `[b]` is tapped.
    await wait(2000);
    await wait(300);
    await app.tapText('[b]');
    await wait(300);
    expect(app.routeNames()).toEqual(['home', 'qvschema3024://report']);
    expect(app.finished()).toEqual(['a', 'b']);
  });

  it('advances once for two taps in one frame, and preloads the video after the next activity', async () => {
    const sceneVideoActivity = SceneVideoActivity.from({ video: VideoStruct.from({ vid: 'film' }) });
    const scene = Activity.from({ id: 'c', type: ActivityType.ACTIVITY_TYPE_SCENE_VIDEO, sceneVideoActivity });
    const app = await play([moduleOf(['a', 'b', scene])]);
    const page = app.find('[a]')!;
    // Both taps reach the holder of entry a. The second `next` must notice that the cursor has
    // moved on, or b would be finished unseen.
    new Finger().down(page).up();
    new Finger().down(page).up();
    await wait(200);
    expect(app.text()).toContain('[b]');
    expect(app.text()).not.toContain('[a]');
    expect(app.finished()).toEqual(['a']);
    expect(app.host.argsOf(VIDEO_PLAYER_CHANNEL, 'preloadByVideoIdAndUrls')).toMatchObject([
      { videoId: 'film', preloadSize: 1024 * 1024 },
    ]);
  });

  it('passes over an unsupported activity once, with its report', async () => {
    const recap = Activity.from({ id: 'recap', type: ActivityType.ACTIVITY_TYPE_RECAP });
    const app = await play([moduleOf([recap, 'b', 'c'])]);
    // The player passes over the entry from a zero-delay timer, after the `setState` that moved
    // the cursor. One report and one event show that rebuilds don't schedule it again.
    await wait(200);
    expect(app.text()).toContain('[b]');
    expect(app.finished()).toEqual(['recap']);
    expect(app.events('ex_unsupport_act')).toMatchObject([{ act_id: 'recap' }]);
  });

  it('builds a new page when skipping oral practice leaves the rank unchanged', async () => {
    const modules = [moduleOf(['oral1'], { lastCompletedActivityId: 'oral1' }), moduleOf(['oral2', 'c', 'd'])];
    const app = await play(modules, { studyType: StudyType.continueStudy });
    // A page keyed by rank would carry its state over from oral2 to c. The player counts its keys
    // up instead, so c starts with a fresh page and its own holder.
    await player.onSkipOral();
    await wait(200);
    await app.tapText('[c]');
    expect(app.finished()).toEqual(['c']);
  });

  it('keeps the study time across a system dialog, and stops it in the background', async () => {
    const app = await play([moduleOf(['a'])]);
    const enter = async (...states: string[]) => {
      for (const state of states) app.host.emit('platform/lifecycle', state);
      await wait(10_000);
    };
    // These ten seconds and the ten around the brief `inactive` form one span of 20 s. The ten
    // after `paused` are dropped, and the ten after the return form a second span, which the leave
    // dialog ends.
    await wait(10_000);
    await enter('inactive', 'resumed');
    await enter('paused');
    await enter('resumed');
    await tapClose();
    const spans = app.server.requestsOf('ReportLessonStudyDuration').flatMap(({ studyDurations }) => studyDurations);
    // The times are in seconds. Dividing by 10 and rounding turns 20 s and 10 s into 2 and 1 and
    // absorbs small deviations.
    expect(spans.map(({ startTime, endTime }) => Math.round(Number(endTime - startTime) / 10))).toEqual([2, 1]);
  });

  it('counts no study time in the background while a sheet covers the lesson and counts down', async () => {
    const app = await play([moduleOf(['a'], { type: LessonModuleType.LESSON_MODULE_TYPE_GRAMMAR }), moduleOf(['b'])]);
    await wait(10_000);
    await app.tapText('[a]');
    app.host.emit('platform/lifecycle', 'paused');
    // The countdown ends during the one-second waits, so b begins while the app is in the
    // background. None of these 64 s may count; b's span opens on `resumed` and lasts 20 s.
    for (const ms of [1000, 1000, 1000, 1000, 60_000]) await wait(ms);
    app.host.emit('platform/lifecycle', 'resumed');
    await wait(20_000);
    await tapClose();
    const spans = app.server.requestsOf('ReportLessonStudyDuration').flatMap(({ studyDurations }) => studyDurations);
    expect(spans.map(({ startTime, endTime }) => Math.round(Number(endTime - startTime) / 10))).toEqual([1, 2]);
  });

  it('counts no study time before the learner returns to a lesson that opened late, in the background', async () => {
    const host = fakeHost();
    await wait(0);
    // The pause comes before the player exists, so the player has to start from the app's present
    // state rather than wait for an event.
    host.emit('platform/lifecycle', 'paused');
    const app = await play([moduleOf(['a'])], {}, { host });
    await wait(60_000);
    for (const state of ['inactive', 'resumed']) host.emit('platform/lifecycle', state);
    await wait(10_000);
    await tapClose();
    const spans = app.server.requestsOf('ReportLessonStudyDuration').flatMap(({ studyDurations }) => studyDurations);
    expect(spans.map(({ startTime, endTime }) => Math.round(Number(endTime - startTime) / 10))).toEqual([1]);
  });

  it('counts no study time under the leave dialog or while a completion is retried, also after a visit to the background', async () => {
    const app = await play([moduleOf(['a'])], {}, { answers: { CompleteLesson: () => undefined } });
    const visitBackground = async () => {
      // Returning to the foreground removes just one reason for the stopped clock. An open dialog
      // still holds it, so the 15 s after `resumed` must not count either.
      for (const state of ['inactive', 'paused', 'inactive', 'resumed']) app.host.emit('platform/lifecycle', state);
      await wait(15_000);
    };
    await wait(10_000);
    await tapClose();
    await visitBackground();
    await app.tapText('继续学习');
    await wait(20_000);
    await app.tapText('[a]');
    await wait(15_000);
    await visitBackground();
    await app.tapText('退出');
    await wait(1000);
    const spans = app.server.requestsOf('ReportLessonStudyDuration').flatMap(({ studyDurations }) => studyDurations);
    expect(spans.map(({ startTime, endTime }) => Math.round(Number(endTime - startTime) / 10))).toEqual([1, 2]);
  });

  it('shows the stage dots at the start and between modules, and hides them in between', async () => {
    const app = await play([moduleOf(['a']), moduleOf(['b']), moduleOf(['c'])]);
    const dotsShow = async (afterMs: number) => {
      for (let waited = 0; waited < afterMs; waited += 500) await wait(500);
      // The element stays in the document while hidden, so finding it proves nothing.
      // `opacityProperty` makes full transparency count as hidden too.
      return app.find('3')!.checkVisibility({ opacityProperty: true });
    };
    // Each call goes on from the previous one: the dots are checked 1 s and 4.5 s after the start,
    // and below at 0, 1 and 3 s after the first module ends.
    expect([await dotsShow(1000), await dotsShow(3500)]).toEqual([true, false]);
    await app.tapText('[a]');
    expect([await dotsShow(0), await dotsShow(1000), await dotsShow(2000)]).toEqual([false, true, false]);
    expect(app.find('1')).toBeUndefined();
  });

  it('lets a developer jump to an activity', async () => {
    const host = fakeHost({}, { preferences: { debugLessonEnabled: true } });
    const app = await play([moduleOf(['a', 'b', 'oral'])], {}, { host });
    await app.tapText('list');
    await wait(200);
    // Picks the third entry while the first is on show, so the jump has to pass b rather than
    // advance by one.
    await app.tapText('ID: 0 口语跟读:\nACTIVITY_TYPE_EXERCISE');
    await wait(200);
    expect(app.text()).toContain('[oral]');
  });
});

describe('ending', () => {
  it("stays until the report's code has loaded", async () => {
    let finishLoading = () => {};
    const loaded = new Promise<void>((resolve) => (finishLoading = resolve));
    const Report = lazyPage(() => loaded.then(() => () => <Text>report</Text>));
    routerHooks.routes = { findTarget: () => <Report /> };
    const app = await play([moduleOf(['a'])], {}, { answers: { CompleteLesson: completed } });
    await app.tapText('[a]');
    // Two seconds are well past the 300 ms close delay. The player may count that delay only from
    // the moment the report covers it, or the map below would be uncovered.
    await wait(1000);
    await wait(1000);
    expect(app.routeNames()).toEqual(['home', 'slide']);
    finishLoading();
    await wait(400);
    await wait(400);
    expect(app.routeNames()).toEqual(['home', 'qvschema3024://report']);
  });

  it('shows that it waits for the completion, and for a stored one on the next visit', async () => {
    // Both visits share one host and its stored data. The request hangs, so the first visit leaves
    // an unconfirmed completion behind.
    const options = { host: fakeHost(), answers: { CompleteLesson: () => new Promise<undefined>(() => {}) } };
    const run = { studyProgressId: 11n, studyType: StudyType.continueStudy };
    const visit = () => play([moduleOf(['a'], { lastCompletedActivityId: 'a' })], run, options);
    const first = await visit();
    const isLoading = ({ element }: typeof first) => element.querySelector('img[srcset*="/loading_"]') !== null;
    await first.tapText('[a]');
    // The loading bar has a delay of 500 ms, so it is absent right after the tap and present one
    // second later.
    expect(isLoading(first)).toBe(false);
    await wait(1000);
    expect(isLoading(first)).toBe(true);
    // The same arguments showed `[a]` on the first visit. This time the stored completion is found
    // and waited for, so the activity must not appear.
    const second = await visit();
    await wait(1000);
    expect([isLoading(second), second.find('[a]')]).toEqual([true, undefined]);
  });

  it('offers to retry a failed completion', async () => {
    const app = await play([moduleOf(['a'])], {}, { answers: { CompleteLesson: () => undefined } });
    await app.tapText('[a]');
    await wait(200);
    expect(app.text()).toContain('数据更新失败，请重试');
    app.server.answer({ CompleteLesson: completed });
    await app.tapText('重试');
    await wait(400);
    await wait(400);
    expect(app.routeNames()).toEqual(['home', 'qvschema3024://report']);
  });

  it.each([
    ['report', 0, completed, '//report'],
    ['late report', 30_000, completed, '//report'],
    ['question whether to retry', 0, () => undefined, '数据更新失败，请重试'],
  ])(
    'waits with its %s while a page that was opened meanwhile is in front',
    async (_name, delayMs, response, expected) => {
      // Assigned when the completion request is made, so `[a]` has to be tapped before `respond`
      // can be called.
      let respond!: () => void;
      const CompleteLesson = () =>
        new Promise<RespOfCompleteLesson | undefined>((resolve) => (respond = () => resolve(response())));
      const app = await play([moduleOf(['a'])], {}, { answers: { CompleteLesson } });
      await app.tapText('[a]');
      void app.navigator.push(new PageRoute(() => <Text>words</Text>, { name: 'words' }));
      // In the late row, 30 s pass without an answer. A success after that still wins, because the
      // player asks about a retry only if the lesson is still completing once its page is in front
      // again.
      vi.advanceTimersByTime(delayMs);
      await wait(400);
      respond();
      await wait(400);
      expect(app.routeNames()).toEqual(['home', 'slide', 'words']);
      app.navigator.pop();
      for (let i = 0; i < 3; i++) await wait(400);
      // With the `g` flag `match` returns every hit, so one expected entry also rules out the
      // report and the question appearing together.
      expect(app.text().match(/\/\/report|数据更新失败，请重试/g)).toEqual([expected]);
    },
  );

  it.each(['playing', 'completing', 'failing to complete'])(
    'waits for its learner while %s, and closes for another one',
    async (phase) => {
      Account.forget();
      const host = fakeHost();
      await switchUser(host, 7);
      // Remains a no-op in the `playing` phase, where no completion is requested.
      let respond = (_?: RespOfCompleteLesson) => {};
      const CompleteLesson = () => new Promise<RespOfCompleteLesson | undefined>((resolve) => (respond = resolve));
      const app = await play([moduleOf(['a'])], {}, { host, answers: { CompleteLesson } });
      if (phase !== 'playing') await app.tapText('[a]');
      // The player ignores an account change while nobody is logged in, and a return to the
      // learner who began the lesson.
      for (const userID of [undefined, 7]) {
        await switchUser(host, userID);
        await wait(400);
      }
      expect(app.routeNames()).toEqual(['home', 'slide']);
      void app.navigator.push(new PageRoute(() => null, { name: 'login' }));
      // An empty answer makes the completion fail under the login page, so the retry question has
      // to wait.
      if (phase === 'failing to complete') respond();
      await wait(400);
      await switchUser(host, 8);
      await wait(400);
      // In the `completing` phase this success arrives after learner 8 has logged in. The session
      // is closed by then, so learner 7's report must not open.
      respond(completed());
      app.navigator.pop();
      for (let i = 0; i < 2; i++) await wait(400);
      expect(app.routeNames()).toEqual(['home']);
    },
  );

  it('keeps the place in a video for its learner, also if their session has expired', async () => {
    Account.forget();
    const host = fakeHost();
    const players = fakePlayers(host);
    await switchUser(host, 7);
    const video = () => <CommonVideo videoData={VideoStruct.from({ vid: 'film' })} width={375} height={812} />;
    const app = await play(
      [moduleOf(['a', 'film'])],
      { pageOf: (one) => (one.id === 'film' ? video : pageOf(one)) },
      { host },
    );
    // Logged out before the video starts, so the place is saved with no account active. It must
    // still go to the learner who began the lesson.
    await switchUser(host);
    await app.tapText('[a]');
    await wait(200);
    players[0]!.position = 30_000;
    await wait(2000);
    await switchUser(host, 8);
    await wait(400);
    await wait(400);
    expect(app.routeNames()).toEqual(['home']);
    expect(await getVideoPausePositionInMilliSecond('film')).toBe(0);
    await switchUser(host, 7);
    expect(await getVideoPausePositionInMilliSecond('film')).toBe(30_000);
  });

  it.each([
    ['its button', ['home', 'qvschema3024://report']],
    ['the back key', ['home']],
  ])("leaves when a review's pop-up is closed by %s", async (way, left) => {
    // One knowledge point is enough for the player to show the pop-up instead of opening the
    // report itself.
    const reportSummary = LessonStudyReportSummary.from({ partKps: [new KnowledgePointMasterDegree()] });
    const CompleteLesson = () => Object.assign(completed(), { reportSummary });
    const app = await play([moduleOf(['a'])], {}, { answers: { CompleteLesson } });
    await app.tapText('[a]');
    await wait(500);
    expect(app.text()).toContain('查看全部知识点');
    if (way === 'the back key') await app.navigator.maybePop();
    else await app.tapText('查看全部知识点');
    await wait(400);
    await wait(400);
    expect(app.routeNames()).toEqual(left);
  });

  it('closes an empty lesson that cannot be completed', async () => {
    const app = await play([], {}, { answers: { CompleteLesson: () => undefined } });
    // Without an activity there is no page to stay on, so no retry is offered. The message is a
    // toast, which is why it can be read after the lesson has closed.
    await wait(100);
    expect(app.routeNames()).toEqual(['home']);
    expect(app.text()).toContain('数据更新失败，请重试');
  });

  it('leaves after an incomplete module run, also from under the leave dialog', async () => {
    // Starts at the second module with a still undone, so finishing b ends the run but not the
    // lesson.
    const app = await play([moduleOf(['a']), moduleOf(['b'])], { studyType: StudyType.moduleStudy, moduleIndex: 1 });
    await app.tapText('[b]');
    expect(app.text()).toContain('学习完成！继续加油哦~');
    await tapClose();
    // The player leaves 2000 ms after its toast. The leave dialog lies above it by then and has to
    // be closed along with it.
    await wait(2000);
    expect(app.routeNames()).toEqual(['home']);
    expect(app.server.calls).not.toContain('CompleteLesson');
  });
});

describe('leaving', () => {
  it('refuses the back key and a locked close icon, and stays when asked to', async () => {
    const app = await play([moduleOf(['a', 'b', 'c'])]);
    await app.tapText('[a]');
    await app.navigator.maybePop();
    player.disableCloseStatus(500);
    await tapClose();
    expect(app.routeNames()).toEqual(['home', 'slide']);

    await wait(500);
    await tapClose();
    await wait(200);
    // The leave dialog refuses the back key too. One of three activities is done, 33.3%, which
    // appears rounded up as 34%.
    await app.navigator.maybePop();
    expect(app.text()).toContain('当前已学习34%，预计还有1分钟完成本课。');
    await app.tapText('继续学习');
    expect(app.routeNames()).toEqual(['home', 'slide']);
    expect(app.events('click')).toMatchObject([{ content: 'still_study', rank: 2 }]);
  });

  it('plays nothing any more, while the farewell form still loads', async () => {
    const host = fakeHost();
    const players = fakePlayers(host);
    const video = () => <VideoPlayerWidget.videoId videoId="v1" autoPlay />;
    // The options for the form never arrive, so the lesson page stays in place during the check.
    const answers = { GetFeedbackOptions: () => new Promise<undefined>(() => {}) };
    const app = await play([moduleOf(['a'])], { pageOf: () => video }, { host, answers });
    await wait(0);
    await tapClose();
    await wait(200);
    await app.tapText('下次再学');
    await wait(1000);
    expect(app.routeNames()).toEqual(['home', 'slide']);
    // The single `play` comes from `autoPlay`. Closing the leave dialog uncovers the video, but
    // the player marks its route as finished, so nothing may resume.
    expect(players[0]!.calls.filter((call) => call === 'play')).toHaveLength(1);
  });

  it.each([
    ['qvschema3024://lesson_detail', ['home']],
    ['qvschema3024://other', ['home', 'qvschema3024://other']],
  ])('from above %s leaves %o, whatever has opened meanwhile', async (name, left) => {
    const app = await showLessonApp();
    const data = lessonOf([moduleOf(['a'])]);
    void app.navigator.push(new PageRoute(() => null, { name }));
    const page = <ActivityMain data={data} studyProgressId={7n} isNew enterFrom="test" pageOf={pageOf} />;
    void app.navigator.push(new PageRoute(() => page));
    await wait(500);
    await tapClose();
    await wait(200);
    // `Finger` taps without waiting, so the next line opens a dialog while the player is still
    // leaving. That dialog must neither remain nor be closed in the lesson's place.
    new Finger().down(app.find('下次再学')!).up();
    void showDialog(app.navigator.overlayContext!, () => null);
    await wait(100);
    expect(app.routeNames()).toEqual(left);
    expect(app.server.requestsOf('ReportUserSpecialEvent')).toEqual([
      {
        eventType: SpecialEventType.EVENT_TYPE_TERMINATE_LESSON,
        terminateLessonEvent: { lessonId: data.id, activityId: 'a', activityType: ActivityType.ACTIVITY_TYPE_EXERCISE },
      },
    ]);
  });
});

describe('the video ending dialog', () => {
  it.each([
    ['the countdown ends', undefined, ['next']],
    ['replay is tapped', '重新播放', ['replay']],
    ['its route is removed', null, []],
  ])('runs at most one callback when %s', async (_name, button, expected) => {
    const app = await showLessonApp();
    const calls: string[] = [];
    const callbacks = { next: () => calls.push('next'), replay: () => calls.push('replay') };
    DialogVideoEndingManager.show({ context: app.context, ...callbacks });
    // One second is left after 2.1 s. The later wait of 2 s passes the end of the countdown, so a
    // timer that survived the replay or the removal would show up as an extra `next`.
    await wait(2100);
    expect(app.text()).toContain('开始学习(1)');
    if (button) await app.tapText(button);
    if (button === null) app.navigator.pop();
    await wait(2000);
    expect(calls).toEqual(expected);
    expect(app.routeNames()).toEqual(['home']);
  });
});

it('shows a lesson intro only the first time', async () => {
  const app = await showLessonApp();
  const start = vi.fn();
  const intro = <LessonIntro avatar="" text="先看一段视频" />;
  await tryShowLessonIntro(app.context, intro, LessonIntroType.dialogVideo, start);
  await wait(0);
  expect(start).not.toHaveBeenCalled();
  await app.tapText('先看一段视频');
  // The first call held `start` back until the tap. This one shows nothing and calls it directly,
  // which makes two calls in total.
  await tryShowLessonIntro(app.context, intro, LessonIntroType.dialogVideo, start);
  await wait(0);
  expect(start).toHaveBeenCalledTimes(2);
  expect(app.text()).toBe('home');
});

it('loads a lesson although an unsent progress report hangs', async () => {
  // The second activity keeps the lesson from ending, so the tap on `[a]` leads to a progress
  // report, which fails and stays unsent.
  const app = await play([moduleOf(['a', 'b'])], {}, { answers: { ReportStudyProgress: () => undefined } });
  await app.tapText('[a]');
  app.server.answer({
    ReportStudyProgress: () => new Promise(() => {}),
    GetLessonDetail: () => new RespOfGetLessonDetail(),
  });
  const detail = getLessonDetail(new LessonID());
  // Loading tries to send the leftover report first, but waits for it only for a limited time,
  // which 3.5 s exceed. Special events are filtered out because they don't belong to this order.
  await wait(3500);
  expect(app.server.calls.filter((call) => call !== 'ReportUserSpecialEvent').at(-1)).toBe('GetLessonDetail');
  await detail;
});
