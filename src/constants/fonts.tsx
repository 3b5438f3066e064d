/** The app's fonts, and `CenterText`, which can force the design's line height for its font size. */
import { DefaultTextStyle, type StrutStyle, Text, type TextOverflow, type TextStyle, useBuildContext } from '@/toolkit';

/** "PingFang SC" for Chinese, the Avenir Next faces for Latin text. */
export enum TextFont {
  PingFangSCLight,
  PingFangSCRegular,
  PingFangSCMedium,
  PingFangSCSemibold,
  AvenirNextRegular,
  AvenirNextMedium,
  AvenirNextDemiBold,
  AvenirNextBold,
}

/** Each Latin weight is a separate font family. */
const latinFamilies: Partial<Record<TextFont, string>> = {
  [TextFont.AvenirNextRegular]: 'AvenirNext-Regular',
  [TextFont.AvenirNextMedium]: 'AvenirNext-Medium',
  [TextFont.AvenirNextDemiBold]: 'AvenirNext-DemiBold',
  [TextFont.AvenirNextBold]: 'AvenirNext-Bold',
};

export function fontFamilyFromFont(font?: TextFont): string {
  return (font !== undefined && latinFamilies[font]) || 'PingFang SC';
}

export interface CenterTextProps {
  data: string;
  style?: TextStyle;
  overflow?: TextOverflow;
  /** Forces one line with a height of about `fontSize + 8`, with the glyphs vertically centred. */
  forceSingle?: boolean;
}

export function CenterText({ data, style, overflow, forceSingle }: CenterTextProps) {
  const { fontSize = 0 } = DefaultTextStyle.of(useBuildContext()).style.merge(style);
  return (
    <Text style={style} overflow={overflow} {...(forceSingle && { maxLines: 1, strutStyle: strutOf(fontSize) })}>
      {data}
    </Text>
  );
}

function strutOf(fontSize: number): StrutStyle {
  const height = 1.1;
  const leading = fontSize <= 80 ? (fontSize + 8 - Math.round(fontSize * height)) / fontSize : 0;
  return { fontSize, height, leading, forceStrutHeight: true };
}
