/*
 * Runs the plan, guidance and reminder pages and two of their widgets in a real browser, against a
 * fake host and canned server answers. A test mounts a page, taps or drags as a learner would,
 * waits for timers and transitions, and then compares the visible text with the requests, events
 * and host calls that were recorded. Several tests hold an answer back on purpose, to act while a
 * save or a query is still pending. Accounts and toasts live in shared modules, so they are reset
 * where a leftover would disturb the next test.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { routerHooks } from '@/infra/router/router_hooks';
import { RouterUtil } from '@/infra/router/router_util';
import { StudyProgressWidget } from '@/infra/widget/study/study_progress';
import { toastManager } from '@/infra/widget/toast/toast_manager';
import { Account } from '@/packages/account';
import { switchUser } from '@/packages/account/testing';
import { debugPrinter } from '@/platform';
import { fakeHost } from '@/platform/testing';
import {
  FormatString,
  RespOfGetPlanStudyHint,
  RespOfSetLearnPlan,
  RespOfStudyPlanMission,
  StudyPlanCard,
  StudyPlanMedal,
  StudyPlanMission,
} from '@/protocol/common';
import { PageRouteBuilder, Text } from '@/toolkit';
import { Finger, findText, holdTime, show, wait } from '@/toolkit/testing';
import { showGuidePage } from '../testing';
import { SelectButton } from '../widgets/select_button';
import { LearnReminder } from './learn_reminder/learn_reminder';
import { MakeLearnPlan } from './make_learn_plan';
import { PlanGuidance } from './plan_guide/plan_guidance';
import { levelInfo } from './testing';

holdTime();
beforeEach(() => {
  // Some tests make calls fail, and the pages print those errors.
  vi.spyOn(debugPrinter, 'print').mockImplementation(() => {});
  // The manager is shared, so a toast left by one test would turn up in the page text of the next.
  toastManager.dismissAll({ showAnim: false });
});

/**
 * Horizontal only, in viewport coordinates, which is enough to compare a handle or a label with
 * its goal.
 */
const centreOf = (element: Element) => {
  const { left, width } = element.getBoundingClientRect();
  return left + width / 2;
};

