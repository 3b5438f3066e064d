/** Computes the style of one rich text run from its attributes. */

import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { type Color, type TextDecorationStyle, TextStyle, type TextStyleOptions } from '@/toolkit';
import { VTTextStyle } from '../vt_text_style';

export interface RichTextStyles {
  wholeStyle?: TextStyle;
  boldStyle: TextStyle;
  markupStyle?: TextStyle;
}

/**
 * Drops `readonly` so that the steps below can fill in one plain object, which becomes a
 * `TextStyle` only at the end.
 */
type Look = { -readonly [key in keyof TextStyleOptions]: TextStyleOptions[key] };

const DECORATION_STYLES = ['solid', 'double', 'dotted', 'dashed', 'wavy'];

/**
 * Layers the style so that later steps win: font, bold, markup, underline, then explicit values.
 * `wholeStyle` only fills gaps in the bold or markup style, so a run with neither flag takes
 * nothing from it.
 */
export function runStyle(
  attributes: Record<string, unknown> | undefined,
  font: TextFont,
  isEnglish: boolean,
  styles: RichTextStyles,
): TextStyle {
  const look: Look = { fontFamily: VTTextStyle.fontFamilyFromFont(font) };
  if (!attributes) {
    if (font === TextFont.PingFangSCSemibold) look.fontWeight = 600;
    return new TextStyle(look);
  }
  const { wholeStyle, boldStyle, markupStyle } = styles;
  // Flags count only if they are exactly `true`; the string "true" or the number 1 is ignored.
  if (attributes.bold === true) {
    Object.assign(look, colorsAndSize(boldStyle, wholeStyle));
    // English gets its boldness from a separate font family, other text from weight 600 in the
    // family it already has. A family set in `boldStyle` beats both.
    const family = isEnglish ? VTTextStyle.fontFamilyFromFont(TextFont.AvenirNextBold) : look.fontFamily;
    look.fontFamily = boldStyle.fontFamily ?? family;
    if (!isEnglish) look.fontWeight = 600;
  }
  if (attributes.markup === true) markUp(look, markupStyle, wholeStyle);
  if (attributes.underline === true) {
    // Runs after `markUp`, so a run with both flags gets a solid line of thickness 1 whatever
    // `markupStyle` says.
    Object.assign(look, { decoration: 'underline', decorationStyle: 'solid', decorationThickness: 1 });
    look.decorationColor = markupStyle?.decorationColor ?? Palette.green;
  }
  takeValues(look, attributes);
  return new TextStyle(look);
}

/**
 * The result has all three keys even where a value is undefined, so assigning it also clears what
 * an earlier step had set.
 */
function colorsAndSize(style: TextStyle, whole?: TextStyle): Look {
  return {
    color: style.color ?? whole?.color,
    backgroundColor: style.backgroundColor ?? whole?.backgroundColor,
    fontSize: style.fontSize ?? whole?.fontSize,
  };
}

function markUp(look: Look, style?: TextStyle, whole?: TextStyle): void {
  if (style) Object.assign(look, colorsAndSize(style, whole));
  else look.color = Palette.green;
  look.fontFamily = style?.fontFamily ?? look.fontFamily;
  look.decoration = style?.decoration ?? 'underline';
  look.decorationColor = style?.decorationColor ?? Palette.green;
  look.decorationStyle = style?.decorationStyle ?? 'solid';
  look.decorationThickness = style?.decorationThickness ?? 1;
}

/** Explicit attributes are applied last. An empty colour inherits from the surrounding text. */
function takeValues(look: Look, attributes: Record<string, unknown>): void {
  look.color = colorOf(attributes.color, look.color);
  look.backgroundColor = colorOf(attributes['background-color'], look.backgroundColor);
  look.fontSize = numberOf(attributes['font-size'], look.fontSize);
  look.decorationColor = colorOf(attributes['decoration-color'], look.decorationColor);
  look.decorationThickness = numberOf(attributes['decoration-thickness'], look.decorationThickness);
  const decorationStyle = attributes['decoration-style'] as TextDecorationStyle;
  // The cast above checks nothing. This test does, and an unknown or missing style keeps the
  // earlier one.
  if (DECORATION_STYLES.includes(decorationStyle)) look.decorationStyle = decorationStyle;
}

/**
 * Only a value that isn't a string keeps the old colour. A string that can't be parsed, such as
 * "red", gives undefined and so clears it.
 */
const colorOf = (value: unknown, old?: Color) => (typeof value === 'string' ? HexStrToColor.fromHexStr(value) : old);
const numberOf = (value: unknown, old?: number) => (typeof value === 'number' ? value : old);

export class HexStrToColor {
  /** Parses "#RRGGBB" or "#AARRGGBB". Returns undefined if `text` isn't hexadecimal. */
  static fromHexStr(text?: string | null): Color | undefined {
    const digits = (text ?? '').replaceAll('#', '');
    if (!/^[\da-f]+$/i.test(digits)) return undefined;
    // Six digits get an opaque alpha: "#2ed9a5" becomes "ff2ed9a5" and then 0xff2ed9a5. Eight
    // digits, as in "#4d2ed9a5", keep their own alpha, and of a longer string only the last eight
    // count.
    return Number.parseInt(digits.length === 6 ? `ff${digits}` : digits.slice(-8), 16);
  }
}
