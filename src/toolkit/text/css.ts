/** Converts text styles to CSS. Rendering and measuring share it, so lengths are always strings with units. */
import type { CSSProperties } from 'react';
import { cssColor } from '../core/color';
import { cssGradient } from '../layout/decoration';
import { CHINESE_FAMILY, familyStack, naturalHeight } from './fonts';
import type { TextPaint, TextStyle } from './text_style';

const px = (value: number) => `${Math.round(value * 1000) / 1000}px`;

export const FALLBACK_SIZE = 14;

export function lineHeight({ fontSize = FALLBACK_SIZE, height, fontFamily = CHINESE_FAMILY }: TextStyle): number {
  return fontSize * (height ?? naturalHeight(fontFamily));
}

const decorations = { none: 'none', underline: 'underline', overline: 'overline', lineThrough: 'line-through' };

/** Memoizes CSS per style, so that React can skip diffing the same object. `variant` is an additional cache key. */
export function oncePerStyle<A>(make: (style: TextStyle, details: A) => CSSProperties) {
  const made = new WeakMap<TextStyle, Map<string, CSSProperties>>();
  return (style: TextStyle, details: A, variant: string): CSSProperties => {
    let variants = made.get(style);
    if (!variants) made.set(style, (variants = new Map()));
    let css = variants.get(variant);
    if (!css) variants.set(variant, (css = make(style, details)));
    return css;
  };
}

/** Returns the inherited CSS properties of a style. */
export function glyphCss(style: TextStyle): CSSProperties {
  const { fontFamily = CHINESE_FAMILY, fontSize = FALLBACK_SIZE, fontWeight, letterSpacing, wordSpacing } = style;
  const css: CSSProperties = {
    fontFamily: familyStack(fontFamily),
    fontSize: px(fontSize),
    lineHeight: px(lineHeight(style)),
    color: cssColor(style.foreground?.color ?? style.color ?? 0xff000000),
  };
  // Each Latin family has one weight; the browser must not synthesize bold from it.
  if (fontFamily !== CHINESE_FAMILY) css.fontSynthesis = 'none';
  if (fontWeight) css.fontWeight = String(fontWeight);
  if (style.fontStyle) css.fontStyle = style.fontStyle;
  if (letterSpacing) css.letterSpacing = px(letterSpacing);
  if (wordSpacing) css.wordSpacing = px(wordSpacing);
  if (style.foreground?.gradient) fillGlyphs(css, style.foreground);
  if (style.shadows) castShadows(css, style);
  return css;
}

/** Returns the non-inherited CSS properties of a text run. */
export function runCss(style: TextStyle): CSSProperties {
  const css: CSSProperties = {};
  const behind = style.background?.color ?? style.backgroundColor;
  if (behind !== undefined) css.backgroundColor = cssColor(behind);
  if (style.decoration && style.decoration !== 'none') {
    css.textDecorationLine = decorations[style.decoration];
    if (style.decorationColor !== undefined) css.textDecorationColor = cssColor(style.decorationColor);
    if (style.decorationStyle) css.textDecorationStyle = style.decorationStyle;
    if (style.decorationThickness) css.textDecorationThickness = px(style.decorationThickness);
  }
  return css;
}

function fillGlyphs(css: CSSProperties, { gradient, rect }: TextPaint): void {
  css.color = 'transparent';
  css.backgroundImage = cssGradient(gradient!, rect?.width, rect?.height);
  // Web views before 2024 need the prefix.
  css.WebkitBackgroundClip = 'text';
  if (!rect) return;
  css.backgroundSize = `${px(rect.width)} ${px(rect.height)}`;
  css.backgroundPosition = `${px(rect.left)} ${px(rect.top)}`;
  css.backgroundRepeat = 'no-repeat';
  css.backgroundColor = cssColor(gradient!.colors.at(-1)!);
}

/** `text-shadow` would paint over a gradient that is clipped to the glyphs. */
function castShadows(css: CSSProperties, { shadows, foreground }: TextStyle): void {
  const parts = shadows!.map(({ x = 0, y = 0, blur = 0, color }) =>
    [px(x), px(y), px(blur), cssColor(color)].join(' '),
  );
  if (foreground?.gradient) css.filter = parts.map((part) => `drop-shadow(${part})`).join(' ');
  else css.textShadow = parts.join(',');
}
