/*
 * Opens the app's pages one after another and checks that on-screen controls alone lead out of
 * them. The first test works through two tables, routes by URL and entries by tapping the launch
 * pad, and hands each row to seeAndLeave. The second has a web page replace itself with a native
 * one, so that nothing lies beneath it, and expects the way back to end at the main screen.
 */
import { expect } from 'vitest';
import { NewUserProgress } from '@/protocol/common';
import { pageRoute, pageUrl } from '../stand_in/server/addresses';
import { testIn } from './engines';
import type { Label } from './engines/phone';

/**
 * The taps that lead from the main screen to the launch pad, appended to a row whose way back ends
 * on the main screen.
 */
const LAUNCH_PAD = ['Debug', '·页面测试入口'];
const CAMP = '5 天开口说英语';

/** A URL or a title, a text of what it opens, and the taps that lead back. */
type Row = [opener: string, text: Label, ...wayBack: Label[]];

const routes: Row[] = [
  ['//attendance', '奖学金进度', '返回'],
  ['//feed_back', '问题建议', '返回'],
  ['//find_password', '密码找回', '返回'],
  ['//grading_test', '测出真实英语水平', '返回'],
  ['//lesson_detail', '01.情景视频', '返回'],
  ['//make_plan', '确定专属计划', '返回'],
  ['//member_purchase_record', '明细记录', '返回'],
  ['//mine_coupon', '年卡立减券', '返回'],
  ['//quick_login', '其他方式登录', '关闭'],
  ['//quick_login_b_test', '一键登录', '关闭'],
  ['//reset_password', '设置新密码', '返回'],
  [`//skip_test?camp_url=${encodeURIComponent(pageUrl('camp'))}`, '现在不方便，稍后再测试', '返回'],
  ['//sms_pass_login', '欢迎使用晴砚英语启航版', '返回'],
  ['//sms_pass_login_b_test', '手机快捷登录/注册', '关闭'],
  ['//study_partner', '什么是学习同伴？', '返回'],
  [pageRoute('bridge'), 'JS bridge', '返回'],
  ['//words_book_detail?word=jacket', '原句', '返回'],
  ['//words_book_example_more', '例句', '返回'],
  ['//words_book_list', '共13个词汇', '返回'],
];

/** The entries of the developer tools' launch pad, from top to bottom. They open the other routes. */
const entries: Row[] = [
  ['测试 Rich Text', 'set state', 'set state', '返回'],
  ['进阶结果页', '已成功通过！', '返回'],
  ['快速登录页面', '其他方式登录', '关闭'],
  ['进阶成功页', '恭喜你进阶成功', '已完成所有等级学习'],
  ['进阶详情', '01.笔试', '返回'],
  ['go home(force)', 'Can I Try It On?', ...LAUNCH_PAD],
  ['go home(main tab)', 'Can I Try It On?', ...LAUNCH_PAD],
  ['go home(mine tab)', '一起学习更有动力', '关闭弹窗', ...LAUNCH_PAD],
  ['H5 体验营页面', CAMP, '返回', ...LAUNCH_PAD],
  ['测试校验', '我的学习目标', '返回'],
  ['H5 体验营页面(直接跳转)', CAMP, '返回', ...LAUNCH_PAD],
  ['新手群', /^添加老师微信/, '返回'],
  ['年课群', /^添加年课程专属学习群/, '返回'],
  ['月课群', '添加班主任微信', '返回'],
  ['加微信页面（非NewLanding）', '添加班主任微信', '返回'],
  ['好评弹窗测试', '求赞求鼓励', '关闭弹窗'],
  ['单课讲义页', 'fitting room', '返回'],
  ['升级弹窗', '继续学习', '继续学习'],
  ['单词纠音', '15个单词待纠音', '返回'],
  ['口语引导', '点击可以进行录音或重录哦', '点击可以进行录音或重录哦'],
  ['音标纠音', '15个发音讲解', '返回'],
  ['学习提醒页', '确认设置', '返回', '退出'],
  ['web图片预览测试', '关闭图片', '关闭图片'],
  ['继续口语页面', '不清楚答案', '返回', '跳过反馈', '返回'],
  ['组队打卡弹窗', '立即组队', '关闭弹窗'],
];

testIn(['Chromium'], 'every page opens, and can be left without a back key', async (phone) => {
  const seeAndLeave = async (text: Label, wayBack: Label[]) => {
    await phone.see(text);
    await phone.tap(...wayBack);
    // A text that is gone gives undefined and one under another page gives true, so both count as
    // closed. Only a text that is still in view keeps this waiting.
    await phone.until(`${text} is closed`, async () => (await phone.find(text))?.isCovered !== false);
  };
  await phone.start(
    { platform: 'ios', projectMode: true },
    { preferences: { first_start_dialog: true, introHomeAnchor: true } },
  );
  await phone.see('Can I Try It On?');
  for (const [url, text, ...wayBack] of routes) {
    await phone.openRoute(url);
    await seeAndLeave(text, wayBack);
  }

  await phone.tap(...LAUNCH_PAD);
  // The entry used last marks the place in the list: seeing it proves that the launch pad is back,
  // and the swipe for the next entry starts on it. The swipe goes one way only, which is why the
  // table must keep the order of the screen.
  let last = '测试URL';
  for (const [title, text, ...wayBack] of entries) {
    await phone.see(last);
    if (!(await phone.shows(title))) await phone.swipe(last, 0, -450);
    await phone.tap(title);
    await seeAndLeave(text, wayBack);
    last = title;
  }
  // Checked before the deliberate errors, so that the count of two below can only mean those.
  expect(await phone.crashReports()).toEqual([]);
  await phone.tap('触发异步异常', '触发同步异常');
  await phone.until('both errors are reported', async () => (await phone.crashReports()).length === 2);
});

testIn(['Chromium'], 'a page that takes the place of the only one leads home', async (phone) => {
  const answering = { operation: 'GetNewUserLabel', fields: { progress: NewUserProgress.ProgressJoinCamp } } as const;
  await phone.start({ platform: 'ios' }, { preferences: { first_start_dialog: true }, orders: { answering } });
  // Makes the first row's page fail to load, so its error view must offer a way out too.
  await phone.order({ answering: { operation: 'GetLevelInfo', status: 502 } });
  const onlyPages: Row[] = [
    ['//make_plan', '你访问的页面加载失败', '点击返回'],
    ['//learn_reminder', '确认设置', '返回', '退出'],
    ['//sms_pass_login_b_test', '手机快捷登录/注册', '关闭'],
  ];
  for (const [url, text, ...wayBack] of onlyPages) {
    await phone.see(CAMP);
    // The callback runs in the browser and can't see this test's variables, so the URL is passed
    // as an argument. The camp page sits two iframes deep, and close_current removes it as the new
    // page opens.
    await phone.standIn((_, route) => {
      const camp = document.querySelector('iframe')!.contentDocument!.querySelector('iframe')!.contentWindow as any;
      camp.call('view.open', { url: route, close_current: true });
    }, url);
    await phone.see(text);
    await phone.tap(...wayBack);
    await phone.see('我的');
    // Brings the camp page back for the next row.
    await phone.restart();
  }
});
