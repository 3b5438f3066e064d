import { afterEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { fakeHost } from '@/platform/testing';
import { MediaInfo, ScreenMedia, State, screen, view } from '@/toolkit';
import { settle, show } from '../testing';

afterEach(async () => {
  vi.restoreAllMocks();
  await page.viewport(375, 812);
});

it('views follow the host’s insets, the keyboard and the orientation', async () => {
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
  vi.spyOn(viewport, 'height', 'get').mockReturnValue(512);
  viewport.dispatchEvent(new Event('resize'));
  await settle();
  vi.restoreAllMocks();
  host.emit('platform/insets', { top: 20, bottom: 0, left: 0, right: 0 });
  await settle();
  await page.viewport(812, 375);
  await settle();
  expect(seen).toEqual([
    [44, 34, 0, 'portrait', 375],
    [44, 0, 300, 'portrait', 375],
    [20, 0, 0, 'portrait', 375],
    [20, 0, 0, 'landscape', 812],
  ]);
});

it('listeners hear of changes only, and unfollowed numbers are never old', async () => {
  const heard = vi.fn();
  const stop = screen.listen(heard);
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
