import type { ReactNode } from 'react';
import { Column, Flexible, ScrollView } from '@/toolkit';

/**
 * The part of a dialog's column that scrolls when the dialog would be higher than the screen. The buttons go below it,
 * so that they stay in reach.
 */
export function DialogBody({ children }: { children: ReactNode }) {
  return (
    <Flexible>
      <ScrollView>
        <Column mainSize="min" cross="stretch">
          {children}
        </Column>
      </ScrollView>
    </Flexible>
  );
}
