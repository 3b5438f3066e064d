/** Plain text that renders Latin runs in a Latin font instead of the Chinese one. */
import { TextFont } from '@/constants/fonts';
import { type InlineSpan, type ParagraphOptions, RichText, TextSpan, type TextStyle } from '@/toolkit';
import { VTTextStyle } from '../vt_text_style';

export interface LanguageTextProps extends ParagraphOptions {
  text?: string | null;
  style?: VTTextStyle;
  /** Defaults to `style` in the Latin font of the same weight. */
  englishStyle?: VTTextStyle;
  /** Transforms the spans before rendering, for example to append an inline view. */
  textSpanClosure?(spans: InlineSpan[]): InlineSpan[];
}

/** Hyphens, colons and line breaks count as Chinese. */
const LATIN_RUNS = /([A-Za-z0-9,.<>/?~!@#$%^&*()+= \\'"]+)/;
const plain = new VTTextStyle({ font: TextFont.PingFangSCRegular });

export function LanguageText({ text, style = plain, englishStyle, textSpanClosure, ...options }: LanguageTextProps) {
  const latin = englishStyle ?? latinStyle(style);
  const spans: InlineSpan[] = (text ?? '')
    .split(LATIN_RUNS)
    .map((run, i) => new TextSpan({ text: run, style: i % 2 ? latin : style }))
    .filter((span) => span.text);
  return <RichText text={new TextSpan({ style, children: textSpanClosure?.(spans) ?? spans })} {...options} />;
}

const latinStyles = new WeakMap<TextStyle, TextStyle>();

/** Returns the style in which `LanguageText` draws Latin runs by default. */
export function latinStyle(style: TextStyle): TextStyle {
  let latin = latinStyles.get(style);
  if (!latin) latinStyles.set(style, (latin = inLatinFace(style)));
  return latin;
}

function inLatinFace(style: TextStyle): TextStyle {
  if (style.fontFamily !== 'PingFang SC' || !style.fontWeight) return style;
  const font = style.fontWeight === 400 ? TextFont.AvenirNextMedium : TextFont.AvenirNextDemiBold;
  return style.copyWith({ fontFamily: VTTextStyle.fontFamilyFromFont(font) });
}
