/** Shorthands for a `VTTextStyle` with the default line height: `regular(14, Palette.textHint)`. */
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import type { Color } from '@/toolkit';
import { VTTextStyle } from '../vt_text_style';

export function styleIn(font: TextFont, fontSize: number, color: Color = Palette.text): VTTextStyle {
  return new VTTextStyle({ font, fontSize, color });
}

/**
 * An omitted colour is passed on as undefined, which makes the default parameter of `styleIn`
 * apply. So `regular(14)` has the colour `Palette.text`, and that default needs to be stated only
 * once.
 */
const shorthand = (font: TextFont) => (fontSize: number, color?: Color) => styleIn(font, fontSize, color);

export const regular = shorthand(TextFont.PingFangSCRegular);
export const medium = shorthand(TextFont.PingFangSCMedium);
export const semibold = shorthand(TextFont.PingFangSCSemibold);
export const latin = shorthand(TextFont.AvenirNextMedium);
export const latinBold = shorthand(TextFont.AvenirNextDemiBold);
