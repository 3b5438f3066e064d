import type { ReactNode } from 'react';
import { VTButton } from '@/infra/widget/vt_button';
import { Column, Expanded, Opacity, Padding, ScrollView } from '@/toolkit';
import { SIDE_MARGIN } from '../exam_look';

export interface Confirmation {
  isComplete: boolean;
  onConfirm(): void;
}

/** A question's rows, which scroll if they don't fit, above the confirm button if it has one. */
export function QuestionLayout({ confirmation, children }: { confirmation?: Confirmation; children: ReactNode }) {
  return (
    <Column cross="stretch">
      <Expanded>
        <ScrollView clamping padding={{ bottom: 16 }}>
          <Column mainSize="min" cross="stretch">
            {children}
          </Column>
        </ScrollView>
      </Expanded>
      {confirmation && (
        <Padding padding={{ horizontal: SIDE_MARGIN, top: 8, bottom: 16 }}>
          <Opacity opacity={confirmation.isComplete ? 1 : 0.3}>
            <VTButton.green text="选好了" onTap={() => confirmation.isComplete && confirmation.onConfirm()} />
          </Opacity>
        </Padding>
      )}
    </Column>
  );
}

/** Keeps a row inside the side margins. */
export function Inset({ top = 0, children }: { top?: number; children: ReactNode }) {
  return <Padding padding={{ horizontal: SIDE_MARGIN, top }}>{children}</Padding>;
}