describe('the plan page', () => {
  const page = <MakeLearnPlan toHome={false} enterFrom="mine" scene="" />;

  test('the handle follows the finger, vibrates on a new choice and snaps', async () => {
    const app = await showGuidePage(page, { GetLevelInfo: () => levelInfo() });
    await wait(100);
    // 16 to 20 lessons at five a week round up to 4 weeks. The preselected target is already in
    // the title before any touch.
    expect(app.text()).toMatch(/4周.*从A1初级提升至A1高级会点餐会问路/);
    const handle = app.element.querySelector('[alt="拖动选择目标"]')!;
    const start = centreOf(handle);
    const finger = new Finger().down(handle).move(25);
    await wait(50);
    // With 0 digits the tolerance is half a pixel: during a drag the handle isn't pulled to an
    // item yet.
    expect(centreOf(handle)).toBeCloseTo(start + 25, 0);
    finger.move(30);
    await wait(50);
    // The texts change before the finger is lifted. Two months stand for 6 to 9 weeks, as the
    // weeks are divided by 4 and rounded.
    expect(app.text()).toMatch(/2个月.*提升至B2等级/);
    finger.up();
    // Leaves time for the snap, after which the handle sits exactly over the label of its choice.
    await wait(300);
    const last = findText('B2', app.element)!;
    expect(centreOf(handle)).toBeCloseTo(centreOf(last), 0);
    // Two moves but a single new choice; neither the preselection nor the snap may vibrate.
    expect(app.host.argsOf('platform', 'vibrate')).toHaveLength(1);
    // A0 lies behind the learner, so the tap ends at the nearest target that is still ahead.
    await app.tapText('A0');
    expect(app.text()).toContain('提升至A1中级');
  });

  test('a new choice leaves the rest of the chart alone', async () => {
    const app = await showGuidePage(page, { GetLevelInfo: () => levelInfo() });
    // The chart has to finish its first drawing before the spy is set, or those strokes would
    // count.
    await wait(700);
    // Set on the prototype, so a stroke on any 2D canvas of the page is noticed.
    const stroke = vi.spyOn(CanvasRenderingContext2D.prototype, 'stroke');
    await app.tapText('B2');
    expect(app.text()).toContain('提升至B2等级');
    expect(stroke).not.toHaveBeenCalled();
  });

  test('saves once however often it is confirmed, and again after a failure', async () => {
    // Each request puts its own resolver here, which keeps the save pending until the test answers
    // it.
    let respond = (_: RespOfSetLearnPlan) => {};
    const SetLearnPlan = () => new Promise<RespOfSetLearnPlan>((resolve) => (respond = resolve));
    const app = await showGuidePage(page, { GetLevelInfo: () => levelInfo(), SetLearnPlan });
    await wait(100);
    // The first round fails and must leave the page open for a second try; the second succeeds and
    // closes it.
    for (const errNo of [4, 0]) {
      await app.tapText('确定专属计划');
      // Comes while the first save is unanswered, so it must not send anything.
      await app.tapText('确定专属计划');
      respond(RespOfSetLearnPlan.from({ errNo }));
      await wait(600);
      expect(app.route.isActive).toBe(errNo !== 0);
    }
    const plan = { aimLevel: 2, aimMileStone: 3, aimStudyDays: 5 };
    // Four taps, two requests: one for each round.
    expect(app.server.requestsOf('SetLearnPlan')).toEqual([plan, plan]);
    // The second event comes from the guidance page that has replaced this one.
    expect(app.events('enter_page')).toEqual(['plan_make', 'mine_mission']);
  });

  test("doesn't save the plan for another learner who logs in while the tap waits", async () => {
    Account.forget();
    const host = fakeHost();
    await switchUser(host, 7);
    const app = await showGuidePage(page, { GetLevelInfo: () => levelInfo() }, host);
    await wait(100);
    let respond!: (type: string) => void;
    const held = new Promise<string>((resolve) => (respond = resolve));
    // Replaced only after the page has loaded. The open query holds the tap in `hasNetwork`, past
    // the logout check but before the sending.
    host.answer({ platform: { getConnection: () => held } });
    await app.tapText('确定专属计划');
    // The tap began as learner 7 and goes on while 8 is logged in.
    await switchUser(host, 8);
    await wait(100);
    respond('wifi');
    await wait(100);
    expect(app.server.calls).not.toContain('SetLearnPlan');
  });

  test('after a late save, goes home once the page that was opened meanwhile has closed', async () => {
    let respond = (_: RespOfSetLearnPlan) => {};
    const SetLearnPlan = () => new Promise<RespOfSetLearnPlan>((resolve) => (respond = resolve));
    const toHome = <MakeLearnPlan toHome enterFrom="" scene="" />;
    const app = await showGuidePage(toHome, { GetLevelInfo: () => levelInfo(), SetLearnPlan });
    await wait(100);
    await app.tapText('确定专属计划');
    // Covers the plan page while the save is pending; a duration of 0 rules out effects of a
    // transition.
    void app.navigator.push(new PageRouteBuilder(() => <Text>notice</Text>, { duration: 0 }));
    respond(RespOfSetLearnPlan.from({ errNo: 0 }));
    await wait(600);
    // The save has succeeded by now, but going home must not pull away the page that lies on top.
    expect([app.text().includes('notice'), app.opened]).toEqual([true, []]);
    app.navigator.pop();
    await wait(100);
    expect(app.opened).toMatchObject([['//main', { log_enter_from: 'plan_make' }]]);
  });

  // `count` is also the expected number of requests: an empty course offers no choice and sends
  // nothing, a single item is chosen by itself and sent once.
  test.each([0, 1])('survives a course of %i items', async (count) => {
    const levelIntro = levelInfo().levelIntro.slice(0, count);
    const app = await showGuidePage(page, { GetLevelInfo: () => levelInfo({ levelIntro, userLevel: 0 }) });
    await wait(700);
    await app.tapText('确定专属计划');
    await wait(50);
    // With no items, or no distance between items, a division would leave these words in styles or
    // attributes.
    expect(app.element.innerHTML).not.toMatch(/NaN|Infinity/);
    expect(app.server.requestsOf('SetLearnPlan')).toHaveLength(count);
  });
});

