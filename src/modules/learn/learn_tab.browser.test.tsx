import { beforeEach, describe, expect, test, vi } from 'vitest';
import { navigatorKey, routeObserver } from '@/global';
import { homeTabNotifier, LEARN_TAB } from '@/modules/home/home_notifiers';
import { lessonCompletedNotifier } from '@/modules/lesson/lesson_entry';
import { LoginService } from '@/modules/login/login_service';
import { Account } from '@/packages/account';
import { debugPrinter } from '@/platform';
import { type FakeHost, fakeHost } from '@/platform/testing';
import { type FakeServer, fakeServer } from '@/protocol/client/testing';
import {
  AdvanceFinishInfo,
  AdvancePopUp,
  CalendarEntrance,
  HomeCard,
  HomeCardType,
  HomeLessonCard,
  HomeMapNodeStatus,
  HomeNotice,
  HomePopUp,
  HomePopUpType,
  IMNotice,
  type ReqOfGetHomeMilestoneMap,
  type ReqOfHome,
  RespOfAckSkipLesson,
  RespOfGetHomeMilestoneMap,
  RespOfGetMapNodeCardInfo,
  RespOfHome,
  TopNotice,
} from '@/protocol/common';
import { Navigator, PageRouteBuilder, State, Text, ValueNotifier, view } from '@/toolkit';
import { findText, holdTime, type Shown, show, tap, wait } from '@/toolkit/testing';
import {
  learnLessonAni,
  learnMapPosVisibleNotifier,
  learnMapTeacherBubbleNotifier,
  learnNodeTapNotifier,
} from './learn_notifier';
import { LearnTab } from './learn_tab';
import { LearnMapDataCenter } from './map/learn_map_data_center';
import { setupTapMapNode } from './map/map_movement';
import { LearnDialogIntroManager } from './notification/learn_dialog_intro_manager';
import { courseMap, courseNodes } from './testing';

/** Ten lessons in each of five milestones. */
const nodes = courseNodes([10, 10, 10, 10, 10]);
const milestoneIds = [20000n, 21010n, 21020n, 21030n, 22010n];
/** A position in the fourth milestone. */
const PLACE = 38;

holdTime();

let host: FakeHost;
let server: FakeServer;
let shown: Shown;
/** The user's position on the server. */
let place: number;
let reviews: Record<number, number>;
const homeTab = new ValueNotifier(0);

function mapWith(statesOf: readonly bigint[], knownHash: string) {
  const map = courseMap(nodes, { at: place, reviews, statesOf });
  if (knownHash === map.homeMapHash) map.mapNodes = [];
  return map;
}

function home({ homeMapHash }: ReqOfHome) {
  return RespOfHome.from({ errNo: 0, milestoneMap: mapWith([milestoneIds[Math.floor(place / 11)]!], homeMapHash) });
}

function milestones({ milestoneIds: statesOf, homeMapHash }: ReqOfGetHomeMilestoneMap) {
  return RespOfGetHomeMilestoneMap.from({ errNo: 0, homeMilestoneMap: mapWith(statesOf, homeMapHash) });
}

const homeWith = (fields: Partial<RespOfHome>) => (request: ReqOfHome) => Object.assign(home(request), fields);

/** Holds the next response to a home request until the returned function is called. */
function holdHome(answer = home): () => void {
  let answerLate = () => {};
  const late = (request: ReqOfHome) => {
    const old = answer(request);
    return new Promise<RespOfHome>((resolve) => (answerLate = () => resolve(old)));
  };
  server.answer({ HomeV2: late });
  return () => answerLate();
}

const levelUp = HomeNotice.from({
  popUp: HomePopUp.from({
    popType: HomePopUpType.HomeAdvancePop,
    advancePop: AdvancePopUp.from({ finishInfo: AdvanceFinishInfo.from({ title: 'A2' }) }),
  }),
});

function cardOf(title: string) {
  const lessonCard = HomeLessonCard.from({ title });
  const card = HomeCard.from({ cardType: HomeCardType.HOME_CARD_TYPE_LESSON, lessonCard });
  return RespOfGetMapNodeCardInfo.from({ errNo: 0, card });
}

