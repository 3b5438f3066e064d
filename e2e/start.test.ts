/*
 * Tests the device page, which shows the app in a phone frame beside a control panel. The first
 * test changes settings in the panel and looks for the effect in the iframe, on its standIn object
 * or in a server answer. The others cover a start route given in the address and a narrow screen,
 * where the panel is hidden.
 */
import { expect, test } from 'vitest';
import type { StandIn } from '../stand_in/host/switches';
import { openApp } from './app';

const desktop = { viewport: { width: 1280, height: 900 } };

test('the phone frame shows the learning map, and its panel changes the device, the server and the user', async () => {
  const page = await openApp('device.html', desktop);
  const see = (text: string) => page.frameLocator('iframe').getByText(text, { exact: true }).waitFor();
  await see('开始学习');
  expect(await page.locator('iframe').boundingBox()).toMatchObject({ width: 375, height: 812 });
  // The function is turned into source text and run in the page, so it can't use variables from
  // this file.
  const device = <T>(read: (standIn: StandIn) => T) =>
    page.evaluate(`(${read})(document.querySelector('iframe').contentWindow.standIn)`) as Promise<T>;

  // Object.assign returns standIn itself, so the phone number is in place before logIn runs.
  await device((standIn) => Object.assign(standIn, { phone: '13900000200' }).logIn());
  await see('Hello, English!');
  await page.getByText('Lessons', { exact: true }).click();
  await page.getByLabel('Activity').selectOption('recap');
  await page.getByRole('button', { name: 'Continue the current lesson' }).click();
  // The lesson has no such activity, so the panel says so, and the lesson page opens all the same.
  await page.getByText('"Hello, English!" has no activity recap').waitFor();
  await page.frameLocator('iframe').locator('[data-route$="//lesson_detail"]').waitFor();

  await page.getByLabel('Network').selectOption('none');
  await page.getByLabel('Notch').uncheck();
  expect(await device(({ network, insets }) => [network, insets.top])).toEqual(['none', 0]);
  await page.locator('.notch').waitFor({ state: 'hidden' });

  await page.getByText('Sample server').click();
  await page.getByRole('button', { name: 'Refuses' }).click();
  const answer = () => page.evaluate(async () => (await fetch('/ryn/app/v1/init_settings')).text());
  await expect.poll(answer).toContain('拒绝');

  await page.getByLabel('Owner').selectOption('new user');
  await see('GO');
});

test('the phone opens the route in the address at every start', async () => {
  // The title must be decoded exactly once: %2526 becomes %26, where a second pass would give &,
  // and the lone percent sign after 100 must survive.
  const page = await openApp('device.html#//webview?url=about:blank&title=100% 晴 %2526', desktop);
  const opened = () => page.frameLocator('iframe').getByText('100% 晴 %26').waitFor();
  await opened();
  await page.reload();
  await opened();
});

test('a narrow screen shows the app alone', async () => {
  const page = await openApp('device.html');
  expect(await page.locator('iframe').boundingBox()).toEqual({ x: 0, y: 0, width: 375, height: 812 });
  expect(await page.locator('aside').isVisible()).toBe(false);
});
