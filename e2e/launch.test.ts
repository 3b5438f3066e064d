import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import type { StandIn, SwitchValues } from '../stand_in/host/switches';
import { appUrl, newPage } from './app';

declare const standIn: StandIn;

/** Starts the app on a new user's device with these switches and stored preferences. */
async function start(switches: Partial<SwitchValues> = {}, preferences: Record<string, unknown> = {}): Promise<Page> {
  const page = await newPage();
  await page.addInitScript(
    (stored) => {
      for (const [key, value] of Object.entries(stored)) {
        if (!localStorage.getItem(key)) localStorage.setItem(key, JSON.stringify(value));
      }
    },
    { 'stand_in.switches': { owner: 'new user', ...switches }, 'stand_in.preferences': preferences },
  );
  await page.goto(`${appUrl}index.html`);
  return page;
}

const returning = { finishUserLanding0: true };
const see = (page: Page, text: string) => page.getByText(text, { exact: true }).first().waitFor();
const isThere = (page: Page, text: string) => page.getByText(text, { exact: true }).first().isVisible();
const back = (page: Page) => page.evaluate(() => standIn.back());
const openRoute = (page: Page, url: string) => page.evaluate((route) => standIn.openRoute(route), url);
async function logIn(page: Page): Promise<void> {
  await page.getByLabel('勾选协议').tap();
  await page.getByText('一键登录').tap();
}
/** The tabs logged to analytics, in order. */
const enteredTabs = (page: Page) =>
  page.evaluate(() =>
    standIn.calls
      .filter(({ args }) => args?.event === 'enter_tab')
      .map(({ args }) => JSON.parse(args.extJsonStr).tab_name),
  );

test('iOS asks for consent first, and only once', async () => {
  const page = await start({ platform: 'ios' });
  await see(page, '个人信息保护指引');
  await back(page);
  await page.getByText('我知道了', { exact: true }).tap();
  await see(page, 'GO');
  await page.reload();
  await see(page, 'GO');
  expect(await isThere(page, '个人信息保护指引')).toBe(false);
});

test('offline, a new user can retry and a returning user reaches the home page', async () => {
  const page = await start({ network: 'none' });
  await page.getByText('点击重试').tap();
  await page.evaluate(() => {
    standIn.network = 'wifi';
  });
  await page.getByText('点击重试').tap();
  await see(page, 'GO');
  await see(await start({ network: 'none' }, returning), '我的');
});

test('a second "back" exits the app, unless it comes too late', async () => {
  const page = await start({}, returning);
  await see(page, '我的');
  await back(page);
  await see(page, '再按一次退出');
  await page.waitForTimeout(2100);
  await back(page);
  await see(page, '再按一次退出');
  const ended = () => page.evaluate(() => standIn.calls.some(({ method }) => method === 'exitApp'));
  expect(await ended()).toBe(false);
  await back(page);
  await expect.poll(ended).toBe(true);
});

test('a pushed route waits for the login, and opens nothing if the login is abandoned', async () => {
  const page = await start({}, returning);
  await openRoute(page, '//lesson_detail?lesson_id=7&loginInterceptor=false');
  await see(page, '一键登录');
  await page.getByLabel('关闭').last().tap();
  await page.getByText('一键登录').waitFor({ state: 'detached' });
  expect(await page.locator('[data-route$=lesson_detail]').count()).toBe(0);

  await openRoute(page, '//lesson_detail?lesson_id=7');
  await logIn(page);
  await page.locator('[data-route$=lesson_detail]').waitFor({ state: 'attached' });
});

test('a pushed home route pops the pages above and selects its tab', async () => {
  const page = await start({}, returning);
  await openRoute(page, '//words_book_detail?word=jacket');
  await see(page, '单词释义');
  await openRoute(page, '//main?tab=mine');
  await see(page, '单词本');
  await page.getByText('单词释义').waitFor({ state: 'detached' });
  await page.getByText('学习', { exact: true }).tap();
  await expect.poll(async () => (await enteredTabs(page)).slice(-2)).toEqual(['mine', 'learn']);
});

test('the page that a logged-out user requested opens after the login, even though the tab was rebuilt', async () => {
  const page = await start({}, returning);
  await page.getByText('我的', { exact: true }).tap();
  await page.getByText('学习提醒', { exact: true }).tap();
  await logIn(page);
  await see(page, '让学习成为一种习惯');
});