const asked = () => server.requestsOf('GetHomeMilestoneMap').map((request) => request.milestoneIds);
const homeRequests = () => server.requestsOf('HomeV2');
const text = () => shown.element.textContent;
/** Ids of the milestones whose node states have loaded. */
const known = () => [...LearnMapDataCenter.instance.nodeInfoMap.keys()].sort();
const list = () => shown.element.querySelector('.tk-scroll')!;
const scroll = () => list().dispatchEvent(new WheelEvent('wheel', { deltaY: 10, bubbles: true }));

function logIn(userID: bigint | null) {
  const user = userID === null ? { status: false } : { status: true, userID };
  host.emit('plugins.vantoria.io/account_event', { type: 1, ...user });
}

async function open() {
  const first = new PageRouteBuilder(() => <LearnTab homeTabNotifier={homeTab} />);
  shown = await show(<Navigator globalKey={navigatorKey} observers={[routeObserver]} initialRoutes={() => [first]} />);
}

/** The learn tab, once the app knows what to show. */
class LaterState extends State {
  private _isReady = false;
  override initState = () => void this.after(100, () => this.setState(() => (this._isReady = true)));
  build = () => this._isReady && <LearnTab homeTabNotifier={homeTab} />;
}
const Later = view(LaterState);

async function coverAndReturn() {
  void navigatorKey.currentState!.push(new PageRouteBuilder(() => <Text>page</Text>));
  await wait(50);
  navigatorKey.currentState!.pop();
}

beforeEach(async () => {
  vi.spyOn(debugPrinter, 'print').mockImplementation(() => {});
  host = fakeHost({
    common: { showHome: () => null },
    tallyo: { onEventV3: () => null },
    'plugins.vantoria.io/account_method': {
      getLoginStatus: () => true,
      getUserProfile: () => ({ status: true, userID: 7n }),
    },
  });
  server = fakeServer(host, { HomeV2: home, GetHomeMilestoneMap: milestones });
  place = PLACE;
  reviews = {};
  Account.forget();
  LoginService.forget();
  LearnMapDataCenter.forget();
  LearnDialogIntroManager.forget();
  // A test that ends during a walk leaves it in this process-wide notifier.
  learnLessonAni.value = null;
  await Account.instance.init();
});

test('shows the map at the next lesson, calls showHome and fetches the remaining milestones', async () => {
  await open();
  await vi.waitFor(() => expect(host.argsOf('common', 'showHome')).toHaveLength(1));
  expect(asked()).toEqual([[20000n, 21010n], [21020n]]);
  expect(known()).toEqual(milestoneIds.slice(0, 4));
  expect(text()).toContain('5');
  const { currentIndex, nodes: shownNodes } = LearnMapDataCenter.instance.curInfo!;
  expect(shownNodes[currentIndex!]!.nodeStatus).toBe(HomeMapNodeStatus.HOME_MAP_NODE_STATUS_UNLOCKED);
});

test.each([
  ['no answer', () => undefined],
  ['an error number', () => RespOfGetHomeMilestoneMap.from({ errNo: 5 })],
  ['an empty answer', () => RespOfGetHomeMilestoneMap.from({ errNo: 0 })],
])('%s while scrolling leaves the map unchanged; a later scroll retries', async (_, answer) => {
  server.answer({ GetHomeMilestoneMap: answer });
  await open();
  await vi.waitFor(() => expect(asked()).toHaveLength(1));
  await wait(100);
  const before = text();
  scroll();
  await wait(50);
  expect([text(), known(), asked().length]).toEqual([before, [21030n], 1]);

  server.answer({ GetHomeMilestoneMap: milestones });
  await wait(3000);
  scroll();
  await vi.waitFor(() => expect(known()).toEqual(milestoneIds.slice(0, 4)));
});

