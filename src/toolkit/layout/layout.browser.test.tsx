/*
 * Renders small trees of pieces in a browser and compares the resulting boxes with exact numbers,
 * which all follow from a page of 375 × 812. A tree goes through `show`, the piece under test
 * carries a `GlobalKey`, and the key's `box` is then read in page coordinates. Tests that need a
 * second state of the same page call `show` on the returned handle, so that elements can survive
 * between the two trees. The later tests check painting order, hit testing, kept state and picture
 * loading in the same way.
 */
import type { ReactNode } from 'react';
import { describe, expect, it, vi } from 'vitest';
import {
  Align,
  Box,
  Center,
  Column,
  Expanded,
  FittedBox,
  Flexible,
  GlobalKey,
  Hairline,
  IndexedStack,
  Opacity,
  OverflowBox,
  Padding,
  Picture,
  Positioned,
  Row,
  SafeArea,
  SizedBox,
  Stack,
  State,
  view,
  Wrap,
} from '@/toolkit';
import { type Shown, settle, show } from '../testing';

let shown: Shown;

/**
 * Shared by nearly all the tests, so each tree may attach it to one piece only. `small` and
 * `empty` both carry it and must not appear together.
 */
const key = new GlobalKey();
const SCREEN = { width: 375, height: 812 };

/** A child that asks for 50 × 20. */
const small = <Box globalKey={key} width={50} height={20} color={0xff00ff00} />;
/** A child without a size of its own. */
const empty = <Box globalKey={key} color={0xff00ff00} />;

