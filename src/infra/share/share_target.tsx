import { regular } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { type Color, Column, Picture, Text } from '@/toolkit';

interface Props {
  label: string;
  icon: string;
  iconSize: number;
  gap: number;
  color: Color;
  onTap(): void;
}

/** An icon above its label. */
export function ShareTarget({ label, icon, iconSize, gap, color, onTap }: Props) {
  return (
    <VTGestureDetector behavior="opaque" onTap={onTap}>
      <Column mainSize="min" gap={gap}>
        <Picture src={icon} width={iconSize} height={iconSize} />
        <Text style={regular(12, color)}>{label}</Text>
      </Column>
    </VTGestureDetector>
  );
}
