import type { Page } from 'playwright';
import { test } from 'vitest';
import type { StandIn } from '../stand_in/host/switches';
import type { Orders } from '../stand_in/server/control';
import { appUrl, newPage } from './app';

declare const standIn: StandIn;

const see = (page: Page, text: string) => page.getByText(text, { exact: true }).last().waitFor();
const tap = (page: Page, text: string) => page.getByText(text, { exact: true }).last().tap();
const order = (page: Page, orders: Orders) => page.request.post(`${appUrl}sample/control`, { data: orders });

test('a resumed placement test survives a lost network and ends on its result page', async () => {
  const page = await newPage();
  await page.goto(appUrl);
  await see(page, 'Can I Try It On?');
  await order(page, { exam: { placementAt: 19 } });
  await page.evaluate(() => standIn.openRoute('//grading_test'));
  await tap(page, '继续测试');
  await see(page, '重新开始');
  await tap(page, '继续测试');
  // The coach mark for the don't-know button comes after the count-down, and closes by itself.
  const coachMark = page.getByText('测试结果的准确性哦～');
  await coachMark.waitFor();
  await coachMark.waitFor({ state: 'detached' });

  await page.evaluate(() => (standIn.network = 'none'));
  await tap(page, '不清楚答案');
  await page.getByText(/重试/).last().waitFor();
  await page.evaluate(() => (standIn.network = 'wifi'));
  await page.getByText(/重试/).last().tap();
  await tap(page, '跳过，查看当前定级结果');

  const result = page.frameLocator('iframe');
  await result.getByText('你的等级：A1').waitFor();
  await result.getByText('47%').first().waitFor();
  await page.locator('[data-route=exam]').waitFor({ state: 'detached' });
});
