/*
 * Renders the card under the map on a learn page with a scripted server, and checks its text, the
 * routes it opens, its requests and its analytics events. Taps on map nodes go through
 * `setupTapMapNode`, which reaches the card by way of the shared notifiers. The first group holds
 * the server's responses back and releases them in a chosen order, to test races between taps,
 * refreshes and answers. The later tests cover the kinds of card and what their buttons do. Waits
 * are chosen around the card's 420 ms cross-fade and the 500 ms delay of its loading bar.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { LoginService } from '@/modules/login/login_service';
import { Account } from '@/packages/account';
import {
  AllLessonEndCard,
  Button,
  HomeCard,
  HomeCardType,
  HomeLessonCard,
  HomeMapNodeType,
  IMLessonType,
  LessonCardLevelTest,
  LessonID,
  LessonMapNodeId,
  LessonSummary,
  NewLessonReleaseEntry,
  RespOfAckSkipLesson,
  RespOfGetLessonDetail,
  RespOfGetMapNodeCardInfo,
  RespOfReportUserSpecialEvent,
  SkipLessonCard,
  UserLessonDetail,
  UserVIPInfo,
} from '@/protocol/common';
import { holdTime, settle, wait } from '@/toolkit/testing';
import { learnNodeTapNotifier, learnRefreshCard } from '../learn_notifier';
import { setupTapMapNode } from '../map/map_movement';
import { type LearnPage, showLearnPage } from '../testing_app';
import { LearnInfoCard } from './learn_info_card';

// Vitest hoists this call above the imports, so the modules loaded by them get the empty component
// too.
vi.mock('@/modules/activity/activity_main', () => ({ ActivityMain: () => null }));

holdTime();

/**
 * The overrides are spread last, so they win over the defaults, even over `lessonId`. `firstStudy`
 * is set because the status would otherwise be 'learned' and hide 'resume' and 'new'.
 */
const cardOf = (id: bigint | string, lesson: Partial<HomeLessonCard> = {}, card: Partial<HomeCard> = {}) =>
  HomeCard.from({
    cardType: HomeCardType.HOME_CARD_TYPE_LESSON,
    lessonCard: HomeLessonCard.from({
      title: `lesson ${id}`,
      lessonId: LessonID.from({ id: String(id), type: IMLessonType.LESSON_TYPE_MAIN }),
      firstStudy: true,
      ...lesson,
    }),
    ...card,
  });
/**
 * Builds a new object for each call, so a repeated tap on a lesson is recognised by `equals`, not
 * by identity.
 */
const nodeOf = (lessonId: bigint) =>
  LessonMapNodeId.from({ nodeType: HomeMapNodeType.HOME_MAP_NODE_TYPE_LESSON, lessonId });

let page: LearnPage;
/**
 * A second call in the same test updates the mounted card, as a refresh of the home data would;
 * `page.render(null)` in between makes it start afresh.
 */
const showCard = (card: HomeCard) => page.render(<LearnInfoCard card={card} />);

beforeEach(async () => {
  // The notifier is a module-level value, so a node selected in one test would otherwise still be
  // selected in the next.
  learnNodeTapNotifier.value = null;
  page = await showLearnPage();
});

