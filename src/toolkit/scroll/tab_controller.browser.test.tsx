/*
 * Drives a five-tab pager, starting at its last tab, by `animateTo` and by simulated swipes. Each
 * test compares the indexes reported to listeners, or the final index, with the page that is left
 * on screen.
 */
import { expect, it } from 'vitest';
import { Box, TabController, TabPageView, Text } from '@/toolkit';
import { Finger, holdTime, show, wait } from '../testing';

holdTime();

async function showTabs() {
  const tabs = new TabController({ length: 5, initialIndex: 4 });
  const indexes: number[] = [];
  tabs.addListener(() => indexes.push(tabs.index));
  const page = (index: number) => (
    <Box color={0xffffffff}>
      <Text>{index}</Text>
    </Box>
  );
  const { element } = await show(<TabPageView controller={tabs} itemBuilder={page} />);
  return { tabs, indexes, element };
}

it('notifies once per animateTo, also when a second one interrupts the first', async () => {
  const { tabs, indexes, element } = await showTabs();
  // Index 5 is out of range for five tabs, so it must add no entry to `indexes`.
  tabs.animateTo(5);
  tabs.animateTo(2);
  await wait(50);
  tabs.animateTo(0);
  await wait(500);
  expect([indexes, element.textContent]).toEqual([[2, 0], '0']);
});

it('follows a swipe, also one that interrupts an animation', async () => {
  const { tabs, indexes, element } = await showTabs();
  new Finger().down({ x: 50, y: 300 }).swipe(250).up();
  await wait(1000);
  expect([indexes, element.textContent]).toEqual([[3], '3']);
  tabs.animateTo(0);
  // The finger lands right after `animateTo`, while the pages are still near 3, so the swipe must
  // end on 4 although `index` is already 0.
  new Finger().down({ x: 300, y: 300 }).swipe(-250).up();
  await wait(1000);
  expect([tabs.index, element.textContent]).toEqual([4, '4']);
});
