import { expect, test } from 'vitest';
import type { BuildContext } from '@/toolkit';
import { DateTimePickerAdapter } from './date_time_picker_adapter';

const noContext = { depend: () => undefined } as unknown as BuildContext;
const [YEAR, MONTH, DAY] = [0, 1, 2];

test.each([
  [2024, 29, '2024-02-29'],
  [2023, 28, '2023-02-28'],
  [1900, 28, '1900-02-28'],
  [2000, 29, '2000-02-29'],
])('clamps January 31, %i when the month changes to February', (year, length, day) => {
  const adapter = new DateTimePickerAdapter({ type: 7, value: new Date(year, 0, 31, 8, 7, 6, 5) });
  expect(adapter.doShow()).toEqual([year - 1900, 0, 30]);
  adapter.doSelect(MONTH, 1);
  expect([adapter.text, adapter.getLength(DAY)]).toEqual([`${day} 08:07:00.000`, length]);
  adapter.doSelect(YEAR, 150);
  expect(adapter.text.slice(0, 7)).toBe('2050-02');
});

test.each([
  [0, ['12', '30', 'AM']],
  [1, ['01', '30', 'AM']],
  [12, ['12', '30', 'PM']],
  [13, ['01', '30', 'PM']],
])('reads and sets %i:30 on a 12-hour clock', (hour, expected) => {
  const at = (hours: number) => new DateTimePickerAdapter({ type: 3, value: new Date(2024, 0, 1, hours, 30) });
  const shown = at(hour).doShow();
  expect(shown.map((item, column) => at(hour).getItemText(noContext, column, item))).toEqual(expected);
  const turned = at((hour + 5) % 24);
  turned.doSelect(2, shown[2]!);
  turned.doSelect(0, shown[0]!);
  expect(turned.value.getHours()).toBe(hour);
});

test('formats the items of each column', () => {
  const texts = (options: object, items: number[]) => {
    const adapter = new DateTimePickerAdapter(options);
    return items.map((item, column) => adapter.getItemText(noContext, column, item));
  };
  const suffixes = { yearSuffix: '年', monthSuffix: '月', daySuffix: '日' };
  expect(texts({ type: 7, isNumberMonth: true, ...suffixes }, [105, 0, 8])).toEqual(['2005年', '1月', '9日']);
  expect(texts({ type: 9, twoDigitYear: true }, [105, 11, 0, 0, 7, 59])).toEqual(['05', 'Dec', '1', '00', '07', '59']);
});
