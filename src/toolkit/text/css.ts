/** Text styles as CSS. Drawing and measuring both go through here, so the numbers are always texts with their units. */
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

/**
 * Makes CSS of a style once and then gives the same object, which saves the renderer from comparing it. `variant` says
 * what else it depends on.
 */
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

/** What letters inherit from an element around them. */
export function glyphCss(style: TextStyle): CSSProperties {
  const { fontFamily = CHINESE_FAMILY, fontSize = FALLBACK_SIZE, fontWeight, letterSpacing, wordSpacing } = style;
  const css: CSSProperties = {
    fontFamily: familyStack(fontFamily),
    fontSize: px(fontSize),
    lineHeight: px(lineHeight(style)),
    color: cssColor(style.foreground?.color ?? style.color ?? 0xff000000),
  };
  // A Latin family is one weight; a heavier one must not be made up from it.
  if (fontFamily !== CHINESE_FAMILY) css.fontSynthesis = 'none';
  if (fontWeight) css.fontWeight = String(fontWeight);
  if (style.fontStyle) css.fontStyle = style.fontStyle;
  if (letterSpacing) css.letterSpacing = px(letterSpacing);
  if (wordSpacing) css.wordSpacing = px(wordSpacing);
  if (style.foreground?.gradient) fillGlyphs(css, style.foreground);
  if (style.shadows) castShadows(css, style);
  return css;
}

/** What belongs to one run of letters and is not inherited. */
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
  // The name that web views before 2024 know, too.
  css.WebkitBackgroundClip = 'text';
  if (!rect) return;
  css.backgroundSize = `${px(rect.width)} ${px(rect.height)}`;
  css.backgroundPosition = `${px(rect.left)} ${px(rect.top)}`;
  css.backgroundRepeat = 'no-repeat';
  css.backgroundColor = cssColor(gradient!.colors.at(-1)!);
}

/** A text shadow would lie over the gradient that shows through the glyphs. */
function castShadows(css: CSSProperties, { shadows, foreground }: TextStyle): void {
  const parts = shadows!.map(({ x = 0, y = 0, blur = 0, color }) =>
    [px(x), px(y), px(blur), cssColor(color)].join(' '),
  );
  if (foreground?.gradient) css.filter = parts.map((part) => `drop-shadow(${part})`).join(' ');
  else css.textShadow = parts.join(',');
}
