import { expect, it, onTestFinished, vi } from 'vitest';
import { routerHooks } from '@/infra/router/router_hooks';
import { showMineApp } from '@/modules/mine/testing';
import { switchUser } from '@/packages/account/testing';
import { ClockInStatus, DayClockInfo, RespOfGenerateSharePic, RespOfGetClockInRecord } from '@/protocol/common';
import { PageRouteBuilder } from '@/toolkit';
import { Finger, holdTime, wait } from '@/toolkit/testing';
import { AttendancePage } from './attendance_page';

holdTime();

const infos = Object.entries({
  '2020-01-31': ClockInStatus.HasClock,
  '2020-02-03': ClockInStatus.HasClock,
  '2020-02-04': ClockInStatus.LessDuration,
  '2020-02-15': ClockInStatus.HasClock,
}).map(([date, status]) => DayClockInfo.from({ date, status, progress: 40 }));

async function openCalendar(response: RespOfGetClockInRecord | undefined) {
  vi.setSystemTime(new Date('2020-02-15T12:00+06:00'));
  const app = await showMineApp({
    GetClockInRecord: () => response,
    GenerateSharePic: () => new RespOfGenerateSharePic(),
  });
  return { ...app, route: await app.open(<AttendancePage enterFrom="study_time" />) };
}

it('rings the studied days of the shown month except today, and loads each month once', async () => {
  const app = await openCalendar(RespOfGetClockInRecord.from({ infos, todayLearnTime: 700, hasClockCnt: 3 }));
  const ringed = () => [...app.element.querySelectorAll('[aria-label*="，"]')].map((day) => day.ariaLabel);
  expect(app.text()).toMatch(/今日学习11分钟累计打卡3天奖学金进度0.*2020 2月.*14今16/);
  expect(ringed()).toEqual(['3，已打卡', '4，完成40%']);

  for (const arrow of ['下个月', '上个月', '上个月']) await app.press(arrow);
  expect(app.text()).toContain('2020 1月');
  expect(ringed()).toEqual(['31，已打卡']);

  new Finger().down(app.element.querySelector('[aria-label="31，已打卡"]')!).swipe(-200).up();
  await wait(1000);
  expect(app.text()).toContain('2020 2月');
  expect(app.server.requestsOf('GetClockInRecord').map(({ month }) => month)).toEqual([2, 1]);
});

it('shows that a month loads', async () => {
  const app = await openCalendar(RespOfGetClockInRecord.from({ infos }));
  const isLoadingShown = () => app.element.innerHTML.includes('images/loading_');
  let respond!: (response: undefined) => void;
  app.server.answer({ GetClockInRecord: () => new Promise<undefined>((resolve) => (respond = resolve)) });
  await app.press('上个月');
  await wait(400);
  expect(isLoadingShown()).toBe(true);
  respond(undefined);
  await wait(50);
  expect(isLoadingShown()).toBe(false);
});

it('drops a record that arrives after a newer one', async () => {
  const app = await openCalendar(RespOfGetClockInRecord.from({ infos, hasClockCnt: 3 }));
  const responses: ((response: RespOfGetClockInRecord) => void)[] = [];
  app.server.answer({ GetClockInRecord: () => new Promise((resolve) => responses.push(resolve)) });
  for (const state of ['paused', 'resumed', 'paused', 'resumed']) {
    app.host.emit('platform/lifecycle', state);
    await wait(50);
  }
  for (const hasClockCnt of [5, 4]) responses.pop()!(RespOfGetClockInRecord.from({ infos, hasClockCnt }));
  await wait(50);
  await app.press('上个月');
  expect(app.text()).toContain('累计打卡5天');
});

it.each([
  ['begins anew', 7, /2020 3月.*29今23/],
  ['keeps what a learner sees who has been logged out', undefined, /2020 2月.*14今16/],
])('%s when the app returns on another day', async (_, userID, calendar) => {
  const app = await openCalendar(RespOfGetClockInRecord.from({ infos }));
  await switchUser(app.host, 7);
  await switchUser(app.host, userID);
  app.host.emit('platform/lifecycle', 'paused');
  vi.setSystemTime(new Date('2020-03-01T08:00+06:00'));
  app.host.emit('platform/lifecycle', 'resumed');
  await wait(300);
  expect(app.text()).toMatch(calendar);
});

it('keeps the calendar if the first request on another day fails, and begins anew at the next return', async () => {
  const app = await openCalendar(RespOfGetClockInRecord.from({ infos, hasClockCnt: 3 }));
  const comeBack = async () => {
    for (const state of ['paused', 'resumed']) app.host.emit('platform/lifecycle', state);
    await wait(300);
  };
  await app.press('上个月');
  vi.setSystemTime(new Date('2020-03-01T08:00+06:00'));
  app.server.answer({ GetClockInRecord: () => undefined });
  await comeBack();
  expect(app.text()).toMatch(/累计打卡3天.*2020 1月/);
  await app.press('下个月');
  expect(app.text()).toMatch(/2020 2月.*14今16/);

  app.server.answer({ GetClockInRecord: () => RespOfGetClockInRecord.from({ infos, hasClockCnt: 4 }) });
  await comeBack();
  expect(app.text()).toMatch(/累计打卡4天.*2020 3月.*29今23/);
  await app.press('上个月');
  expect(app.text()).toContain('2020 2月');
});

it('offers no sharing until the record has loaded', async () => {
  const app = await openCalendar(undefined);
  expect([app.text(), app.element.querySelector('[aria-label="分享"]')]).toEqual(['学习打卡暂时没有内容', null]);
});

it('drops the previous user’s record when another one returns to it', async () => {
  const app = await openCalendar(RespOfGetClockInRecord.from({ infos, hasClockCnt: 3 }));
  void app.navigator.push(new PageRouteBuilder(() => null, { duration: 0 }));
  app.server.answer({ GetClockInRecord: () => undefined });
  await switchUser(app.host, 8);
  await wait(100);
  app.navigator.pop();
  await wait(400);
  expect(app.text()).toBe('学习打卡暂时没有内容');
});

it('takes the share card with it when it closes', async () => {
  const app = await openCalendar(new RespOfGetClockInRecord());
  await app.press('分享');
  expect(app.text()).toContain('朋友圈');
  app.route.close();
  await wait(500);
  expect(app.text()).toBe('');
});

it('asks a learner who has been logged out for the login when they share', async () => {
  const app = await openCalendar(new RespOfGetClockInRecord());
  await switchUser(app.host, 7);
  await switchUser(app.host);
  const requestLogin = vi.spyOn(routerHooks, 'requestLogin').mockResolvedValue(undefined);
  onTestFinished(() => requestLogin.mockRestore());
  await app.press('分享');
  expect([requestLogin.mock.calls.length, app.text().includes('朋友圈')]).toEqual([1, false]);
});
