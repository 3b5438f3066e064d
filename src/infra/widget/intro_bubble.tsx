/** The tip of a coach mark: a text between two ornaments, and a line that leads down to the control. */
import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { Box, Column, Flexible, Padding, Picture, Row } from '@/toolkit';

export function IntroBubble({ children }: { children: ReactNode }) {
  return (
    <Row mainSize="min" gap={7}>
      <Padding padding={{ bottom: 10 }}>
        <Picture src="assets/images/dialog/loop_up_word_intro_bubble1.png" width={26} height={34} />
      </Padding>
      <Flexible>{children}</Flexible>
      <Padding padding={{ top: 28 }}>
        <Picture src="assets/images/dialog/loop_up_word_intro_bubble2.png" width={19} height={16} />
      </Padding>
    </Row>
  );
}

export function IntroPointer({ length }: { length: number }) {
  return (
    <Column mainSize="min">
      <Box width={1} height={length} color={Palette.white} />
      <Box width={6} height={6} shape="circle" color={Palette.white} />
    </Column>
  );
}
