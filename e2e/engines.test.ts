import { expect } from 'vitest';
import { pageRoute } from '../stand_in/server/addresses';
import { testIn } from './engines';

testIn(
  ['Chromium 110', 'WebKit'],
  'starts, closes a dialog, shows the map, switches tabs and opens a route',
  async (phone) => {
    await phone.start({ platform: 'ios' }, { realClock: true });
    await phone.see('个人信息保护指引');
    await phone.tap('我知道了');
    await phone.seeNo('个人信息保护指引');

    await phone.see('Can I Try It On?');
    await phone.tap('我的');
    // The sample server has a pop-up waiting on this tab; left open, it would take the "back" below.
    await phone.tap('关闭弹窗');
    await phone.seeNo('关闭弹窗');
    await phone.see('单词本');

    // The route has no title: the page sets it through the JS bridge.
    await phone.openRoute(pageRoute('camp'));
    await phone.see(/训练营/);
    await phone.back();
    await phone.seeNo(/训练营/);
    await phone.see('单词本');

    expect(await phone.crashReports()).toEqual([]);
  },
);

// If a step returned early, the phone would take the previous screen to be at rest and tap it.
testIn(['Chromium'], 'a step of the fake clock waits for a slow server', async (phone) => {
  await phone.start({}, { orders: { answering: { operation: 'all', delayMs: 500 } } });
  await phone.wait(2000);
  expect(await phone.shows('Can I Try It On?')).toBe(true);
});
