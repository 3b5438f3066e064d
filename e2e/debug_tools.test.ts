/** The developer tools in the built app. */
import { expect, test } from 'vitest';
import { appUrl, newPage } from './app';
import { type Phone, testIn } from './engines';

/** One text each from the project-mode page, the launch entries, the QA pages, the HTTP log and SQLite. */
const TOOL_TEXTS = ['页面测试入口', '触发异步异常', '教研质检', 'response_export', 'sqlite3_'];

test("a learner's start loads neither the developer tools nor SQLite", async () => {
  const page = await newPage();
  const urls = new Set<string>();
  page.on('request', (request) => urls.add(request.url()));
  const loaded = async () => {
    const scripts = [...urls].filter((url) => url.endsWith('.js'));
    const code = (await Promise.all(scripts.map(async (url) => (await fetch(url)).text()))).join('');
    const wasm = [...urls].some((url) => url.endsWith('.wasm')) ? ['wasm'] : [];
    return [...TOOL_TEXTS.filter((text) => code.includes(text)), ...wasm];
  };
  await page.goto(`${appUrl}index.html`);
  await page.getByText('Can I Try It On?').first().waitFor();
  expect(await loaded()).toEqual([]);
  expect(await page.evaluate(() => indexedDB.databases())).toEqual([]);

  // The same check finds them once a developer uses them.
  await page.evaluate('standIn.projectMode = true');
  await page.reload();
  await page.getByText('Debug', { exact: true }).tap();
  const row = page.getByText('·页面测试入口');
  // While the page slides in, Playwright would scroll the list to the row, and the tap would only stop the scroll.
  await expect.poll(async () => (await row.boundingBox())?.x).toBeLessThan(30);
  await row.tap();
  await page.getByText('测试URL').waitFor();
  await page.getByLabel('返回').last().tap();
  await page.getByText('测试URL').waitFor({ state: 'detached' });
  await page.getByRole('button', { name: '·教研质验' }).tap();
  await expect.poll(loaded).toEqual([...TOOL_TEXTS, 'wasm']);
});

testIn(['Chromium', 'Chromium 110', 'WebKit'], 'the HTTP log survives a restart', async (phone) => {
  await phone.start({ projectMode: true });
  await openTools(phone);
  await phone.tap('·教研质验');
  await phone.tap('定级测试');
  await phone.see(/^A1·/);
  // Choosing a server ends the app.
  await phone.tap('Debug');
  await phone.tap('·选择服务器:');
  await phone.tap('DVO:');
  await phone.see('2秒后App将自动退出');
  await phone.until('the app has exited', async () => (await phone.calls('exitApp')).length > 0);

  await phone.restart();
  await openTools(phone);
  await phone.see('api-test.quorvel.example');
  await phone.tap('·Mivo请求列表');
  // The first run's rows lie below the screen's edge.
  const holds = async (text: string) => (await phone.text()).includes(text);
  await phone.until('the log is listed', () => holds('/debug/get_cms_lesson_meta'));
  await phone.tap(/^\d{4}-.*:\nhttp:\/\/api-test.*get_user_info/);
  await phone.until('the response is shown', () => holds('errNo: 0\n'));
  await phone.tap('切换');
  await phone.until('the response is shown by tags', () => holds('{"1":0,'));
  await phone.tap('返回');
  await phone.seeNo('切换');
  await phone.tap('清空');
  await phone.until('the log is empty', async () => !(await holds('get_cms_lesson_meta')));
});

testIn(['Chromium'], 'the QA chooser runs test questions, and a lesson sent through the relay page', async (phone) => {
  await phone.start({ projectMode: true });
  await openTools(phone);
  await phone.tap('·教研质验');
  await phone.tap('进阶测试(根据题型)');
  await phone.tap('选词填空');
  await phone.tap('题目列表');
  await phone.tap(/^1-\d+: 选词填空$/);
  await phone.seeNo(/^1-\d+: 选词填空$/);

  await phone.tap('Debug');
  await phone.tap('·教研质验');
  await phone.see('前往CMSLesson');
  // The relay page loads unseen, so the id is sent until it arrives.
  await phone.until('the id has arrived', async () => {
    await phone.order({ qaRelay: { send: '210200203' } });
    return phone.standIn(({ calls }) => calls.some(({ args }) => args === '210200203'));
  });
  await phone.tap('前往CMSLesson');
  await phone.seeNo('前往CMSLesson');
});

/** Drags the button away from the rows that it covers, and taps it. */
async function openTools(phone: Phone): Promise<void> {
  await phone.swipe('Debug', 0, 540);
  await phone.tap('Debug');
}
