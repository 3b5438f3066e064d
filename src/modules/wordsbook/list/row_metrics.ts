/** The sizes of the words book's rows. The list needs every row's height before it renders any. */
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { latinStyle } from '@/infra/widget/text/language_text';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import { LineCounter } from './line_counter';

export const SECTION_HEADER_HEIGHT = 32;
const HEIGHT_WITHOUT_EXPLANATION = 62;
const FONT_SIZE = 12;
const LINE_HEIGHT = 20;
/** Text is measured in whole pixels, so a character is measured this many times in a row. */
const SAMPLE_LENGTH = 32;

export const explainStyle = new VTTextStyle({
  font: TextFont.PingFangSCRegular,
  fontSize: FONT_SIZE,
  lineHeight: LINE_HEIGHT,
  color: Palette.textHint,
});

const lines = new LineCounter(FONT_SIZE, (character) => {
  const textStyle = character <= '~' ? latinStyle(explainStyle) : explainStyle;
  return UIUtil.getTextWidth({ text: character.repeat(SAMPLE_LENGTH), textStyle }).width / SAMPLE_LENGTH;
});

/** Letter order leaves room for the alphabet index. */
export function textBlockWidth(isIndexSorted: boolean): number {
  return UIUtil.getScreenSizeWidth() - 16 - (isIndexSorted ? 40 : 16);
}

/** Excludes the section header. Call it only after `fontsReady`, because character widths are cached. */
export function rowHeight(explain: string, textWidth: number): number {
  return HEIGHT_WITHOUT_EXPLANATION + lines.count(explain, textWidth) * LINE_HEIGHT;
}

/** Returns how many lines of the explanation a row of this height shows. */
export function explainLines(height: number): number {
  return (height - HEIGHT_WITHOUT_EXPLANATION) / LINE_HEIGHT;
}
