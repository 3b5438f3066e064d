/*
 * Checks that the metrics follow the window, the visual viewport and the host's insets, read from
 * `screen` directly or through `MediaInfo`. The tests resize the real page and let it settle
 * before they compare. The hook restores 375 by 812, the size from which the next test's numbers
 * are worked out.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { fakeHost } from '@/platform/testing';
import { MediaInfo, ScreenMedia, State, screen, TextField, unfocus, view } from '@/toolkit';
import { settle, show } from '../testing';

afterEach(async () => {
  vi.restoreAllMocks();
  await page.viewport(375, 812);
});

it('views rebuild for the host’s insets, the keyboard and the orientation', async () => {
  const host = fakeHost({}, { insets: { top: 44, bottom: 34, left: 0, right: 0 } });
  const seen: unknown[] = [];
  class PageState extends State {
    build() {
      const { padding, viewInsets, orientation, size } = MediaInfo.of(this.context);
      seen.push([padding.top, padding.bottom, viewInsets.bottom, orientation, size.width]);
      return null;
    }
  }
  const Page = view(PageState);
  await show(
    <ScreenMedia>
      <Page />
    </ScreenMedia>,
  );
  const viewport = window.visualViewport!;
  // Only the visual viewport shrinks, as under an overlaid keyboard: 812 - 512 gives a bottom view
  // inset of 300, and the bottom padding drops to 0.
  vi.spyOn(viewport, 'height', 'get').mockReturnValue(512);
  viewport.dispatchEvent(new Event('resize'));
  await settle();
  vi.restoreAllMocks();
  host.emit('platform/insets', { top: 20, bottom: 0, left: 0, right: 0 });
  await settle();
  await page.viewport(812, 375);
  await settle();
  // Compares the whole list, so a superfluous rebuild at any step fails too.
  expect(seen).toEqual([
    [44, 34, 0, 'portrait', 375],
    [44, 0, 300, 'portrait', 375],
    [20, 0, 0, 'portrait', 375],
    [20, 0, 0, 'landscape', 812],
  ]);
});

it('listeners are notified only of changes, and metrics are fresh without a listener', async () => {
  const heard = vi.fn();
  const stop = screen.listen(heard);
  // The event comes without a change of size, so nobody may be told.
  window.dispatchEvent(new Event('resize'));
  expect(heard).not.toHaveBeenCalled();
  await page.viewport(400, 700);
  await settle();
  expect(heard).toHaveBeenCalledTimes(1);
  stop();
  await page.viewport(390, 700);
  await settle();
  expect([screen.width, heard.mock.calls.length]).toEqual([390, 1]);
});

it('a web view that shrinks while a field is focused counts as the keyboard until it grows back', async () => {
  const { element } = await show(<TextField autofocus />);
  const measured = () => [screen.height, screen.keyboardHeight, element.offsetHeight];
  await page.viewport(375, 512);
  await settle();
  expect(measured()).toEqual([812, 300, 812]);
  unfocus();
  // Losing focus alone changes nothing yet; the 300 stay with the keyboard until the page grows
  // back.
  expect(measured()).toEqual([812, 300, 812]);
  await page.viewport(375, 812);
  await settle();
  expect(measured()).toEqual([812, 0, 812]);
  // With no field focused, the same kind of shrinking is a plain resize.
  await page.viewport(375, 600);
  await settle();
  expect(measured()).toEqual([600, 0, 600]);
});

it('a window that stays small after blur does not count as the keyboard', async () => {
  await show(<TextField autofocus />);
  await page.viewport(375, 512);
  await settle();
  unfocus();
  // Polled, since the height is not given up at the moment of blur.
  await expect.poll(() => [screen.height, screen.keyboardHeight]).toEqual([512, 0]);
});
