/**
 * Coach marks for the two buttons at the top of the learn page. Each dims the screen and draws a copy of its button in
 * place, with an arrow from the explanation. The caller handles touches.
 */

import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { medium } from '@/infra/widget/text/text_styles';
import {
  Box,
  Column,
  Expanded,
  IgnorePointer,
  Padding,
  Picture,
  Positioned,
  Row,
  Stack,
  Text,
  Transform,
} from '@/toolkit';

interface IntroProps {
  top: number;
  /** The width of the button. */
  childW: number;
  introChild: ReactNode;
}

const tipStyle = medium(16, Palette.white);

export function CalendarIntro({ top, right, childW, introChild }: IntroProps & { right: number }) {
  return (
    <Dimmed>
      <Positioned top={top} right={right}>
        {introChild}
      </Positioned>
      <Positioned left={0} right={right} top={top + 10}>
        <Column mainSize="min" cross="end">
          <Padding padding={{ right: 26 + childW }}>
            <IntroArr />
          </Padding>
          <Row>
            <Padding padding={{ left: 35, top: 8, right: 8 }}>
              <Picture src="assets/images/lesson/ic_intro_calendar.png" />
            </Padding>
            <Expanded>
              <Text style={tipStyle}>这是你的学习时长，点击可查看更多学习数据</Text>
            </Expanded>
          </Row>
        </Column>
      </Positioned>
    </Dimmed>
  );
}

export function TextBookIntro({ top, left, childW, introChild }: IntroProps & { left: number }) {
  return (
    <Dimmed>
      <Positioned top={top} left={left}>
        {introChild}
      </Positioned>
      <Positioned left={left + 4 + childW} top={top + 10}>
        <Column mainSize="min" gap={12}>
          <Row mainSize="min" gap={4}>
            <IntroArr isMirrored />
            <Picture src="assets/images/lesson/ic_intro_textbook.png" />
          </Row>
          <Text style={tipStyle}>点击课本可以查看后续课程大纲</Text>
        </Column>
      </Positioned>
    </Dimmed>
  );
}

function Dimmed({ children }: { children: ReactNode }) {
  return (
    <IgnorePointer>
      <Stack>
        <Box color={Palette.scrim} />
        {children}
      </Stack>
    </IgnorePointer>
  );
}

/** Points up and to the right. When mirrored it points left and is drawn to the left of its layout box. */
function IntroArr({ isMirrored = false }) {
  const arrow = (
    <Transform rotate={225}>
      <Picture src="assets/images/lesson/ic_intro_arr.png" />
    </Transform>
  );
  if (!isMirrored) return arrow;
  return (
    <Transform scaleX={-1} alignment="topLeft">
      {arrow}
    </Transform>
  );
}
