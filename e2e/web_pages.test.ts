/*
 * Tests the web pages that the app shows in an iframe: which frames and hosts can call the bridge,
 * how a page starts the login, and who decides about going back. openWebPage starts the app, opens
 * a route through standIn and returns handles for both the app and the page inside it. Bridge
 * calls are checked twice, by the answer the page displays and by the messages in standIn.calls.
 */
import { expect, test } from 'vitest';
import type { StandIn } from '../stand_in/host/switches';
import { pageRoute } from '../stand_in/server/addresses';
import { openApp } from './app';
import { testIn } from './engines';

/**
 * Exists only in the browser; the declaration gives types to the callbacks passed to evaluate.
 */
declare const standIn: StandIn;

async function openWebPage(route: string) {
  const page = await openApp();
  await page.getByText('Can I Try It On?').first().waitFor();
  await page.evaluate((url) => standIn.openRoute(url), route);
  const web = page.frameLocator('iframe');
  return { page, web, tap: (text: string) => web.getByText(text, { exact: true }).tap() };
}

test("only a trusted page's own frame reaches the bridge", async () => {
  const { page, web, tap } = await openWebPage(pageRoute('bridge'));
  const answer = () => web.locator('#answer').textContent();
  // Counts the recorded calls whose message contains the text.
  const logged = (text: string) =>
    page.evaluate((part) => standIn.calls.filter(({ args }) => args?.message?.includes(part)).length, text);
  await page.getByText('JS bridge').waitFor();

  await web.frameLocator('iframe').getByRole('button').click();
  await tap('app.fetch');
  await expect.poll(answer).toContain('"status":200');
  // The nested frame's button was pressed first, yet no toast call was recorded, while the page's
  // own fetch was counted once.
  expect([await logged('called: app.fetch'), await logged('called: app.toast')]).toEqual([1, 0]);

  await tap('This page on another host');
  await expect.poll(answer).toContain('Replies');
  // Taps again on each attempt until the refusal shows. The count below stays at 1, so none of
  // these taps led to a recorded call.
  await expect.poll(() => tap('app.fetch').then(answer)).toBe('app.fetch {"code":-2}');
  expect(await logged('called: app.fetch')).toBe(1);
});

test('a page logs the user in through the login pages', async () => {
  const { page, web, tap } = await openWebPage(pageRoute('bridge'));
  const press = (name: string) => page.getByRole('button', { name, exact: true }).tap();
  const answer = () => web.locator('#answer').textContent();
  await page.getByText('JS bridge').waitFor();
  await page.evaluate(() => standIn.expireSession());

  await tap('app.login');
  await press('关闭');
  // Closing the login page still answers the web page, with is_login 0.
  await expect.poll(answer).toContain('"is_login":0');
  // The web page takes touches again while the first login page is still sliding out.
  await page.getByText('一键登录').waitFor({ state: 'detached' });

  await tap('app.login');
  await press('勾选协议');
  await page.getByText('一键登录').tap();
  await expect.poll(answer).toContain('{"code":1,"is_login":1}');
});

test('a page that takes over back asks before it closes', async () => {
  const { page } = await openWebPage(pageRoute('own-back'));
  await page.getByText('返回由网页处理').waitFor();
  // The button brings up the page's own question, and only the tap on 离开 closes the page.
  await page.getByRole('button', { name: '返回', exact: true }).tap();
  await page.getByText('离开', { exact: true }).tap();
  await page.locator('iframe').waitFor({ state: 'detached' });
});

testIn(
  ['Chromium', 'WebKit'],
  'on iOS a web page takes touches, and can be swiped back unless it takes over back',
  async (phone) => {
    await phone.start({ platform: 'ios' }, { preferences: { first_start_dialog: true } });
    await phone.see('我的');
    // Tells whether the page is still open after the swipe. The first wait lets it finish sliding
    // in, the second lets a swipe that worked close it.
    const openAndSwipe = async (name: string, text: string) => {
      await phone.openRoute(pageRoute(name));
      await phone.see(text);
      await phone.wait(1000);
      await phone.swipeBack();
      await phone.wait(1000);
      return phone.hasRoute('webview');
    };
    expect(await openAndSwipe('own-back', '返回由网页处理')).toBe(true);
    await phone.tap('返回', '离开');
    await phone.until('the page has closed', async () => !(await phone.hasRoute('webview')));
    expect(await openAndSwipe('user-protocol', '一、服务内容')).toBe(false);

    await phone.openRoute(pageRoute('bridge'));
    await phone.tap('view.close');
    await phone.until('the page has closed', async () => !(await phone.hasRoute('webview')));
  },
);
