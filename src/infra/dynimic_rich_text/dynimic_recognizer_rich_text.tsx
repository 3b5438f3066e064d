/**
 * Rich text in which one span at a time can be restyled and restored without mutating the caller's span tree. `builder`
 * returns the tap callbacks for each mutable span.
 */
import { deepCopy } from '@/infra/rich_text/text_span/deep_copy';
import { DynimicTextSpan } from '@/infra/rich_text/text_span/dynimic_text_span';
import {
  type InlineSpan,
  type ParagraphOptions,
  RenderComparison,
  RichText,
  State,
  type TapCallbacks,
  TextSpanBase,
  view,
} from '@/toolkit';
import { DynimicTextController } from './dynimic_text_controller';

export interface DynimicRecognizerRichTextProps extends ParagraphOptions {
  text: InlineSpan;
  semanticsLabel?: string;
  builder(controller: DynimicTextController): TapCallbacks | undefined;
}

class DynimicRecognizerRichTextState extends State<DynimicRecognizerRichTextProps> {
  private _activeController?: DynimicTextController;
  /** The mutable copy that is rendered. */
  private _workingText!: InlineSpan;
  private _sourceText!: InlineSpan;

  override initState() {
    this._take(this.widget.text);
  }

  /** Keeps the working copy, and its active change, if the new text would paint the same. */
  override didUpdateWidget() {
    const { text } = this.widget;
    if (this._sourceText.compareTo(text) >= RenderComparison.paint) this._take(text);
  }

  build() {
    const { text, builder, ...options } = this.widget;
    return <RichText text={this._workingText} {...options} />;
  }

  private _take(text: InlineSpan): void {
    this._sourceText = text;
    this._workingText = deepCopy(text);
    this._activeController = undefined;
    this._configDynimicTextSpan(this._workingText);
  }

  private _configDynimicTextSpan(span: InlineSpan): void {
    if (!(span instanceof TextSpanBase)) return;
    if (span instanceof DynimicTextSpan) {
      const controller = new DynimicTextController(span, this._performTextTree, this._revertTextTree);
      span.dynimic.fallbackRecognizer = this.widget.builder(controller);
    }
    for (const child of span.children ?? []) this._configDynimicTextSpan(child);
  }

  private readonly _performTextTree = (controller: DynimicTextController) => {
    this._activeController?.revert();
    controller.commit();
    this._activeController = controller;
    this.setState();
  };

  private readonly _revertTextTree = () => {
    this._activeController?.revert();
    this._activeController = undefined;
    this.setState();
  };
}

export const DynimicRecognizerRichText = view(DynimicRecognizerRichTextState);