// Each case states what decides the size: the parent, the child itself or the free space.
describe('a child’s size', () => {
  // Registers one test. The expected box is left, top, width, height, compared exactly, so
  // fractions such as 137.5 count.
  const child = (title: string, views: ReactNode, [left, top, width, height]: number[]) =>
    it(title, async () => {
      shown = await show(views);
      expect(key.box).toEqual({ left, top, width, height });
    });
  // Takes 100 of a row's width, which leaves 375 - 100 = 275 for an `Expanded` beside it.
  const gap = <SizedBox width={100} />;
  // A 100 × 90 box in the middle of the page, so its corner is at (375 - 100) / 2 = 137.5 and (812
  // - 90) / 2 = 361.
  const sized = (inner: ReactNode) => (
    <Center>
      <SizedBox width={100} height={90}>
        {inner}
      </SizedBox>
    </Center>
  );
  // Two wrappers that must hand their parent's constraints on to the child, less 10 at each edge:
  // a full page leaves 355 × 792.
  const passed = (inner: ReactNode) => (
    <Opacity opacity={1}>
      <Padding padding={10}>{inner}</Padding>
    </Opacity>
  );

  // The page imposes its size on the root piece, so the requested 50 × 20 has no effect here.
  child('is the page’s, whatever it asks for', small, [0, 0, 375, 812]);
  child('is that of a sized box', sized(small), [137.5, 361, 100, 90]);
  child('is the page’s through pass-through wrappers', passed(small), [10, 10, 355, 792]);
  child('is its own in a Center', <Center>{small}</Center>, [162.5, 396, 50, 20]);
  // The padding is symmetrical, so the wrapped child is centred at the same place as the bare one
  // above.
  child('is its own in a Center through wrappers', <Center>{passed(small)}</Center>, [162.5, 396, 50, 20]);
  // Coordinates run from -1 to 1, so 0.5 puts three quarters of the free width on the left: 325 ×
  // 0.75 = 243.75. Likewise -0.5 puts a quarter of the free height above: 792 × 0.25 = 198.
  child(
    'is its own with a fractional alignment',
    <Align alignment={[0.5, -0.5]}>{small}</Align>,
    [243.75, 198, 50, 20],
  );
  // The padding lies between the child and the corner: 375 - 5 - 50 = 320 and 812 - 5 - 20 = 787.
  child(
    'is its own in an aligning box',
    <Box alignment="bottomRight" padding={5}>
      {small}
    </Box>,
    [320, 787, 50, 20],
  );
  // The requested 101 is cut to 100. Without a height the box is 0 high, centred at 361 + 45 =
  // 406.
  child(
    'is at most its parent’s',
    sized(
      <Center>
        <SizedBox globalKey={key} width={101} />
      </Center>,
    ),
    [137.5, 406, 100, 0],
  );
  // Unlike `small`, a box with no size and no child expands, even where a `Center` would let it be
  // smaller.
  child('fills the available space when it is empty', <Center>{passed(empty)}</Center>, [10, 10, 355, 792]);
  child('is its own in a column, centred', <Column>{small}</Column>, [162.5, 0, 50, 20]);
  child('fills the width of a stretching column', <Column cross="stretch">{small}</Column>, [0, 0, 375, 20]);
  child(
    'fills the free space of a row when Expanded',
    <Row cross="start">
      {gap}
      <Expanded>{small}</Expanded>
    </Row>,
    [100, 0, 275, 20],
  );
  // The share is the whole 375, but the child keeps its 50; `cross="end"` puts it at 812 - 20 =
  // 792.
  child(
    'is its own when Flexible',
    <Row cross="end">
      <Flexible>{small}</Flexible>
    </Row>,
    [0, 792, 50, 20],
  );
  child('is its own in a stack', <Stack>{small}</Stack>, [0, 0, 50, 20]);
  child('is its own in an aligning stack', <Stack alignment="bottomCenter">{small}</Stack>, [162.5, 792, 50, 20]);
  child('fills an expanding stack', <Stack fit="expand">{small}</Stack>, [0, 0, 375, 812]);
  // Two opposite edges fix the width, 375 + 10 - 5 = 380, while the height stays the child's own
  // because only `top` is given.
  child(
    'spans two positioned edges',
    <Stack>
      <Positioned left={-10} right={5} top={7}>
        {small}
      </Positioned>
    </Stack>,
    [-10, 7, 380, 20],
  );
  child(
    'is its own when positioned at one edge',
    <Stack>
      <Positioned right={-5} bottom={-6}>
        {small}
      </Positioned>
    </Stack>,
    [330, 798, 50, 20],
  );
  // The child overflows evenly around the centre of the 100 × 90 box: 137.5 + 50 - 100 = 87.5 and
  // 361 + 45 - 47.5 = 358.5.
  child(
    'is its own in an OverflowBox',
    sized(
      <OverflowBox>
        <SizedBox globalKey={key} width={200} height={95} />
      </OverflowBox>,
    ),
    [87.5, 358.5, 200, 95],
  );

  it('is its share of a column, and its own on the next line of a wrap', async () => {
    shown = await show(
      <Column>
        <Expanded flex={3}>{small}</Expanded>
        <Expanded>
          <SizedBox />
        </Expanded>
      </Column>,
    );
    // Three of four shares: 812 × 3 / 4 = 609.
    expect(key.box).toEqual({ left: 162.5, top: 0, width: 50, height: 609 });
    await shown.show(
      <Column>
        <Expanded globalKey={key}>
          <Stack>
            <SizedBox height={2000} />
          </Stack>
        </Expanded>
        <SizedBox height={12} />
      </Column>,
    );
    // Content 2000 high must not stretch the share beyond what the fixed child leaves, 812 - 12 =
    // 800.
    expect(key.box?.height).toBe(800);
    await shown.show(
      <Wrap spacing={10} runSpacing={4}>
        <SizedBox width={320} height={30} />
        {small}
      </Wrap>,
    );
    // 320 + 10 + 50 exceeds 375, so the child starts a second line at 30 + 4 = 34.
    expect(key.box).toEqual({ left: 0, top: 34, width: 50, height: 20 });
  });

  it('a wrap can centre the children of a line', async () => {
    await show(
      <Wrap cross="center">
        <SizedBox width={100} height={40} />
        {small}
      </Wrap>,
    );
    expect(key.box).toEqual({ left: 100, top: 10, width: 50, height: 20 });
  });
});

