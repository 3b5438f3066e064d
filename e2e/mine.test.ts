/*
 * Checks the mine tab and the pages behind it, by their look and by what they report. The table of
 * entries drives one walk through the pages; the click events and all recorded host calls are
 * examined after it, so that they cover the whole walk.
 */
import { expect } from 'vitest';
import { testIn } from './engines';
import { openMineTab } from './journeys/steps';

/** Entries of the mine tab, and a text of the page behind each. */
const pages = [
  ['消息中心', '训练营开营通知'],
  ['组队打卡', '三人成团'],
  ['我的奖学金', '活动规则'],
  ['关于晴砚英语启航版', '给软件评分'],
  ['客服反馈', '还有问题，去反馈'],
] as const;

testIn(['WebKit'], "a coupon's ticket has no gaps", async (phone) => {
  await phone.start();
  await phone.see('Can I Try It On?');
  await phone.openRoute('//mine_coupon');
  await phone.see('立即使用');
  await phone.wait(1000);
  // The button's x and the date's y meet at a spot on the ticket that should be blank. Even its
  // darkest colour channel has to be nearly white.
  const [button, date] = [(await phone.find('立即使用'))!, (await phone.find(/^有效期至/))!];
  // The page behind it is light grey.
  expect(Math.min(...(await phone.colorAt({ x: button.x, y: date.y })))).toBeGreaterThan(250);
});

testIn(['Chromium'], 'the mine tab opens its pages, and no log gets the session token', async (phone) => {
  await phone.start();
  await openMineTab(phone);
  const heightOfAvatar = async () => (await phone.find('头像'))!.y;
  // Measured before the swipe, as the shrinking is judged by how far the avatar has moved up: 34
  // pixels after rounding.
  const atRest = await heightOfAvatar();
  await phone.swipe('学习计划', 0, -300);
  await phone.until('the header has shrunk', async () => Math.round(atRest - (await heightOfAvatar())) === 34);

  for (const [entry, text] of pages) {
    await phone.tap(entry);
    await phone.see(text);
    await phone.tap('返回');
  }
  const clicks = (await phone.events('click')).map(({ content }) => content);
  // The order is that of `pages`, and a doubled or additional click would fail too.
  expect(clicks).toEqual(['message', 'team_clock', 'reward', 'info', 'feedback']);

  const calls = await phone.standIn((standIn) =>
    standIn.calls.map(({ channel, args }) => ({
      isLog: /mirel|tallyo|monitor|error_trace/.test(channel),
      text: JSON.stringify(args ?? null, (_, value) => (typeof value === 'bigint' ? 0 : value)),
    })),
  );
  // Matches the plain and the URL-encoded equals sign. A value that begins with an asterisk
  // doesn't count as a token.
  const withToken = calls.filter(({ text }) => /access_token(=|%3D)[^*&]/.test(text));
  // Exactly one value, false, is expected: some calls did carry the token, which proves that the
  // pattern finds it, and none of those went to a log.
  expect(new Set(withToken.map(({ isLog }) => isLog))).toEqual(new Set([false]));
  expect(await phone.crashReports()).toEqual([]);
});