test('the progress block counts up to a changed progress', async () => {
  fakeHost();
  const block = (progress: number) => (
    <StudyProgressWidget lineWidth={300} studyPlanMission={StudyPlanMission.from({ progress, mainTitle: '完成' })} />
  );
  const shown = await show(block(0));
  // The same mounted block gets each value in turn, so the count starts from the previous one.
  // Values above 100 aren't capped, and the main title joins the text there.
  for (const [progress, text] of [
    [0, '0%'],
    [37, '37%'],
    [150, '完成150%'],
  ] as const) {
    await shown.show(block(progress));
    // Allows 10 ms for each percent plus 50, which makes 1550 ms for 150.
    await wait(progress * 10 + 50);
    expect(shown.element.textContent).toBe(text);
  }
});

test('long texts stay inside the progress block and the options of a chooser', async () => {
  fakeHost();
  const long = '能独立完成购物和点餐，'.repeat(5);
  // The argument replaces the `$`, so the title is long on both sides of it.
  const card = StudyPlanCard.from({
    title: FormatString.from({ format: `${long}$${long}`, args: ['5'] }),
    subtitle: long,
  });
  const mission = { progress: 100, mainTitle: long, nowLevel: long, nextLevel: long, cardList: [card, card] };
  const views = [
    <StudyProgressWidget key="progress" lineWidth={300} studyPlanMission={StudyPlanMission.from(mission)} />,
    <SelectButton key="option" title={long} subTitle={long} isSelected callback={() => {}} />,
  ];
  for (const view of views) {
    const { element } = await show(view);
    const { left, right } = element.getBoundingClientRect();
    // An ellipsis made by CSS leaves `textContent` whole, so the cut texts can still be found by
    // their full beginning.
    const texts = [...element.querySelectorAll('.tk-text')].filter((text) => text.textContent?.startsWith(long));
    // Without this, a view in which no text was found would pass the loop below unchecked.
    expect(texts.length).toBeGreaterThan(1);
    for (const text of texts) {
      const box = text.getBoundingClientRect();
      expect([box.left >= left, box.right <= right, getComputedStyle(text).textOverflow]).toEqual([
        true,
        true,
        'ellipsis',
      ]);
    }
  }
});

describe('the guidance page', () => {
  const medal = (milestoneId: number, isFinished: boolean) =>
    StudyPlanMedal.from({ milestoneId, isFinished, medalName: `${milestoneId}号阶段徽章` });
  // A function, so every request gets a response of its own. Two of the three medals are earned,
  // which makes 21010 the latest.
  const mission = () =>
    RespOfStudyPlanMission.from({
      errNo: 0,
      mainTitle: '一二三四五六七八九十百千',
      medalList: [medal(20000, true), medal(21010, true), medal(5, false)],
      btnTxt: '继续',
      schema: '//next',
    });

  test('cuts long texts, and opens the wall centred on the latest medal', async () => {
    const app = await showGuidePage(<PlanGuidance enterFrom="" />, { StudyPlanMission: mission });
    // The title has twelve characters and is cut after the tenth, so 百 may not follow.
    expect(app.text()).toMatch(/九十(?!百)/);
    await app.tapText('已经在学习的路上，累积了2个阶段徽章');
    await wait(500);
    const name = findText('21010号阶段', app.element)!;
    // The wall opens at the latest earned medal, neither at the first nor at the unearned last
    // one.
    expect(centreOf(name)).toBeCloseTo(centreOf(app.element), 0);
    // Only the latest call counts, as the page below may have set the icons before.
    expect(app.host.argsOf('platform', 'setStatusBarIcons').at(-1)).toBe('light');
  });

  test('follows a plan that was changed on the page above, and keeps the old one if it can’t', async () => {
    // The handler reads this variable at each request, so assigning it changes what the server
    // says next.
    let answer = { mainTitle: 'A1', errNo: 0 };
    const StudyPlanMission = () => RespOfStudyPlanMission.from(answer);
    const app = await showGuidePage(<PlanGuidance enterFrom="" />, { StudyPlanMission });
    const titles: unknown[] = [];
    // Assigns to the outer `answer` itself. Each round then covers the page and uncovers it again,
    // which makes it ask the server anew.
    for (answer of [
      { mainTitle: 'B2', errNo: 0 },
      { mainTitle: '', errNo: 3 },
    ]) {
      void app.navigator.push(new PageRouteBuilder(() => null, { duration: 0 }));
      await wait(50);
      app.navigator.pop();
      await wait(100);
      // Takes the first of the old title, the new title and an error text, so a page that turned
      // into an error page would show.
      titles.push(app.text().match(/A1|B2|失败/)?.[0]);
    }
    expect(titles).toEqual(['B2', 'B2']);
  });

  // Without the stored preference the button leads to the reminder first; once it is `false`, the
  // button follows the `schema` of the mission.
  test.each([
    [{}, '//learn_reminder'],
    [{ firstTimeToLearnPlan: false }, '//next'],
  ])('with %j its button opens %s', async (preferences, url) => {
    const host = fakeHost({}, { preferences });
    const app = await showGuidePage(<PlanGuidance enterFrom="" />, { StudyPlanMission: mission }, host);
    const navigator = vi.spyOn(RouterUtil(), 'navigator');
    // Stands in for one navigation, so the target is recorded but not opened.
    navigator.mockResolvedValueOnce(undefined);
    await app.tapText('继续');
    await wait(50);
    expect(navigator.mock.lastCall![1]).toBe(url);
    expect(app.stored()).toEqual(['firstTimeToLearnPlan']);
  });
});

