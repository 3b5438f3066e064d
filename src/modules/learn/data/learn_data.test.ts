import { beforeEach, expect, test, vi } from 'vitest';
import { DateUtils } from '@/infra/util/date_utils';
import { debugPrinter } from '@/platform';
import { fakeHost } from '@/platform/testing';
import {
  learnDataOnLoginStatusChange,
  needSetFirstTimeCompleteLessonPerDay,
  saveFirstTimeCompleteLessonPerDay,
} from './learn_data';

const today = DateUtils.apiDayFormat(new Date());
const tomorrow = DateUtils.apiDayFormat(new Date(Date.now() + 24 * 60 * 60 * 1000));

beforeEach(() => {
  vi.spyOn(debugPrinter, 'print').mockImplementation(() => {});
});

test.each([
  ['nothing was completed', {}, false],
  ['the completed day was cleared', { completedLessonDate: '' }, false],
  ['a lesson was completed today', { completedLessonDate: today }, true],
  ['the server has heard of it', { completedLessonDate: today, firstTimeCompleteLessonPerDay: today }, false],
  ['the clock was turned back', { completedLessonDate: tomorrow }, false],
  ['the stored day cannot be read', { completedLessonDate: 'soon' }, false],
])('reports the first lesson of the day or not when %s', async (_, preferences, isTold) => {
  fakeHost({}, { preferences });
  expect(await needSetFirstTimeCompleteLessonPerDay()).toBe(isTold);
});

test('a reported day is remembered until the user changes', async () => {
  const host = fakeHost({}, { preferences: { completedLessonDate: today } });
  await saveFirstTimeCompleteLessonPerDay();
  await learnDataOnLoginStatusChange(true);
  expect(host.argsOf('preferences', 'set').map(({ value }) => value)).toEqual([today, '', '', '']);
});
