/**
 * Text whose words can be looked up: a tap marks the word and opens its card, and the mark goes when the card closes.
 * The words are those of the `SplitTextSpan`s in the text.
 */
import { DynimicRecognizerRichText } from '@/infra/dynimic_rich_text/dynimic_recognizer_rich_text';
import type { DynimicTextController } from '@/infra/dynimic_rich_text/dynimic_text_controller';
import { TallyoUtil } from '@/infra/util/tallyo_util';
import { BackScope, type InlineSpan, type ParagraphOptions, State, type TextStyle, view } from '@/toolkit';
import { showRecognizeDialog } from './recognize_dialog';
import { WordBoard } from './word_board';

export interface RecognizerRichTextProps extends ParagraphOptions {
  text: InlineSpan;
  /** The look of the word whose card is open. */
  tapTextStyle?: TextStyle;
  /** The sentence that the words stand in, where the text is only a part of it. */
  originalSentence?: string;
  needWordDetail?: boolean;
  /** Keeps the screen on while a card is open. */
  needScreenKeep?: boolean;
  /** Where the text stands, for the analytics. */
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
        needWordDetail={needWordDetail}
        needScreenKeep={needScreenKeep}
        onDismiss={() => controller.clean()}
      />
    );
    // Only the card closes itself.
    const stays = () => <BackScope onBack={() => false}>{board}</BackScope>;
    void showRecognizeDialog(this.context, stays, { barrierDismissible: false, opacity: 0 });
  }
}

export const RecognizerRichText = view(RecognizerRichTextState);
