import { TextFont } from '@/constants/fonts';
import { styleIn } from '@/infra/widget/text/text_styles';
import { type Color, Text, type TextAlign, type TextOverflow } from '@/toolkit';

export interface PartnerTextProps {
  text: string;
  color: Color;
  /** Default PingFang SC Regular. */
  font?: TextFont;
  /** Default 12. */
  size?: number;
  maxLines?: number;
  /** Extra line height, as a factor of `size`. */
  leading?: number;
  overflow?: TextOverflow;
  textAlign?: TextAlign;
}

/** A label in one style with a fixed line height. It never wraps, and by default ends in an ellipsis after one line. */
export function PartnerText(props: PartnerTextProps) {
  const { text, color, font = TextFont.PingFangSCRegular, size = 12, leading = 0 } = props;
  const { maxLines = 1, overflow = 'ellipsis', textAlign = 'left' } = props;
  return (
    <Text
      style={styleIn(font, size, color)}
      strutStyle={{ fontSize: size, leading, forceStrutHeight: true }}
      softWrap={false}
      maxLines={maxLines}
      overflow={overflow}
      textAlign={textAlign}
    >
      {text}
    </Text>
  );
}
