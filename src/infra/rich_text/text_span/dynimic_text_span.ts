/** A text span whose values are mutable. */
import { type InlineSpan, type TapCallbacks, TextSpanBase, type TextStyle } from '@/toolkit';
import { copyAll, type InlineSpanDeepCopy } from './deep_copy';

/**
 * The span keeps this object itself, not a copy, so whoever holds it can change the span from
 * outside.
 */
export interface Dynimic {
  text?: string;
  children?: InlineSpan[];
  recognizer?: TapCallbacks;
  /** Handles taps if the span has no `recognizer`. */
  fallbackRecognizer?: TapCallbacks;
  semanticsLabel?: string;
  style?: TextStyle;
}

export class DynimicTextSpan extends TextSpanBase implements InlineSpanDeepCopy {
  constructor(readonly dynimic: Dynimic = {}) {
    super();
  }

  get text(): string | undefined {
    return this.dynimic.text;
  }
  set text(text) {
    this.dynimic.text = text;
  }

  get children(): InlineSpan[] | undefined {
    return this.dynimic.children;
  }
  set children(children) {
    this.dynimic.children = children;
  }

  get style(): TextStyle | undefined {
    return this.dynimic.style;
  }
  set style(style) {
    this.dynimic.style = style;
  }

  get semanticsLabel(): string | undefined {
    return this.dynimic.semanticsLabel;
  }
  set semanticsLabel(label) {
    this.dynimic.semanticsLabel = label;
  }

  /**
   * An own recognizer wins over the fallback. The setter writes only the own one, so setting it to
   * undefined brings the fallback back.
   */
  get recognizer(): TapCallbacks | undefined {
    return this.dynimic.recognizer ?? this.dynimic.fallbackRecognizer;
  }
  set recognizer(recognizer) {
    this.dynimic.recognizer = recognizer;
  }

  /**
   * The spread gives the copy a record of its own, so assigning its text or style leaves the
   * original alone. The recognizer in effect becomes the copy's own one, even if it was the
   * fallback. A subclass instance is copied as a plain `DynimicTextSpan`.
   */
  get deepCopy(): DynimicTextSpan {
    return new DynimicTextSpan({
      ...this.dynimic,
      children: copyAll(this.children),
      recognizer: this.recognizer,
    });
  }
}
