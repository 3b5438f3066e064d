/*
 * Checks when a detector is exposed to assistive technology as a button, and under which name. The
 * trees are rendered again with other props or content, so the tests cover updating the marks as
 * well as setting them.
 */
import { expect, it } from 'vitest';
import { page } from 'vitest/browser';
import { Box, Column, GestureDetector, type GestureDetectorProps, Text, TextField } from '@/toolkit';
import { show } from '../testing';

const onTap = () => {};
const buttons = () =>
  page
    .getByRole('button')
    .elements()
    .map((element) => element.getAttribute('aria-label') ?? element.textContent);

const detector = (text: string, props: GestureDetectorProps) => (
  <GestureDetector {...props}>
    <Text>{text}</Text>
  </GestureDetector>
);

it('a detector is a button while it takes taps', async () => {
  const shown = await show(detector('a', { onTap }));
  const seen = [buttons()];
  for (const props of [
    { onTap, semanticsLabel: 'label' },
    { onTap },
    {},
    { onPanUpdate: onTap },
    { onTap, excludeFromSemantics: true },
  ]) {
    // Updates the mounted detector instead of creating a new one, so a label or role left over
    // from the previous props would show up in the next result.
    await shown.show(detector('a', props));
    seen.push(buttons());
  }
  expect(seen).toEqual([['a'], ['label'], ['a'], [], [], []]);
});

it('a detector around controls is no button, even if they appear later', async () => {
  const around = (content: React.ReactNode) => (
    <GestureDetector onTap={onTap}>
      <Box>{content}</Box>
    </GestureDetector>
  );
  const card = (enabled: boolean) => (
    <Column>
      {around(<TextField />)}
      {around(<Column>{enabled ? detector('inner', { onTap }) : <Text>card</Text>}</Column>)}
    </Column>
  );
  const shown = await show(card(false));
  expect(buttons()).toEqual(['card']);
  // When the inner detector becomes a button, `markButton` looks for an enclosing button and takes
  // its role away. The detector around the text field is in neither list, because it contains a
  // control.
  await shown.show(card(true));
  expect(buttons()).toEqual(['inner']);
});
