/*
 * Mounts image views against a fake host and checks what is fetched, decoded, shown and released.
 * A view asks the host for bytes through the `fetchImage` call, and the tests count those calls
 * and look at the `img` elements that result. The image cache is shared by the whole module, so
 * tests use fresh URLs, and the one that lowers the cache limit restores it. Spies on the
 * browser's decoding and object URL functions reveal steps that the page doesn't show.
 */
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { type FakeHost, fakeHost } from '@/platform/testing';
import { IndexedStack } from '@/toolkit';
import { type Shown, settle, show } from '@/toolkit/testing';
import { AdvancedImage, preload } from '.';
import { imageCache } from './advanced_image_provider';

/**
 * The leading `<` makes the codec label the bytes as SVG. The width of 30 is what `shows` looks
 * for.
 */
const picture = new TextEncoder().encode('<svg xmlns="http://www.w3.org/2000/svg" width="30" height="20"/>');

let host: FakeHost;
let shown: Shown;
let addresses = 0;
/** Unique per test: images stay cached after their views unmount. */
let url: string;

function Network(props: { url?: string; gaplessPlayback?: boolean }) {
  // The spread comes last, so a `url` in the props replaces the test's own.
  return <AdvancedImage.network url={url} placeHolder={<p>waiting</p>} {...props} />;
}

const fetches = () => host.argsOf('vl_image', 'fetchImage').map((args) => args.url);
const images = () => [...shown.element.querySelectorAll('img')];
/**
 * An image that hasn't loaded has a natural width of 0, so this waits for loaded pictures and
 * their exact number.
 */
const shows = (count: number) =>
  expect.poll(() => images().map((image) => image.naturalWidth)).toEqual(Array(count).fill(30));

beforeEach(() => {
  url = `pictures/${++addresses}`;
  host = fakeHost({ vl_image: { fetchImage: () => ({ data: picture }) } });
});
afterEach(() => {
  shown.unmount();
  vi.restoreAllMocks();
});

it('fetches an image once for all its views, also long after the last one', async () => {
  shown = await show([<Network key="a" />, <Network key="b" />]);
  await shows(2);
  shown.unmount();
  vi.useFakeTimers({ now: Date.now() + 3_600_000, toFake: ['setTimeout', 'clearTimeout'] });
  vi.advanceTimersByTime(3_600_000);
  vi.useRealTimers();
  shown = await show(<Network />);
  await shows(1);
  expect(host.argsOf('vl_image', 'fetchImage')).toEqual([{ url, url_list: null }]);
});

it('releases the image that was seen longest ago when the cache is full', async () => {
  const { maxBytes } = imageCache;
  onTestFinished(() => void (imageCache.maxBytes = maxBytes));
  // Room for two pictures. Loading `c` evicts `b`, because `a` was seen more recently; loading `b`
  // again then evicts `c`. That makes four fetches and two releases.
  imageCache.maxBytes = 2.5 * picture.length;
  const release = vi.spyOn(URL, 'revokeObjectURL');
  for (const name of ['a', 'b', 'a', 'c', 'a', 'b']) {
    shown?.unmount();
    shown = await show(<Network url={`${url}/${name}`} />);
    await shows(1);
  }
  expect(fetches()).toEqual(['a', 'b', 'c', 'b'].map((name) => `${url}/${name}`));
  await expect.poll(() => release.mock.calls.length).toBeGreaterThan(1);
});

it('shows a preloaded image immediately', async () => {
  const decode = vi.spyOn(HTMLImageElement.prototype, 'decode');
  preload(url);
  await expect.poll(() => decode).toHaveBeenCalled();
  // After decoding, the completer holds the image, so the view mounted next receives it
  // synchronously and skips the fade. The checks below therefore don't poll.
  await decode.mock.results[0]!.value;
  shown = await show(<Network />);
  expect(images()[0]?.style.opacity).toBe('');
  expect(fetches()).toEqual([url]);
});