test("drops the previous user's response and loads the new user's map", async () => {
  const answerLate = holdHome();
  await open();
  await vi.waitFor(() => expect(homeRequests()).toHaveLength(1));
  logIn(null);
  logIn(8n);
  place = 2;
  server.answer({ HomeV2: home });
  answerLate();
  await vi.waitFor(() => expect(LearnMapDataCenter.instance.curInfo?.currentIndex).toBe(nodes.length - 2));
  expect(homeRequests()[1]!.has('userPosition')).toBe(false);
  expect(known()).toEqual([20000n]);
});

test.each(['HomeV2', 'GetHomeMilestoneMap'] as const)(
  "a new user's requests don't wait for a pending %s of the previous user",
  async (name) => {
    server.answer({ [name]: () => new Promise(() => {}) });
    await open();
    await vi.waitFor(() => expect(server.calls).toContain(name));
    logIn(null);
    logIn(8n);
    server.answer({ HomeV2: home, GetHomeMilestoneMap: milestones });
    await vi.waitFor(() => expect(known()).toEqual(milestoneIds.slice(0, 4)));
  },
);

test('hides the map immediately on logout', async () => {
  await open();
  await vi.waitFor(() => expect(list()).not.toBeNull());
  server.answer({ HomeV2: () => new Promise(() => {}) });
  logIn(null);
  await wait(20);
  expect(list()).toBeNull();
});

test('returning from a page fetches once', async () => {
  await open();
  await vi.waitFor(() => expect(list()).not.toBeNull());
  await coverAndReturn();
  homeTab.value = 1;
  homeTab.value = 0;
  await wait(400);
  expect(homeRequests()).toHaveLength(2);
  expect(homeRequests()[1]!.homeMapHash).not.toBe('');
  expect(homeRequests()[1]!.userPosition.equals(nodes[PLACE]!.nodeId)).toBe(true);
  expect(list()).not.toBeNull();
});

test.each([
  ['the login itself', 100, 1],
  ['a page that went on after a login', 5000, 2],
  ['a lesson that could only be completed after a login', 1000, 2],
])('returning from %s, %i ms after the login, makes %i requests', async (name, stay, requests) => {
  await open();
  logIn(null);
  await wait(1000);
  const before = homeRequests().length;
  void navigatorKey.currentState!.push(new PageRouteBuilder(() => <Text>page</Text>));
  logIn(8n);
  await wait(stay);
  if (name.includes('lesson')) lessonCompletedNotifier.notifyListeners();
  navigatorKey.currentState!.pop();
  await wait(1000);
  expect(homeRequests().length - before).toBe(requests);
});

test('closing a pop-up that came right after a login makes no request', async () => {
  await open();
  logIn(null);
  await wait(1000);
  const notice = HomeNotice.from({ popUp: HomePopUp.from({ popType: HomePopUpType.CampGoal, popKey: 'key' }) });
  server.answer({ HomeV2: homeWith({ notice }) });
  logIn(8n);
  await wait(400);
  await vi.waitFor(() => expect(navigatorKey.currentState!.routes).toHaveLength(2));
  await wait(5000);
  const before = homeRequests().length;
  navigatorKey.currentState!.pop();
  await wait(1000);
  expect(homeRequests()).toHaveLength(before);
});