test.each([
  ['确定专属计划', 'SetLearnPlan', <MakeLearnPlan key="" toHome={false} enterFrom="" scene="" />],
  ['确认设置', 'SetPlanStudyHint', <LearnReminder key="" />],
] as const)('%s asks a learner who has been logged out for the login', async (button, operation, page) => {
  // The page loads for learner 7 and is logged out only afterwards, so it is the tap that meets
  // the missing login.
  Account.forget();
  const app = await showGuidePage(<Text>home</Text>, {
    GetLevelInfo: () => levelInfo(),
    PlanStudyHint: () => RespOfGetPlanStudyHint.from({ errNo: 0 }),
  });
  await switchUser(app.host, 7);
  const route = new PageRouteBuilder(() => page, { duration: 0 });
  void app.navigator.push(route);
  await wait(100);
  await switchUser(app.host);
  await wait(50);
  // Spying again on the same method yields the same mock, so the calls of the previous case have
  // to be cleared. The login succeeds at once.
  const requestLogin = vi
    .spyOn(routerHooks, 'requestLogin')
    .mockClear()
    .mockImplementation(() => switchUser(app.host, 7));
  await app.tapText(button);
  await wait(600);
  // The first tap does no more than ask for the login: nothing is sent and the page stays.
  expect([requestLogin.mock.calls.length, app.server.requestsOf(operation).length, route.isActive]).toEqual([
    1,
    0,
    true,
  ]);
  await app.tapText(button);
  await wait(100);
  // The count of logins stays at 1, so the second tap goes straight to the request.
  expect([requestLogin.mock.calls.length, app.server.requestsOf(operation).length]).toEqual([1, 1]);
});

