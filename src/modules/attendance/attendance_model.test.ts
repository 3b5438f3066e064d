import { afterEach, expect, it, vi } from 'vitest';
import { DateUtils } from '@/infra/util/date_utils';
import { fakeHost } from '@/platform/testing';
import { fakeServer } from '@/protocol/client/testing';
import { CampGoalProgress, ClockInStatus, DayClockInfo, RespOfGetClockInRecord } from '@/protocol/common';
import { AttendanceModel } from './attendance_model';

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

function modelAt(time: string, zone = 'Asia/Shanghai') {
  vi.stubEnv('TZ', zone);
  vi.useFakeTimers({ now: new Date(time), toFake: ['Date'] });
  return new AttendanceModel();
}

it.each([
  ['2021-03-01T01:30+08:00', 'Asia/Shanghai', '2021-02-28', 14],
  ['2021-03-01T02:00+08:00', 'Asia/Shanghai', '2021-03-01', 15],
  ['2021-02-28T13:00-05:00', 'America/New_York', '2021-03-01', 15],
  // The clocks there had gone back an hour before.
  ['2021-04-03T17:15Z', 'Australia/Sydney', '2021-04-03', 16],
  ['2019-06-15T12:00+08:00', 'Asia/Shanghai', '2019-06-15', 1],
])('at %s in %s today is %s, with %i months', (time, zone, today, months) => {
  const model = modelAt(time, zone);
  expect([DateUtils.apiDayFormat(model.today), model.monthModels.length]).toEqual([today, months]);
  expect(DateUtils.m(model.currentMonthModel.month)).toBe(DateUtils.m(model.today));
});

it('caches a month once a response has filled a day, and keeps its data when a request fails', async () => {
  const checkIn = (date: string) => DayClockInfo.from({ date, status: ClockInStatus.HasClock, progress: 100 });
  let response: RespOfGetClockInRecord | undefined;
  const server = fakeServer(fakeHost({ mirel: { mirel_error: () => null } }), { GetClockInRecord: () => response });
  const model = modelAt('2021-03-15T12:00+08:00');
  const [february, march] = model.monthModels.slice(-2);

  const infos = [checkIn('2021-02-28'), checkIn('2020-01-01')];
  response = RespOfGetClockInRecord.from({
    todayLearnTime: 119,
    infos,
    campGoal: CampGoalProgress.from({ title: 'a' }),
  });
  await model.load(model.today, { onlyCalendar: false });
  expect([march, february].map((month) => month!.dayItemsMap.get('2021-02-28')!.status)).toEqual([
    ClockInStatus.HasClock,
    ClockInStatus.NotStudy,
  ]);

  response = RespOfGetClockInRecord.from({ errNo: 1 });
  expect([await model.load(model.today), await model.load(model.today, { onlyCalendar: false })]).toEqual([
    true,
    false,
  ]);
  expect([model.pageModel?.todayLearnTime, model.campGoal?.title]).toEqual([1, 'a']);

  response = new RespOfGetClockInRecord();
  await model.load(february!.month);
  await model.load(february!.month);
  expect([model.pageModel?.todayLearnTime, model.campGoal]).toEqual([1, undefined]);
  expect(server.requestsOf('GetClockInRecord').map(({ month, onlyCalendar }) => [month, onlyCalendar])).toEqual([
    [3, 0],
    [3, 0],
    [2, 1],
    [2, 1],
  ]);
});
