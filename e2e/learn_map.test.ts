import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import type { StandIn } from '../stand_in/host/switches';
import type { Orders, ReceivedRequest } from '../stand_in/server/control';
import { appUrl, newPage } from './app';

declare const standIn: StandIn;

const control = `${appUrl}sample/control`;
const order = (page: Page, orders: Orders) => page.request.post(control, { data: orders });

/** The milestones requested so far, excluding those in the home response. */
async function askedMilestones(page: Page): Promise<unknown> {
  const received: ReceivedRequest[] = await (await page.request.get(control)).json();
  return received
    .filter(({ operation }) => operation === 'GetHomeMilestoneMap')
    .flatMap(({ request }) => request.milestoneIds);
}

test('a learner scrolls through the course, looks at a lesson, learns two and walks on', async () => {
  const page = await newPage();
  const see = (text: string) => page.getByText(text, { exact: true }).first().waitFor();
  const tap = (text: string) => page.getByText(text, { exact: true }).first().tap();
  // Its coach mark would cover the map as soon as the avatar leaves the screen.
  await page.addInitScript(() => localStorage.setItem('stand_in.preferences', '{"introHomeAnchor":true}'));
  await page.request.get(appUrl);
  await order(page, { answering: { operation: 'GetHomeMilestoneMap', errNo: 1, times: 1 } });
  await page.goto(appUrl);
  await see('Can I Try It On?');

  // The rest of the map loads while scrolling, although the first request failed.
  await expect.poll(() => askedMilestones(page)).toEqual(['20000', '21010']);
  await page.mouse.move(180, 300);
  await page.mouse.wheel(0, 380);
  const scrollOn = async () => {
    await page.mouse.wheel(0, 2);
    return askedMilestones(page);
  };
  await expect.poll(scrollOn, { interval: 500 }).toEqual(['20000', '21010', '20000', '21010']);
  // A tap on a moving map would only stop it.
  await page.waitForTimeout(300);
  await tap('2-1');
  await see('How Much Is It?');

  await page.getByLabel('回到当前课程').tap();
  await see('Can I Try It On?');
  await tap('开始学习');
  await see('01.情景视频');
  for (let i = 0; i < 2; i++) await order(page, { course: { complete: true } });
  await page.evaluate(watchNewNode);
  await page.evaluate(() => standIn.back());

  // The map follows the avatar instead of jumping, and the banner at the new node shows the new rank.
  await expect.poll(() => page.evaluate('places.size')).toBeGreaterThan(2);
  await see('A Gift for Mum');
  await see('第2名');
});

/** Records in `places` every y position at which the next lesson's node is rendered. */
function watchNewNode(): void {
  const places = new Set<number>();
  Object.assign(window, { places });
  const look = () => {
    const node = [...document.querySelectorAll('.tk-text')].find(({ textContent }) => textContent === '2-3');
    if (node) places.add(Math.round(node.getBoundingClientRect().y));
    requestAnimationFrame(look);
  };
  look();
}