describe('when the check-in day has changed', () => {
  const EVENING = '2026-03-01T22:00+08:00';
  const NIGHT = '2026-03-02T01:30+08:00';
  const MORNING = '2026-03-02T07:00+08:00';
  const studied = (userStudyDuration: number) =>
    homeWith({ calendarEntrance: CalendarEntrance.from({ userStudyDuration, clockInThreshold: 600 }) });

  /** Opens the map of a learner who has studied for twelve minutes that day. */
  async function openAt(time: string) {
    vi.setSystemTime(new Date(time));
    server.answer({ HomeV2: studied(720) });
    await open();
    await vi.waitFor(() => expect(text()).toContain('12/10'));
    await wait(500);
  }

  async function returnAt(time: string) {
    host.emit('platform/lifecycle', 'paused');
    vi.setSystemTime(new Date(time));
    host.emit('platform/lifecycle', 'resumed');
    await wait(50);
  }

  test.each([
    { when: 'in the morning', before: EVENING, after: MORNING, requests: 2 },
    { when: 'after the clock was set back', before: MORNING, after: EVENING, requests: 2 },
    { when: 'shortly after midnight', before: EVENING, after: NIGHT, requests: 1 },
    { when: 'after 2:00, when check-in days end', before: NIGHT, after: '2026-03-02T02:30+08:00', requests: 2 },
  ])('returns to the app $when make $requests requests in all', async ({ before, after, requests }) => {
    await openAt(before);
    await returnAt(after);
    await returnAt(after);
    expect(homeRequests()).toHaveLength(requests);
  });

  test('closing a pop-up that was left open loads the new day', async () => {
    const notice = HomeNotice.from({ popUp: HomePopUp.from({ popType: HomePopUpType.CampGoal, popKey: 'key' }) });
    vi.setSystemTime(new Date(EVENING));
    server.answer({ HomeV2: homeWith({ notice }) });
    await open();
    await vi.waitFor(() => expect(navigatorKey.currentState!.routes).toHaveLength(2));
    await returnAt(MORNING);
    server.answer({ HomeV2: studied(0) });
    navigatorKey.currentState!.pop();
    await vi.waitFor(() => expect(text()).toContain('00/10'));
  });

  async function switchTabs() {
    homeTab.value = 1;
    homeTab.value = 0;
  }

  test.each([
    ['the background', () => returnAt(MORNING)],
    ['a page', coverAndReturn],
    ['the other tab', switchTabs],
  ])(
    'the map stays if the first return, from %s, finds no network; the next return tries again',
    async (_, comeBack) => {
      await openAt(EVENING);
      server.answer({ HomeV2: () => undefined });
      vi.setSystemTime(new Date(MORNING));
      await comeBack();
      await wait(500);
      expect([homeRequests().length, text()]).toEqual([2, expect.stringContaining('12/10')]);
      server.answer({ HomeV2: studied(0) });
      await returnAt(MORNING);
      await vi.waitFor(() => expect(text()).toContain('00/10'));
    },
  );

  test("a response that was on its way over night doesn't count as the new day's", async () => {
    await openAt(EVENING);
    const answerLate = holdHome(studied(720));
    await coverAndReturn();
    await wait(50);
    host.emit('platform/lifecycle', 'paused');
    vi.setSystemTime(new Date(MORNING));
    answerLate();
    server.answer({ HomeV2: studied(0) });
    await wait(50);
    host.emit('platform/lifecycle', 'resumed');
    await vi.waitFor(() => expect(text()).toContain('00/10'));
  });
});

test('brings the back-to-position button back on a return, without its coach mark', async () => {
  homeTabNotifier.value = LEARN_TAB;
  await open();
  await vi.waitFor(() => expect(known()).toHaveLength(4));
  const navigator = navigatorKey.currentState!;
  void navigator.push(new PageRouteBuilder(() => <Text>page</Text>));
  await wait(400);
  list().dispatchEvent(new WheelEvent('wheel', { deltaY: -3000, bubbles: true }));
  await wait(100);
  learnMapPosVisibleNotifier.value = false;
  navigator.pop();
  await wait(600);
  expect(learnMapPosVisibleNotifier.value).toBe(true);
  expect(navigator.routes).toHaveLength(1);
});

test.each([
  ['a pop-up that showed nothing', HomePopUpType.HomeCommonPop, 2],
  ["a pop-up's page", HomePopUpType.CampGoal, 1],
  ["a lesson on a pop-up's page", HomePopUpType.CampGoal, 2],
])('returning after %s (type %i) makes %i requests in all', async (name, popType, requests) => {
  const notice = HomeNotice.from({ popUp: HomePopUp.from({ popType, popKey: 'key' }) });
  server.answer({ HomeV2: homeWith({ notice }) });
  await open();
  const navigator = navigatorKey.currentState!;
  if (popType === HomePopUpType.CampGoal) {
    await vi.waitFor(() => expect(navigator.routes).toHaveLength(2));
    void navigator.pushReplacement(new PageRouteBuilder(() => <Text>page</Text>));
    if (name.includes('lesson')) lessonCompletedNotifier.notifyListeners();
    await wait(50);
    navigator.pop();
  } else {
    await vi.waitFor(() => expect(server.calls).toContain('PopUpAck'));
    await vi.dynamicImportSettled();
    await coverAndReturn();
  }
  await wait(400);
  expect(homeRequests()).toHaveLength(requests);
});

