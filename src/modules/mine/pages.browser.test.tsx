/*
 * Runs the mine tab and the pages behind it in a real browser, against an app whose server and
 * host platform give scripted answers. A test usually opens a page with showMineApp, presses texts
 * on it, and checks the visible text together with the recorded server calls, events or host
 * arguments. Answers can be replaced midway, which is how failures, retries and user switches are
 * played through. Spies and viewport sizes outlive a test, so the tests that change them restore
 * them with onTestFinished.
 */
import { describe, expect, it, onTestFinished, vi } from 'vitest';
import { page } from 'vitest/browser';
import { routerHooks } from '@/infra/router/router_hooks';
import { switchUser } from '@/packages/account/testing';
import {
  CouponInfo,
  CouponStatus,
  CouponType,
  LessonID,
  PreviewLesson,
  RespOfCompanionIntro,
  type RespOfGetCMSLessonDetail,
  RespOfGetMyTabInfo,
  RespOfGetUserCoupons,
  RespOfGetVIPPurchaseRecords,
  RespOfInitSettings,
  VIPPurchaseRecord,
  VIPPurchaseStatus,
  WSChannel,
} from '@/protocol/common';
import { PageRouteBuilder, ScrollController } from '@/toolkit';
import { Finger, findText, holdTime, tap, wait } from '@/toolkit/testing';
import { About } from './about/about';
import { CMSLessonList } from './cms/cms_lesson_list';
import { MineCouponListPage } from './coupon/coupon_list_page';
import { openCustomerService } from './customer_service';
import { MineHomeHeader } from './mine_home_header';
import { MineMessageCenterModel } from './mine_message_center_model';
import { MineTab } from './mine_tab';
import { PayRecordListPage } from './pay_record/pay_record_page';
import { StudyPartnerPage } from './study_partner/study_partner_page';
import { type MineApp, showMineApp } from './testing';

holdTime();

/**
 * Months count from 0, so 2 is March. Local noon keeps the date on the 5th in the time zone that
 * runs the test. The division leaves no fraction, which BigInt would reject with an exception.
 */
const MARCH_5 = BigInt(new Date(2021, 2, 5, 12).getTime() / 1000);

