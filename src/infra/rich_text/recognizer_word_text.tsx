import {
  DefaultTextStyle,
  type GlobalKey,
  SizedBox,
  TextSpan,
  type TextStyle,
  useBuildContext,
  ViewSpan,
} from '@/toolkit';
import { RecognizerRichText, type RecognizerRichTextProps } from './recognizer_rich_text';
import { SplitTextSpan } from './text_span/split_text_span';

export interface RecognizerWordTextProps extends Omit<RecognizerRichTextProps, 'text' | 'needScreenKeep'> {
  data: string;
  style?: TextStyle;
  /** Carried by an invisible marker at the start of the text, for the lookup hint to point at. */
  introPosKey?: GlobalKey;
}

/** A plain string whose words can be tapped to look them up. Unlike `Text`, it aligns to the end by default. */
export function RecognizerWordText({ data, style: ownStyle, introPosKey, ...options }: RecognizerWordTextProps) {
  const { style: defaultStyle, ...defaults } = DefaultTextStyle.of(useBuildContext());
  const style = ownStyle ? defaultStyle.merge(ownStyle) : defaultStyle;
  const marker = introPosKey ? [new ViewSpan(<SizedBox width={0} height={0} globalKey={introPosKey} />, 'top')] : [];
  const text = new TextSpan({ style, children: [...marker, new SplitTextSpan({ text: data, style })] });
  return <RecognizerRichText textAlign="end" {...defaults} {...options} text={text} />;
}