test('a lesson that is completed after its learner has left it refreshes the map, also during a refresh', async () => {
  await open();
  await vi.waitFor(() => expect(list()).not.toBeNull());
  lessonCompletedNotifier.notifyListeners();
  await wait(50);
  expect(homeRequests()).toHaveLength(2);

  const answerLate = holdHome();
  await coverAndReturn();
  await wait(50);
  place++;
  server.answer({ HomeV2: home });
  lessonCompletedNotifier.notifyListeners();
  answerLate();
  await vi.waitFor(() => expect(LearnMapDataCenter.instance.curInfo?.currentIndex).toBe(nodes.length - place));
});

test("an answer to the map's card refreshes it, although a refresh is running and a tap has replaced the card", async () => {
  let answerSkip = () => {};
  const AckSkipLesson = () =>
    new Promise<RespOfAckSkipLesson>((resolve) => {
      answerSkip = () => resolve(RespOfAckSkipLesson.from({ errNo: 0 }));
    });
  const skipOffer = HomeCard.from({ cardType: HomeCardType.HOME_CARD_TYPE_SKIP_LESSON });
  server.answer({ HomeV2: homeWith({ card: skipOffer }), AckSkipLesson, GetMapNodeCardInfo: () => cardOf('tapped') });
  await open();
  await vi.waitFor(() => expect(text()).toContain('留在当前'));
  const answerLate = holdHome(homeWith({ card: skipOffer }));
  await coverAndReturn();
  await wait(500);
  server.answer({ HomeV2: homeWith({ card: cardOf('next').card }) });
  await tap(findText('留在当前')!);
  setupTapMapNode(false, nodes[2]!.nodeId);
  await wait(600);
  expect(text()).not.toContain('留在当前');
  answerSkip();
  answerLate();
  await vi.waitFor(() => expect(text()).toContain('next'));
});

test.each(['main', 'next'])(
  "a refresh that brings the card '%s' keeps a node that was tapped meanwhile",
  async (title) => {
    let answerTap = () => {};
    const GetMapNodeCardInfo = () =>
      new Promise<RespOfGetMapNodeCardInfo>((resolve) => (answerTap = () => resolve(cardOf('tapped'))));
    const { card } = cardOf('main');
    server.answer({ HomeV2: homeWith({ card }), GetMapNodeCardInfo });
    await open();
    await vi.waitFor(() => expect(text()).toContain('main'));
    const notice = HomeNotice.from({ topNotice: TopNotice.from({ id: 5n }) });
    const answerHome = holdHome(homeWith({ card: cardOf(title).card, notice }));
    await coverAndReturn();
    setupTapMapNode(false, nodes[2]!.nodeId);
    await wait(50);
    answerHome();
    await wait(50);
    answerTap();
    await vi.waitFor(() => expect(text()).toContain('tapped'));
    expect(learnNodeTapNotifier.value?.tapNodeId).toBe(nodes[2]!.nodeId);
  },
);

test("a teacher's message that is newer than the home data stays when milestones arrive", async () => {
  let answerMilestones = () => {};
  const late = (request: ReqOfGetHomeMilestoneMap) =>
    new Promise<RespOfGetHomeMilestoneMap>((resolve) => (answerMilestones = () => resolve(milestones(request))));
  server.answer({ GetHomeMilestoneMap: late });
  await open();
  await vi.waitFor(() => expect(asked()).toHaveLength(1));
  const message = IMNotice.from({ id: 5n });
  learnMapTeacherBubbleNotifier.value = message;
  answerMilestones();
  await vi.waitFor(() => expect(known()).toHaveLength(3));
  expect(learnMapTeacherBubbleNotifier.value).toBe(message);
});