describe('tapped nodes', () => {
  /** Callbacks that release the held responses, by lesson id. */
  const held = new Map<bigint, (response: RespOfGetMapNodeCardInfo) => void>();
  // Settles first so that the request has reached the handler and left its callback in `held`, and
  // again so that the card has dealt with the response. A non-zero `errNo` stands for a refusal.
  const answer = async (id: bigint, card = cardOf(id), errNo = 0) => {
    await settle();
    held.get(id)!(RespOfGetMapNodeCardInfo.from({ errNo, card }));
    await settle();
  };
  const openedLessons = () => page.opened().map(([, params]) => (params as { lesson_id: string }).lesson_id);

  beforeEach(async () => {
    held.clear();
    page.server.answer({
      // A further request for the same lesson overwrites the callback, so `answer` releases the
      // latest one.
      GetMapNodeCardInfo: ({ nodeId }) => new Promise((resolve) => held.set(nodeId.lessonId, resolve)),
    });
    await showCard(cardOf('main'));
  });

  // Node 2 is wanted when the response for node 1 arrives, and no node is wanted when that for
  // node 3 does, so both are dropped. They must not be reported as shown either: the events go
  // main, 2, main. The waits of 500 ms outlast the cross-fade, after which the text is that of a
  // single card.
  test('a late response replaces neither a newer card nor the main card', async () => {
    for (const id of [1n, 2n]) setupTapMapNode(false, nodeOf(id));
    await answer(2n);
    await answer(1n);
    await wait(500);
    expect(page.text()).toBe('lesson 2开始学习');
    setupTapMapNode(false, nodeOf(3n));
    setupTapMapNode(true);
    await answer(3n);
    await wait(500);
    expect(page.text()).toBe('lesson main开始学习');
    expect(page.events('show').map(({ lesson_id }) => lesson_id)).toEqual(['main', '2', 'main']);
  });

  test("shows that a tapped node's card is loading, until it arrives or another card is wanted", async () => {
    const isLoading = () => page.element.querySelector('[srcset*="loading_"]') !== null;
    // Two ways to end the loading: the response arrives, or the main card is wanted again while
    // the request goes on.
    for (const [id, end] of [
      [1n, () => answer(1n)],
      [2n, () => setupTapMapNode(true)],
    ] as const) {
      setupTapMapNode(false, nodeOf(id));
      // 400 ms lie below the bar's delay of 500 ms, and the 200 ms that follow bring the total to
      // 600 ms, beyond it.
      await wait(400);
      expect(isLoading()).toBe(false);
      await wait(200);
      expect(isLoading()).toBe(true);
      await end();
      await settle();
      expect(isLoading()).toBe(false);
    }
    // The request of the last node is still running.
    setupTapMapNode(false, nodeOf(2n));
    // Tapping node 2 again joins its running request instead of sending another, so the server has
    // still seen 2 calls, yet the bar is back.
    await wait(600);
    expect([isLoading(), page.server.calls.length]).toEqual([true, 2]);
  });

  test("a second tap never opens another node's lesson", async () => {
    const milestone = LessonMapNodeId.from({ nodeType: HomeMapNodeType.HOME_MAP_NODE_TYPE_MILESTONE, milestoneId: 9n });
    // The second tap on each node comes while the main lesson is still on screen. Entering it then
    // would open a lesson that belongs to neither node.
    for (const node of [milestone, milestone, nodeOf(1n), nodeOf(1n)]) setupTapMapNode(false, node);
    await answer(1n);
    expect(openedLessons()).toEqual([]);
    expect(page.server.requestsOf('GetMapNodeCardInfo')).toHaveLength(2);
    setupTapMapNode(false, nodeOf(1n));
    // The first of these taps brings back the main card, the second enters its lesson.
    setupTapMapNode(true);
    setupTapMapNode(true);
    expect(openedLessons()).toEqual(['1', 'main']);
  });

  test('a refreshed card opens its lesson once, even during the cross-fade', async () => {
    setupTapMapNode(false, nodeOf(1n));
    await answer(1n);
    // Marks the card for a refresh. The request for lesson 1 goes out with the next widget update,
    // which the following render causes although the main card is equal.
    learnRefreshCard.value++;
    await showCard(cardOf('main'));
    await answer(1n, cardOf(1n, { description: 'refreshed' }));
    // Not `toBe`, as the old and the new card are both on screen during the fade. The tap below
    // must still open one lesson, not one per card.
    expect(page.text()).toContain('refreshed');
    setupTapMapNode(false, nodeOf(1n));
    expect(openedLessons()).toEqual(['1']);
  });

  test('a refused request keeps the card', async () => {
    setupTapMapNode(false, nodeOf(1n));
    await answer(1n, cardOf(1n), 1);
    // The toast's text follows that of the card, which is still the main one.
    expect(page.text()).toBe('lesson main开始学习请求失败，请稍后再试');
  });

  // The first two are stopped in the card's own handler; a toast is shown by `studyLesson` in
  // place of the lesson.
  test.each([{ isLocked: true }, { isPrepareLesson: true }, { toast: 'later' }])(
    '%o is not entered',
    async (lesson) => {
      await showCard(cardOf(5n, lesson));
      setupTapMapNode(true);
      expect(page.opened()).toEqual([]);
    },
  );
});

const levelTestNotice = LessonCardLevelTest.from({ title: 'notice', lessonTitle: 'matched' });
const fromAd = { vipInfo: UserVIPInfo.from({ isFromAd: true }) };
const ofType = (cardType: HomeCardType) => HomeCard.from({ cardType });
const review = LessonID.from({ id: '1', type: IMLessonType.LESSON_TYPE_REVIEW });

