/** A text whose letters are filled with a gradient, whatever colour its style names. */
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
