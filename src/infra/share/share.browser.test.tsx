import { beforeEach, describe, expect, it, vi } from 'vitest';
import { showInApp } from '@/infra/testing_app';
import { Util } from '@/infra/util/util';
import { Account } from '@/packages/account';
import { switchUser } from '@/packages/account/testing';
import { type FakeHost, fakeHost } from '@/platform/testing';
import { fakeServer } from '@/protocol/client/testing';
import { RespOfGenerateSharePic } from '@/protocol/common';
import { PageRouteBuilder, Text } from '@/toolkit';
import { holdTime, tap, wait } from '@/toolkit/testing';
import { cardDate } from './share_card';
import { ShareDialog } from './share_dialog';
import { ShareUtil } from './share_util';

holdTime();

let host: FakeHost;
const shared = () => host.argsOf('share', 'do_share');
const events = () =>
  host.argsOf('tallyo', 'onEventV3').map(({ event, extJsonStr }) => ({ event, ...JSON.parse(extJsonStr) }));
const setWeChat = (isInstalled: boolean) =>
  host.answer({ 'plugins.vantoria.io/account_method': { isWXAppInstalled: () => isInstalled } });

beforeEach(() => {
  host = fakeHost({ tallyo: { onEventV3: () => null }, share: { do_share: () => false } });
  setWeChat(true);
});

describe('a link', () => {
  async function shareToMoments(pageUrl: string) {
    const app = await showInApp();
    const [callback, shareDone] = [vi.fn(), vi.fn()];
    void ShareDialog.showDialog(app.context, {
      pageUrl,
      logParams: { platform: 'x', page: 'report' },
      callback,
      shareDone,
    });
    await wait(300);
    await app.tapText('朋友圈');
    await wait(300);
    expect(shareDone).toHaveBeenCalledExactlyOnceWith(false);
    return [app.text(), callback.mock.calls.length];
  }

  it('goes to the chosen target, whatever the host replies', async () => {
    expect(await shareToMoments('https://a.test')).toEqual(['分享成功', 1]);
    expect(shared()).toMatchObject([{ shareType: 1, contentType: 4, webUrl: 'https://a.test' }]);
    expect(events()).toMatchObject([{ event: 'share_to_platform', platform: 'moment', page: 'report' }]);
  });

  it('fails when there is nothing to send', async () => {
    expect(await shareToMoments('')).toEqual(['分享失败', 1]);
  });

  it('fails when the host does', async () => {
    host.answer({ share: { do_share: () => Promise.reject(new Error('refused')) } });
    expect(await shareToMoments('https://a.test')).toEqual(['分享失败', 1]);
  });

  it('needs WeChat', async () => {
    setWeChat(false);
    expect(await shareToMoments('https://a.test')).toEqual(['未安装微信，无法分享', 0]);
    expect(shared()).toEqual([]);
  });
});

describe('the check-in card', () => {
  type App = Awaited<ReturnType<typeof showInApp>>;

  async function openCard(errNo = 0, meanwhile = (_: App) => {}) {
    const figures = { todayStudyDuration: 119, totalStudyDuration: 5400n, totalClockCnt: 9 };
    fakeServer(host, {
      GenerateSharePic: () => RespOfGenerateSharePic.from({ errNo, shareTime: '2021-05-21', ...figures }),
    });
    const app = await showInApp();
    void ShareUtil.doCutShare(app.context, 'calendar');
    meanwhile(app);
    await wait(100);
    return app;
  }

  it('shows the date and figures, and stays open until it is closed or shared', async () => {
    const app = await openCard();
    expect(app.text()).toBe('05211今日学习/分2总时长/时9总打卡/天微信朋友圈');
    setWeChat(false);
    await app.tapText('微信');
    await tap(app.element.querySelector('[aria-label="关闭"]')!);
    expect(app.text()).toBe('未安装微信，无法分享');
    expect(events()).toMatchObject([{ event: 'close', content: 'popup' }]);
  });

  it.each([
    ['https://p.test/1', '', [{ shareType: 0, contentType: 1, webUrl: 'https://p.test/1' }]],
    ['', '分享失败，请稍候再试', []],
  ])('closes after its picture was uploaded as "%s"', async (url, message, calls) => {
    vi.spyOn(Util, 'cutScreen').mockResolvedValueOnce(url);
    const app = await openCard();
    await app.tapText('微信');
    await wait(300);
    expect([app.text(), shared()]).toEqual([message, calls]);
    expect(events()).toMatchObject([{ event: 'share', position: 'calendar', content: 'wechat' }]);
  });

  it.each([
    ['none', 0, '网络未连接'],
    ['wifi', 3, '分享失败，请稍候再试'],
  ])('does not open with connection %s and errNo %i', async (connection, errNo, message) => {
    host.answer({ platform: { getConnection: () => connection } });
    expect((await openCard(errNo)).text()).toBe(message);
  });

  it('does not cover a page that opened while it was loading', async () => {
    const app = await openCard(0, ({ navigator }) => {
      void navigator.push(new PageRouteBuilder(() => <Text>notice</Text>, { duration: 0 }));
    });
    expect(app.text()).toBe('notice');
  });

  it('closes when another learner logs in', async () => {
    Account.forget();
    await switchUser(host, 7);
    const app = await openCard();
    await switchUser(host, 7);
    await wait(0);
    expect(app.text()).toContain('朋友圈');
    await switchUser(host, 8);
    await wait(0);
    expect(app.text()).toBe('');
  });

  it('without a date from the server shows the study day, which ends at 02:00', () => {
    expect(cardDate('', new Date(2021, 5, 1, 1, 30))).toEqual(['05', '31']);
    expect(cardDate('20210601', new Date(2021, 5, 1, 2))).toEqual(['06', '01']);
  });
});