// The texts run together: title 'lesson 1' and '1min' give 'lesson 11min', where 119 seconds are
// rounded down to 1 minute. An undefined last column means that no click content is reported. The
// two first-lesson rows differ in `isFromAd`, which adds the test button and changes the content
// of the show event, but not that of the click.
test.each([
  // card, its text, button, route, content of the show event, content of the click event
  [
    cardOf(1n, { unitIndex: 3, lessonIndex: 2, predictCostSec: 119 }),
    'U3-2 lesson 11min开始学习',
    '开始学习',
    '//lesson_detail',
    'standard_lesson',
    'standard_lesson',
  ],
  [
    cardOf(1n, { lessonId: review }),
    'lesson 1开始复习',
    '开始复习',
    '//lesson_detail',
    'comprehensive_review',
    'comprehensive_review',
  ],
  [
    cardOf(1n, { showLessonProfile: true }),
    'lesson 1查看讲义开始学习',
    '查看讲义',
    '//lesson_profile',
    'standard_lesson',
    undefined,
  ],
  [
    cardOf(1n, { levelTestNotice }),
    'matched开始学习去做测试',
    '去做测试',
    '//grading_test',
    'lesson_match',
    'go_test_match',
  ],
  [
    cardOf(1n, { levelTestNotice, isFirstLesson: true, cardUpperNotice: 'first' }),
    'firstmatched开始学习',
    '开始学习',
    '//lesson_detail',
    'begin_study',
    'study_in_match',
  ],
  [
    cardOf(1n, { levelTestNotice, isFirstLesson: true }, fromAd),
    'noticematched开始学习去做测试',
    '开始学习',
    '//lesson_detail',
    'study_test_combine',
    'study_in_match',
  ],
  [
    cardOf(1n, { isLocked: true }, { specialBtn: Button.from({ text: 'join', schema: '//camp', btnCode: 'code' }) }),
    'lesson 1join',
    'join',
    '//camp',
    'code',
    undefined,
  ],
  [ofType(HomeCardType.HOME_CARD_TYPE_LEVEL_TEST), '开始测试', '开始测试', '//grading_test', 'test', 'test'],
  [
    ofType(HomeCardType.HOME_CARD_TYPE_MILESTONE_TEST),
    '等级测试开始测试',
    '开始测试',
    '//upgrade_test_preview',
    'advance_test',
    'advance_test',
  ],
  [ofType(HomeCardType.HOME_CARD_TYPE_STUDY_PLAN), '制定计划', '制定计划', '//make_plan', 'study_plan', 'study_plan'],
])('card %#: its button opens its page and is reported', async (card, text, button, route, shown, clicked) => {
  await showCard(card);
  expect(page.text()).toBe(text);
  await page.press(button);
  expect(page.opened()).toEqual([[route, expect.objectContaining({ log_enter_from: 'home_card' })]]);
  expect([page.events('show')[0]?.content, page.events('click')[0]?.content]).toEqual([shown, clicked]);
});

test('an unfinished lesson is continued instead of opened', async () => {
  await showCard(cardOf(1n, { uncompletedModule: '词汇' }));
  await page.press('继续词汇');
  // Continuing asks for the lesson's details first, so the request, and not a route, tells the two
  // paths apart.
  expect(page.server.calls).toContain('GetLessonDetail');
  expect([page.opened(), page.events('click')[0]!.status]).toEqual([[], 'resume']);
});

test('a lesson that loads slowly is continued although a refresh has replaced its card', async () => {
  let answer = () => {};
  const response = RespOfGetLessonDetail.from({ lesson: UserLessonDetail.from({ title: 'lesson 1' }) });
  // `answer` gets its real function once the request arrives, so the response can be held until
  // the card has been replaced.
  page.server.answer({ GetLessonDetail: () => new Promise((resolve) => (answer = () => resolve(response))) });
  await showCard(cardOf(1n, { uncompletedModule: '词汇' }));
  await page.press('继续词汇');
  await showCard(cardOf(1n, { uncompletedModule: '句型' }));
  // Lets the cross-fade end, so the view whose button was pressed is gone. Continuing must
  // therefore rely on the context of the info card, which stays mounted.
  await wait(500);
  expect(page.text()).toBe('lesson 1继续句型');
  answer();
  await vi.waitFor(() => expect(page.opened()).toMatchObject([['//lesson_detail', { lesson_id: '1' }]]));
});

test('after a login from the card, the server picks the lesson', async () => {
  const isLogin = vi.spyOn(Account.instance, 'isLogin', 'get').mockReturnValue(false);
  // The login state has to change during the request, because it is read once before it and again
  // after it.
  vi.spyOn(LoginService, 'requestLogin').mockImplementation(async () => isLogin.mockReturnValue(true));
  await showCard(new HomeCard());
  expect(page.text()).toContain('立即登录');
  await showCard(cardOf(1n));
  await page.press('开始学习');
  // `toEqual` would fail on a `lesson_id` here: the card's lesson was chosen before anyone had
  // logged in.
  expect(page.opened()).toEqual([['//lesson_detail', { log_enter_from: 'home_card' }]]);
});

