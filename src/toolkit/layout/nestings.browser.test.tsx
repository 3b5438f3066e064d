/** The nestings that screens depend on. A wrong rule in layout.css fails silently, so each one pins a box. */
import type { ReactNode } from 'react';
import { expect, it } from 'vitest';
import {
  Align,
  AnimatedSwitcher,
  Box,
  Center,
  Column,
  Expanded,
  Flexible,
  GlobalKey,
  ListView,
  Opacity,
  Padding,
  PageView,
  Positioned,
  Row,
  SafeArea,
  ScrollView,
  SizedBox,
  Stack,
  Text,
  TextField,
} from '@/toolkit';
import { show } from '../testing';

/**
 * Each tree below mounts this key on exactly one piece, whose box is the one compared.
 */
const key = new GlobalKey();
const small = <Box globalKey={key} width={50} height={20} color={0xff00ff00} />;
/**
 * Has no size, so its box reveals how much space the nesting passes down.
 */
const filling = <Box globalKey={key} color={0xff00ff00} />;
/**
 * Fills only if the column receives a definite height. In a box 300 high at the bottom of the
 * page, the keyed piece starts at 812 - 300 + 12 = 524 and is 300 - 12 = 288 high.
 */
const fillingColumn = (
  <Column>
    <SizedBox height={12} />
    <Expanded>{filling}</Expanded>
  </Column>
);

/** `Row > Expanded > Column`, after a gap of 40. */
const inRowShare = (child: ReactNode) => (
  <Row>
    <SizedBox width={40} />
    <Expanded>
      <Column>{child}</Column>
    </Expanded>
  </Row>
);

/**
 * Puts a component between the stack and its `Positioned`, so positioning cannot rely on the type
 * of the stack's direct child. The expected corner is 375 - 5 - 50 = 320 and 812 - 6 - 20 = 786.
 */
const Badge = () => (
  <Positioned right={5} bottom={6}>
    {small}
  </Positioned>
);

/**
 * `box` is in page coordinates, and `tree` has to contain `key`, or there is nothing to measure.
 */
interface Case {
  tree: ReactNode;
  box: [left: number, top: number, width: number, height: number];
}

// biome-ignore format: one nesting per line reads as a table.
const cases: Record<string, Case> = {
  'Row > Expanded > Column > aligning Box': { tree: inRowShare(<Box globalKey={key} height={44} alignment="center" />), box: [40, 0, 335, 44] },
  'Stack > Opacity > Box': { tree: <Stack><Opacity opacity={0.5}>{filling}</Opacity></Stack>, box: [0, 0, 375, 812] },
  'Stack > SafeArea > Column[Expanded]': { tree: <Stack><SafeArea>{fillingColumn}</SafeArea></Stack>, box: [0, 12, 375, 800] },
  'AnimatedSwitcher > Column[Expanded]': { tree: <AnimatedSwitcher duration={1}>{fillingColumn}</AnimatedSwitcher>, box: [0, 12, 375, 800] },
  'expanding AnimatedSwitcher > Column[Expanded]': { tree: <AnimatedSwitcher duration={1} fit="expand">{fillingColumn}</AnimatedSwitcher>, box: [0, 12, 375, 800] },
  'Stack > Box > PageView': { tree: <Stack><Box padding={10}><PageView itemCount={1} itemBuilder={() => filling} /></Box></Stack>, box: [10, 10, 355, 792] },
  'Column > Expanded > Stack > Align': { tree: <Column><Expanded><Stack><Align alignment="bottomCenter">{small}</Align></Stack></Expanded></Column>, box: [162.5, 792, 50, 20] },
  'Center > Stack > a component that returns Positioned': { tree: <Center><Stack><Badge /></Stack></Center>, box: [320, 786, 50, 20] },
  'Align > Box with maxHeight > Column[Expanded]': { tree: <Align alignment="bottomCenter"><Box maxHeight={300}>{fillingColumn}</Box></Align>, box: [0, 524, 375, 288] },
  'ScrollView > Column > Center': { tree: <ScrollView><Column><Center>{small}</Center></Column></ScrollView>, box: [162.5, 0, 50, 20] },
  'Row[Flexible, Flexible with a long text]': { tree: <Row cross="start"><Flexible>{small}</Flexible><Flexible><Text>{'long '.repeat(200)}</Text></Flexible></Row>, box: [0, 0, 50, 20] },
};

// Each entry is a pair of title and case; `%s` takes the title, so a failure names the nesting.
it.each(Object.entries(cases))('%s', async (_, { tree, box }) => {
  const [left, top, width, height] = box;
  await show(tree);
  expect(key.box).toEqual({ left, top, width, height });
});

it('Stack > Padding > ListView fills the stack and scrolls', async () => {
  const { element } = await show(
    <Stack>
      <Padding padding={10}>
        <ListView itemCount={100} itemExtent={50} itemBuilder={() => <Box color={0xff00ff00} />} />
      </Padding>
    </Stack>,
  );
  const list = element.querySelector<HTMLElement>('.tk-scroll')!;
  // The list must be limited to the padded stack, 355 × 792, while its content is 100 × 50 = 5000
  // high. If the height limit were lost, the list would grow with its content and not scroll.
  expect([list.offsetWidth, list.offsetHeight, list.scrollHeight]).toEqual([355, 792, 5000]);
});

it('Row > Expanded > Column > TextField is as wide as the share', async () => {
  const { element } = await show(inRowShare(<TextField />));
  // The gap takes 40 of the row, which leaves 375 - 40 = 335 for the input.
  expect(element.querySelector('input')!.offsetWidth).toBe(335);
});

// Renders the row twice, first with an empty neighbour to learn the short text's natural width,
// then with one of 200 words that wants far more than its share.
it('a short text keeps its width beside a long one when both are Flexible', async () => {
  const row = (other: string) => (
    <Row>
      <Flexible globalKey={key}>
        <Text>Short text</Text>
      </Flexible>
      <Flexible>
        <Text>{other}</Text>
      </Flexible>
    </Row>
  );
  const shown = await show(row(''));
  const alone = key.box!.width;
  await shown.show(row('long '.repeat(200)));
  expect(key.box!.width).toBe(alone);
  // Guards the comparison above, which would also pass if the text had collapsed to nothing both
  // times.
  expect(alone).toBeGreaterThan(40);
});