describe('coupons', () => {
  // Sixty characters, too long for one line, so that the last coupon test has something to expand.
  const description = '仅限购买年度会员时使用。'.repeat(5);
  const unused = [
    CouponInfo.from({
      title: '立减券',
      status: CouponStatus.COUPON_STATUS_UNUSED,
      type: CouponType.COUPON_TYPE_REDUCE,
      expiredTimeUnixSec: MARCH_5,
      description,
    }),
    CouponInfo.from({ title: '未知券' }),
  ];
  // Indexed by the status in the request. The undefined entry, like an index past the end, stands
  // for a request that got no response.
  const byStatus = [undefined, RespOfGetUserCoupons.from({ coupons: unused }), new RespOfGetUserCoupons()];

  it('loads each tab on its own and keeps loaded rows when a reload fails', async () => {
    const app = await showMineApp({ GetUserCoupons: ({ status }) => byStatus[status] });
    await app.open(<MineCouponListPage />);
    expect(app.text()).toMatch(/立减券有效期至：2021\.3\.5立即使用/);
    expect(app.text()).not.toContain('未知券');
    await app.press('已使用');
    expect(app.text()).toContain('暂无优惠券');
    await app.press('已失效');
    expect(app.text()).toContain('你访问的页面加载失败');

    // From here on all coupon requests fail, so the row seen at the end must come from the first
    // load. Six is the total of server calls, which shows that reloads were really attempted.
    app.server.answer({ GetUserCoupons: () => undefined });
    await app.press('点击重试');
    await app.press('未使用');
    expect([app.text().includes('立减券'), app.server.calls.length]).toEqual([true, 6]);
  });

  /** Logs this user in, or out without an id, on a page above. */
  async function become(app: MineApp, userID?: number): Promise<void> {
    // Not awaited, because the route is popped only further down. The blank page covers the one
    // under test, so the user changes while that page is not on top.
    void app.navigator.push(new PageRouteBuilder(() => null, { duration: 0 }));
    await wait(50);
    await switchUser(app.host, userID);
    await wait(50);
    app.navigator.pop();
    await wait(50);
  }

  it('keeps the rows while nobody is logged in, and loads them once for the next learner', async () => {
    const app = await showMineApp({ GetUserCoupons: ({ status }) => byStatus[status] });
    await app.open(<MineCouponListPage />);
    await become(app);
    // Logging out adds no request and leaves the rows alone.
    expect([app.text().includes('立减券'), app.server.calls.length]).toEqual([true, 3]);
    // A promise that never settles keeps the reload pending, so the rows must be gone before new
    // ones arrive. The count goes from 3 to 4: one request for the new user.
    app.server.answer({ GetUserCoupons: () => new Promise(() => {}) });
    await become(app, 8);
    expect([app.text().includes('立减券'), app.server.calls.length]).toEqual([false, 4]);
  });

  it('a retry after the session has expired asks for the login, which loads the rows', async () => {
    const app = await showMineApp({ GetUserCoupons: () => RespOfGetUserCoupons.from({ errNo: 10016 }) });
    await app.open(<MineCouponListPage />);
    await become(app);
    app.server.answer({ GetUserCoupons: ({ status }) => byStatus[status] });
    // Replaces the real login prompt. The spy logs nobody in, so the login is played by become
    // below, and the rows may appear only after it.
    const requestLogin = vi.spyOn(routerHooks, 'requestLogin').mockResolvedValue(undefined);
    onTestFinished(() => requestLogin.mockRestore());
    await app.press('点击重试');
    expect(requestLogin).toHaveBeenCalledOnce();
    await become(app, 7);
    expect(app.text()).toContain('立减券');
  });

  it('leaves room for the title beside a long amount on the smallest phone', async () => {
    await page.viewport(320, 568);
    onTestFinished(() => page.viewport(375, 812));
    // Works on a copy, because the coupons in unused are shared with the other tests.
    const coupon = Object.assign(unused[0]!.copy(), { reduceCurrency: '¥', reduceAmountStr: '1288.88' });
    const app = await showMineApp({ GetUserCoupons: () => RespOfGetUserCoupons.from({ coupons: [coupon] }) });
    await app.open(<MineCouponListPage />);
    const texts = [...app.element.querySelectorAll('.tk-text')];
    const [title, button] = ['立减券', '立即使用'].map((text) =>
      texts.find((one) => one.textContent === text)!.getBoundingClientRect(),
    );
    // Three characters of 16 each make 48, so the title is not cut. With 0 digits the check allows
    // a difference of less than 0.5.
    expect(title!.width).toBeCloseTo(48, 0);
    expect(title!.right).toBeLessThan(button!.left);
  });

  it('expands a long description on a tap', async () => {
    const app = await showMineApp({ GetUserCoupons: ({ status }) => byStatus[status] });
    await app.open(<MineCouponListPage />);
    // Looks the element up again on each call, so the second reading doesn't depend on the element
    // from before the tap.
    const height = () => findText(description, app.element)!.clientHeight;
    expect(height()).toBe(20);
    await app.press(description);
    expect(height()).toBeGreaterThan(20);
  });
});

it('purchase records: a refusal shows the network error, whose retry lists the records', async () => {
  const app = await showMineApp({ GetVipPurchaseRecords: () => RespOfGetVIPPurchaseRecords.from({ errNo: 1 }) });
  await app.open(<PayRecordListPage />);
  expect(app.text()).toContain('你当前的网络不好');
  const purchaseStatus = VIPPurchaseStatus.VIP_PURCHASE_STATUS_REFUND;
  const records = [VIPPurchaseRecord.from({ title: '月度会员', days: '31', purchaseUnixSec: MARCH_5, purchaseStatus })];
  app.server.answer({ GetVipPurchaseRecords: () => RespOfGetVIPPurchaseRecords.from({ records }) });
  await app.press('点击重试');
  // Compares the whole text of the page, so a leftover error message would fail the test too.
  expect(app.text()).toBe('明细记录月度会员2021年3月5日+ 31天已退款');
});

