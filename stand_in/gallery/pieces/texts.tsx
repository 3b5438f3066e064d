/*
 * Shows the app's text widgets with Chinese and English mixed, as that is where fonts and word
 * boundaries matter. The rich text views turn one list of operations into JSON and differ in
 * whether words can be looked up and how many lines are allowed. The others try each font, a
 * separate style for English and a gradient.
 */
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { GradientText } from '@/infra/widget/text/gradient_text';
import { JsonRichText } from '@/infra/widget/text/json_rich_text';
import { LanguageText } from '@/infra/widget/text/language_text';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import { Column, SizedBox, Text, TextStyle } from '@/toolkit';
import type { Pieces } from '../main';

/**
 * One set of attributes for each run, starting with none at all for comparison. The hyphenated
 * keys need quotes.
 */
const ATTRIBUTES = [
  {},
  { bold: true },
  { markup: true },
  { underline: true },
  { color: '#FF6262', 'background-color': '#FFF3E0' },
  { underline: true, 'decoration-style': 'wavy', 'decoration-color': '#FF6262' },
];
/**
 * The text is the same in every run, so only the attributes differ. It ends in a space, which
 * keeps neighbouring runs apart.
 */
const operations = ATTRIBUTES.map((attributes) => ({ insert: "I don't know 我不知道。 ", attributes }));
/**
 * Shared by both rich texts and the first `LanguageText`, so a change here shows in all three.
 */
const bubble = new VTTextStyle({ font: TextFont.PingFangSCRegular, fontSize: 16, color: Palette.text });

/**
 * The font list holds the enum's numbers, and `TextFont[font]` turns each back into its name for
 * the sample. A font with a number above 7 appears only once it is added to that list. The divider
 * colour behind the text makes the line height of each font visible.
 */
export const pieces: Pieces = {
  'VTTextStyle, each font': () => (
    <Column mainSize="min" cross="start">
      {[0, 1, 2, 3, 4, 5, 6, 7].map((font: TextFont) => (
        <Text key={font} style={new VTTextStyle({ font, fontSize: 16, backgroundColor: Palette.divider })}>
          {`${TextFont[font]} 学习 word`}
        </Text>
      ))}
    </Column>
  ),
  'JsonRichText: tap a word': () => (
    <SizedBox width={335}>
      <JsonRichText jsonValue={JSON.stringify(operations)} wholeStyle={bubble} position="bubble" />
    </SizedBox>
  ),
  'JsonRichText of one line, its words cannot be tapped': () => (
    <SizedBox width={335}>
      <JsonRichText
        jsonValue={JSON.stringify(operations)}
        wholeStyle={bubble}
        markupStyle={new TextStyle({ color: 0xffff9500, decoration: 'none' })}
        lookUpWord={false}
        maxLines={1}
        overflow="ellipsis"
      />
    </SizedBox>
  ),
  // The first text has one style for both languages. The second gives English its own font and
  // colour, so the place where the style changes is easy to see.
  LanguageText: () => (
    <Column mainSize="min" cross="start">
      <LanguageText text="Tom said: 你好, well-known friend!" style={bubble} />
      <LanguageText
        text="第1名 English"
        style={new VTTextStyle({ font: TextFont.PingFangSCSemibold, fontSize: 28 })}
        englishStyle={new VTTextStyle({ font: TextFont.AvenirNextBold, fontSize: 28, color: Palette.green })}
      />
    </Column>
  ),
  // The colours run from top to bottom, and the large size leaves room to see the change.
  GradientText: () => (
    <GradientText
      data="A2 进阶"
      gradient={{ begin: 'topCenter', end: 'bottomCenter', colors: [0xffffb74d, 0xffff6262] }}
      style={new VTTextStyle({ font: TextFont.AvenirNextDemiBold, fontSize: 46 })}
    />
  ),
};
