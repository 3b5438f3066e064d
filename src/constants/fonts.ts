/** The app's font choices: "PingFang SC" for Chinese, the Avenir Next faces for Latin text. */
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

/** Each Latin face is a family of its own. */
const latinFamilies: Partial<Record<TextFont, string>> = {
  [TextFont.AvenirNextRegular]: 'AvenirNext-Regular',
  [TextFont.AvenirNextMedium]: 'AvenirNext-Medium',
  [TextFont.AvenirNextDemiBold]: 'AvenirNext-DemiBold',
  [TextFont.AvenirNextBold]: 'AvenirNext-Bold',
};

export function fontFamilyFromFont(font?: TextFont): string {
  return (font !== undefined && latinFamilies[font]) || 'PingFang SC';
}