it('the message centre: a tap that can open nothing does not tell the server that the messages are read', async () => {
  const acknowledge = vi.fn();
  const app = await showMineApp();
  // Puts three unread messages and their acknowledgement in place. No server answers are scripted,
  // so the tap ends in the network error and the acknowledgement must stay unused.
  MineMessageCenterModel.getInstance().updateRedDot(WSChannel.CHANNEL_INTERNAL_MESSAGE_RED_DOT, 3, acknowledge);
  await app.open(<MineHomeHeader controller={new ScrollController()} topPadding={0} />);
  await app.press('消息中心');
  expect(app.text()).toContain('网络不佳');
  expect(acknowledge).not.toHaveBeenCalled();
});

it('the mine tab still loads the next user after a new home page has replaced the old one', async () => {
  const app = await showMineApp();
  await app.open(<MineTab />);
  // Both tabs use the one shared model, and the old tab goes away while the new one takes over its
  // callback. The test checks that this leaves the new tab connected.
  void app.navigator.pushReplacement(new PageRouteBuilder(() => <MineTab />, { duration: 0 }));
  await wait(400);
  app.server.answer({ GetMyTabInfo: () => new RespOfGetMyTabInfo() });
  await switchUser(app.host, 8);
  // Longer than the 200 ms that the tab waits after a login before it asks the server.
  await wait(400);
  // This entry is listed only when tab info is present, so its text proves that the new user's
  // response arrived and was rendered.
  expect(app.text()).toContain('组队打卡');
});

it('customer service: opens its page with the encoded session token, and closes it for the next learner', async () => {
  const app = await showMineApp({
    InitSettings: () => RespOfInitSettings.from({ appFeedbackUrl: 'https://a.test?v=1' }),
  });
  // The token contains characters with a meaning in a query: a+b&c=d has to arrive as
  // a%2Bb%26c%3Dd. The values left out here appear as empty parameters.
  app.host.answer({ common: { getAppInfo: () => ({ x_vl_token: 'a+b&c=d', ac: 'wifi' }) } });
  const urls: string[] = [];
  routerHooks.routes = { findTarget: (_, bundle) => urls.push(bundle.getString('url')) };
  await openCustomerService(app.context);
  await wait(100);
  const query = 'sdk_language=zh-CN&access_token=a%2Bb%26c%3Dd&x_vl_version=&net=wifi&carrier=&os=';
  // The configured address already has a query, so the parameters are joined with & and not with a
  // second question mark.
  expect(urls).toEqual([`https://a.test?v=1&${query}`]);
  expect(app.navigator.routes).toHaveLength(2);
  // The event names another user, 8, after which the customer service page must be gone and one
  // route is left.
  app.host.emit('plugins.vantoria.io/account_event', { type: 1, status: true, userID: 8n });
  await wait(100);
  expect(app.navigator.routes).toHaveLength(1);
});

describe('study partner', () => {
  it('sends every change and the last setting on leaving; only switching off is an event', async () => {
    const app = await showMineApp({ CompanionIntro: () => RespOfCompanionIntro.from({ isOpen: true }) });
    await app.open(<StudyPartnerPage />);
    for (const step of ['是否打开学习同伴', '是否打开学习同伴', '返回']) await app.press(step);
    // The first press switches off, the second on, and leaving repeats the last setting: false,
    // true, true. Of these, just the first is logged as a click.
    expect(app.server.requestsOf('StudyCompanionSwitch').map(({ open }) => open)).toEqual([false, true, true]);
    expect(app.events('click')).toMatchObject([{ content: 'close_friends' }]);
  });

  it('sends no setting if it never loaded one', async () => {
    const app = await showMineApp();
    await app.open(<StudyPartnerPage />);
    await app.press('返回');
    // With no answer scripted, loading fails. The single recorded call is the load itself, so
    // leaving didn't send a made-up setting.
    expect([app.text(), app.server.calls]).toEqual(['网络出错', ['CompanionIntro']]);
  });
});

