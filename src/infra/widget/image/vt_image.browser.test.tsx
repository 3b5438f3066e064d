/*
 * Checks the image view's loading, timeout and placeholder behaviour in a browser, against a fake
 * host that decides when a fetch answers. Time is held, so the waits add up to exact limits, and
 * the logged events show which outcome the view reported.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { type FakeHost, fakeHost } from '@/platform/testing';
import { Center, IndexedStack, Text } from '@/toolkit';
import { holdTime, type Shown, show, wait } from '@/toolkit/testing';
import { VTImage } from './vt_image';

holdTime();

let host: FakeHost;
let shown: Shown;

/**
 * Names of the logged image events, in order; other events are left out.
 */
const events = () =>
  host
    .argsOf('tallyo', 'onEventV3')
    .map(({ event }) => event)
    .filter((event) => event.startsWith('load_pic'));

beforeEach(() => {
  host = fakeHost({ tallyo: { onEventV3: () => null }, project_mode: { isProjectMode: () => false } });
});

it.each([
  ['none', 1000],
  ['wifi', 6000],
])('shows the error view on timeout, and the image if it arrives later: %s', async (network, patience) => {
  const data = new TextEncoder().encode('<svg xmlns="http://www.w3.org/2000/svg" width="30" height="20"/>');
  // Replaced by the fetch's `resolve`, so the test can deliver the image after the timeout.
  let answer = (_: unknown) => {};
  const fetchImage = () => new Promise((resolve) => (answer = resolve));
  host.answer({ platform: { getConnection: () => network }, vl_image: { fetchImage } });
  const loaded = vi.fn();
  shown = await show(
    <Center>
      <VTImage
        url={`${network}.png`}
        width={45.5}
        netErrorWidgetBuilder={({ width, height }) => <Text>{`${width} by ${height}`}</Text>}
        imageDidLoadCallback={loaded}
      />
    </Center>,
  );
  // Stops 200 ms short of the limit and then completes it, which pins the timeout from both sides.
  await wait(patience - 200);
  expect([shown.element.textContent, events()]).toEqual(['', []]);
  await wait(200);
  // The builder receives the view's own size, and no height was set.
  expect([shown.element.textContent, events()]).toEqual(['45.5 by undefined', ['load_pic_fail']]);
  answer({ data });
  const size = () => {
    const box = shown.element.querySelector('img')?.getBoundingClientRect();
    return box && [box.width, Math.round(box.height)];
  };
  // The height follows from the picture's ratio: 45.5 * 20 / 30 = 30.33, rounded to 30.
  await expect.poll(size).toEqual([45.5, 30]);
  expect(shown.element.textContent).toBe('');
  expect(loaded).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ width: 30, height: 20 }));
  await expect.poll(events).toEqual(['load_pic_fail', 'load_pic_success']);
  // The width is truncated to 45 and tripled to 135, and the unset height becomes 0.
  expect(host.argsOf('vl_image', 'fetchImage')[0].url).toBe(`${network}.png~tplv-crop-center:135:0.webp`);
});

it('shows the placeholder at its own size when there is no URL', async () => {
  shown = await show(<VTImage url="" width={40} height={30} placeHolder={<Text>none</Text>} />);
  expect(shown.element.textContent).toBe('none');
  expect(host.argsOf('vl_image', 'fetchImage')).toEqual([]);
});

it("doesn't time out while hidden", async () => {
  host.answer({ platform: { getConnection: () => 'wifi' }, vl_image: { fetchImage: () => new Promise(() => {}) } });
  const tabs = (index: number) => (
    <IndexedStack index={index}>
      <VTImage key="picture" url="slow.png" netErrorWidgetBuilder={() => <Text>failed</Text>} />
      <p key="other" />
    </IndexedStack>
  );
  shown = await show(tabs(0));
  await wait(3000);
  await shown.show(tabs(1));
  // Longer than the 6000 ms limit, so a timer still running while hidden would show the error.
  await wait(7000);
  await shown.show(tabs(0));
  // The 3000 ms before hiding don't count: the error comes a full 5800 + 200 ms after the image is
  // visible again.
  await wait(5800);
  expect([shown.element.textContent, events()]).toEqual(['', []]);
  await wait(200);
  expect([shown.element.textContent, events()]).toEqual(['failed', ['load_pic_fail']]);
});
