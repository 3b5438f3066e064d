/** Edits one span of a rendered text: set new values and call `refresh()`; `clean()` restores the old ones. */
import type { Dynimic, DynimicTextSpan } from '@/infra/rich_text/text_span/dynimic_text_span';
import type { TextStyle } from '@/toolkit';

export type DynimicTextCache = Omit<Dynimic, 'fallbackRecognizer'>;

export class DynimicTextController {
  /** Pending values for the next `refresh()`. Unset fields keep their current value. */
  readonly wrapper: DynimicTextCache = {};
  private _saved: DynimicTextCache = {};

  constructor(
    readonly span: DynimicTextSpan,
    private readonly _onRefresh: (controller: DynimicTextController) => void,
    private readonly _onClean: () => void,
  ) {}

  set style(style: TextStyle | undefined) {
    this.wrapper.style = style;
  }

  /** Applies `wrapper` and restores any span that was changed before. */
  refresh(): void {
    this._onRefresh(this);
  }

  clean(): void {
    this._onClean();
  }

  /** @internal */
  commit(): void {
    const { text, children, style, recognizer, semanticsLabel } = this.span;
    this._saved = { text, children, style, recognizer, semanticsLabel };
    this.span.text = this.wrapper.text ?? text;
    this.span.children = this.wrapper.children ?? children;
    this.span.style = this.wrapper.style ?? style;
    this.span.recognizer = this.wrapper.recognizer ?? recognizer;
  }

  /** @internal */
  revert(): void {
    Object.assign(this.span, this._saved);
  }
}
