/**
 * The app's standard button: one line of text, or content of its own, in a rounded box that dims while it is pressed and
 * stays dim while it can't be. `<VTButton.green text="继续" onTap={…} />` and its relatives are the usual ones;
 * `<VTButton data="继续" />` draws the slightly different looks of the lesson pages.
 */
import type { ReactNode } from 'react';
import { TextFont } from '@/constants/fonts';
import { type Border, Box, type Color, type Shadow, Text, withOpacity } from '@/toolkit';
import { type PressedBuilder, VTPressedWidget } from './vt_pressed_widget';
import { VTTextStyle } from './vt_text_style';

const WHITE = 0xffffffff;
const GREEN = 0xff0ccc8c;
const GREEN_GRADIENT = [0xff00c67b, 0xff00edb3];
const DISABLED_OPACITY = 0.6;
const PRESSED_OPACITY = 0.7;

export interface VTButtonProps {
  width?: number;
  /** By default 48. */
  height?: number;
  constraints?: { minWidth?: number; maxWidth?: number; minHeight?: number; maxHeight?: number };
  enable?: boolean;
  text?: string;
  textFont?: TextFont;
  fontSize?: number;
  /** By default half the height. */
  radius?: number;
  /** Draws the content in place of the text. */
  builder?: PressedBuilder;
  onTap?: () => void;
}

interface Look {
  textColor?: Color;
  backgroundColor?: Color;
  /** From left to right, in place of `backgroundColor`. */
  backgroundColors?: readonly Color[];
  borderColor?: Color;
  borderWidth?: number;
  shadow?: Shadow;
}

function CustomButton(props: VTButtonProps & Look) {
  const { width, height = 48, constraints, enable = true, onTap } = props;
  return (
    <Box {...constraints} width={width} height={height}>
      <VTPressedWidget
        enable={enable}
        onTap={onTap}
        builder={(context, pressed, enabled) => {
          const content = props.builder?.(context, pressed, enabled);
          const opacity = enabled ? (pressed ? PRESSED_OPACITY : undefined) : DISABLED_OPACITY;
          return <ButtonContent {...props} height={height} opacity={opacity} content={content} />;
        }}
      />
    </Box>
  );
}

function ButtonContent(props: VTButtonProps & Look & { height: number; opacity?: number; content?: ReactNode }) {
  const { height, opacity, content, text, textFont = TextFont.PingFangSCSemibold, fontSize = 16 } = props;
  const { textColor, backgroundColor, backgroundColors, borderColor, borderWidth = 0, shadow } = props;
  const dim = <C extends Color | undefined>(color: C) => dimmed(color, opacity);
  const gradient = backgroundColors?.length ? { colors: backgroundColors.map(dim) } : undefined;
  const border = borderWidth && borderColor !== undefined ? { color: dim(borderColor), width: borderWidth } : undefined;
  const style = new VTTextStyle({ color: dim(textColor), font: textFont, fontSize, nullHeight: true });
  return (
    <Box
      alignment="center"
      color={gradient ? undefined : dim(backgroundColor)}
      gradient={gradient}
      border={border}
      radius={props.radius ?? height / 2}
      shadow={shadow}
    >
      {content ?? (
        <Text maxLines={1} style={style}>
          {text}
        </Text>
      )}
    </Box>
  );
}

/** The colour's own opacity does not count. */
function dimmed<C extends Color | undefined>(color: C, opacity: number | undefined): C {
  return (color === undefined || opacity === undefined ? color : withOpacity(color, opacity)) as C;
}

function withLook(look: Look) {
  return (props: VTButtonProps) => <CustomButton {...props} {...look} />;
}

export enum VTButtonStyle {
  green,
  greenBorder,
  custom,
}

export interface VTStyleButtonProps {
  data: string;
  style?: VTButtonStyle;
  disable?: boolean;
  fontSize?: number;
  height?: number;
  width?: number;
  textFont?: TextFont;
  /** These three count for the custom style only, which needs the first two. */
  textColor?: Color;
  backgroundColors?: readonly Color[];
  borderColor?: Color;
  onTap?: () => void;
}

function StyleButton(props: VTStyleButtonProps) {
  const { data, disable = false, fontSize = 16, height = 48, width, textFont, onTap } = props;
  const { colors, textColor, border, shadow } = styleLook(props);
  return (
    <Box width={width} height={height}>
      <VTPressedWidget
        enable={!disable}
        onTap={onTap}
        builder={(_, pressed) => {
          const opacity = disable ? DISABLED_OPACITY : pressed ? PRESSED_OPACITY : undefined;
          const font = textFont ?? TextFont.PingFangSCSemibold;
          return (
            <Box
              alignment="center"
              gradient={{ colors: colors.map((color) => dimmed(color, opacity)) }}
              border={border}
              radius={height / 2}
              shadow={shadow}
            >
              <Text
                maxLines={1}
                style={new VTTextStyle({ color: dimmed(textColor, opacity), font, fontSize, height: 1.5 })}
              >
                {data}
              </Text>
            </Box>
          );
        }}
      />
    </Box>
  );
}

interface StyleLook {
  colors: readonly Color[];
  textColor?: Color;
  border?: Border;
  shadow?: Shadow;
}

function styleLook({
  style = VTButtonStyle.green,
  backgroundColors,
  textColor,
  borderColor,
}: VTStyleButtonProps): StyleLook {
  switch (style) {
    case VTButtonStyle.green:
      return { colors: GREEN_GRADIENT, textColor: WHITE, shadow: { color: 0x4d2ed9a5, y: 3, blur: 12 } };
    case VTButtonStyle.greenBorder:
      return { colors: [WHITE, WHITE], textColor: GREEN, border: { color: GREEN } };
    case VTButtonStyle.custom: {
      const border = borderColor === undefined ? undefined : { color: borderColor };
      return { colors: backgroundColors ?? [], textColor, border };
    }
  }
}

export const VTButton = Object.assign(StyleButton, {
  custom: CustomButton,
  green: withLook({
    textColor: WHITE,
    backgroundColors: GREEN_GRADIENT,
    shadow: { color: withOpacity(GREEN, 0.2), y: 3, blur: 12 },
  }),
  yellow: withLook({ textColor: 0xff66450f, backgroundColors: [0xfffff46a, 0xffffdd71] }),
  gold: withLook({ textColor: 0xff4c3020, backgroundColors: [0xfff5cda2, 0xffffe8cf] }),
  greenBorder: withLook({ textColor: GREEN, borderColor: GREEN, borderWidth: 1 }),
});