describe('Row', () => {
  // The children add up to 80, so a width of 80 means shrink-wrapped and anything larger means
  // filled.
  const row = (mainSize?: 'min') => (
    <Row globalKey={key} mainSize={mainSize} main="spaceBetween">
      <SizedBox width={50} height={20} />
      <SizedBox width={30} height={10} />
    </Row>
  );
  // The height is 20 in every case, that of the taller child.
  const wide = (title: string, width: number, views: ReactNode) =>
    it(title, async () => {
      shown = await show(views);
      expect(key.box).toMatchObject({ width, height: 20 });
    });

  wide(
    'fills a centred column',
    375,
    <Center>
      <Column mainSize="min">{row()}</Column>
    </Center>,
  );
  wide(
    'fills a stack through padding',
    355,
    <Stack>
      <Padding padding={10}>{row()}</Padding>
    </Stack>,
  );
  wide(
    'shrink-wraps in another row',
    80,
    <Row>
      <Padding padding={10}>{row()}</Padding>
    </Row>,
  );
  wide(
    'shrink-wraps without a width limit',
    80,
    <Stack>
      <Positioned left={3}>{row()}</Positioned>
    </Stack>,
  );
  wide(
    'fills its share of another row',
    375,
    <Row>
      <Expanded>{row()}</Expanded>
    </Row>,
  );
  wide('shrink-wraps with mainSize="min"', 80, <Center>{row('min')}</Center>);
});

// The outer column has the page's height as a limit and fills it; the inner one gets no limit from
// its parent and ends up as high as its child.
it('a column fills its page’s height, and shrink-wraps inside another column', async () => {
  const inner = new GlobalKey();
  shown = await show(
    <Center>
      <Column globalKey={key}>
        <Column globalKey={inner}>
          <SizedBox height={40} />
        </Column>
      </Column>
    </Center>,
  );
  expect(key.box).toMatchObject({ top: 0, height: SCREEN.height });
  expect(inner.box).toMatchObject({ height: 40 });
});

// The key's box spans the full 375 with the margin included, while the child gets what is left:
// 375 - 10 = 365 by 812 - 40 = 772.
it('a margin is part of the box that a parent sizes and a key measures', async () => {
  const child = new GlobalKey();
  shown = await show(
    <SizedBox width={100} height={100}>
      <Box globalKey={key} margin={{ left: 10, vertical: 20 }} width={3}>
        <SizedBox globalKey={child} />
      </Box>
    </SizedBox>,
  );
  expect(key.box).toMatchObject({ width: SCREEN.width });
  expect(child.box).toEqual({ left: 10, top: 20, width: 365, height: 772 });
});

// The scale is 100 / 400 = 0.25, so the height becomes 10. `next` shows that the layout shrinks
// too, not just the painting: it would start at 40 if only a transform were applied.
it('FittedBox scales down a child that is too wide and takes the scaled height', async () => {
  const next = new GlobalKey();
  shown = await show(
    <Column>
      <SizedBox width={100}>
        <FittedBox fit="scaleDown">
          <SizedBox globalKey={key} width={400} height={40} />
        </FittedBox>
      </SizedBox>
      <SizedBox globalKey={next} height={1} />
    </Column>,
  );
  expect(key.box).toMatchObject({ top: 0, width: 100, height: 10 });
  expect(next.box).toMatchObject({ top: 10 });
});

it('a hairline is one device pixel thick', async () => {
  shown = await show(
    <Column>
      <Hairline color={0xff000000} indent={10} />
      <SizedBox globalKey={key} />
    </Column>,
  );
  expect(key.box!.top).toBe(1 / devicePixelRatio);
});

