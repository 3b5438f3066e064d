/** Copies of span trees, so that one tree can change and the other cannot. */
import { type InlineSpan, TextSpan } from '@/toolkit';

export interface InlineSpanDeepCopy {
  /** A copy of the span and of all spans below it; texts, styles and recognizers are shared. */
  readonly deepCopy: InlineSpan;
}

/** Views in the text and spans of classes that are not known here are returned themselves. */
export function deepCopy(span: InlineSpan): InlineSpan {
  if ('deepCopy' in span) return (span as InlineSpan & InlineSpanDeepCopy).deepCopy;
  if (span.constructor !== TextSpan) return span;
  const { text, children, style, recognizer, semanticsLabel } = span as TextSpan;
  return new TextSpan({ text, children: copyAll(children), style, recognizer, semanticsLabel });
}

export function copyAll(spans: readonly InlineSpan[] = []): InlineSpan[] {
  return spans.map(deepCopy);
}
