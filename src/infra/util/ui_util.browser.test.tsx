/*
 * Checks the helpers of `UIUtil` and the line height of `CenterText` with real browser layout and
 * a fake host's insets. The plain helpers are called directly, while the others get a small
 * mounted tree, since they need a build context, computed styles or a navigator.
 */
import { expect, it } from 'vitest';
import { CenterText } from '@/constants/fonts';
import { navigatorKey } from '@/global';
import { fakeHost } from '@/platform/testing';
import {
  type BuildContext,
  Center,
  Navigator,
  PageRoute,
  ScreenMedia,
  Text,
  TextStyle,
  useBuildContext,
} from '@/toolkit';
import { holdTime, settle, show, tap, wait } from '@/toolkit/testing';
import { UIUtil } from './ui_util';

holdTime();

it('inserts a break opportunity between all characters', () => {
  const apart = UIUtil.addInvisibleSpaceToString('ab😀');
  // The emoji takes two UTF-16 units but stays whole, because the text is split by code point.
  expect(apart.split('\u200B')).toEqual(['a', 'b', '😀']);
  // Existing spaces are removed before new ones are added, so a second pass changes nothing.
  expect(UIUtil.addInvisibleSpaceToString(apart)).toBe(apart);
  expect(UIUtil.removeInvisibleSpaceFromString(apart)).toBe('ab😀');
  expect(['', 'a', undefined].map((text) => UIUtil.addInvisibleSpaceToString(text))).toEqual(['', 'a', undefined]);
});

it('returns the safe area insets, or the default where there are none', () => {
  fakeHost({}, { insets: { top: 44, bottom: 0, left: 0, right: 0 } });
  // An inset of 0 counts as none, so the bottom gives the default 8, while the top keeps its 44.
  expect([UIUtil.getNotchTopPadding(), UIUtil.getNotchBottomPadding(null, { defaultValue: 8 })]).toEqual([44, 8]);
  fakeHost();
  expect([UIUtil.getNotchTopPadding(), UIUtil.getNotchBottomPadding()]).toEqual([20, 0]);
});

it('rebuilds a view that reads an inset when that changes', async () => {
  const host = fakeHost({}, { insets: { top: 44, bottom: 34, left: 0, right: 0 } });
  // Passing the build context is what subscribes the view; the inset event below then changes 34
  // to 0 without a new mount.
  const Reader = () => <p>{UIUtil.getNotchBottomPadding(useBuildContext())}</p>;
  const shown = await show(
    <ScreenMedia>
      <Navigator initialRoutes={() => [new PageRoute(() => <Reader />)]} />
    </ScreenMedia>,
  );
  expect(shown.element.textContent).toBe('34');
  host.emit('platform/insets', { top: 44, bottom: 0, left: 0, right: 0 });
  await settle();
  expect(shown.element.textContent).toBe('0');
});

it('measures text on one line or wrapped to a width', () => {
  const textStyle = new TextStyle({ fontSize: 16, height: 1.5 });
  const line = UIUtil.getTextWidth({ text: '一二三四五六七八', textStyle });
  // Eight characters of 16 px make 128, and 16 * 1.5 makes a line of 24. At a width of 64, four
  // fit on a line, so two lines make 48.
  expect(line).toEqual({ width: 128, height: 24 });
  expect(UIUtil.getTextWidth({ text: '一二三四五六七八', textStyle, maxWidth: 64 })).toEqual({ width: 64, height: 48 });
});

it('CenterText forces a fixed line height', async () => {
  const style = new TextStyle({ fontSize: 14 });
  const shown = await show(
    <ScreenMedia>
      <CenterText data="7" style={style} forceSingle />
    </ScreenMedia>,
  );
  const text = shown.element.querySelector('.tk-text')!;
  expect(Number.parseFloat(getComputedStyle(text).lineHeight)).toBeCloseTo(22.4);
});

it('shows a dialog that only its content can close', async () => {
  let page: BuildContext | undefined;
  // Hands the page's context to the test and draws nothing, so the text found later comes from the
  // dialog alone.
  const route = new PageRoute((context) => {
    page = context;
    return null;
  });
  const shown = await show(<Navigator globalKey={navigatorKey} initialRoutes={() => [route]} />);
  const closed = UIUtil.showDialogWithoutSafeArea({
    context: page!,
    builder: () => (
      <Center>
        <Text>你好</Text>
      </Center>
    ),
    barrierDismissible: false,
  });
  await wait(200);
  // Hits the barrier beside the centred text; the dialog must survive it.
  await tap({ x: 10, y: 700 });
  await wait(200);
  expect(shown.element.textContent).toBe('你好');
  navigatorKey.currentState!.pop('done');
  expect(await closed).toBe('done');
});
