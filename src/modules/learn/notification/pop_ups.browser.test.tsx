import { beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest';
import { page as screen } from 'vitest/browser';
import { SpKeys } from '@/constants/sp_keys';
import { CommonPlugin } from '@/infra/plugin/common_plugin';
import { VersionHelper } from '@/infra/plugin/version';
import { LoginInterceptor } from '@/infra/router/login_interceptor';
import { RouterUtil } from '@/infra/router/router_util';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { SpUtil } from '@/infra/util/sp_util';
import { DoNotKnowAnswerIntro } from '@/modules/exam/answer/do_not_know_answer_intro';
import { AppStoreFavourableComment } from '@/modules/guide/appstore_favourable_comment';
import { homeTabNotifier, LEARN_TAB, MINE_TAB } from '@/modules/home/home_notifiers';
import { LoginService } from '@/modules/login/login_service';
import { Account } from '@/packages/account';
import {
  AdvanceFinishInfo,
  AdvancePopUp,
  Button,
  ButtonType,
  CampGoalLessonInfo,
  CampGoalPopUp,
  CommonPopUp,
  HomeNotice,
  HomePopUp,
  HomePopUpType,
  IMNotice,
  KnowledgePointMasterDegree,
  LaunchCompanionPopUp,
  LessonStudyReportSummary,
  LevelChangeAckPopUp,
  PopUpType,
  RespOfCompleteLesson,
  RespOfEffectTestResult,
  RespOfGetHomeNotice,
  RespOfHandlePopUp,
  RespOfPopUpAck,
  StudyCompanion,
  StudyPlanPopUp,
  StudyTeamPopUp,
} from '@/protocol/common';
import { Box, GlobalKey, PageRouteBuilder, Text } from '@/toolkit';
import { holdTime, wait } from '@/toolkit/testing';
import { saveLearned } from '../intro_data';
import { LearnMapFinishAni, learnMapFinishAniForCommentNotifier } from '../learn_notification';
import { learnMapLevelUpdateNotifier, learnMapTeacherBubbleNotifier } from '../learn_notifier';
import { type LearnPage, showLearnPage } from '../testing_app';
import { LearnDialogIntroManager } from './learn_dialog_intro_manager';
import { showReviewReportPopUpNotice } from './reports/review_report_pop';
import './show_home_pop_up';

holdTime();

let page: LearnPage;
let manager: LearnDialogIntroManager;

const noticeOf = (popType: HomePopUpType, fields: Partial<HomePopUp> = {}) =>
  HomeNotice.from({ popUp: HomePopUp.from({ popType, popKey: `key${popType}`, ...fields }) });
const team = noticeOf(HomePopUpType.StudyTeam);
const overtaken = noticeOf(HomePopUpType.HomeCompanionSelfExcess);
const acks = () => page.server.requestsOf('PopUpAck').map(({ popKey }) => popKey);
const choices = () => page.server.requestsOf('HandlePopUp').map(({ enter }) => enter);
const openRoutes = () => page.navigator.routes.length - 1;

async function ask(notice?: HomeNotice, needUpdate = false): Promise<void> {
  await manager.show(page.context, notice, <Text>textbook</Text>, <Text>calendar</Text>, needUpdate);
  await vi.dynamicImportSettled();
  await wait(500);
}

beforeEach(async () => {
  page = await showLearnPage();
  page.server.answer({ PopUpAck: () => RespOfPopUpAck.from({ errNo: 0 }) });
  LearnDialogIntroManager.forget();
  manager = LearnDialogIntroManager.instance;
  manager.reset();
});

describe('the arbiter', () => {
  test('shows one pop-up at a time, and only while the learn page is in front and its tab selected', async () => {
    manager.setIsInLearn(false);
    await ask(overtaken);
    manager.setIsInLearn(true);
    homeTabNotifier.value = MINE_TAB;
    await ask(overtaken);
    expect([openRoutes(), acks()]).toEqual([0, []]);
    homeTabNotifier.value = LEARN_TAB;
    await ask(overtaken);
    await ask(team);
    expect([openRoutes(), acks()]).toEqual([1, ['key8']]);
    await page.press('继续学习');
    await ask(team);
    expect([openRoutes(), acks()]).toEqual([1, ['key8', 'key12']]);
  });

  test('keeps a pop-up for later if the learner leaves while its code loads', async () => {
    const asked = ask(overtaken);
    manager.setIsInLearn(false);
    await asked;
    expect([openRoutes(), acks()]).toEqual([0, []]);
    manager.setIsInLearn(true);
    await ask(overtaken);
    expect([openRoutes(), acks()]).toEqual([1, ['key8']]);
  });

  test.each([false, true])('shows an update over another page only if it is forced (%s)', async (forceUpdate) => {
    const update = { title: 'new version', version: '2', content: 'fixes', forceUpdate };
    vi.spyOn(VersionHelper, 'fetchUpdateInfo').mockResolvedValue(update);
    manager.setIsInLearn(false);
    await ask(undefined, true);
    expect(openRoutes()).toBe(forceUpdate ? 1 : 0);
    manager.setIsInLearn(true);
    await ask();
    expect(openRoutes()).toBe(1);
  });

  test('shows a notice once, and repeats its acknowledgement only until it is accepted', async () => {
    const errNos = [1, 0];
    page.server.answer({ PopUpAck: () => RespOfPopUpAck.from({ errNo: errNos.shift() }) });
    await ask(overtaken);
    await page.press('关闭弹窗');
    for (let i = 0; i < 3; i++) await ask(overtaken);
    expect([openRoutes(), acks()]).toEqual([0, ['key8', 'key8']]);

    vi.spyOn(Account.instance, 'userID', 'get').mockReturnValue(99n);
    await ask(overtaken);
    expect([openRoutes(), acks().length]).toEqual([1, 3]);
  });

  test('is free again after a pop-up that threw', async () => {
    vi.spyOn(TallyoUtil, 'onEventV3').mockImplementationOnce(() => {
      throw new Error('broken');
    });
    await ask(team);
    expect(openRoutes()).toBe(0);
    await ask(overtaken);
    expect(openRoutes()).toBe(1);
  });

  test('shows each coach mark once after a first lesson; one that could not show stays due', async () => {
    await ask();
    expect(page.text()).toBe('');
    await saveLearned();
    await ask();
    manager.setIsInLearn(false);
    await page.press('calendar');
    expect(page.text()).toBe('');
    manager.setIsInLearn(true);
    await ask();
    await page.press('textbook');
    await ask();
    expect(page.text()).toBe('');
  });

  test('is free again when the page below a coach mark has been replaced', async () => {
    await saveLearned();
    await ask();
    expect(page.text()).toBe('calendar');
    const home = new PageRouteBuilder(() => <Text>home</Text>);
    void page.navigator.pushAndRemoveUntil(home, () => false);
    await wait(400);
    page.context = home.pageContext!;
    await ask();
    expect(page.text()).toBe('hometextbook');
    await page.press('textbook');
    await ask(overtaken);
    expect(openRoutes()).toBe(1);
  });

  test('an update that arrives during a pop-up waits for it to close', async () => {
    let arrive!: () => void;
    const update = { title: 'new version', version: '2', content: 'fixes', forceUpdate: true };
    vi.spyOn(VersionHelper, 'fetchUpdateInfo').mockReturnValue(
      new Promise((resolve) => (arrive = () => resolve(update))),
    );
    await ask(undefined, true);
    await ask(overtaken);
    arrive();
    await wait(200);
    expect(page.text()).not.toContain('new version');
    await page.press('继续学习');
    await ask(team);
    expect(page.text()).toContain('new version');
    expect(openRoutes()).toBe(1);
  });

  test.each([
    ['a pop-up', true, overtaken, ['继续学习']],
    ['a pop-up', false, overtaken, ['继续学习']],
    ['the preparation lesson', true, noticeOf(HomePopUpType.HomeRecPrepareLessonPop), ['暂时不学']],
    ['the coach marks', true, undefined, ['calendar', 'textbook']],
  ])('an update follows %s only if it is forced (%s)', async (_, forceUpdate, notice, taps) => {
    const update = { title: 'new version', version: '2', content: 'fixes', forceUpdate };
    vi.spyOn(VersionHelper, 'fetchUpdateInfo').mockResolvedValue(update);
    await saveLearned();
    await ask(notice, true);
    for (const label of taps) {
      expect(page.text()).not.toContain('new version');
      await page.press(label);
    }
    expect(page.text().includes('new version')).toBe(forceUpdate);
  });

  test('asks for a rating from the third lesson on, once a run and at most every 30 days', async () => {
    vi.spyOn(CommonPlugin, 'getVersion').mockResolvedValue('3.2.0');
    (await SpUtil.getInstance()).putString(SpKeys.appStoreFavourableDialog, '{"3.2.0":"no date"}');
    const asksAfter = async (lessons: number) => {
      learnMapFinishAniForCommentNotifier.value = new LearnMapFinishAni(lessons);
      await wait(200);
      const asks = page.text().includes('五星鼓励');
      if (asks) await page.press('关闭弹窗');
      return asks;
    };
    expect([await asksAfter(2), await asksAfter(3), await asksAfter(4)]).toEqual([false, true, false]);
    for (const [days, asks] of [
      [29.9, false],
      [0.2, true],
    ] as const) {
      vi.setSystemTime(Date.now() + days * 24 * 60 * 60 * 1000);
      AppStoreFavourableComment.forget();
      expect(await asksAfter(5)).toBe(asks);
    }
  });
});

describe('the general pop-up', () => {
  const popUpNotice = CommonPopUp.from({
    id: 4n,
    schema: '//other',
    button: [Button.from({ text: 'go', schema: '//there' })],
  });
  const answerWith = (errNo?: number) =>
    page.server.answer({ HandlePopUp: () => (errNo === undefined ? undefined : RespOfHandlePopUp.from({ errNo })) });

  beforeEach(() => ask(noticeOf(HomePopUpType.HomeCommonPop, { popUpNotice })));

  test('stays open after a failed confirmation; a double tap confirms once', async () => {
    await page.press('go');
    expect([openRoutes(), page.events('click')]).toEqual([1, []]);
    expect(page.text()).toContain('网络不佳，请重试');
    let release!: (response: RespOfHandlePopUp) => void;
    page.server.answer({ HandlePopUp: () => new Promise((resolve) => (release = resolve)) });
    await page.press('go');
    await page.press('go');
    release(RespOfHandlePopUp.from({ errNo: 0 }));
    await wait(200);
    expect([openRoutes(), choices()]).toEqual([0, [true, true]]);
    expect(page.opened()).toEqual([['//there', { log_enter_from: 'popup' }]]);
  });

  test('a refused confirmation closes it as not entered', async () => {
    answerWith(1);
    await page.press('go');
    expect([openRoutes(), page.opened()]).toEqual([0, []]);
    const popKey = `key${HomePopUpType.HomeCommonPop}`;
    expect(page.server.requestsOf('HandlePopUp')).toEqual([
      { popKey, enter: true },
      { popKey, enter: false },
    ]);
  });

  test.each([
    [0, 'new'],
    [1, 'old'],
  ])("closing rereads the teacher's message (errNo %i)", async (errNo, text) => {
    learnMapTeacherBubbleNotifier.value = IMNotice.from({ text: 'old' });
    const notice = HomeNotice.from({ imNotice: IMNotice.from({ text: 'new' }) });
    page.server.answer({ GetHomeNotice: () => RespOfGetHomeNotice.from({ errNo, notice }) });
    await page.press('关闭弹窗');
    expect([choices(), learnMapTeacherBubbleNotifier.value.text]).toEqual([[false], text]);
  });
});

test('the general pop-up stays open, unconfirmed, if the login that it needs is given up', async () => {
  page = await showLearnPage({ isLogin: false });
  vi.spyOn(LoginService, 'requestLogin').mockResolvedValueOnce(undefined);
  const popUpNotice = CommonPopUp.from({ id: 4n, button: [Button.from({ text: 'go', schema: '//there' })] });
  await ask(noticeOf(HomePopUpType.HomeCommonPop, { popUpNotice, needLogin: true }));
  await page.press('go');
  expect([openRoutes(), choices(), page.opened()]).toEqual([1, [], []]);
});

test.each([
  [HomePopUpType.CampGoal, '去学习课程', '//lesson_detail', 'camp_target', 'start_target'],
  [HomePopUpType.StudyPlan, '领取专属学习计划', '//make_plan', 'study_plan2', 'receive_plan'],
])('pop-up type %i leads to its page and is reported as entered', async (type, button, route, shown, clicked) => {
  await ask(noticeOf(type));
  await page.press(button);
  expect(page.opened()[0]![0]).toBe(route);
  expect(page.server.requestsOf('HandlePopUp')).toEqual([{ popKey: `key${type}`, enter: true }]);
  expect([page.events('show')[0]!.content, page.events('click')[0]!.content]).toEqual([shown, clicked]);
  expect(page.tab.setNeedResumeRefresh).toHaveBeenCalledTimes(type === HomePopUpType.StudyPlan ? 0 : 1);
});

test.each([
  [HomePopUpType.CampGoal, ['去学习课程', '去学习课程']],
  [HomePopUpType.StudyPlan, ['领取专属学习计划', '领取专属学习计划', '关闭弹窗']],
])("pop-up type %i takes no more taps while its page's code loads", async (type, taps) => {
  vi.mocked(RouterUtil().navigator).mockReturnValueOnce(new Promise(() => {}));
  await ask(noticeOf(type));
  for (const label of taps) await page.press(label);
  expect([openRoutes(), choices(), page.opened().length]).toEqual([1, [true], 1]);
});

test('the camp goal, which has no close button, leads to the lesson without a login that could be declined', async () => {
  await ask(noticeOf(HomePopUpType.CampGoal));
  await page.press('去学习课程');
  const [, url, options] = vi.mocked(RouterUtil().navigator).mock.lastCall!;
  expect(options!.navigatorType).toBe('pushReplacement');
  expect(new LoginInterceptor().matchInterceptRules(url, options!.params!)).toBe(false);
});

test.each([0, 1])("a level change sends the tapped button's type (errNo %i)", async (errNo) => {
  page.server.answer({ EffectTestResult: () => RespOfEffectTestResult.from({ errNo }) });
  const button = [Button.from({ text: 'no' }), Button.from({ text: 'yes', buttonType: ButtonType.ButtonConfirm })];
  await ask(
    noticeOf(HomePopUpType.HomeLevelChangeAckPop, { levelAckPop: LevelChangeAckPopUp.from({ testId: 42n, button }) }),
  );
  await page.press('yes');
  const [{ testId, userOption }] = page.server.requestsOf('EffectTestResult');
  expect([testId, userOption]).toEqual([42n, ButtonType.ButtonConfirm]);
  expect([page.tab.setFetchHomeData.mock.calls.length, page.text()]).toEqual(errNo ? [0, '操作失败'] : [1, '']);
});

test('a level change without texts from the server can be answered', async () => {
  const button = [new Button(), Button.from({ buttonType: ButtonType.ButtonConfirm })];
  await ask(noticeOf(HomePopUpType.HomeLevelChangeAckPop, { levelAckPop: LevelChangeAckPopUp.from({ button }) }));
  expect(page.text()).toBe('取消确定');
  await page.press('取消');
  expect([openRoutes(), page.server.requestsOf('EffectTestResult')]).toMatchObject([0, [{ userOption: 0 }]]);
});

test.each([
  ['its button', PopUpType.PopUpTypeTypeUnit, () => page.press('继续前进')],
  ['the back key', PopUpType.PopUpTypeTypeLevel, () => page.navigator.maybePop()],
  ['having no page', PopUpType.PopUpTypeCommonClockIn, () => {}],
])("a level-up pop-up releases the avatar's walk through %s", async (_, popUpType, leave) => {
  const before = learnMapLevelUpdateNotifier.value;
  const advancePop = AdvancePopUp.from({ finishInfo: AdvanceFinishInfo.from({ popUpType }) });
  await ask(noticeOf(HomePopUpType.HomeAdvancePop, { advancePop }));
  expect(learnMapLevelUpdateNotifier.value).toBe(before + 1 - openRoutes());
  await leave();
  await wait(20);
  expect([openRoutes(), learnMapLevelUpdateNotifier.value]).toEqual([0, before + 1]);
});

test('a failed refresh of the user after a level-up or a level change does not crash', async () => {
  let refreshes = 0;
  // Not a spy, which would mark the rejection as handled.
  Account.instance.fetchUserInfo = () => Promise.reject(new Error(`Refresh ${++refreshes} timed out`));
  onTestFinished(() => void Reflect.deleteProperty(Account.instance, 'fetchUserInfo'));
  page.server.answer({ EffectTestResult: () => RespOfEffectTestResult.from({ errNo: 0 }) });
  const levelAckPop = LevelChangeAckPopUp.from({ button: [Button.from({ text: 'no' }), Button.from({ text: 'yes' })] });
  await ask(noticeOf(HomePopUpType.HomeLevelChangeAckPop, { levelAckPop }));
  await page.press('yes');
  const finishInfo = AdvanceFinishInfo.from({ popUpType: PopUpType.PopUpTypeTypeUnit });
  await ask(noticeOf(HomePopUpType.HomeAdvancePop, { advancePop: AdvancePopUp.from({ finishInfo }) }));
  expect(refreshes).toBe(2);
});

const companions = Array.from({ length: 40 }, (_, index) =>
  StudyCompanion.from({ userId: BigInt(100 + index), index }),
);
const lessonInfo = companions.map(() => CampGoalLessonInfo.from({ lessonTitle: 'lesson' }));

test.each([
  [
    '开始学习',
    noticeOf(HomePopUpType.HomeLaunchCompanion, { launchCompanion: LaunchCompanionPopUp.from({ companions }) }),
  ],
  ['去学习课程', noticeOf(HomePopUpType.CampGoal, { campGoal: CampGoalPopUp.from({ lessonInfo }) })],
])('a long list leaves the only button, %s, on screen', async (label, notice) => {
  await ask(notice);
  const button = [...page.element.querySelectorAll('.tk-text')].at(-1)!;
  expect(button.textContent).toBe(label);
  expect(button.getBoundingClientRect().bottom).toBeLessThan(page.element.getBoundingClientRect().bottom);
});

test('the review report counts up, and closes even without a report to open', async () => {
  const partKps = [KnowledgePointMasterDegree.from({ knowledgePoint: 'tenses', previousDegree: 20, degree: 90 })];
  const response = RespOfCompleteLesson.from({ reportSummary: LessonStudyReportSummary.from({ partKps }) });
  void showReviewReportPopUpNotice(page.context, response, 'home_card');
  await wait(300);
  expect(page.text()).toMatch(/tenses[3-6]\d%/);
  await wait(600);
  expect(page.text()).toContain('tenses90%');
  await page.press('关闭弹窗');
  expect(openRoutes()).toBe(0);
});

test("a tap just before the don't-know tip times out leaves the page below open", async () => {
  const key = new GlobalKey();
  const question = new PageRouteBuilder(() => <Box globalKey={key} />);
  void page.navigator.push(question);
  await wait(400);
  DoNotKnowAnswerIntro.showAnswerIntroDialog(key, question.pageContext!);
  await wait(2100);
  await page.press('不清楚答案');
  expect(question.isCurrent).toBe(true);
});

describe('with long texts, the smallest phone shows the buttons of', () => {
  const long = '很长的一句话'.repeat(40);
  const button = [Button.from({ text: '去看看' })];

  test.each([
    [
      'the study report',
      HomePopUpType.StudyPlan,
      ['领取专属学习计划', '关闭弹窗'],
      {
        studyPlan: StudyPlanPopUp.from({ reportTitle: long, subTitle: long, nextPoint: long }),
      },
    ],
    [
      'the team invitation',
      HomePopUpType.StudyTeam,
      ['去看看', '关闭弹窗'],
      {
        studyTeam: StudyTeamPopUp.from({ title: long, subTitle: long, bottomText: long, button: button[0] }),
      },
    ],
    [
      'the card',
      HomePopUpType.HomeCommonPop,
      ['去看看', '关闭弹窗'],
      {
        popUpNotice: CommonPopUp.from({ id: 1n, title: long, desc: long, bottomText: long, button }),
      },
    ],
  ] as const)('%s', async (_name, type, labels, fields) => {
    await screen.viewport(320, 568);
    onTestFinished(() => screen.viewport(375, 812));
    await ask(noticeOf(type, fields));
    for (const label of labels) {
      const named = [...document.querySelectorAll('[role=dialog] [role=button]')].find(
        (one) => one.getAttribute('aria-label') === label || one.textContent === label,
      )!;
      const { top, bottom } = named.getBoundingClientRect();
      expect([label, top >= 0, bottom <= 568]).toEqual([label, true, true]);
    }
  });
});
