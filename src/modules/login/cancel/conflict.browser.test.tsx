/*
 * Runs the account conflict page in a test app whose server and account SDK give scripted answers.
 * `open` logs in, starts `handleAccountConflict` and enters the page; the tests then tap their way
 * through a cancellation and check the texts, routes, login state and recorded calls. Time is
 * held, so countdowns and time limits pass only where a test waits for them. A cancellation takes
 * two steps, first the server's `StartAccountCancelTran` and then the SDK's `quickCancel`, and
 * most tests interrupt, delay or refuse one of them.
 */
import { describe, expect, test, vi } from 'vitest';
import { RouterUtil } from '@/infra/router/router_util';
import { Account } from '@/packages/account';
import { held, LIMIT_MS, switchUser } from '@/packages/account/testing';
import { ConflictAccountInfo, RespOfGetAccountMergeInfo, RespOfStartAccountCancelTran } from '@/protocol/common';
import { holdTime, wait } from '@/toolkit/testing';
import { refuse, showLoginApp, USER_ID } from '../testing';
import { handleAccountConflict } from './account_conflict';

holdTime();

/**
 * Above 2^53 - 1 (9007199254740991), so parsing it into a JavaScript number would round it. It
 * stays a string here and goes into `WORTH` without quotes, as a JSON number.
 */
const OTHER_ID = '7251234567890123459';
const WORTH = `{"ticket":"t","conflict_user":{"app_user_id":${OTHER_ID},"mobile":"13800000002"}}`;
const CANCELLED = '{"message":"success"}';
const CONFIRM = ['同意用户协议', '下一步'];

type Fields = Partial<ConflictAccountInfo>;

/**
 * `other` and `own` are spread last, so they override the defaults: both accounts can be
 * cancelled, the other has a phone number and the user's own has a WeChat name.
 */
async function open(other: Fields = {}, own: Fields = {}) {
  const app = await showLoginApp({
    account: { getUserWorth: () => `{"data":${WORTH}}`, quickCancel: () => CANCELLED },
  });
  app.logIn();
  app.server.answer({
    GetAccountMergeInfo: () =>
      RespOfGetAccountMergeInfo.from({
        currentAccountInfo: ConflictAccountInfo.from({ nickName: '小明', wechatName: '小鱼', canCancel: true, ...own }),
        conflictAccountInfo: ConflictAccountInfo.from({ bindingMobile: '13800000002', canCancel: true, ...other }),
      }),
    StartAccountCancelTran: () => new RespOfStartAccountCancelTran(),
  });
  const didPush = vi.fn();
  // Not awaited, because the page that it opens still has to be tapped below.
  void handleAccountConflict({ context: app.context, countryCode: '86', phone: '13800000002', smsCode: '1', didPush });
  await app.rest();
  await app.tap('处理冲突');
  return { app, didPush, routeNames: () => app.navigator.routes.map((route) => route.settings.name) };
}

test('cancels the other account by its exact id', async () => {
  const { app, routeNames } = await open({
    totalStudyTimeSec: 5400,
    remainingCouponCount: 3,
    historyOrders: ['a', 'b'],
  });
  // `WORTH` is compared as text, so the server must get the SDK's JSON with all digits of the ID
  // intact.
  expect(app.server.requestsOf('GetAccountMergeInfo')).toMatchObject([
    { conflictMobile: '+8613800000002', passportWorthInfo: WORTH },
  ]);
  // 5400 s / 3600 = 1.5 hours; the two orders are joined by a line break.
  expect(app.text()).toContain('学习时长1.5小时优惠券3张历史订单a\nb');
  // Nothing is chosen yet, so this tap may only bring up the request to choose.
  await app.tap('注销选中账号');
  expect(app.text()).toContain('请选择要注销的账号');
  // The second choice replaces the first: the calls below concern only the other account. The
  // agreement is still unticked, so the last tap brings up the hint instead of a cancellation.
  await app.tap('当前帐号', '冲突账号', '注销选中账号', '下一步');
  expect(app.text()).toContain('永久删除 [冲突账号]');
  expect(app.text()).toContain('请勾选用户协议');
  await app.tap(...CONFIRM);
  expect(app.server.requestsOf('StartAccountCancelTran')).toMatchObject([{ mergeDirection: 0, conflictUid: OTHER_ID }]);
  expect(app.argsOf('quickCancel')).toEqual([{ mobile: '13800000002', ticket: 't', uid: OTHER_ID }]);
  expect(app.text()).toContain('你可以使用手机号 138****0002 登录当前账号了');
  await app.tap('完成');
  expect([routeNames(), Account.instance.isLogin]).toEqual([['home'], true]);
});

