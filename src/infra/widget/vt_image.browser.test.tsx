import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { type FakeHost, fakeHost } from '@/platform/testing';
import { Center, Text } from '@/toolkit';
import { type Shown, show } from '@/toolkit/testing';
import { VTImage } from './vt_image';

let host: FakeHost;
let shown: Shown;

const events = () =>
  host
    .argsOf('tallyo', 'onEventV3')
    .map(({ event }) => event)
    .filter((event) => event.startsWith('load_pic'));

beforeEach(() => {
  host = fakeHost({ tallyo: { onEventV3: () => null }, project_mode: { isProjectMode: () => false } });
});
afterEach(() => shown.unmount());

it('shows the error view when no picture comes, and the picture when it comes after all', async () => {
  const data = new TextEncoder().encode('<svg xmlns="http://www.w3.org/2000/svg" width="30" height="20"/>');
  let answer = (_: unknown) => {};
  const fetchImage = () => new Promise((resolve) => (answer = resolve));
  host.answer({ platform: { getConnection: () => 'none' }, vl_image: { fetchImage } });
  const loaded = vi.fn();
  shown = await show(
    <Center>
      <VTImage
        url="late.png"
        width={45.5}
        netErrorWidgetBuilder={({ width, height }) => <Text>{`${width} by ${height}`}</Text>}
        imageDidLoadCallback={loaded}
      />
    </Center>,
  );
  await vi.waitFor(() => expect(shown.element.textContent).toBe('45.5 by undefined'), 5000);
  await vi.waitFor(() => expect(events()).toEqual(['load_pic_fail']));
  answer({ data });
  await vi.waitFor(() => {
    const { width, height } = shown.element.querySelector('img')!.getBoundingClientRect();
    expect([width, Math.round(height)]).toEqual([45.5, 30]);
  });
  expect(shown.element.textContent).toBe('');
  expect(loaded).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ width: 30, height: 20 }));
  await vi.waitFor(() => expect(events()).toEqual(['load_pic_fail', 'load_pic_success']));
  expect(host.argsOf('vl_image', 'fetchImage')[0].url).toBe('late.png~tplv-crop-center:135:0.webp');
});

it('shows the placeholder in its size without an address', async () => {
  shown = await show(<VTImage url="" width={40} height={30} placeHolder={<Text>none</Text>} />);
  expect(shown.element.textContent).toBe('none');
  expect(host.argsOf('vl_image', 'fetchImage')).toEqual([]);
});
