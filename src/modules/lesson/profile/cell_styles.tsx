/** Turns the chat's knowledge cards into the rows of a flat white list, silent until tapped. */
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { latin, styleIn } from '@/infra/widget/text/text_styles';
import type {
  CardStyle,
  ExampleStyle,
  GrammarCellStyle,
  SentenceCellStyle,
  VocabularyCellStyle,
} from '@/modules/activity/knowledge_cards';
import { Box, type Color } from '@/toolkit';

const chinese = (color: Color, font = TextFont.PingFangSCRegular) => styleIn(font, 14, color);
const english = (color: Color) => latin(16, color);

const EXAMPLES: ExampleStyle = {
  exampleTitlePadding: { top: 24 },
  exampleTitleStyle: chinese(Palette.textHint, TextFont.PingFangSCMedium),
  examplePadding: { top: 8 },
  exampleStyle: english(Palette.textSecondary),
};

function rowStyle(isLastItem: boolean): CardStyle {
  return {
    padding: { horizontal: 16, top: 24, bottom: isLastItem ? 24 : 0 },
    decoration: { color: Palette.white },
    bottomView: !isLastItem && <Box height={0.5} margin={{ top: 23.5 }} color={Palette.background} />,
  };
}

export function lessonVocabularyCellStyle(isLastItem: boolean): VocabularyCellStyle {
  return {
    ...rowStyle(isLastItem),
    ...EXAMPLES,
    autoPlay: false,
    wordPadding: { right: 64 },
    wordStyle: styleIn(TextFont.AvenirNextBold, 24),
    phoneticPadding: { top: 4, right: 64, bottom: 8 },
    phoneticStyle: chinese(Palette.textHint),
    paraphrasePadding: { top: 4 },
    paraphraseStyle: chinese(Palette.textSecondary),
    hornDecoration: { color: Palette.white, border: { color: Palette.background }, radius: 24 },
  };
}

export function lessonSentenceCellStyle(isLastItem: boolean): SentenceCellStyle {
  return {
    ...rowStyle(isLastItem),
    ...EXAMPLES,
    autoPlay: false,
    englishStyle: english(Palette.text),
    chinesePadding: { top: 4 },
    chineseStyle: chinese(Palette.textHint),
  };
}

export function lessonGrammarCellStyle(isLastItem: boolean): GrammarCellStyle {
  return { ...rowStyle(isLastItem), textStyle: english(Palette.text), imageInset: 0 };
}
