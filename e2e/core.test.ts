/*
 * Checks what the app tells its host when it launches, changes visibility or hits an error. Each
 * test opens the app, provokes something inside the page, and then reads the calls that the page's
 * `standIn` has recorded. Those calls arrive some time after their cause, so the tests poll for
 * them.
 */
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import type { StandIn } from '../stand_in/host/switches';
import { openApp } from './app';

/**
 * Exists only as a global of the app's page, so it can be used only inside callbacks given to
 * `page.evaluate`.
 */
declare const standIn: StandIn;

/** The arguments of all calls of one method so far. */
const argsOf = (page: Page, channel: string, method: string) =>
  page.evaluate(
    ([on, called]) =>
      standIn.calls.filter((call) => call.channel === on && call.method === called).map((it) => it.args),
    [channel, method],
  );

const events = async (page: Page) => (await argsOf(page, 'tallyo', 'onEventV3')).map(({ event }) => event);

test('logs the launch and every foreground/background change', async () => {
  const page = await openApp();
  await expect.poll(() => events(page)).toContain('app_launch');
  await page.evaluate(() => standIn.background());
  await page.evaluate(() => standIn.foreground());
  // Other events may come in between; of these two, exactly one each is expected, in this order.
  const changes = async () => (await events(page)).filter((event) => /^app_(paused|resumed)$/.test(event));
  await expect.poll(changes).toEqual(['app_paused', 'app_resumed']);
});

test('reports an unhandled error to the crash reporter, with its page and the log', async () => {
  const page = await openApp();
  await page.getByText('开始学习').waitFor();
  await page.evaluate(() => {
    // Thrown from a timer, the error is uncaught in the page. Thrown directly, it would reject
    // `page.evaluate` and fail the test.
    setTimeout(() => {
      throw new Error('lost');
    });
    void Promise.reject(new TypeError('forgotten'));
  });
  const reports = () => argsOf(page, 'monitor', 'reportDartError');
  await expect.poll(async () => (await reports()).length).toBe(2);
  // Sorted by text, so the test doesn't depend on which report came first: "Error" sorts before
  // "TypeError".
  const [lost, forgotten] = (await reports()).sort((a, b) => (a.errorString < b.errorString ? -1 : 1));
  expect(lost.errorString).toMatch(/^Error: lost\n/);
  expect(forgotten.errorString).toMatch(/^TypeError: forgotten\n/);
  expect(lost.customData).toMatchObject({
    isContinuous: 'false',
    pageRoute: expect.stringMatching(/^name:.*,nearWidget:/),
    logsBeforeError: expect.stringContaining('Build Learn Map'),
  });
});

test('a crash reporter that fails causes no further reports', async () => {
  const page = await openApp();
  await expect.poll(() => events(page)).toContain('app_launch');
  await page.evaluate(() => {
    standIn.failNext('monitor', 'reportDartError');
    void Promise.reject(new Error('once'));
  });
  const reports = () => argsOf(page, 'monitor', 'reportDartError');
  await expect.poll(async () => (await reports()).length).toBe(1);
  // The poll above ends at the first report, so a second one, caused by the failed call, needs
  // time to show up.
  await page.waitForTimeout(300);
  expect(await reports()).toHaveLength(1);
});
