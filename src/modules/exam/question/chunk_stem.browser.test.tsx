/*
 * Renders a stem in a real browser and compares the positions of its pieces, since line breaks and
 * gaps show only in the layout.
 */
import { expect, it } from 'vitest';
import { TextChunk } from '@/protocol/common';
import { Box, TextStyle } from '@/toolkit';
import { findText, show } from '@/toolkit/testing';
import { ChunkStem } from './chunk_stem';

const blank = TextChunk.from({ isBlank: true });
const textOf = (text: string) => TextChunk.from({ text });

it('keeps line breaks, and shows a space between two blanks', async () => {
  const chunks = [textOf('Tom:\nGood'), blank, textOf(' '), blank, blank, textOf('!')];
  const buildBlank = (number: number) => <Box key={number} width={40} height={30} color={0xff000000} />;
  const { element } = await show(<ChunkStem chunks={chunks} style={new TextStyle()} buildBlank={buildBlank} />);
  const boxOf = (text: string) => findText(text, element)!.getBoundingClientRect();
  expect(boxOf('Good').top).toBeGreaterThanOrEqual(boxOf('Tom:').bottom);
  // The first three matches are taken as the blanks, in document order.
  const [first, second, third] = [...element.querySelectorAll('.tk-w')].map((one) => one.getBoundingClientRect());
  // A space piece with wrap spacing on both sides separates the first two; the last two have one
  // spacing of 6 between them.
  expect(second!.left - first!.right).toBeGreaterThan(third!.left - second!.right);
});
