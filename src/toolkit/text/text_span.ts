/** Styled text as data: a tree that is drawn, measured, compared and tapped. */
import type { ReactNode } from 'react';
import type { TapCallbacks } from '../gestures/recognizers';
import { RenderComparison, type TextStyle } from './text_style';

export abstract class InlineSpan {
  abstract style: TextStyle | undefined;

  /** How far showing `other` in this one's place would change the picture. */
  abstract compareTo(other: InlineSpan): RenderComparison;

  /** All texts in order; views in the text count as one character. */
  abstract toPlainText(): string;
}

/** A text and then its children, each in its own style over that of the spans around it. */
export abstract class TextSpanBase extends InlineSpan {
  abstract text: string | undefined;
  abstract children: InlineSpan[] | undefined;
  /** Gets the taps on this span's own text, not on its children. Copies of a span may share it. */
  abstract recognizer: TapCallbacks | undefined;
  /** Read aloud in the text's place. */
  abstract semanticsLabel: string | undefined;

  toPlainText(): string {
    return (this.text ?? '') + (this.children ?? []).map((child) => child.toPlainText()).join('');
  }

  compareTo(other: InlineSpan): RenderComparison {
    if (this === other) return RenderComparison.identical;
    if (!(other instanceof TextSpanBase) || other.constructor !== this.constructor) return RenderComparison.layout;
    const [mine, others] = [this.children, other.children];
    if (this.text !== other.text || mine?.length !== others?.length) return RenderComparison.layout;
    if (!this.style !== !other.style) return RenderComparison.layout;
    let result = this.recognizer === other.recognizer ? RenderComparison.identical : RenderComparison.metadata;
    if (this.style) result = Math.max(result, this.style.compareTo(other.style!));
    for (let i = 0; i < (mine?.length ?? 0) && result < RenderComparison.layout; i++) {
      result = Math.max(result, mine![i]!.compareTo(others![i]!));
    }
    return result;
  }
}

export interface TextSpanOptions {
  text?: string;
  children?: InlineSpan[];
  style?: TextStyle;
  recognizer?: TapCallbacks;
  semanticsLabel?: string;
}

export class TextSpan extends TextSpanBase {
  text: string | undefined;
  children: InlineSpan[] | undefined;
  style: TextStyle | undefined;
  recognizer: TapCallbacks | undefined;
  semanticsLabel: string | undefined;

  constructor(options: TextSpanOptions = {}) {
    super();
    this.text = options.text;
    this.children = options.children;
    this.style = options.style;
    this.recognizer = options.recognizer;
    this.semanticsLabel = options.semanticsLabel;
  }
}

/** Where a view stands in its line: at its top, middle or bottom, or on the line that the letters stand on. */
export type ViewAlignment = 'top' | 'middle' | 'bottom' | 'baseline';

/** A view in the text, with its own size. */
export class ViewSpan extends InlineSpan {
  style: TextStyle | undefined;

  constructor(
    readonly child: ReactNode,
    readonly alignment: ViewAlignment = 'bottom',
  ) {
    super();
  }

  toPlainText(): string {
    return '\ufffc';
  }

  compareTo(other: InlineSpan): RenderComparison {
    if (this === other) return RenderComparison.identical;
    const same = other instanceof ViewSpan && other.child === this.child && other.alignment === this.alignment;
    return same ? RenderComparison.identical : RenderComparison.layout;
  }
}
