/** The frame and the small buttons that the dialogue's bubbles share. */
import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { regular } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { Box, Column, Picture, Row, Text } from '@/toolkit';

export const BUBBLE_PADDING = 16;

/** A bubble as wide as its content or its buttons, with a divider between the two. */
export function Bubble({ buttons, children }: { buttons: ReactNode; children: ReactNode }) {
  return (
    <Box color={Palette.background} radius={12} padding={BUBBLE_PADDING}>
      <div>
        <Column cross="start" mainSize="min">
          {children}
        </Column>
        <Box margin={{ top: 11.5 }} padding={{ top: 12 }} border={{ top: { color: Palette.divider, width: 0.5 } }}>
          <Row mainSize="min">{buttons}</Row>
        </Box>
      </div>
    </Box>
  );
}

export function ButtonSeparator() {
  return <Box width={0.5} height={12} margin={{ left: 12, right: 13 }} color={Palette.textDisabled} />;
}

export function IconLabel({ icon, label, enabled = true }: { icon: ReactNode; label: string; enabled?: boolean }) {
  const color = enabled ? Palette.text : Palette.textHint;
  return (
    <Row mainSize="min" gap={5}>
      {icon}
      <Text softWrap={false} style={regular(12, color)}>
        {label}
      </Text>
    </Row>
  );
}

interface BubbleButtonProps {
  /** A file in the lesson images, without its extension. */
  icon: string;
  iconSize?: number;
  label: string;
  /** The button is disabled without it. */
  onTap?: () => void;
}

export function BubbleButton({ icon, iconSize = 16, label, onTap }: BubbleButtonProps) {
  const picture = <Picture src={`assets/images/lesson/${icon}.png`} width={iconSize} height={iconSize} />;
  return (
    <VTGestureDetector behavior="opaque" onTap={onTap}>
      <IconLabel icon={picture} label={label} enabled={!!onTap} />
    </VTGestureDetector>
  );
}
