/** The app's text style: one of the design's fonts, with a default line height of `fontSize + 8`. */
import { fontFamilyFromFont, TextFont } from '@/constants/fonts';
import { TextStyle, type TextStyleOptions } from '@/toolkit';

export interface VTTextStyleOptions extends Omit<TextStyleOptions, 'fontFamily' | 'fontWeight' | 'fontStyle'> {
  font?: TextFont;
  /** In logical pixels. Ignored without `fontSize`. */
  lineHeight?: number;
  /** Uses the font's own line height. */
  nullHeight?: boolean;
}

/** The Latin fonts are separate families and need no weight. */
const weights: Partial<Record<TextFont, number>> = {
  [TextFont.PingFangSCLight]: 400,
  [TextFont.PingFangSCRegular]: 400,
  [TextFont.PingFangSCMedium]: 500,
  [TextFont.PingFangSCSemibold]: 600,
};

export class VTTextStyle extends TextStyle {
  static readonly fontFamilyFromFont = fontFamilyFromFont;

  constructor({ font, lineHeight, nullHeight, ...options }: VTTextStyleOptions = {}) {
    super({
      ...options,
      fontFamily: fontFamilyFromFont(font),
      fontWeight: font === undefined ? 400 : weights[font],
      height: nullHeight ? undefined : heightFactor(options.fontSize, lineHeight, options.height),
    });
  }
}

function heightFactor(fontSize?: number, lineHeight?: number, height?: number): number | undefined {
  if (!fontSize) return height;
  if (lineHeight !== undefined) return lineHeight / fontSize;
  return height ?? (fontSize + 8) / fontSize;
}
