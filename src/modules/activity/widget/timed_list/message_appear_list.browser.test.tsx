import { expect, it, vi } from 'vitest';
import { showInApp } from '@/infra/testing_app';
import { fakeHost } from '@/platform/testing';
import { Box, GlobalKey, Text } from '@/toolkit';
import { findText, holdTime, show, tap, wait } from '@/toolkit/testing';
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

it('offers to go on once a picture has shrunk on loading and the chat fits the screen', async () => {
  fakeHost();
  const picture = new GlobalKey();
  const items = [<Text key="text">text</Text>, <Box key="picture" globalKey={picture} height={2000} />];
  const messages = items.map((cell) => new MessageItem([cell], 600));
  const { element } = await show(<MessageAppearList messageItems={messages} onCompletedTap={() => {}} />);
  await wait(100);
  await tap(findText('展示全部', element)!);
  expect(element.textContent).not.toContain('我会了，继续');
  picture.element!.style.height = '100px';
  await wait(100);
  expect(element.textContent).toContain('我会了，继续');
});

it('obeys the next cell of a paused chat once the word lookup intro has closed', async () => {
  fakeHost();
  const items = ['first', 'second'].map((text) => new MessageItem([<Text key={text}>{text}</Text>], 5000, true));
  const app = await showInApp(<MessageAppearList messageItems={items} onCompletedTap={() => {}} />);
  await wait(100);
  await app.tapText('暂停讲解');
  await wait(600);
  await app.tapText('提前看下一句要点');
  await wait(400);
  expect(app.text()).not.toContain('second');
  await app.tapText('点击单词可以查询释义哦');
  await wait(400);
  expect(app.text()).toContain('second');
});

it('brings nothing early when a system sheet on Android closes', async () => {
  const host = fakeHost({}, { platform: 'android' });
  const items = ['first', 'second'].map((text) => new MessageItem([<Text key={text}>{text}</Text>], 5000));
  const app = await showInApp(<MessageAppearList messageItems={items} onCompletedTap={() => {}} />);
  await wait(100);
  for (const state of ['inactive', 'resumed']) host.emit('platform/lifecycle', state);
  await wait(100);
  expect([app.text().includes('first'), app.text().includes('second')]).toEqual([true, false]);
});

it('a double tap on 展示全部 does not leave the chat that it has shown', async () => {
  fakeHost();
  const onCompletedTap = vi.fn();
  const items = ['first', 'second', 'third'].map((text) => new MessageItem([<Text key={text}>{text}</Text>], 5000));
  const app = await showInApp(<MessageAppearList messageItems={items} onCompletedTap={onCompletedTap} />);
  await wait(400);
  const button = [...app.element.querySelectorAll('.tk-text')].find((one) => one.textContent === '展示全部')!;
  const { left, top } = button.getBoundingClientRect();
  for (const _ of ['first tap', 'second tap']) {
    await tap({ x: left + 10, y: top + 10 });
    await wait(100);
  }
  expect([app.text().includes('third'), onCompletedTap.mock.calls.length]).toEqual([true, 0]);
});
