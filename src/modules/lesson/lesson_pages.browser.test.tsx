import { beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { ScreenUtil } from '@/infra/plugin/screen_util';
import { routerHooks } from '@/infra/router/router_hooks';
import { RouterUtil } from '@/infra/router/router_util';
import { AnswerDataManager } from '@/modules/activity/saved_progress';
import { showLessonApp } from '@/modules/activity/testing';
import { lessonOf, moduleOf } from '@/modules/activity/testing_lessons';
import { homeTabNotifier } from '@/modules/home/home_notifiers';
import { LoginService } from '@/modules/login/login_service';
import { Account } from '@/packages/account';
import { switchUser } from '@/packages/account/testing';
import { debugPrinter } from '@/platform';
import { fakeHost } from '@/platform/testing';
import {
  BubbleList,
  BubbleMsg,
  BubbleType,
  IMLessonType,
  KnowledgeSource,
  LessonID,
  LessonSummary,
  LessonTagType,
  RespOfGetLessonDetail,
  RespOfGetLessonProfile,
  RespOfStartNewLesson,
  StudyScene,
  UserKnowledgePoint,
  type UserLessonDetail,
  UserLessonModuleStatus,
} from '@/protocol/common';
import { BackScope, PageRoute, Text } from '@/toolkit';
import { holdTime, tap, wait } from '@/toolkit/testing';
import { learnDetailNotifier } from './lesson_entry';
import { routes } from './routes';
import { gotoContinueStudy } from './start_lesson';

vi.mock('@/modules/activity/activity_pages', () => ({
  activityPageOf:
    ({ id }: { id: string }) =>
    () => <Text>{`[${id}]`}</Text>,
}));

holdTime();

const DETAIL = 'qvschema3024://lesson_detail';
const done = (id: string) => ({
  lastCompletedActivityId: id,
  studyStatus: UserLessonModuleStatus.MODULE_STATUS_COMPLETED,
});

function newLesson(fields: Partial<UserLessonDetail> = {}, type?: IMLessonType): UserLessonDetail {
  const modules = [moduleOf(['a'], { title: '情景' }), moduleOf(['b'], { title: '词汇', isLocked: true })];
  return Object.assign(lessonOf(modules, type), { studyProgressId: 0n }, fields);
}

const startedLesson = () => lessonOf([moduleOf(['a'], done('a')), moduleOf(['b'], { title: '词汇' })]);

async function openApp(detail: Partial<RespOfGetLessonDetail>, host = fakeHost()) {
  const app = await showLessonApp({
    host,
    answers: {
      GetLessonDetail: () => RespOfGetLessonDetail.from(detail),
      StartNewLesson: () => RespOfStartNewLesson.from({ studyProgesssId: 9n }),
    },
  });
  return {
    ...app,
    async open(url: string) {
      void RouterUtil().navigator(app.navigator.overlayContext, url, { params: { loginInterceptor: false } });
      await vi.dynamicImportSettled();
      await wait(0);
      await wait(500);
    },
    /** Taps and waits for the transition that follows. */
    async press(text: string) {
      await app.tapText(text);
      await wait(500);
    },
    loads: () => app.server.requestsOf('GetLessonDetail').length,
  };
}

async function openDetail(detail: Partial<RespOfGetLessonDetail>, { host = fakeHost(), query = '' } = {}) {
  const app = await openApp(detail, host);
  await app.open(`//lesson_detail?lesson_id=L1${query}`);
  return app;
}

beforeAll(() => Promise.all([import('./detail/lesson_detail'), import('./profile/lesson_profile')]));

beforeEach(() => {
  vi.spyOn(debugPrinter, 'print').mockImplementation(() => {});
  routerHooks.routes = { findTarget: (url, bundle) => routes[url]?.(bundle) ?? <Text>{url}</Text> };
});

describe('the lesson detail', () => {
  it('starts one study progress for two taps, and reloads without a second entry event on return', async () => {
    const app = await openDetail({ lesson: newLesson() });
    let respond!: (response: RespOfStartNewLesson) => void;
    app.server.answer({ StartNewLesson: () => new Promise((resolve) => (respond = resolve)) });
    await app.tapText('开始学习');
    await app.tapText('开始学习');
    respond(RespOfStartNewLesson.from({ studyProgesssId: 9n }));
    await vi.waitUntil(() => app.find('[a]'));
    expect(app.routeNames()).toEqual(['home', DETAIL, 'slide']);
    expect(app.server.requestsOf('StartNewLesson')).toEqual([
      { lessonId: { id: 'L1', type: IMLessonType.LESSON_TYPE_MAIN } },
    ]);

    app.navigator.pop();
    await wait(500);
    expect(app.loads()).toBe(2);
    expect(app.events('enter_page')).toMatchObject([{ content: 'leeson_preview', lesson_id: 'L1' }]);
  });

  it('has light status bar icons, but not over its error view', async () => {
    const app = await openApp({ errNo: 1 });
    const hasLightIcons = () => ScreenUtil.currentStatusBarDarkMode;
    await app.open('//lesson_detail?lesson_id=L1');
    expect(hasLightIcons()).toBe(false);
    app.server.answer({ GetLessonDetail: () => RespOfGetLessonDetail.from({ lesson: newLesson() }) });
    await app.press('点击重试');
    await wait(0);
    expect(app.text()).toContain('开始学习');
    expect(hasLightIcons()).toBe(true);
  });

  it.each([
    ['继续「02.词汇」', { continuesCorrectNum: 2, maxContinuesCorrectNum: 5 }],
    ['02.词汇', undefined],
  ])('starts at the next module with %s, and removes itself when the lesson is completed', async (entry, counters) => {
    const lesson = startedLesson();
    const run = [lesson.id, lesson.studyProgressId] as const;
    await AnswerDataManager.getInstance().record(...run, 2, 5);
    const app = await openDetail({ lesson });
    await app.press(entry);
    await vi.waitUntil(() => app.find('[b]'));
    const kept = await AnswerDataManager.getInstance().answerData(...run);
    expect(kept).toEqual(counters && expect.objectContaining(counters));
    learnDetailNotifier.notifyListeners();
    expect(app.routeNames()).toEqual(['home', 'slide']);
  });

  it('has one player and one detail page for a lesson that a notification opens once more', async () => {
    const app = await openDetail({ lesson: startedLesson() });
    await app.press('继续「02.词汇」');
    await vi.waitUntil(() => app.find('[b]'));
    await tap(document.querySelector('img[srcset*="back_close"]')!);
    await app.open('//lesson_detail?lesson_id=L1&log_enter_from=push');
    expect(app.routeNames()).toEqual(['home', DETAIL, 'slide', undefined, DETAIL]);
    await app.press('继续「02.词汇」');
    await wait(500);
    expect(app.routeNames()).toEqual(['home', DETAIL, 'slide']);
  });

  describe('after its learner was logged out', () => {
    async function openAs(userID: number, detail: Partial<RespOfGetLessonDetail>) {
      Account.forget();
      const host = fakeHost();
      await switchUser(host, userID);
      const become = async (id?: number) => {
        await switchUser(host, id);
        await wait(100);
      };
      return { ...(await openDetail(detail, { host })), become };
    }

    it("reloads for the next user, and doesn't start the previous one's lesson", async () => {
      const app = await openAs(7, { lesson: startedLesson() });
      await app.become(8);
      expect(app.loads()).toBe(2);
      await app.press('继续「02.词汇」');
      await vi.waitUntil(() => app.find('[b]'));
    });

    it("asks for the login instead of loading or starting a guest's lesson", async () => {
      const app = await openAs(7, { errNo: 10016 });
      const requestLogin = vi.spyOn(routerHooks, 'requestLogin').mockResolvedValue(undefined);
      await app.become(undefined);
      await app.press('点击重试');
      await app.open('//other');
      app.navigator.pop();
      await wait(500);
      expect([requestLogin.mock.calls.length, app.loads()]).toEqual([1, 1]);
      app.server.answer({ GetLessonDetail: () => RespOfGetLessonDetail.from({ lesson: startedLesson() }) });
      await app.become(7);
      await wait(500);
      requestLogin.mockRestore();

      const loginBeforeStart = vi.spyOn(LoginService, 'requestLogin').mockResolvedValue(undefined);
      await app.become(undefined);
      await app.press('继续「02.词汇」');
      expect([loginBeforeStart.mock.calls.length, app.routeNames()]).toEqual([1, ['home', DETAIL]]);
      loginBeforeStart.mockRestore();
    });

    it.each([
      ['started', startedLesson, '继续「02.词汇」', undefined],
      ['new', newLesson, '开始学习', 8],
    ])('opens no %s lesson if that happened while the tap waited', async (_name, lesson, button, next) => {
      const app = await openAs(7, { lesson: lesson() });
      let respond!: (type: string) => void;
      const held = new Promise<string>((resolve) => (respond = resolve));
      app.host.answer({ platform: { getConnection: () => held } });
      await app.press(button);
      await app.become(next);
      respond('wifi');
      await wait(1000);
      expect(app.routeNames()).toEqual(['home', DETAIL]);
      expect(app.server.calls).not.toContain('StartNewLesson');
    });

    const recommendLessons = [LessonSummary.from({ id: LessonID.from({ id: 'L2' }), title: 'L2' })];

    it('asks for the login instead of listing other lessons', async () => {
      const app = await openAs(7, { lesson: newLesson(), recommendLessons });
      const requestLogin = vi.spyOn(routerHooks, 'requestLogin').mockResolvedValue(undefined);
      await app.become(undefined);
      await app.press('换课');
      expect([requestLogin.mock.calls.length, app.routeNames()]).toEqual([1, ['home', DETAIL]]);
      requestLogin.mockRestore();
    });

    it('starts nothing from a list that was made for another learner', async () => {
      const app = await openAs(7, { lesson: newLesson(), recommendLessons });
      await app.press('换课');
      vi.spyOn(Account.instance, 'userID', 'get').mockReturnValue(99n);
      await app.press('L2');
      expect(app.routeNames()).toEqual(['home', DETAIL]);
      expect(app.server.calls).not.toContain('StartNewLesson');
    });
  });

  it("stays on a locked step, and shows the server's reason for refusing a start", async () => {
    const app = await openDetail({ lesson: newLesson() });
    await app.press('02.词汇');
    expect(app.text()).toContain('请耐心按学习步骤解锁课程哟');
    app.server.answer({ StartNewLesson: () => RespOfStartNewLesson.from({ errNo: 1, errTips: '今天的课学完了' }) });
    await app.press('01.情景');
    expect(app.text()).toContain('今天的课学完了');
    expect(app.routeNames()).toEqual(['home', DETAIL]);
  });

  it('asks about mobile data once, and can be started after the back key closed the question', async () => {
    const host = fakeHost({ platform: { getConnection: () => 'mobile' } });
    const app = await openDetail({ lesson: newLesson() }, { host });
    await app.press('开始学习');
    expect(app.text()).toContain('当前非 WiFi 环境');
    await app.navigator.maybePop();
    await wait(500);
    await app.press('开始学习');
    await vi.waitUntil(() => app.find('[a]'));
  });

  it('reloads on a return, except from the report of a finished lesson', async () => {
    const app = await openDetail({ lesson: lessonOf([moduleOf(['a'], done('a'))]), studyReportSchema: '//report' });
    await app.press('查看学习报告');
    expect(app.routeNames().at(-1)).toBe('qvschema3024://report');
    app.navigator.pop();
    await wait(500);
    expect(app.loads()).toBe(1);
    void app.navigator.push(new PageRoute(() => null));
    await wait(500);
    app.navigator.pop();
    await wait(500);
    expect(app.loads()).toBe(2);
  });

  it('switches to one recommended lesson, however many are tapped while it starts', async () => {
    const recommendLessons = ['L2', 'L3'].map((id) => LessonSummary.from({ id: LessonID.from({ id }), title: id }));
    const app = await openDetail({ lesson: newLesson(), recommendLessons, uncompleteAiStudyProgressId: 3n });
    let respond!: (response: RespOfStartNewLesson) => void;
    app.server.answer({ StartNewLesson: () => new Promise((resolve) => (respond = resolve)) });
    await app.press('换课');
    await app.press('L3');
    await app.navigator.maybePop();
    await wait(500);
    await app.press('L2');
    await app.press('更换课程');
    await app.press('L3');
    expect(app.routeNames()).toHaveLength(3);
    respond(new RespOfStartNewLesson());
    await wait(500);
    expect(app.server.requestsOf('GetLessonDetail').map(({ lessonId }) => lessonId.id)).toEqual(['L1', 'L2']);
    expect(app.events('enter_page').at(-1)).toMatchObject({ enter_from: 'change' });
  });
});

describe('a review lesson', () => {
  const point = UserKnowledgePoint.from({ kpText: 'hello', previousMastery: 80, currMastery: 50 });
  const kpSources = [
    KnowledgeSource.from({ lessonTitle: '问候', knowledgePoints: [point] }),
    KnowledgeSource.from({ lessonTitle: '空的' }),
  ];
  const review = (fields: Partial<UserLessonDetail> = {}) =>
    newLesson(
      { tagType: LessonTagType.LESSON_TAG_TYPE_REVIEW, kpSources, ...fields },
      IMLessonType.LESSON_TYPE_EXPERIENCE_REVIEW,
    );

  it('explains itself once, and keeps its notice until after that', async () => {
    const app = await openDetail({ lesson: review({ reviewNoticeMsg: '该复习啦' }) });
    await wait(2000);
    expect(app.text()).toMatch(/该复习啦来自课程「问候」hello-30%.*学而时习之/);
    expect(app.text()).not.toContain('空的');
    await app.press('-30%');
    await wait(1500);
    expect(app.text()).not.toMatch(/该复习啦|学而时习之/);
    expect(app.loads()).toBe(1);

    app.navigator.pop();
    await app.open('//lesson_detail');
    expect(app.routeNames()).toEqual(['home', DETAIL]);
  });

  it('goes home when a push opens one that is under way, also from a web page that handles the back key', async () => {
    const app = await openApp({ lesson: review({ studyProgressId: 5n }) });
    RouterUtil().setShowHomeTab(true);
    void app.navigator.push(new PageRoute(() => <BackScope onBack={() => false} />));
    await app.open('//lesson_detail?lesson_type=LESSON_TYPE_REVIEW&log_enter_from=push');
    expect(app.routeNames()).toEqual(['home']);
    expect([app.loads(), app.events('enter_page')]).toEqual([1, []]);
  });

  it('goes back to its player when a push opens the one that is being studied', async () => {
    const app = await openDetail({ lesson: review({ studyProgressId: 5n, kpSources: [] }) });
    RouterUtil().setShowHomeTab(true);
    await app.press('继续复习');
    await vi.waitUntil(() => app.find('[a]'));
    await app.open('//lesson_detail?lesson_type=LESSON_TYPE_REVIEW&log_enter_from=push');
    expect(app.routeNames()).toEqual(['home', DETAIL, 'slide']);
  });

  it('leaves the page open that a second push has opened before it goes home', async () => {
    const detail = { lesson: review({ studyProgressId: 5n }) };
    const app = await openApp(detail);
    RouterUtil().setShowHomeTab(true);
    let respond = () => {};
    const held = new Promise<void>((resolve) => (respond = resolve));
    app.server.answer({ GetLessonDetail: () => held.then(() => RespOfGetLessonDetail.from(detail)) });
    await app.open('//lesson_detail?lesson_type=LESSON_TYPE_REVIEW&log_enter_from=push');
    await app.open('//other');
    respond();
    await wait(500);
    expect(app.routeNames()).toEqual(['home', DETAIL, 'qvschema3024://other']);
    app.navigator.pop();
    await wait(500);
    expect(app.routeNames()).toEqual(['home']);
  });
});

it.each([
  ['a started lesson in the player', startedLesson(), 0, ['home', 'slide']],
  ['nothing once the learner is on another tab', startedLesson(), 1, ['home']],
  ['nothing without a lesson', undefined, 0, ['home']],
])('a double tap on the map card opens %s', async (_name, lesson, tab, expected) => {
  const app = await openApp({ lesson });
  homeTabNotifier.value = tab;
  const tap = () => gotoContinueStudy(app.context, new LessonID(), 'home_card', true);
  await Promise.all([tap(), tap()]);
  await wait(0);
  expect(app.routeNames()).toEqual(expected);
  expect(app.text().includes('网络异常，请检查网络设置')).toBe(!lesson);
});

it('the handout has a tab for each usable list, and reports its reading time once', async () => {
  const app = await openApp({});
  const list = (type: BubbleType, msgs = [new BubbleMsg()]) => BubbleList.from({ type, msgs });
  const bubbleLists = [
    list(BubbleType.BUBBLE_TYPE_SENTENCE),
    list(BubbleType.BUBBLE_TYPE_GRAMMAR, []),
    list(BubbleType.BUBBLE_TYPE_VOCABULARY),
  ];
  app.server.answer({ GetLessonProfile: () => RespOfGetLessonProfile.from({ bubbleLists, maxStudyDurationSec: 60 }) });
  vi.setSystemTime(1_700_000_000_000);
  await app.open('//lesson_profile?lesson_id=L1');
  expect(app.text()).toBe('home句型词汇');

  await wait(10_000);
  const handout = app.navigator.routes.at(-1)!;
  await app.open('//cover');
  await wait(10_000);
  handout.close();
  await wait(0);
  expect(app.server.requestsOf('ReportLessonStudyDuration')).toEqual([
    {
      studyScene: StudyScene.STUDY_SCENE_LESSON_PROFILE,
      studyDurations: [{ lessonId: 'L1', startTime: 1_700_000_000n, endTime: 1_700_000_010n }],
    },
  ]);
  expect(app.events('enter_page')).toMatchObject([{ content: 'lesson_material', duration: '10' }]);
  expect(app.host.argsOf('platform', 'keepAwake')).toHaveLength(2);
});