test('after a lesson plays the walk, then fetches the missing milestones', async () => {
  const lastOfMilestone = 43;
  reviews = { [lastOfMilestone]: 2 };
  place = lastOfMilestone;
  await open();
  await vi.waitFor(() => expect(known()).toEqual(milestoneIds.slice(0, 4)));
  const reviewCount = () => LearnMapDataCenter.instance.curInfo!.nodes.at(-1 - lastOfMilestone)!.reviewCount;
  expect(reviewCount()).toBe(2);

  place++;
  reviews = {};
  await coverAndReturn();
  await vi.waitFor(() => expect(learnLessonAni.value).not.toBeNull());
  const askedBefore = asked().length;
  scroll();
  await wait(1000);
  expect([asked().length, reviewCount()]).toEqual([askedBefore, 2]);
  await vi.waitFor(() => expect(learnLessonAni.value).toBeNull());
  await vi.waitFor(() => expect(reviewCount()).toBe(0));
});

test('a walk held by a pop-up does not block milestone requests', async () => {
  await open();
  await vi.waitFor(() => expect(known()).toHaveLength(4));
  place = 44;
  server.answer({ HomeV2: homeWith({ notice: levelUp }) });
  await coverAndReturn();
  await vi.waitFor(() => expect(learnLessonAni.value).not.toBeNull());
  const askedBefore = asked().length;
  await wait(3000);
  scroll();
  await wait(50);
  expect([learnLessonAni.value !== null, asked().length > askedBefore]).toEqual([true, true]);
});

test('a level-up that has been shown holds no further walk, although the server still announces it', async () => {
  server.answer({ HomeV2: homeWith({ notice: levelUp }) });
  await open();
  const navigator = navigatorKey.currentState!;
  await vi.waitFor(() => expect(navigator.routes).toHaveLength(2));
  await wait(400);
  navigator.pop();
  await wait(400);
  place++;
  await coverAndReturn();
  await vi.waitFor(() => expect(learnLessonAni.value).not.toBeNull());
  await vi.waitFor(() => expect(learnLessonAni.value).toBeNull());
});

test('at a start by a notification, a pop-up waits until its page has closed', async () => {
  LearnDialogIntroManager.forget();
  const popUp = HomePopUp.from({ popType: HomePopUpType.HomeCompanionSelfExcess, popKey: 'key' });
  const notice = HomeNotice.from({ popUp });
  server.answer({ HomeV2: homeWith({ notice }) });
  const entry = new PageRouteBuilder(() => <Later />, { settings: { name: 'home' } });
  shown = await show(<Navigator globalKey={navigatorKey} observers={[routeObserver]} initialRoutes={() => [entry]} />);
  const navigator = navigatorKey.currentState!;
  void navigator.push(new PageRouteBuilder(() => <Text>word</Text>, { settings: { name: 'word' } }));
  const names = () => navigator.routes.map(({ settings }) => settings.name);
  await vi.waitFor(() => expect(host.argsOf('common', 'showHome')).toHaveLength(1));
  await vi.dynamicImportSettled();
  await wait(500);
  expect([names(), server.requestsOf('PopUpAck')]).toEqual([['home', 'word'], []]);
  navigator.pop();
  await vi.waitFor(() => expect(names()).toEqual(['home', undefined]));
});

test.each([
  ['no answer', () => undefined, '你访问的页面加载失败'],
  ['an error number', () => RespOfHome.from({ errNo: 5 }), '你访问的页面加载失败'],
  ['no nodes', () => RespOfHome.from({ errNo: 0 }), ''],
])('%s to the home request ends loading and calls showHome', async (_, answer, message) => {
  server.answer({ HomeV2: answer });
  await open();
  await vi.waitFor(() => expect(host.argsOf('common', 'showHome')).toHaveLength(1));
  expect(text()).toContain(message);
  expect(list()).toBeNull();
});
