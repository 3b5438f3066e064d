/** A plain text in which Latin letters have a face of their own, so that English is not drawn in the Chinese one. */
import { TextFont } from '@/constants/fonts';
import { type InlineSpan, type ParagraphOptions, RichText, TextSpan, type TextStyle } from '@/toolkit';
import { VTTextStyle } from '../vt_text_style';

export interface LanguageTextProps extends ParagraphOptions {
  text?: string | null;
  style?: VTTextStyle;
  /** By default `style` in the Latin face of the same weight. */
  englishStyle?: VTTextStyle;
  /** May change or add to what is shown, such as a view after the text. */
  textSpanClosure?(spans: InlineSpan[]): InlineSpan[];
}

/** Hyphen, colon and line break count as Chinese. */
const LATIN_RUNS = /([A-Za-z0-9,.<>/?~!@#$%^&*()+= \\'"]+)/;
const plain = new VTTextStyle({ font: TextFont.PingFangSCRegular });

export function LanguageText({ text, style = plain, englishStyle, textSpanClosure, ...options }: LanguageTextProps) {
  const latin = englishStyle ?? latinStyle(style);
  const spans: InlineSpan[] = (text ?? '')
    .split(LATIN_RUNS)
    .map((run, i) => new TextSpan({ text: run, style: i % 2 ? latin : style }))
    .filter((span) => span.text);
  return <RichText text={new TextSpan({ children: textSpanClosure?.(spans) ?? spans })} {...options} />;
}

const latinStyles = new WeakMap<TextStyle, TextStyle>();

function latinStyle(style: TextStyle): TextStyle {
  let latin = latinStyles.get(style);
  if (!latin) latinStyles.set(style, (latin = inLatinFace(style)));
  return latin;
}

function inLatinFace(style: TextStyle): TextStyle {
  if (style.fontFamily !== 'PingFang SC' || !style.fontWeight) return style;
  const font = style.fontWeight === 400 ? TextFont.AvenirNextMedium : TextFont.AvenirNextDemiBold;
  return style.copyWith({ fontFamily: VTTextStyle.fontFamilyFromFont(font) });
}
