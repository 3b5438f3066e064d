/** Styled text as data: a tree that is rendered, measured, compared and hit-tested. */
import type { ReactNode } from 'react';
import type { TapCallbacks } from '../gestures/recognizers';
import { RenderComparison, type TextStyle } from './text_style';

export abstract class InlineSpan {
  abstract style: TextStyle | undefined;

  /** Returns how much would change if `other` were rendered instead. */
  abstract compareTo(other: InlineSpan): RenderComparison;

  /** Returns the concatenated text; an inline view counts as one character. */
  abstract toPlainText(): string;
}

/** A text followed by its children. Each span's style is merged over its ancestors'. */
export abstract class TextSpanBase extends InlineSpan {
  abstract text: string | undefined;
  abstract children: InlineSpan[] | undefined;
  /** Receives taps on this span's own text, not its children's. Copies of a span may share it. */
  abstract recognizer: TapCallbacks | undefined;
  /** Read by screen readers instead of the text. */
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
  /** A string stands for a span with that text. */
  children?: readonly (InlineSpan | string)[];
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
    this.children = options.children?.map((child) =>
      typeof child === 'string' ? new TextSpan({ text: child }) : child,
    );
    this.style = options.style;
    this.recognizer = options.recognizer;
    this.semanticsLabel = options.semanticsLabel;
  }
}

/** The vertical alignment of an inline view within its line. */
export type ViewAlignment = 'top' | 'middle' | 'bottom' | 'baseline';

/** An inline view with its own size. */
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
