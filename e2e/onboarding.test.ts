import type { Page } from 'playwright';
import { expect, test, vi } from 'vitest';
import { appUrl, newPage } from './app';
import { testIn } from './engines';

const text = (page: Page, label: string) => page.getByText(label, { exact: true }).last();
const see = (page: Page, label: string) => text(page, label).waitFor();
const tap = (page: Page, label: string) => text(page, label).tap();

/** An option is replaced on touch-down, which Playwright would take for a missed tap. */
async function pick(page: Page, label: string): Promise<void> {
  await text(page, label).hover();
  await text(page, label).tap({ force: true });
}

test('a beginner goes from the welcome video to a plan, and each restart continues where they were', async () => {
  const page = await newPage();
  await page.addInitScript(() => {
    const switches = JSON.stringify({ owner: 'new user', phone: '13900000100', sound: false });
    if (!localStorage.getItem('stand_in.switches')) localStorage.setItem('stand_in.switches', switches);
  });
  await page.goto(`${appUrl}index.html`);
  await tap(page, 'GO');
  await pick(page, '大学生');
  await see(page, '那你的英语水平是？');
  await page.reload();
  await pick(page, '零基础');
  await see(page, '我的英语水平是零基础');
  await page.reload();

  await page.frameLocator('iframe').getByText('加入训练营').tap();
  await page.getByLabel('勾选协议').tap();
  await tap(page, '一键登录');
  for (const step of [0, 1]) {
    // A tap while the chat scrolls to its end only stops the scrolling.
    await vi.waitFor(async () => {
      await page.getByText('复制', { exact: true }).nth(step).tap();
      await text(page, '取消').waitFor({ timeout: 3000 });
    }, 30_000);
    await tap(page, '取消');
    await text(page, '取消').waitFor({ state: 'detached' });
  }
  await tap(page, '开始学习');

  await see(page, '我的');
  await page.reload();
  await tap(page, '制定计划');
  await tap(page, 'B1中');
  await tap(page, '确定专属计划');
  await see(page, '我的学习目标');
  await tap(page, '开始学习');
  await tap(page, '确认设置');
  await page.reload();
  await see(page, '开始学习');
  await page.evaluate(() => window.standIn.openRoute('//make_plan'));
  await expect.poll(() => page.locator('body').textContent(), { timeout: 10_000 }).toContain('提升至B1中级');
}, 120_000);

testIn(['Chromium 110', 'WebKit'], 'the level selector follows a drag, and the plan is stored', async (phone) => {
  await phone.start();
  await phone.see('我的');
  await phone.standIn((standIn) => standIn.openRoute('//make_plan'));
  await phone.see('提升至A2中级');
  await phone.swipe('拖动选择目标', 170, 0);
  await phone.see('提升至C2等级');
  await phone.tap('确定专属计划');
  await phone.see('我的学习目标');
});
