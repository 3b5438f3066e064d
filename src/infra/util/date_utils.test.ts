import { afterEach, describe, expect, it } from 'vitest';
import { DateUtils } from './date_utils';

const zone = process.env.TZ;
afterEach(() => {
  process.env.TZ = zone;
});

const day = (text: string) => DateUtils.apiDayParse(text);
const texts = (dates: Iterable<Date>) => [...dates].map(DateUtils.apiDayFormat);

describe('DateUtils', () => {
  it('formats and parses dates', () => {
    process.env.TZ = 'Asia/Shanghai';
    expect(DateUtils.date2MillString(0)).toBe('1970-01-01 08:00:00:000');
    const picked = DateUtils.apiTimeSelectFormatParse('2021-03-04 09:05:07.123');
    expect(DateUtils.localTimeText(picked)).toBe('2021-03-04 09:05:07.123');
    expect(DateUtils.m(picked)).toBe('2021-03-01');
    expect(() => day('yesterday')).toThrow(SyntaxError);
  });

  it.each([
    ['2020-02-11', '2020-02-29', '2020-03-01'],
    ['2021-01-31', '2021-01-31', '2021-02-01'],
    ['2021-12-05', '2021-12-31', '2022-01-01'],
  ])('finds the last day of the month and the next month for %s', (date, last, next) => {
    expect(texts([DateUtils.lastDayOfMonth(day(date)), DateUtils.nextMonth(day(date))])).toEqual([last, next]);
  });

  it.each([
    ['a month of four weeks from a Sunday on', '2015-02-10', '2015-01-25', '2015-03-07'],
    ['a long month from a Saturday on', '2021-05-01', '2021-04-25', '2021-06-05'],
  ])('returns a six-week grid for %s', (_, date, first, last) => {
    const grid = texts(DateUtils.daysInMonth(day(date)));
    expect([grid.length, grid[0], grid.at(-1)]).toEqual([42, first, last]);
  });

  it('neither skips nor repeats a day across a DST change', () => {
    process.env.TZ = 'Europe/Berlin';
    expect(DateUtils.apiDayFormat(DateUtils.lastDayOfMonth(day('2024-03-10')))).toBe('2024-03-31');
    const grid = DateUtils.daysInMonth(day('2024-04-10'));
    expect(DateUtils.apiDayFormat(grid[0])).toBe('2024-03-31');
    expect(new Set(texts(grid)).size).toBe(42);
    expect(grid.every((date) => date.getHours() === 0)).toBe(true);
  });

  it('excludes the end from month and day ranges', () => {
    const months = DateUtils.monthsInRange(day('2020-11-15'), day('2021-02-03'));
    expect(texts(months)).toEqual(['2020-11-01', '2020-12-01', '2021-01-01']);
    expect(texts(DateUtils.monthsInRange(day('2021-02-03'), day('2021-02-28')))).toEqual([]);
    const days = DateUtils.daysInRange(new Date(2021, 0, 30, 10, 30), new Date(2021, 1, 2, 10, 30));
    expect(texts(days)).toEqual(['2021-01-30', '2021-01-31', '2021-02-01']);
  });
});
