import { TextFont } from '@/constants/fonts';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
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
        <Text style={new VTTextStyle({ font: TextFont.PingFangSCRegular, fontSize: 12, color })}>{label}</Text>
      </Column>
    </VTGestureDetector>
  );
}
