import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import type { Color } from '@/toolkit';

export const LINK_BLUE = 0xff0070a3;

export const regular = (fontSize: number, color: Color = Palette.text) =>
  new VTTextStyle({ fontSize, color, font: TextFont.PingFangSCRegular });

export const medium = (fontSize: number, color: Color = Palette.text) =>
  new VTTextStyle({ fontSize, color, font: TextFont.PingFangSCMedium });

export const digits = (fontSize: number, color: Color = Palette.text, font = TextFont.AvenirNextMedium) =>
  new VTTextStyle({ fontSize, color, font });