test("the first lesson's button pulses until it has been tapped once", async () => {
  const width = async () => {
    await wait(500);
    return page.element.querySelector('[role="button"]')!.getBoundingClientRect().width;
  };
  await showCard(cardOf(1n, { isFirstLesson: true }));
  const shrunk = await width();
  await page.press('开始学习');
  // Compares the button's width 500 ms after mounting with its width after the tap. `toBeCloseTo`
  // checks two decimals, so the ratio may be off by less than 0.005.
  expect(shrunk / (await width())).toBeCloseTo(0.95);
  // Unmounts the card, to show that the tap is remembered beyond the life of the widget: the new
  // button keeps its full width.
  await page.render(null);
  await showCard(cardOf(1n, { isFirstLesson: true }));
  expect(shrunk / (await width())).toBeCloseTo(0.95);
});

test('skipping needs a confirmation, and only an accepted answer refetches the home data', async () => {
  let errNo = 1;
  // Reads `errNo` at the time of each request, so the assignment further down turns refusals into
  // acceptance.
  page.server.answer({ AckSkipLesson: () => RespOfAckSkipLesson.from({ errNo }) });
  const skipLessonCard = SkipLessonCard.from({ toLessonId: 8n, lessonSummaries: [new LessonSummary()] });
  await showCard(HomeCard.from({ cardType: HomeCardType.HOME_CARD_TYPE_SKIP_LESSON, skipLessonCard }));
  for (const label of ['跳过以上1节课', '取消', '留在当前']) await page.press(label);
  expect(page.tab.setFetchHomeData).not.toHaveBeenCalled();
  errNo = 0;
  for (const label of ['跳过以上1节课', '确认跳课']) await page.press(label);
  const requests = page.server.requestsOf('AckSkipLesson').map(({ accept, toLessonId }) => `${accept} ${toLessonId}`);
  // Cancelling the dialog sends nothing. Staying sends `accept: false` with lesson id 0, and the
  // confirmed skip names lesson 8.
  expect(requests).toEqual(['false 0', 'true 8']);
  expect(page.tab.setFetchHomeData).toHaveBeenCalledOnce();
});

test('while an answer to the skip offer is on its way, neither button does anything', async () => {
  // This promise is never settled, so the first answer stays on its way to the end of the test.
  page.server.answer({ AckSkipLesson: () => new Promise(() => {}) });
  await showCard(ofType(HomeCardType.HOME_CARD_TYPE_SKIP_LESSON));
  for (const label of ['留在当前', '留在当前', '跳过以上0节课']) await page.press(label);
  // One request for two taps on staying, and one route, so the skip button has opened no dialog.
  expect([page.server.requestsOf('AckSkipLesson').length, page.navigator.routes.length]).toEqual([1, 1]);
});

test('going on from the camp report marks it as read and refetches the home data', async () => {
  page.server.answer({ ReportUserSpecialEvent: () => RespOfReportUserSpecialEvent.from({ errNo: 0 }) });
  await showCard(ofType(HomeCardType.HOME_CARD_TYPE_CAMP_REPORT));
  await page.press('下一节课');
  expect(page.server.requestsOf('ReportUserSpecialEvent')).toEqual([{ readCampReport: true }]);
  expect(page.tab.setFetchHomeData).toHaveBeenCalledOnce();
});

test('long texts stay inside the table of upcoming lessons', async () => {
  // 28 characters, used in all three columns, so that the filter below must find exactly three
  // elements.
  const long = '日常交流与点餐'.repeat(4);
  const entry = NewLessonReleaseEntry.from({ level: long, lessonInfo: long, releaseTime: long });
  const allLessonEndCard = AllLessonEndCard.from({ title: 'done', entries: [entry] });
  await showCard(HomeCard.from({ cardType: HomeCardType.HOME_CARD_TYPE_LESSON_END, allLessonEndCard }));
  const texts = [...document.querySelectorAll('.tk-text')].filter(({ textContent }) => textContent === long);
  expect(texts).toHaveLength(3);
  for (const text of texts) {
    // Needs real layout: the text has to end before the window's right edge, and `text-overflow`
    // has to be in force on the element itself.
    expect(text.getBoundingClientRect().right).toBeLessThan(window.innerWidth);
    expect(getComputedStyle(text).textOverflow).toBe('ellipsis');
  }
});
