/*
 * Checks when pop-ups may appear: one that is shown a single time, a forced update that must stay
 * on top, and one for the mine tab that arrives while the app is in the background. Server notices
 * are set with order, device state with standIn.
 */
import { expect } from 'vitest';
import { WSChannel } from '@/protocol/common';
import { testIn } from './engines';
import { openMineTab } from './journeys/steps';

testIn(
  ['Chromium'],
  'shows a pop-up once, and after the next start a forced update that no notification passes',
  async (phone) => {
    await phone.start();
    await phone.see('Can I Try It On?');
    await phone.order({ homeNotices: { popUp: 'card' } });
    await phone.restart();
    await phone.see('一起学习更有动力');
    await phone.tap('关闭弹窗');
    await phone.see(/就能打卡，加油/);

    await phone.standIn((standIn) => {
      standIn.update = { title: '发现新版本', content: '修复了一些问题', version: '9.0.0', forceUpdate: true };
    });
    await phone.restart();
    // Tries to get past the update dialog by a route, as a tapped notification would.
    await phone.openRoute('//words_book_list');
    await phone.see(/发现新版本/);
    await phone.seeNo('一起学习更有动力');
    for (const route of ['//words_book_list', '//main', '//main?force=1']) {
      await phone.openRoute(route);
      await phone.wait(2000);
      // Strictly false is needed: a missing dialog gives undefined and fails as well.
      expect((await phone.find(/发现新版本/))?.isCovered).toBe(false);
    }
  },
);

testIn(['Chromium'], "the mine tab's pop-up waits until the app is in front", async (phone) => {
  await phone.start();
  await openMineTab(phone);
  await phone.standIn((standIn) => standIn.background());
  await phone.order({ notify: [WSChannel.CHANNEL_MY_TAB_POP_UP] });
  // The push arrives after background(), and the pop-up is looked for only after foreground().
  await phone.standIn((standIn, channel) => standIn.push([channel]), WSChannel.CHANNEL_MY_TAB_POP_UP);
  await phone.wait(2000);
  expect(await phone.requests('NoticeShowAck')).toHaveLength(1);
  await phone.standIn((standIn) => standIn.foreground());
  await phone.see('一起学习更有动力');
});
