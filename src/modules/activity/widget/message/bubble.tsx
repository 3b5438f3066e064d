/** The grey chat bubble, its place in a row, and the text styles that the chat's cells share. */
import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { latin, regular } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { Box, type BoxProps } from '@/toolkit';
import type { MessagePlacement } from './message_model';

export const MESSAGE_PADDING = 16;
const HORIZONTAL_EDGE = 16;
/** The room that a bubble leaves on the other speaker's side. */
export const FAR_MARGIN = 68;

export const chatTextStyle = regular(16);
export const chatEnglishStyle = latin(16);

export function edgeOf({ horizontalEdge = HORIZONTAL_EDGE }: MessagePlacement): number {
  return horizontalEdge;
}

export function maxBubbleWidth(placement: MessagePlacement = {}): number {
  return UIUtil.getScreenSizeWidth() - edgeOf(placement) - FAR_MARGIN;
}

export function Bubble(props: BoxProps) {
  return <Box padding={MESSAGE_PADDING} radius={12} color={Palette.background} {...props} />;
}

interface PlacedProps {
  model: MessagePlacement;
  children: ReactNode;
}

/** Puts its child on the teacher's or the learner's side. */
export function MessageSide({ model, children }: PlacedProps) {
  const edge = edgeOf(model);
  const isSent = model.isReceived === false;
  return (
    <Box alignment={isSent ? 'topRight' : 'topLeft'} padding={isSent ? { right: edge } : { left: edge }}>
      {children}
    </Box>
  );
}

export function MessageBubble({ model, onTap, children }: PlacedProps & { onTap?(): void }) {
  const bubble = (
    <Bubble maxWidth={maxBubbleWidth(model)} clip>
      {children}
    </Bubble>
  );
  return (
    <MessageSide model={model}>
      {onTap ? <VTGestureDetector onTap={onTap}>{bubble}</VTGestureDetector> : bubble}
    </MessageSide>
  );
}
