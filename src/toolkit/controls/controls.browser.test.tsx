/*
 * Renders the controls in a browser page, taps them and checks what the user and the caller get:
 * reported values, sizes, focus, border colour and the result of an action sheet. Elements are
 * looked up by ARIA role and name, so the tests also depend on the semantics that the controls
 * expose.
 */
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import {
  Box,
  Center,
  Checkbox,
  Column,
  GlobalKey,
  ListTile,
  Navigator,
  OutlinedTextField,
  PageRoute,
  SizedBox,
  Switch,
  showActionSheet,
} from '@/toolkit';
import { holdTime, show, tap, wait } from '../testing';

holdTime();

/**
 * `element()` throws if nothing matches, so a failed lookup fails the test by itself.
 */
const byRole = (role: 'button' | 'switch' | 'checkbox' | 'dialog' | 'textbox', name?: string) =>
  page.getByRole(role, { name }).element();

it.each([
  ['switch', Switch],
  ['checkbox', Checkbox],
] as const)('a %s reports the opposite value and keeps showing its prop', async (role, Control) => {
  const onChanged = vi.fn();
  await show(<Control value onChanged={onChanged} />);
  await tap(byRole(role));
  // The prop stays true throughout, so the one call must carry false while `aria-checked` remains
  // 'true'.
  expect([onChanged.mock.calls, byRole(role).getAttribute('aria-checked')]).toEqual([[[false]], 'true']);
});

it('a list tile takes taps on its empty parts and yields to a fixed height', async () => {
  const onTap = vi.fn();
  await show(
    <Column>
      <ListTile title="free" subtitle="two lines" onTap={onTap} />
      <SizedBox height={50}>
        <ListTile title="fixed" onTap={() => {}} />
      </SizedBox>
    </Column>,
  );
  // A y of 2 lies in the tile's vertical padding of 4, above the texts.
  await tap({ x: 370, y: 2 });
  const heights = ['free', 'fixed'].map((name) => byRole('button', name).getBoundingClientRect().height);
  // 72 is the minimum with a subtitle. 50 is below the usual minimum of 56, which shows that the
  // parent's height wins.
  expect([onTap.mock.calls.length, heights]).toEqual([1, [72, 50]]);
});

it('a tap on the padding of an outlined field focuses it and colours the border', async () => {
  await show(
    <Center>
      <OutlinedTextField focusedBorderColor={0xffff0000} />
    </Center>,
  );
  const field = byRole('textbox');
  // An x of 5 is less than the default padding of 12, so the tap lands beside the input.
  await tap({ x: 5, y: field.getBoundingClientRect().top });
  expect(document.activeElement).toBe(field);
  expect(getComputedStyle(field.parentElement!).borderTopColor).toBe('rgb(255, 0, 0)');
});

it.each([
  ['保存', 'save'],
  ['取消', 'cancel'],
  ['关闭', undefined],
])('an action sheet closed with %s resolves with %s', async (name, expected) => {
  const key = new GlobalKey();
  await show(<Navigator globalKey={key} initialRoutes={() => [new PageRoute(() => <Box />)]} />);
  // The key's context is null until the navigator is mounted, so it is read only after `show`.
  const result = showActionSheet(key.currentContext!, {
    actions: [{ text: '保存', value: 'save' }],
    cancel: { text: '取消', value: 'cancel' },
  });
  // Longer than the slide of 335 ms, so the buttons are at rest when tapped.
  await wait(400);
  expect(byRole('dialog', '对话框')).toBeDefined();
  await tap(byRole('button', name));
  expect(await result).toBe(expected);
});
