/*
 * Checks in two ways that one learner's data doesn't reach the next. The first test logs out
 * through the profile page, logs in with another number and finally returns to the first account,
 * whose name and course must still be there. The second lets the session expire under a stack of
 * open pages, which then have to switch to the new learner in place.
 */
import { expect } from 'vitest';
import { pageRoute } from '../../stand_in/server/addresses';
import { type Phone, testIn } from '../engines';
import { openMineTab } from './steps';

testIn(
  ['Chromium', 'WebKit'],
  'edits the profile and logs out; the next user sees nothing of the first',
  async (phone) => {
    await phone.start();
    await phone.see('Can I Try It On?');
    await openMineTab(phone);
    await phone.see('3');
    await phone.tap('单词本');
    await phone.see('共13个词汇');
    await phone.tap('返回', '查看并编辑个人资料');
    const heightOfExit = async () => (await phone.find('退出登录'))!.y;
    await phone.see('退出登录');
    // Measured once the button shows and before the keyboard opens, as the position to which the
    // button must return.
    const atRest = await heightOfExit();
    await phone.tap('昵称');
    await phone.see('提交');
    await phone.type('同学');
    await phone.tap('提交');
    await phone.see('小明同学');
    await phone.until('the keyboard has left no gap', async () => (await heightOfExit()) === atRest);

    await phone.tap('退出登录', '确认退出');
    await phone.see('登录开启你的英语学习之旅');
    for (const trace of ['小明同学', '3', '编辑资料']) await phone.seeNo(trace);

    await phone.tap('立即登录', '其他方式登录');
    await phone.see('获取验证码');
    await phone.tap('勾选协议', '请输入手机号');
    await phone.type('13900000200');
    await phone.tap('获取验证码');
    await phone.see(/秒后重新获取/);
    await phone.type('123456');
    await phone.tap('登录', '关闭弹窗', '单词本');
    await phone.see(/^暂无内容/);
    await phone.tap('返回', '查看并编辑个人资料');
    await phone.see('13900000200');
    await expectNoTrace(phone);
    await phone.tap('返回', '学习');
    await phone.see('Hello, English!');
    await phone.see(/^00\/10/);
    await expectNoTrace(phone);

    // The first user finds their own name and course again.
    await phone.tap('我的', '查看并编辑个人资料', '退出登录', '确认退出', '立即登录', '勾选协议', '一键登录');
    await phone.see('小明同学');
    expect(await phone.crashReports()).toEqual([]);
    await phone.restart();
    await phone.see('Can I Try It On?');
  },
);

testIn(['Chromium'], 'a page that stays open when another learner logs in becomes theirs', async (phone) => {
  await phone.start();
  await phone.see('Can I Try It On?');
  await phone.openRoute(pageRoute('messages'));
  await phone.see(/小明，你好/);
  await phone.openRoute('//member_purchase_record');
  await phone.see('季度会员');
  await phone.openRoute('//feed_back');
  await phone.tap('其他问题', '请输入不少于10个字的描述');
  await phone.type('第一位学员的意见');
  await phone.standIn((standIn) => standIn.expireSession());
  await phone.wait(1000);
  // The text typed above has eight characters. The draft outlasts the expired session, and only
  // the other learner's login resets the counter to 0/100.
  expect(await phone.text()).toContain('8/100');

  // `Object.assign` returns `standIn` itself, so the number is already replaced when `logIn` runs.
  await phone.standIn((standIn) => Object.assign(standIn, { phone: '13900000200' }).logIn());
  await phone.see('0/100');
  await phone.tap('返回');
  await phone.see('新人体验会员');
  expect(await phone.shows('季度会员')).toBe(false);
  // One request for each learner: the page fetched its records again after the login.
  expect(await phone.requests('GetVipPurchaseRecords')).toHaveLength(2);
  await phone.tap('返回');
  await phone.see(/欢迎来到晴砚英语/);
  await phone.seeNo(/小明/);
});

/** Also looks at the pages and tabs that are covered. */
async function expectNoTrace(phone: Phone): Promise<void> {
  expect(await phone.text()).not.toMatch(/小明|13800000001|Can I Try It On/);
}
