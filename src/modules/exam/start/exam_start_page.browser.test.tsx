import { expect, onTestFinished, test, vi } from 'vitest';
import { routerHooks } from '@/infra/router/router_hooks';
import { showInApp } from '@/infra/testing_app';
import { Account } from '@/packages/account';
import { switchUser } from '@/packages/account/testing';
import { fakeHost } from '@/platform/testing';
import { fakeServer } from '@/protocol/client/testing';
import { RespOfGetLevelTestHome } from '@/protocol/common';
import { PageRoute, Text } from '@/toolkit';
import { Finger, holdTime, wait } from '@/toolkit/testing';
import { ExamStartPage } from './exam_start_page';

holdTime();

test('in onboarding on iOS, it can be swiped back while it loads, and a failure leads on to the camp', async () => {
  const host = fakeHost({ tallyo: { onEventV3: () => null } }, { platform: 'ios' });
  let respond = (_: RespOfGetLevelTestHome) => {};
  const GetLevelTestHome = () => new Promise<RespOfGetLevelTestHome>((resolve) => (respond = resolve));
  fakeServer(host, { GetLevelTestHome });
  const opened: unknown[] = [];
  routerHooks.routes = { findTarget: (url, bundle) => opened.push([url, bundle.get('camp_url')]) };
  const app = await showInApp(<Text>home</Text>);
  const open = async () => {
    void app.navigator.push(new PageRoute(() => <ExamStartPage isLanding campUrl="camp" enterFrom="" scene="" />));
    await wait(1000);
  };
  const swipeBack = async () => {
    const finger = new Finger().down({ x: 5, y: 400 });
    for (let i = 0; i < 6; i++) finger.move(50);
    finger.up();
    await wait(600);
    return app.navigator.canPop();
  };

  await open();
  expect(await swipeBack()).toBe(false);
  await open();
  respond(RespOfGetLevelTestHome.from({ errNo: 0, remainChance: 1 }));
  await wait(100);
  expect(await swipeBack()).toBe(true);

  await open();
  respond(RespOfGetLevelTestHome.from({ errNo: 3 }));
  await wait(100);
  await app.tapText('点击返回');
  await wait(100);
  expect(opened).toEqual([['//skip_test', 'camp']]);
});

test.each(['before the tap', 'before the choice'])(
  'asks for the login if its learner was logged out %s',
  async (moment) => {
    Account.forget();
    const host = fakeHost({ tallyo: { onEventV3: () => null } });
    const server = fakeServer(host, {
      GetLevelTestHome: () => RespOfGetLevelTestHome.from({ errNo: 0, unFinishTestId: 9n }),
    });
    const requestLogin = vi.spyOn(routerHooks, 'requestLogin').mockResolvedValue(undefined);
    onTestFinished(() => requestLogin.mockRestore());
    const app = await showInApp(<Text>home</Text>);
    await switchUser(host, 7);
    void app.navigator.push(new PageRoute(() => <ExamStartPage isLanding={false} campUrl="" enterFrom="" scene="" />));
    await wait(1000);
    if (moment === 'before the tap') await switchUser(host);
    await app.tapText('继续测试');
    await wait(500);
    if (moment === 'before the choice') await switchUser(host);
    await app.tapText('继续测试');
    await vi.dynamicImportSettled();
    await wait(500);
    expect(requestLogin).toHaveBeenCalledOnce();
    expect(server.calls).toEqual(['GetLevelTestHome']);
  },
);