test.each([true, false])('the back key never leaves a cancelled account logged in (tabs showing: %s)', async (tabs) => {
  const { app, routeNames } = await open();
  RouterUtil().setShowHomeTab(tabs);
  // Replaced once `quickCancel` is called, so `release` has an effect only after the confirming
  // taps.
  let release = () => {};
  app.answer({ quickCancel: () => new Promise((resolve) => (release = () => resolve(CANCELLED))) });
  await app.tap('当前帐号', '注销选中账号');
  expect(app.text()).toContain('永久删除并退登[当前账号]');
  await app.tap(...CONFIRM);
  // Pressed while the SDK call is pending. The page has to stay, since the result is read from it
  // below.
  await app.back();
  release();
  await app.rest();
  // `conflictUid` names the other account in both directions; `mergeDirection` tells which one
  // goes: 1 for the user's own, 0 for the other. The SDK instead gets the ID of the account to
  // cancel.
  expect(app.server.requestsOf('StartAccountCancelTran')).toMatchObject([{ mergeDirection: 1, conflictUid: OTHER_ID }]);
  expect(app.argsOf('quickCancel')).toMatchObject([{ uid: String(USER_ID) }]);
  expect(app.text()).toContain('你可以使用微信号 小鱼 登录冲突账号了');
  await app.back();
  expect([routeNames(), Account.instance.isLogin]).toEqual([['home', 'qvschema3024://quick_login'], false]);
});

describe('a cancellation that outlasts its time limit', () => {
  async function start(side: string) {
    const cancellation = held(() => CANCELLED);
    const opened = await open();
    opened.app.answer({ quickCancel: cancellation.method });
    await opened.app.tap(side, '注销选中账号', ...CONFIRM);
    // Lets the limit pass while `quickCancel` is still unanswered; each test decides when to
    // release it.
    await wait(LIMIT_MS);
    return { ...opened, cancellation };
  }

  test('keeps any other from starting, and ends as usual', async () => {
    const { app, cancellation } = await start('冲突账号');
    expect(app.text()).toMatch(/注销申请处理中$/);
    // Choosing the other side now must not send a second request, and the late result must still
    // belong to the first choice.
    await app.tap('当前帐号', '注销选中账号', ...CONFIRM);
    expect(app.server.requestsOf('StartAccountCancelTran')).toHaveLength(1);
    cancellation.release();
    await app.rest();
    expect(app.text()).toContain('「冲突账号」已被注销');
    expect(app.find('注销选中账号')).toBeUndefined();
    expect(app.argsOf('quickCancel')).toHaveLength(1);
  });

  test('logs the cancelled user out although the page has closed', async () => {
    const { app, cancellation } = await start('当前帐号');
    // Once the limit has passed, the back key does close the page, but the logout must still
    // follow the result.
    await app.back();
    cancellation.release();
    await app.rest();
    expect([app.navigator.routes.length, Account.instance.isLogin]).toEqual([1, false]);
  });
});

test('a change of user under the last warning closes it and the page, and nothing is cancelled', async () => {
  const { app, routeNames } = await open();
  await app.tap('当前帐号', '注销选中账号', '同意用户协议');
  // The open warning was meant for the previous user, and confirming it now would hit the wrong
  // login.
  await switchUser(app.host, 7);
  await app.rest();
  expect(routeNames()).toEqual(['home']);
  expect([...app.server.requestsOf('StartAccountCancelTran'), ...app.argsOf('quickCancel')]).toEqual([]);
});

test('a refusal by the server or the account SDK can be retried', async () => {
  const { app } = await open();
  const refusal = RespOfStartAccountCancelTran.from({ errNo: 1, errTips: '有退款' });
  app.server.answer({ StartAccountCancelTran: () => refusal });
  await app.tap('冲突账号', '注销选中账号', ...CONFIRM);
  expect(app.text()).toContain('有退款');
  // The server is asked first; its refusal must keep the SDK from being called.
  expect(app.argsOf('quickCancel')).toEqual([]);
  app.server.answer({ StartAccountCancelTran: () => new RespOfStartAccountCancelTran() });
  app.answer({ quickCancel: refuse('1') });
  // The side isn't tapped again: the choice survives a failure.
  await app.tap('注销选中账号', ...CONFIRM);
  expect(app.text()).toContain('无法注销此帐号');
  expect(app.events('account').map(({ action }) => action)).toEqual([
    'startAccountCancelTranFailed',
    'quickCancelFailed',
  ]);
  await app.back();
  expect(app.navigator.routes).toHaveLength(1);
});

test('an account with a subscription is cancelled only after the waiting page', async () => {
  const { app } = await open({ hasSubscribeOrder: true });
  // The button still counts down, so this tap must not lead on to the warning.
  await app.tap('冲突账号', '注销选中账号', '我已知晓，确定注销（5s）');
  expect(app.text()).not.toContain('重要提示');
  await wait(4200);
  await app.tap('我已知晓，确定注销', ...CONFIRM);
  expect(app.text()).toContain('「冲突账号」已被注销');
  expect(app.text()).not.toContain('用户须知');
});

test('if neither can be cancelled the user goes back', async () => {
  // The dot matches no line break, so the reason and the bar's sentence must follow each other in
  // one line of the text.
  const { app, didPush } = await open({ canCancel: false, forbiddenCancelReason: '训练营中' }, { canCancel: false });
  expect(app.text()).toMatch(/训练营中.*均无法注销/);
  expect(didPush).not.toHaveBeenCalled();
  await app.tap('换个手机号绑定');
  expect(didPush).toHaveBeenCalled();
});

test('switching accounts opens the login even if the logout fails', async () => {
  const { app, routeNames } = await open();
  // The SDK refuses the logout, yet the login page must open on top of home.
  app.answer({ logout: refuse('1') });
  await app.tap('切换该账号');
  expect(routeNames()).toEqual(['home', 'qvschema3024://sms_pass_login']);
});
