import { beforeEach, expect, it } from 'vitest';
import { navigatorKey } from '@/global';
import { showKXModalBottomSheet } from '@/infra/widget/dialog/modal_bottom_sheet';
import { GenderPickerWidget } from '@/infra/widget/picker/gender_picker_widget';
import { GenderType } from '@/packages/account';
import { fakeHost } from '@/platform/testing';
import { Box, Navigator, PageRoute } from '@/toolkit';
import { Finger, findText, holdTime, type Shown, show, tap, wait } from '@/toolkit/testing';
import { DateTimePickerAdapter } from './date_time_picker_adapter';
import { Picker, type PickerOptions } from './picker';

holdTime();

let shown: Shown;
let heard: unknown[];

beforeEach(async () => {
  fakeHost();
  heard = [];
  shown = await show(
    <Navigator globalKey={navigatorKey} initialRoutes={() => [new PageRoute(() => <Box color={0xffffffff} />)]} />,
  );
});

async function openSheet(content: React.ReactNode): Promise<void> {
  const closed = showKXModalBottomSheet(navigatorKey.currentContext!, () => content, { enableDrag: false });
  void closed.then(() => heard.push('closed'));
  await wait(300);
}

const text = (wanted: string) => findText(wanted, shown.element)!;

async function openPicker(options: Partial<PickerOptions> = {}): Promise<Picker> {
  const value = new Date(2023, 0, 31);
  const adapter = new DateTimePickerAdapter({ type: 7, isNumberMonth: true, daySuffix: '日', value });
  const picker = new Picker({ adapter, onConfirm: ({ adapter }) => heard.push(adapter.text), ...options });
  await openSheet(picker.makePicker(true));
  return picker;
}

/** Drags a wheel to its next item. The first 18 pixels are touch slop. */
async function turn(on: Element): Promise<void> {
  const finger = new Finger().down(on);
  for (let way = 0; way < 46; way += 2) finger.move(0, -2);
  await wait(80);
  finger.up();
  await wait(900);
}

it('selecting a shorter month clamps the day', async () => {
  const picker = await openPicker();
  await turn(text('1'));
  expect([picker.adapter.text.slice(0, 10), picker.selecteds]).toEqual(['2023-02-28', [123, 1, 27]]);
  await tap(text('完成'));
  await wait(300);
  expect(heard).toEqual(['2023-02-28 00:00:00.000', 'closed']);
});

it('a tap next to the buttons keeps the sheet open; "取消" closes it without confirming', async () => {
  await openPicker({ title: 'Birthday' });
  await tap(text('31日'));
  await wait(300);
  expect(heard).toEqual([]);
  await tap(text('取消'));
  await wait(300);
  expect(heard).toEqual(['closed']);
});

it('closes its own sheet, not a page that onConfirm has opened', async () => {
  const navigator = navigatorKey.currentState!;
  const page = new PageRoute(() => <Box />);
  await openPicker({ onConfirm: () => void navigator.push(page) });
  await tap(text('完成'));
  await wait(300);
  expect([heard, page.isCurrent]).toEqual([['closed'], true]);
});

it('changeToFirst resets all later wheels', async () => {
  const picker = await openPicker({ changeToFirst: true });
  await turn(text('2023'));
  expect([picker.selecteds, picker.adapter.text.slice(0, 10)]).toEqual([[124, 0, 0], '2024-01-01']);
});

it('the wheels and the value agree after the month wheel has raced past February', async () => {
  const picker = await openPicker();
  const finger = new Finger().down(text('1'));
  for (let way = 0; way < 74; way += 2) finger.move(0, -2);
  await wait(80);
  finger.up();
  await wait(900);
  expect([picker.adapter.text.slice(0, 10), picker.selecteds]).toEqual(['2023-03-28', [123, 2, 27]]);
});

it.each([
  ['男', GenderType.male],
  ['女', GenderType.female],
  ['取消', undefined],
])('the gender sheet: %s', async (label, gender) => {
  await openSheet(<GenderPickerWidget onGender={(chosen) => heard.push(chosen)} />);
  await tap(text(label));
  await wait(300);
  expect(heard).toEqual(gender === undefined ? ['closed'] : [gender, 'closed']);
});
