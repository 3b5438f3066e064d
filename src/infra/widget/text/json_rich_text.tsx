/**
 * Renders the server's rich text format, a JSON array of {"insert": text, "attributes": {…}}. Latin runs use their own
 * font and support word lookup. Invalid JSON renders nothing and is reported to analytics.
 */

import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { RecognizerRichText } from '@/infra/rich_text/recognizer_rich_text';
import { SplitTextSpan } from '@/infra/rich_text/text_span/split_text_span';
import { LessonMonitor } from '@/infra/util/log/lesson_monitor';
import { type InlineSpan, type ParagraphOptions, RichText, State, TextSpan, TextStyle, view } from '@/toolkit';
import { type Operation, readOperations } from './rich_text_json';
import { runStyle } from './rich_text_style';

export interface JsonRichTextProps extends Omit<ParagraphOptions, 'strutStyle'> {
  jsonValue?: string | null;
  wholeStyle?: TextStyle;
  boldStyle?: TextStyle;
  markupStyle?: TextStyle;
  /** Style of the word whose card is open. */
  tapStyle?: TextStyle;
  chineseFont?: TextFont;
  englishFont?: TextFont;
  lookUpWord?: boolean;
  /** Passes the full text to the word card as the word's sentence. */
  reportOriginalSentence?: boolean;
  /** The `position` parameter of analytics events. */
  position?: string;
  /** Appended after the text. */
  spanList?: readonly InlineSpan[];
}

const tapped = new TextStyle({ color: Palette.white, backgroundColor: Palette.green });
const bold = new TextStyle({ color: Palette.text });
/** ASCII counts as Latin; everything else, including accented letters and emoji, as Chinese. */
const LATIN_RUNS = /([\0-\x7f]+)/;

class JsonRichTextState extends State<JsonRichTextProps> {
  private _undecodable?: string;
  private readonly _reported = new Set<string>();

  build() {
    const { jsonValue, wholeStyle, lookUpWord = true, reportOriginalSentence, position, spanList = [] } = this.widget;
    const { tapStyle = tapped, textAlign, softWrap, overflow, maxLines } = this.widget;
    const text = new TextSpan({ style: wholeStyle, children: [...this._genTextSpanList(), ...spanList] });
    const options = { text, textAlign, softWrap, overflow, maxLines };
    if (!lookUpWord) return <RichText {...options} />;
    const originalSentence = reportOriginalSentence ? fullString(jsonValue) : undefined;
    return (
      <RecognizerRichText
        {...options}
        tapTextStyle={tapStyle}
        position={position}
        originalSentence={originalSentence}
      />
    );
  }

  override afterBuild() {
    const { _undecodable: undecodable } = this;
    if (undecodable === undefined || this._reported.has(undecodable)) return;
    this._reported.add(undecodable);
    LessonMonitor.reportAlarmInfo('ex_json', { cnt: undecodable }, this.context);
  }

  private _genTextSpanList(): InlineSpan[] {
    const { jsonValue } = this.widget;
    const operations = readOperations(jsonValue);
    this._undecodable = operations ? undefined : jsonValue!;
    return (operations ?? []).flatMap((operation) => this._spansOf(operation));
  }

  private _spansOf({ insert, attributes }: Operation): InlineSpan[] {
    const { wholeStyle, boldStyle = bold, markupStyle, lookUpWord = true } = this.widget;
    const { chineseFont = TextFont.PingFangSCRegular, englishFont = TextFont.AvenirNextMedium } = this.widget;
    const styles = { wholeStyle, boldStyle, markupStyle };
    const spans = insert.split(LATIN_RUNS).map((text, i) => {
      const isEnglish = i % 2 === 1;
      const style = runStyle(attributes, isEnglish ? englishFont : chineseFont, isEnglish, styles);
      return isEnglish && lookUpWord ? new SplitTextSpan({ text, style }) : new TextSpan({ text, style });
    });
    return spans.filter((span) => span.toPlainText());
  }
}

export const JsonRichText = view(JsonRichTextState);

/** Returns the plain text, or undefined if the JSON is invalid. */
function fullString(jsonValue?: string | null): string | undefined {
  return readOperations(jsonValue)
    ?.map(({ insert }) => insert)
    .join('');
}