it('about: copies the ids once, after five taps and a long press on the rights line', async () => {
  const app = await showMineApp({}, { platform: 'ios' });
  app.host.answer({
    common: { getVersion: () => ' 2.3.0 ' },
    project_mode: { getBuildInfo: () => ({ device_id: 'd1', channel: 'store' }) },
  });
  await app.open(<About />);
  expect(app.text()).toContain('版本更新V2.3.0给软件评分客服邮箱');
  // Looked up anew each time, because the line's text changes to the ids once they are copied.
  const line = () => [...app.element.querySelectorAll('.tk-text')].at(-1)!;
  // The taps add up across calls, and the result lists all clipboard writes so far. Four taps and
  // a long press copy nothing, the fifth tap makes the next long press copy, and five more add no
  // second copy.
  const copiedAfter = async (taps: number) => {
    for (let i = 0; i < taps; i++) await tap(line());
    const finger = new Finger().down(line());
    await wait(600);
    finger.up();
    return app.host.argsOf('platform', 'setClipboard');
  };
  const ids = 'did=d1 uid=7 channel=store';
  expect([await copiedAfter(4), await copiedAfter(1), await copiedAfter(5)]).toEqual([[], [ids], [ids]]);
  expect(line().textContent).toBe(ids);
});

it('about: shows that it waits for the update notice, and asks for it once', async () => {
  const app = await showMineApp();
  const notice = JSON.stringify({ title: '发现新版本', content: '修复', version: '9' });
  app.host.answer({ common: { getVersion: () => '1' }, vt_update: { fetchUpdateInfo: () => notice } });
  await app.open(<About />);
  let finish!: (notice: string) => void;
  const fetchUpdateInfo = vi.fn(() => new Promise((resolve) => (finish = resolve)));
  // Replaces the immediate answer used while opening the page with one that stays pending until
  // finish is called. Both presses happen in that time, and just one may reach the host.
  app.host.answer({ vt_update: { fetchUpdateInfo } });
  for (let i = 0; i < 2; i++) await app.press('版本更新');
  expect(app.element.querySelector('[role=progressbar]')).not.toBeNull();
  finish(notice);
  await wait(400);
  expect([app.text().includes('立即升级'), fetchUpdateInfo.mock.calls.length]).toEqual([true, 1]);
  expect(app.element.querySelector('[role=progressbar]')).toBeNull();
});

it('CMS lessons: ignores taps while one loads, and takes them again after a failure', async () => {
  // Set again by each request, so it settles the latest one. Called without a response it plays a
  // failed load.
  let finish!: (response?: RespOfGetCMSLessonDetail) => void;
  const GetCMSLessonDetail = vi.fn(
    () => new Promise<RespOfGetCMSLessonDetail | undefined>((resolve) => (finish = resolve)),
  );
  const app = await showMineApp({ GetCMSLessonDetail });
  const lessons = ['1', '2'].map((id) =>
    PreviewLesson.from({ title: `Lesson ${id}`, lessonId: LessonID.from({ id }) }),
  );
  await app.open(<CMSLessonList lessons={lessons} />);
  for (const step of ['Lesson 1', 'Lesson 2']) await app.press(step);
  finish();
  await wait(100);
  expect(app.text()).toContain('接口错误哦');
  await app.press('Lesson 2');
  // The first tap on Lesson 2 came while Lesson 1 was loading and sent nothing. The one after the
  // failure did, so the ids are 1 and 2 with no repeat.
  expect(app.server.requestsOf('GetCMSLessonDetail').map(({ lessonId }) => lessonId.id)).toEqual(['1', '2']);
});
