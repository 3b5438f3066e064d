/** Text filled with a gradient, which overrides the style's colour. */
import { type LinearGradient, Text, type TextStyle } from '@/toolkit';

export interface GradientTextProps {
  data: string;
  gradient: LinearGradient;
  style: TextStyle;
}

export function GradientText({ data, gradient, style }: GradientTextProps) {
  return (
    <Text style={style.copyWith({ foreground: { gradient } })} textAlign="left">
      {data}
    </Text>
  );
}
