/** The texts that the word detail page and the examples page share. */
import { Palette } from '@/constants/palette';
import { RecognizerRichText } from '@/infra/rich_text/recognizer_rich_text';
import { MatchTextSpan, SplitTextSpan } from '@/infra/rich_text/text_span/split_text_span';
import { latin, regular } from '@/infra/widget/text/text_styles';
import type { WordsData } from '@/protocol/common';
import type { TextStyle } from '@/toolkit';

export const englishStyle = latin(16);
export const numberStyle = latin(14, Palette.textHint);
export const translationStyle = regular(12, Palette.textHint);

/** Props for every text on these pages whose words can be looked up. */
export const lookupProps = {
  needWordDetail: true,
  position: 'word_detail',
  tapTextStyle: englishStyle.copyWith({ color: Palette.white, backgroundColor: Palette.green }),
};

/** Returns the text with its first highlight in green. */
export function highlighted({ words, highlight }: WordsData, style: TextStyle): MatchTextSpan {
  const matchStyle = style.copyWith({ color: Palette.green });
  return new MatchTextSpan({ text: words, style, matchText: highlight[0], matchStyle });
}

export function TappableEnglish({ text }: { text: WordsData }) {
  const span = new SplitTextSpan({ children: [highlighted(text, englishStyle)] });
  return <RecognizerRichText {...lookupProps} text={span} />;
}
