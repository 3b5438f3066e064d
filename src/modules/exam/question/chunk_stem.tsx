import { Fragment, type ReactNode } from 'react';
import type { TextChunk } from '@/protocol/common';
import { Text, type TextStyle, Wrap } from '@/toolkit';

interface ChunkStemProps {
  chunks: readonly TextChunk[];
  style: TextStyle;
  /** Draws the blank with this number, counted from 0. */
  buildBlank(blank: number): ReactNode;
  align?: 'start' | 'center';
}

/** A sentence or word with blanks. It wraps between its words. */
export function ChunkStem({ chunks, style, buildBlank, align }: ChunkStemProps) {
  let blanks = 0;
  const pieces = chunks.flatMap<ReactNode>(({ isBlank, text }) =>
    isBlank
      ? [buildBlank(blanks++)]
      : (text.match(/\S+/g) ?? []).map((word) => (
          <Text key={word} style={style}>
            {word}
          </Text>
        )),
  );
  return (
    <Wrap spacing={6} runSpacing={10} cross="center" align={align}>
      {pieces.map((piece, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the pieces never move
        <Fragment key={at}>{piece}</Fragment>
      ))}
    </Wrap>
  );
}
