/**
 * Text with word lookup. Tapping a word of a `SplitTextSpan` highlights it and opens its card; the highlight is removed
 * when the card closes.
 */
import { DynimicRecognizerRichText } from '@/infra/dynimic_rich_text/dynimic_recognizer_rich_text';
import type { DynimicTextController } from '@/infra/dynimic_rich_text/dynimic_text_controller';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { BackScope, type InlineSpan, type ParagraphOptions, State, type TextStyle, view } from '@/toolkit';
import { showRecognizeDialog } from './recognize_dialog';
import { WordBoard } from './word_board';
import { wordLookupHooks } from './word_lookup';

export interface RecognizerRichTextProps extends ParagraphOptions {
  text: InlineSpan;
  semanticsLabel?: string;
  /** Style of the word whose card is open. */
  tapTextStyle?: TextStyle;
  /** The full sentence, if `text` is only a fragment of it. */
  originalSentence?: string;
  needWordDetail?: boolean;
  /** Keeps the screen awake while a card is open. */
  needScreenKeep?: boolean;
  /** The `position` parameter of analytics events. */
  position?: string;
}

class RecognizerRichTextState extends State<RecognizerRichTextProps> {
  private readonly _builder = (controller: DynimicTextController) => ({
    onTap: () => this._onTapDynimicSpan(controller),
  });

  build() {
    const { tapTextStyle, originalSentence, needWordDetail, needScreenKeep, position, ...text } = this.widget;
    return <DynimicRecognizerRichText {...text} builder={this._builder} />;
  }

  private _onTapDynimicSpan(controller: DynimicTextController): void {
    const {
      tapTextStyle,
      originalSentence,
      needWordDetail = false,
      needScreenKeep = true,
      position = '',
    } = this.widget;
    controller.style = tapTextStyle;
    controller.refresh();
    void TallyoUtil.onEventV3('click', { target_type: 'vocab', content: 'seek_word', position });
    const board = (
      <WordBoard
        word={controller.span.text!}
        sentence={originalSentence}
        lesson={wordLookupHooks.lessonOf(this.context)}
        needWordDetail={needWordDetail}
        needScreenKeep={needScreenKeep}
        onDismiss={() => controller.clean()}
      />
    );
    // Block the back key: the card must close itself, or the highlight would stay.
    const stays = () => <BackScope onBack={() => false}>{board}</BackScope>;
    void showRecognizeDialog(this.context, stays, { barrierDismissible: false, opacity: 0 });
  }
}

export const RecognizerRichText = view(RecognizerRichTextState);
