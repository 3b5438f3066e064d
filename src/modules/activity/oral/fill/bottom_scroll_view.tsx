import type { ReactNode } from 'react';
import { Align, Column, type Edges, type ScrollController, ScrollView, SizedBox } from '@/toolkit';

interface Props {
  controller?: ScrollController;
  padding?: Edges;
  /** A gap above the first child. */
  marginTop?: number;
  children: ReactNode;
}

/** A chat that rests at the bottom of its space while it is short, and scrolls once it is longer. */
export function BottomSingleChildScrollView({ controller, padding, marginTop = 0, children }: Props) {
  return (
    <Align alignment="bottomCenter">
      <ScrollView controller={controller} padding={padding}>
        <Column cross="stretch" mainSize="min">
          <SizedBox height={Math.max(0, marginTop)} />
          {children}
        </Column>
      </ScrollView>
    </Align>
  );
}
