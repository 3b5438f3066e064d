import { expect, it, vi } from 'vitest';
import { fakeHost } from '@/platform/testing';
import { Text } from '@/toolkit';
import { holdTime, show, wait } from '@/toolkit/testing';
import { MessageItem } from '../message/message_model';
import { MessageAppearList } from './message_appear_list';

holdTime();

it('renders each cell once, however many follow', async () => {
  fakeHost();
  const Cell = vi.fn(() => <Text>cell</Text>);
  const items = Array.from({ length: 4 }, () => new MessageItem([<Cell key="cell" />], 600));
  await show(<MessageAppearList messageItems={items} onCompletedTap={() => {}} />);
  for (const _ of items) await wait(600);
  expect(Cell).toHaveBeenCalledTimes(items.length);
});