it('IndexedStack mounts a child when first shown and keeps its state and scroll offset', async () => {
  const made: string[] = [];
  class TabState extends State<{ name: string }> {
    override initState() {
      made.push(this.widget.name);
    }
    build() {
      return (
        <div id={this.widget.name} style={{ overflow: 'auto' }}>
          <div style={{ height: 3000 }} />
        </div>
      );
    }
  }
  const Tab = view(TabState);
  const tabs = [<Tab key="a" name="a" />, <Tab key="b" name="b" />, <Tab key="c" name="c" />];
  shown = await show(<IndexedStack index={0}>{tabs}</IndexedStack>);
  const a = shown.element.querySelector('#a')!;
  a.scrollTop = 700;
  await shown.show(<IndexedStack index={1}>{tabs}</IndexedStack>);
  expect(made).toEqual(['a', 'b']);
  // The tab stays rendered but hidden, which lets its element hold on to the scroll offset.
  expect(getComputedStyle(a).visibility).toBe('hidden');
  await shown.show(<IndexedStack index={0}>{tabs}</IndexedStack>);
  await settle();
  expect(made).toEqual(['a', 'b']);
  // If the element had been replaced, this would yield false instead of a number and fail.
  expect(a.isConnected && a.scrollTop).toBe(700);
  expect(getComputedStyle(a).visibility).toBe('visible');
});

it('a picture’s size is a third of its file’s pixels, and a missing one shows its name', async () => {
  const canvas = document.createElement('canvas');
  [canvas.width, canvas.height] = [90, 60];
  const file = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve));
  const missing = new GlobalKey();
  const onLoad = vi.fn();
  shown = await show(
    <Column>
      <Picture src={URL.createObjectURL(file!)} globalKey={key} onLoad={onLoad} />
      <Picture src="assets/images/no/such_one.png" globalKey={missing} />
    </Column>,
  );
  // The placeholder is set from the image's error event, which arrives some time after rendering,
  // hence the wait for its width of 40.
  await vi.waitFor(() => expect(missing.box!.width).toBe(40));
  expect((missing.element as HTMLImageElement).srcset).toContain('such_one');
  expect(key.box).toMatchObject({ width: 30, height: 20 });
  // The `3x` in `srcset` makes the browser report natural sizes already divided by three.
  expect(onLoad).toHaveBeenCalledWith(30, 20);
});

it('a later child of a stack paints over all descendants of an earlier one', async () => {
  shown = await show(
    <Stack fit="expand">
      <Stack>
        <Positioned left={0} top={0}>
          {small}
        </Positioned>
      </Stack>
      <Padding padding={5}>
        <Box color={0xffff0000} />
      </Padding>
    </Stack>,
  );
  // The point (3, 3) is inside the first child but outside the second, which starts at 5; at (10,
  // 10) they overlap and the later one must win.
  expect(document.elementFromPoint(3, 3)).toBe(key.element);
  expect(document.elementFromPoint(10, 10)).not.toBe(key.element);
});

it('touches pass through layout-only pieces', async () => {
  shown = await show(
    <Stack fit="expand">
      {small}
      <Center>
        <Box width={50} height={50} color={0xffff0000} />
      </Center>
    </Stack>,
  );
  // The `Center` covers the whole page, yet (5, 5) must reach the piece beneath it. Only its box,
  // around (187.5, 406), takes the hit.
  expect(document.elementFromPoint(5, 5)).toBe(key.element);
  expect(document.elementFromPoint(188, 406)).not.toBe(key.element);
});

it('SafeArea pads by the insets of the nearest MediaInfo', async () => {
  const { MediaInfo } = await import('@/toolkit');
  const padding = { top: 44, bottom: 34, left: 0, right: 0 };
  shown = await show(
    <MediaInfo.Provider value={{ ...MediaInfo.of(null), padding }}>
      <SafeArea bottom={false}>
        <SafeArea minimum={10}>{small}</SafeArea>
      </SafeArea>
    </MediaInfo.Provider>,
  );
  // The outer area uses up the top inset, so the inner one adds just its minimum there: 44 + 10 =
  // 54. The bottom inset was left alone and 34 exceeds the minimum, so the height is 812 - 54 - 34
  // = 724.
  expect(key.box).toEqual({ left: 10, top: 54, width: 355, height: 724 });
});
