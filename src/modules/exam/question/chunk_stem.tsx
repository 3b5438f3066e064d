import { Fragment, type ReactNode } from 'react';
import type { TextChunk } from '@/protocol/common';
import { Column, Text, type TextStyle, Wrap } from '@/toolkit';

interface ChunkStemProps {
  chunks: readonly TextChunk[];
  style: TextStyle;
  /** Draws the blank with this number, counted from 0. */
  buildBlank(blank: number): ReactNode;
  align?: 'start' | 'center';
}

/** A sentence or word with blanks. It wraps between its words and at its line breaks. */
export function ChunkStem({ chunks, style, buildBlank, align }: ChunkStemProps) {
  const lines: ReactNode[][] = [[]];
  const add = (piece: ReactNode) => void lines.at(-1)!.push(piece);
  const addText = (text: string) => add(<Text style={style}>{text}</Text>);
  let blanks = 0;
  for (const { isBlank, text } of chunks) {
    if (isBlank) add(buildBlank(blanks++));
    // Between two blanks, only this gap tells two words from two letters. A no-break space keeps its width.
    else if (/^ +$/.test(text)) addText('\u00a0');
    else {
      text.split('\n').forEach((line, at) => {
        if (at > 0) lines.push([]);
        line.match(/\S+/g)?.forEach(addText);
      });
    }
  }
  return (
    <Column mainSize="min" cross="stretch" gap={10}>
      {lines.map((pieces, line) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the lines never move
        <Wrap key={line} spacing={6} runSpacing={10} cross="center" align={align}>
          {pieces.map((piece, at) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the pieces never move
            <Fragment key={at}>{piece}</Fragment>
          ))}
        </Wrap>
      ))}
    </Column>
  );
}
