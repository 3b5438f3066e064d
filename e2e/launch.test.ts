/*
 * Checks where a start of the app leads: through consent on iOS, without a network, out again by
 * "back", and to routes that are pushed from outside before or after a login. The user is either
 * wholly new or comes from `startReturning`, which skips the welcome. Where a page must not open,
 * a fixed wait comes before the check, because there is nothing on screen to wait for.
 */
import { expect } from 'vitest';
import type { SwitchValues } from '../stand_in/host/switches';
import { type Phone, testIn } from './engines';

/** Starts the app of a user who is logged out and has seen the welcome pages. */
const startReturning = (phone: Phone, switches: Partial<SwitchValues> = {}) =>
  phone.start({ owner: 'new user', ...switches }, { preferences: { finishUserLanding0: true } });

const logIn = (phone: Phone) => phone.tap('勾选协议', '一键登录');

testIn(['Chromium'], 'iOS asks for consent first, and only once; a link waits for it', async (phone) => {
  await phone.start({ owner: 'new user', platform: 'ios' });
  await phone.see('个人信息保护指引');
  await phone.back();
  // "Back" must not get past the consent. The waits give a page that opens too early the time to
  // appear on the route stack.
  await phone.wait(1000);
  await phone.openRoute('//words_book_detail?word=jacket');
  await phone.wait(1000);
  expect(await phone.hasRoute('words_book_detail')).toBe(false);
  await phone.tap('我知道了');
  await phone.see('单词释义');
  await phone.tap('返回');
  await phone.see('GO');
  await phone.restart();
  await phone.see('GO');
  // With the consent given and remembered, the same link no longer has to wait.
  await phone.openRoute('//words_book_detail?word=jacket');
  await phone.see('单词释义');
  await phone.tap('返回');
  await phone.see('GO');
  expect(await phone.shows('个人信息保护指引')).toBe(false);
});

testIn(['Chromium'], 'offline, a new user can retry and a returning user reaches the home page', async (phone) => {
  await phone.start({ owner: 'new user', network: 'none' });
  await phone.tap(/点击重试/);
  await phone.wait(1000);
  await phone.see(/点击重试/);
  await phone.standIn((standIn) => (standIn.network = 'wifi'));
  await phone.tap(/点击重试/);
  await phone.see('GO');

  await startReturning(phone, { network: 'none' });
  await phone.see('我的');
});

testIn(['Chromium'], 'a second "back" exits the app, unless it comes too late', async (phone) => {
  const hasExited = async () => (await phone.calls('exitApp')).length > 0;
  await startReturning(phone);
  await phone.see('我的');
  await phone.back();
  await phone.see('再按一次退出');
  // The first press arms the exit for a limited time. After 2100 ms that has run out, so the next
  // press shows the hint again without exiting. The last press follows that one closely enough to
  // exit.
  await phone.wait(2100);
  await phone.back();
  await phone.wait(500);
  expect([await phone.shows('再按一次退出'), await hasExited()]).toEqual([true, false]);
  await phone.back();
  await phone.until('the app has exited', hasExited);
});

testIn(
  ['Chromium'],
  'a pushed route waits for the login, and opens nothing if the login is abandoned',
  async (phone) => {
    await startReturning(phone);
    // The link's own `loginInterceptor=false` must not get it past the login.
    await phone.openRoute('//lesson_detail?lesson_id=7&loginInterceptor=false');
    await phone.see('一键登录');
    await phone.tap('关闭');
    await phone.seeNo('一键登录');
    await phone.wait(1000);
    expect(await phone.hasRoute('lesson_detail')).toBe(false);

    // Shows that it was the abandoned login, not the route, that kept the lesson closed above.
    await phone.openRoute('//lesson_detail?lesson_id=7');
    await logIn(phone);
    await phone.until('the lesson is open', () => phone.hasRoute('lesson_detail'));
  },
);

testIn(
  ['Chromium'],
  'a notification that starts the app leads a logged-out learner through the login to its page, then home',
  async (phone) => {
    await phone.start({ owner: 'new user' });
    await phone.openRoute('//words_book_list');
    await logIn(phone);
    await phone.see('共13个词汇');
    await phone.tap('返回');
    await phone.see('我的');
  },
);

testIn(['Chromium'], 'a pushed home route pops the pages above and selects its tab', async (phone) => {
  await startReturning(phone);
  await phone.openRoute('//words_book_detail?word=jacket');
  await phone.see('单词释义');
  await phone.openRoute('//main?tab=mine');
  await phone.see('单词本');
  // Seeing the tab's text doesn't prove that the page above it is gone, so the route is checked as
  // well.
  await phone.until('the word is closed', async () => !(await phone.hasRoute('words_book_detail')));
  await phone.tap('学习');
  await phone.wait(1000);
  const tabs = (await phone.events('enter_tab')).map(({ tab_name }) => tab_name);
  // The wait leaves room for a doubled event: a second "learn" would make the last two "learn",
  // "learn".
  expect(tabs.slice(-2)).toEqual(['mine', 'learn']);
});

testIn(
  ['Chromium'],
  'the page that a logged-out user requested opens after the login, even though the tab was rebuilt',
  async (phone) => {
    await startReturning(phone);
    await phone.tap('我的', '学习提醒');
    await logIn(phone);
    await phone.see('让学习成为一种习惯');
  },
);