it('reads the file when the host returns a path instead of bytes', async () => {
  const filePath = URL.createObjectURL(new Blob([picture]));
  host.answer({ vl_image: { fetchImage: () => ({ data: null, filePath }) } });
  shown = await show(<Network />);
  await shows(1);
});

// In all three cases the codec loader returns null instead of throwing, so the views get no
// `onError` call and keep waiting.
it.each([
  ['the host fails', () => Promise.reject(new Error('offline'))],
  ['there is none', () => ({})],
  ['it is none', () => ({ data: new Uint8Array(9) })],
])('keeps the placeholder when %s, and a new view retries', async (_, fetchImage) => {
  host.answer({ vl_image: { fetchImage } });
  // Two pictures can be opened at a time, so a third shows that failed ones give up their place.
  shown = await show([<Network key="a" />, <Network key="b" url={`${url}/b`} />, <Network key="c" url={`${url}/c`} />]);
  await expect.poll(() => fetches().length).toBe(3);
  expect(shown.element.textContent).toBe('waitingwaitingwaiting');
  host.answer({ vl_image: { fetchImage: () => ({ data: picture }) } });
  let tries = 0;
  const tryAgain = async () => {
    // The new key forces a new view. Updating the old one with an equal URL would not retry, as
    // its detector never heard of the failure.
    await shown.show(<Network key={++tries} />);
    return images().length;
  };
  await expect.poll(tryAgain).toBe(1);
});

it('refetches on the next build when an image cannot be decoded', async () => {
  const decode = vi.spyOn(HTMLImageElement.prototype, 'decode').mockRejectedValueOnce(new Error('too large'));
  shown = await show(<Network />);
  await expect.poll(() => decode).toHaveBeenCalled();
  await settle();
  // The rebuild caused by the error itself must not fetch again; that takes an update from the
  // parent.
  expect([shown.element.textContent, fetches().length]).toEqual(['waiting', 1]);
  await shown.show(<Network />);
  await shows(1);
  // The detector was reset by the retry, so this further update keeps the image and the count
  // stays at 2.
  await shown.show(<Network />);
  expect(fetches().length).toBe(2);
});

it('does not fetch for a hidden tab, or decode an image without listeners', async () => {
  const tabs = (index: number, ...urls: string[]) => (
    <IndexedStack index={index}>
      {[...urls.map((one) => <Network key={one} url={one} />), <p key="p">tab</p>]}
    </IndexedStack>
  );
  // Holds the resolver of the latest request, so the test decides when the host replies.
  let answer = (_: unknown) => {};
  host.answer({ vl_image: { fetchImage: () => new Promise((resolve) => (answer = resolve)) } });
  const draw = vi.spyOn(URL, 'createObjectURL');
  shown = await show(tabs(0, url));
  await expect.poll(fetches).toEqual([url]);
  // Hiding the view before its image arrives removes its listener. The bytes are then kept
  // undecoded, and showing the tab again decodes them without a second fetch.
  await shown.show(tabs(1, url));
  answer({ data: picture });
  await settle();
  expect(draw).not.toHaveBeenCalled();
  await shown.show(tabs(0, url));
  await shows(1);
  await shown.show(tabs(1, `${url}/other`));
  expect(fetches()).toEqual([url]);
  await shown.show(tabs(0, `${url}/other`));
  await expect.poll(() => fetches().length).toBe(2);
  answer({ data: picture });
  await shows(1);
});

it('drops the old image when the URL changes, unless playback is gapless', async () => {
  shown = await show(<Network />);
  await shows(1);
  // The host never replies from here on, so what is on screen can only be the old image or the
  // placeholder.
  host.answer({ vl_image: { fetchImage: () => new Promise(() => {}) } });
  await shown.show(<Network url={`${url}/2`} gaplessPlayback />);
  expect(images().length).toBe(1);
  await shown.show(<Network url={`${url}/3`} />);
  expect(shown.element.textContent).toBe('waiting');
});
