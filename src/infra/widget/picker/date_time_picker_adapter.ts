/** Picker adapter for dates and times, with thirteen column layouts. */
import { DateUtils } from '@/infra/util/date_utils';
import { twoDigits } from '@/infra/util/string_util';
import type { BuildContext } from '@/toolkit';
import { PickerAdapter } from './picker';
import { PickerLocalizations } from './picker_localizations';

type Kind = 'year' | 'month' | 'day' | 'hour' | 'minute' | 'second' | 'ampm' | 'hourOf12';

/** The columns from left to right, indexed by `type`. */
const LAYOUTS: readonly (readonly Kind[])[] = [
  ['month', 'day', 'year'],
  ['hour', 'minute'],
  ['hour', 'minute', 'second'],
  ['hourOf12', 'minute', 'ampm'],
  ['month', 'day', 'year', 'hour', 'minute'],
  ['month', 'day', 'year', 'hourOf12', 'minute', 'ampm'],
  ['month', 'day', 'year', 'hour', 'minute', 'second'],
  ['year', 'month', 'day'],
  ['year', 'month', 'day', 'hour', 'minute'],
  ['year', 'month', 'day', 'hour', 'minute', 'second'],
  ['year', 'month', 'day', 'ampm', 'hourOf12', 'minute'],
  ['year', 'month'],
  ['day', 'month', 'year'],
];

const COUNTS = { month: 12, hour: 24, minute: 60, second: 60, ampm: 2, hourOf12: 12 };
const MONTHS = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'];

export interface DateTimePickerOptions {
  /** Index into `LAYOUTS`. */
  type?: number;
  /** Defaults to now. */
  value?: Date;
  yearBegin?: number;
  yearEnd?: number;
  /** Shows months as numbers instead of names. */
  isNumberMonth?: boolean;
  months?: readonly string[];
  yearSuffix?: string;
  monthSuffix?: string;
  daySuffix?: string;
  /** Shows 1998 as 98. */
  twoDigitYear?: boolean;
}

export class DateTimePickerAdapter extends PickerAdapter {
  value: Date;
  private readonly _kinds: readonly Kind[];
  private readonly _yearBegin: number;

  constructor(private readonly _options: DateTimePickerOptions = {}) {
    super();
    this.value = _options.value ?? new Date();
    this._kinds = LAYOUTS[_options.type ?? 0]!;
    this._yearBegin = _options.yearBegin ?? 1900;
  }

  get maxLevel(): number {
    return this._kinds.length;
  }

  get text(): string {
    return DateUtils.localTimeText(this.value);
  }

  getLength(column: number): number {
    const kind = this._kinds[column]!;
    if (kind === 'year') return (this._options.yearEnd ?? 2100) - this._yearBegin + 1;
    return kind === 'day' ? daysOf(this.value.getFullYear(), this.value.getMonth()) : COUNTS[kind];
  }

  getColumnFlex(column: number): number {
    return this._kinds[column] === 'year' ? 3 : 2;
  }

  doShow(): number[] {
    const { value } = this;
    const hour = value.getHours();
    const items: Record<Kind, number> = {
      year: value.getFullYear() - this._yearBegin,
      month: value.getMonth(),
      day: value.getDate() - 1,
      hour,
      minute: value.getMinutes(),
      second: value.getSeconds(),
      ampm: hour < 12 ? 0 : 1,
      hourOf12: (hour + 11) % 12,
    };
    return this._kinds.map((kind) => items[kind]);
  }

  doSelect(column: number, index: number): void {
    const { value, _kinds: kinds } = this;
    const kind = kinds[column]!;
    const hour = value.getHours();
    const year = kind === 'year' ? this._yearBegin + index : value.getFullYear();
    const month = kind === 'month' ? index : value.getMonth();
    const day = kind === 'day' ? index + 1 : value.getDate();
    const hours = {
      hour: index,
      ampm: (hour % 12) + 12 * index,
      hourOf12: ((index + 1) % 12) + (hour < 12 ? 0 : 12),
    };
    const second = kinds.includes('second') ? value.getSeconds() : 0;
    this.value = new Date(
      year,
      month,
      Math.min(day, daysOf(year, month)),
      kind in hours ? hours[kind as keyof typeof hours] : hour,
      kind === 'minute' ? index : value.getMinutes(),
      kind === 'second' ? index : second,
    );
  }

  getItemText(context: BuildContext, column: number, index: number): string {
    const { isNumberMonth, months = MONTHS, twoDigitYear } = this._options;
    const { yearSuffix = '', monthSuffix = '', daySuffix = '' } = this._options;
    switch (this._kinds[column]) {
      case 'year':
        return String(this._yearBegin + index).slice(twoDigitYear ? 2 : 0) + yearSuffix;
      case 'month':
        return isNumberMonth ? index + 1 + monthSuffix : months[index]!;
      case 'day':
        return index + 1 + daySuffix;
      case 'ampm':
        return PickerLocalizations.of(context).ampm[index]!;
      case 'hourOf12':
        return twoDigits(index + 1);
      default:
        return twoDigits(index);
    }
  }
}

const daysOf = (year: number, month: number) => new Date(year, month + 1, 0).getDate();
