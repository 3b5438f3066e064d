/** Date helpers in local time. Days are stepped by calendar date, so DST changes never skip or repeat one. */
const DAY = /^(\d+)-(\d+)-(\d+)$/;
const TIME = /^(\d+)-(\d+)-(\d+) (\d+):(\d+):(\d+)\.(\d+)$/;

/** Six weeks. */
const GRID_DAYS = 42;

const pad = (value: number, length = 2) => String(value).padStart(length, '0');

function dayText(date: Date): string {
  return `${pad(date.getFullYear(), 4)}-${pad(date.getMonth() + 1)}-${pad(date.getDate())}`;
}

function timeText(date: Date, beforeMillis: string): string {
  const time = [date.getHours(), date.getMinutes(), date.getSeconds()].map((part) => pad(part)).join(':');
  return `${dayText(date)} ${time}${beforeMillis}${pad(date.getMilliseconds(), 3)}`;
}

function parse(text: string, pattern: RegExp): Date {
  const match = pattern.exec(text);
  if (!match) throw new SyntaxError(`Not a date of the expected form: ${text}`);
  const [year, month, ...rest] = match.slice(1).map(Number);
  return new Date(year, month - 1, ...(rest as [number]));
}

/** Keeps the time of day. */
function plusDays(date: Date, days: number): Date {
  const moved = new Date(date);
  moved.setDate(date.getDate() + days);
  return moved;
}

/** Converts a time in milliseconds, by default now, to whole seconds since the epoch. */
export function unixSeconds(timeMs = Date.now()): number {
  return Math.floor(timeMs / 1000);
}

export class DateUtils {
  /** "2021-07-19" */
  static apiDayFormat(date: Date): string {
    return dayText(date);
  }

  static apiDayParse(text: string): Date {
    return parse(text, DAY);
  }

  /** Parses the date picker's format, "2021-07-19 09:05:07.123". */
  static apiTimeSelectFormatParse(text: string): Date {
    return parse(text, TIME);
  }

  /** "2021-07-19 09:05:07.123" */
  static localTimeText(date: Date): string {
    return timeText(date, '.');
  }

  /** "2021-07-19 09:05:07:123" */
  static date2MillString(millis: number): string {
    return timeText(new Date(millis), ':');
  }

  /** Returns a key for the date's month, such as "2021-07-01". */
  static m(date: Date): string {
    return dayText(DateUtils.firstDayOfMonth(date));
  }

  static firstDayOfMonth(date: Date): Date {
    return new Date(date.getFullYear(), date.getMonth(), 1);
  }

  static nextMonth(date: Date): Date {
    return new Date(date.getFullYear(), date.getMonth() + 1, 1);
  }

  static lastDayOfMonth(date: Date): Date {
    return new Date(date.getFullYear(), date.getMonth() + 1, 0);
  }

  static isSameDay(a: Date, b: Date): boolean {
    return dayText(a) === dayText(b);
  }

  /** Yields the first day of each month, from the month of `start` up to but excluding the month of `end`. */
  static *monthsInRange(start: Date, end: Date): Generator<Date> {
    const last = DateUtils.firstDayOfMonth(end);
    for (let month = DateUtils.firstDayOfMonth(start); month < last; month = DateUtils.nextMonth(month)) yield month;
  }

  /** Yields each day from `start` up to but excluding `end`, keeping the time of day. */
  static *daysInRange(start: Date, end: Date): Generator<Date> {
    for (let n = 0, day = new Date(start); day < end; day = plusDays(start, ++n)) yield day;
  }

  /** Returns the month's calendar grid: six weeks starting on a Sunday, with at least one day of the previous month. */
  static daysInMonth(date: Date): Date[] {
    const first = DateUtils.firstDayOfMonth(date);
    const start = plusDays(first, -(first.getDay() || 7));
    return [...DateUtils.daysInRange(start, plusDays(start, GRID_DAYS))];
  }
}
