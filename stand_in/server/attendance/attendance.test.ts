/*
 * Checks the check-in calendar with the clock frozen at 01:30 in China, half an hour before the
 * study day ends, so time added "now" must count for the day before.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { ClockInStatus } from '@/protocol/common';
import { addStudyTime } from '../course/study_time';
import { testLearner } from '../testing';

// Runs after a failed test too, so the frozen clock can't leak into another one.
afterEach(() => void vi.useRealTimers());

it('marks the days on which the learner studied; a day ends at 02:00 in China', () => {
  vi.useFakeTimers({ now: new Date('2021-03-01T01:30+08:00') });
  const { user, ask } = testLearner({ phone: '13900000000' });
  addStudyTime(user, 240, new Date('2021-02-10T12:00+08:00'));
  addStudyTime(user, 700);
  const { infos, hasClockCnt, todayLearnTime } = ask('GetClockInRecord', { year: 2021, month: 2 });
  expect([infos.length, hasClockCnt, todayLearnTime]).toEqual([28, 1, 700]);
  // 240 seconds give 40 percent; 700 exceed the goal and are capped at 100.
  expect(infos.filter(({ status }) => status).map(({ date, status, progress }) => [date, status, progress])).toEqual([
    ['2021-02-10', ClockInStatus.LessDuration, 40],
    ['2021-02-28', ClockInStatus.HasClock, 100],
  ]);
});