describe('the reminder page', () => {
  // `hasPermission` is passed as a function, so a test can change its answer later or let it
  // throw. The returned `hint` is the very object the server replies with, so changing it changes
  // the next reply.
  async function showReminder(fields: Partial<RespOfGetPlanStudyHint>, hasPermission: () => number) {
    const hint = RespOfGetPlanStudyHint.from({ errNo: 0, hintHour: 9, hintMinute: 5, ...fields });
    const host = fakeHost({
      notification: { hasPermission, openNotificationSetting: () => null },
      common: {
        openWeChat: () => true,
        // Takes two seconds, which leaves room for a second tap and for the progress indicator.
        save_photo_gallery: () => new Promise((resolve) => setTimeout(resolve, 2000, true)),
      },
    });
    const app = await showGuidePage(<LearnReminder />, { PlanStudyHint: () => hint }, host);
    // In document order: the app's reminder first, WeChat's second.
    const switches = () => [...app.element.querySelectorAll('[role=switch]')].map((one) => one.ariaChecked === 'true');
    const returnToApp = async () => {
      for (const state of ['paused', 'resumed']) host.emit('platform/lifecycle', state);
      await wait(100);
    };
    return { ...app, hint, switches, returnToApp };
  }

  test('sends the chosen time, and reports a lost save after closing', async () => {
    // The failing query doesn't switch the stored reminder off; the request below still carries
    // `appHint: true`.
    const app = await showReminder({ appHint: true, hintHour: 12 }, () => {
      throw new Error('no answer');
    });
    await app.tapText('12:05');
    await wait(400);
    expect(app.text()).toContain('12点');
    // One key for each wheel, by its index. Together they turn 12:05 into 01:10: the hour passes
    // from 12 to 1, and the minutes move by five.
    for (const [wheel, key] of ['ArrowDown', 'ArrowUp', 'ArrowUp'].entries()) {
      const event = new KeyboardEvent('keydown', { key, bubbles: true });
      app.element.querySelectorAll('[role=slider]')[wheel]!.dispatchEvent(event);
    }
    await wait(50);
    expect(app.text()).toContain('01点');
    await app.tapText('确定');
    await wait(400);
    await app.tapText('确认设置');
    await wait(400);
    expect(app.server.requestsOf('SetPlanStudyHint')).toEqual([
      { appHint: true, wxHint: false, hintHour: 1, hintMinute: 10 },
    ]);
    // No answer was set up for the save. The page has closed over the home text, and the toast
    // still reports the loss.
    expect(app.text()).toBe('home网络不佳，请重试');
  });

  test('without permission, leads to the system settings and leaves the switch off', async () => {
    let permission = 0;
    const app = await showReminder({ appHint: true, wxHint: true }, () => permission);
    // Both reminders are stored as on, but the stored value alone isn't enough to show them so.
    expect(app.switches()).toEqual([false, false]);
    await app.tapLabel('APP每日学习提醒');
    await wait(300);
    await app.tapText('去设置');
    await wait(400);
    expect(app.host.argsOf('notification', 'openNotificationSetting')).toHaveLength(1);
    // The host's function reads this variable, so the page learns of it when it asks again after
    // the return.
    permission = 1;
    await app.returnToApp();
    expect(app.text()).toContain('获取权限成功');
    // The new permission is announced, but the learner has to turn the switch on.
    expect(app.switches()).toEqual([false, false]);
  });

  test('turns on once, however often its switch is tapped before the host has replied', async () => {
    const replies: ((permission: number) => void)[] = [];
    const app = await showReminder({}, () => 1);
    // Set after the page has opened, so its own first query was answered. The later ones are
    // collected and stay open.
    app.host.answer({ notification: { hasPermission: () => new Promise((resolve) => void replies.push(resolve)) } });
    for (let taps = 0; taps < 2; taps++) await app.tapLabel('APP每日学习提醒');
    await wait(600);
    expect(app.element.querySelector('[role=progressbar]')).not.toBeNull();
    // Answers however many queries were made; the single event below shows that the taps count as
    // one.
    for (const reply of replies) reply(1);
    await wait(50);
    expect([app.switches(), app.events('push_open')]).toEqual([[true, false], ['APP_notice']]);
  });

  test('binds WeChat before its switch turns on', async () => {
    const app = await showReminder({ wxAccountQrcode: 'https://a.test/qr', wxValidateCode: '42' }, () => 1);
    await app.tapLabel('微信每日学习提醒');
    await wait(300);
    await app.tapText('保存');
    // Falls into the two seconds of the first save and must not start another.
    await app.tapText('保存');
    await wait(600);
    await expect.poll(() => app.element.querySelector('[role=progressbar]')).not.toBeNull();
    // With the 600 ms above this makes the 2000 ms which the fake save takes.
    await wait(1400);
    expect(app.host.argsOf('common', 'save_photo_gallery')).toEqual([{ image_url: 'https://a.test/qr~tplv-noop.jpg' }]);
    expect(app.text()).toContain('保存成功');
    await app.tapText('复制');
    await app.tapText('复制');
    await wait(2100);
    expect(app.host.argsOf('platform', 'setClipboard')).toEqual(['42']);
    expect(app.host.argsOf('common', 'openWeChat')).toHaveLength(1);
    // The next reply of the server will say that the account is bound, as if that had been done in
    // the other app.
    app.hint.isBindWx = true;
    await app.returnToApp();
    expect(app.text()).toContain('微信绑定成功');
    await app.tapLabel('返回');
    await wait(400);
    // Now that the account is bound, the same tap turns the switch on instead of opening the
    // binding.
    await app.tapLabel('微信每日学习提醒');
    await wait(100);
    // Only one event: the first tap, which led to the binding, must not have reported any.
    expect([app.switches(), app.events('push_open')]).toEqual([[false, true], ['wechat_notice']]);
  });
});
