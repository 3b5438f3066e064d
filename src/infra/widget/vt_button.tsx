/**
 * The standard button: one line of text or custom content in a rounded box, dimmed while pressed or disabled. Use
 * `<VTButton.green text="继续" onTap={…} />` and its variants; `<VTButton data="继续" />` renders the slightly different
 * style of the lesson pages.
 */

import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { Box, type Color, Flexible, Row, type Shadow, Text, withOpacity } from '@/toolkit';
import { type PressedBuilder, VTPressedWidget } from './vt_pressed_widget';
import { VTTextStyle } from './vt_text_style';

const GREEN_GRADIENT = [Palette.greenStart, Palette.greenEnd];
/** A long text keeps away from the rounded ends where they are narrower than its line. */
const HALF_LINE_HEIGHT = 12;
const DISABLED_OPACITY = 0.6;
const PRESSED_OPACITY = 0.7;

export interface VTButtonProps {
  /** Defaults to the available width. */
  width?: number;
  /** Defaults to 48. */
  height?: number;
  constraints?: { minWidth?: number; maxWidth?: number; minHeight?: number; maxHeight?: number };
  enable?: boolean;
  text?: string;
  /** Follows `text`, and stays when that is cut. */
  tail?: string;
  textFont?: TextFont;
  fontSize?: number;
  /** Defaults to half the height. */
  radius?: number;
  /** Renders custom content instead of `text`. */
  builder?: PressedBuilder;
  onTap?: () => void;
}

export interface VTButtonLook {
  textColor?: Color;
  backgroundColor?: Color;
  /** Left-to-right gradient; overrides `backgroundColor`. */
  backgroundColors?: readonly Color[];
  /** Runs the gradient from the top left to the bottom right instead. */
  diagonal?: boolean;
  borderColor?: Color;
  borderWidth?: number;
  /** Not dimmed with the rest of the button. */
  shadow?: Shadow;
}

interface Details {
  /** A multiple of the font size. Defaults to the font's own line height. */
  lineHeight?: number;
  /** Keeps the border from being dimmed. */
  steadyBorder?: boolean;
}

function Button(props: VTButtonProps & VTButtonLook & Details) {
  const { width, height = 48, constraints, enable, onTap, builder, radius = height / 2 } = props;
  return (
    <Box {...constraints} width={width} height={height}>
      <VTPressedWidget
        enable={enable}
        onTap={onTap}
        builder={(context, pressed, enabled) => (
          <Box
            alignment="center"
            radius={radius}
            padding={{ horizontal: builder ? 0 : Math.max(0, radius - HALF_LINE_HEIGHT) }}
            {...decoration(props, pressed, enabled)}
          >
            {builder ? builder(context, pressed, enabled) : label(props, pressed, enabled)}
          </Box>
        )}
      />
    </Box>
  );
}

function decoration(look: VTButtonLook & Details, pressed: boolean, enabled: boolean) {
  const { backgroundColor, backgroundColors, borderColor, borderWidth, shadow, steadyBorder } = look;
  const dim = (color: Color) => colorOnState(color, pressed, enabled);
  const direction = look.diagonal ? ({ begin: 'topLeft', end: 'bottomRight' } as const) : undefined;
  const border = borderWidth && borderColor !== undefined;
  return {
    color: backgroundColors?.length || backgroundColor === undefined ? undefined : dim(backgroundColor),
    gradient: backgroundColors?.length ? { colors: backgroundColors.map(dim), ...direction } : undefined,
    border: border ? { color: steadyBorder ? borderColor : dim(borderColor), width: borderWidth } : undefined,
    shadow,
  };
}

function label(props: VTButtonProps & VTButtonLook & Details, pressed: boolean, enabled: boolean) {
  const {
    text,
    tail,
    textColor,
    textFont: font = TextFont.PingFangSCSemibold,
    fontSize = 16,
    lineHeight: height,
  } = props;
  const color = textColor === undefined ? undefined : colorOnState(textColor, pressed, enabled);
  const style = new VTTextStyle({ color, font, fontSize, height, nullHeight: height === undefined });
  const label = (
    <Text maxLines={1} overflow="ellipsis" style={style}>
      {text}
    </Text>
  );
  if (tail === undefined) return label;
  return (
    <Row main="center">
      <Flexible>{label}</Flexible>
      <Text style={style}>{tail}</Text>
    </Row>
  );
}

/** Replaces the colour's alpha rather than multiplying it. */
function colorOnState(color: Color, pressed: boolean, enabled: boolean): Color {
  if (!enabled) return withOpacity(color, DISABLED_OPACITY);
  return pressed ? withOpacity(color, PRESSED_OPACITY) : color;
}

function withLook(look: VTButtonLook) {
  return (props: VTButtonProps) => <Button {...props} {...look} />;
}

export enum VTButtonStyle {
  green,
  greenBorder,
  custom,
}

export interface VTStyleButtonProps
  extends Pick<VTButtonProps, 'width' | 'height' | 'textFont' | 'fontSize' | 'onTap'> {
  data: string;
  /** Defaults to `green`. */
  style?: VTButtonStyle;
  disable?: boolean;
  /** These three apply only to the `custom` style, which requires the first two. */
  textColor?: Color;
  backgroundColors?: readonly Color[];
  borderColor?: Color;
}

const styleLooks: Partial<Record<VTButtonStyle, VTButtonLook>> = {
  [VTButtonStyle.green]: {
    textColor: Palette.white,
    backgroundColors: GREEN_GRADIENT,
    borderColor: undefined,
    shadow: { color: 0x4d2ed9a5, y: 3, blur: 12 },
  },
  [VTButtonStyle.greenBorder]: {
    textColor: Palette.green,
    backgroundColors: [Palette.white, Palette.white],
    borderColor: Palette.green,
  },
};

function StyleButton({ data, style = VTButtonStyle.green, disable, ...props }: VTStyleButtonProps) {
  return (
    <Button
      {...props}
      {...styleLooks[style]}
      text={data}
      enable={!disable}
      borderWidth={1}
      lineHeight={1.5}
      steadyBorder
    />
  );
}

export const VTButton = Object.assign(StyleButton, {
  custom: (props: VTButtonProps & VTButtonLook) => <Button {...props} />,
  green: withLook({
    textColor: Palette.white,
    backgroundColors: GREEN_GRADIENT,
    shadow: { color: withOpacity(Palette.green, 0.2), y: 3, blur: 12 },
  }),
  yellow: withLook({ textColor: 0xff66450f, backgroundColors: [0xfffff46a, 0xffffdd71] }),
  gold: withLook({ textColor: 0xff4c3020, backgroundColors: [0xfff5cda2, 0xffffe8cf] }),
  greenBorder: withLook({ textColor: Palette.green, borderColor: Palette.green, borderWidth: 1 }),
});
