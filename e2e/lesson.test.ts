import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import type { StandIn } from '../stand_in/host/switches';
import type { Orders } from '../stand_in/server/control';
import { appUrl, newPage } from './app';

declare const standIn: StandIn;

const see = (page: Page, text: string | RegExp) => page.getByText(text, { exact: true }).last().waitFor();
const tap = (page: Page, text: string | RegExp) => page.getByText(text, { exact: true }).last().tap();
const order = (page: Page, orders: Orders) => page.request.post(`${appUrl}sample/control`, { data: orders });

async function continueLesson(page: Page): Promise<void> {
  await see(page, 'Can I Try It On?');
  await page.evaluate(() => standIn.openRoute('//lesson_detail'));
  await tap(page, /^继续「/);
}

test('a lesson resumes after an activity that was finished offline, across a restart', async () => {
  const page = await newPage();
  await page.goto(appUrl);
  await see(page, 'Can I Try It On?');
  await order(page, { lessons: { jumpTo: 'single_choice' } });
  await continueLesson(page);
  await see(page, 'A dress');
  await page.evaluate(() => (standIn.network = 'none'));
  await tap(page, 'A dress');
  await tap(page, '下一题');
  const lastShown = () =>
    page.evaluate(() => {
      const events = standIn.calls.filter(({ method }) => method === 'onEventV3').map(({ args }) => args as any);
      const shows = events.filter(({ event }) => event === 'show').map(({ extJsonStr }) => JSON.parse(extJsonStr));
      return shows.findLast(({ target_type }) => target_type === 'activity')?.activity_type;
    });
  await expect.poll(lastShown).toBe('click_match');

  await page.evaluate(() => (standIn.network = 'wifi'));
  await page.reload();
  await continueLesson(page);
  await expect.poll(lastShown).toBe('click_match');

  // Leaving closes the detail page too.
  await page.getByLabel('返回').last().tap();
  await tap(page, '下次再学');
  await see(page, '为什么现在不学了呢？');
  await page.evaluate(() => standIn.back());
  await page.locator('[data-route=slide]').waitFor({ state: 'detached' });
  expect(await page.locator('[data-route$=lesson_detail]').count()).toBe(0);
});
