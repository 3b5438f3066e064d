/** Deep copies of span trees, so that a copy can be mutated safely. */
import { type InlineSpan, TextSpan } from '@/toolkit';

export interface InlineSpanDeepCopy {
  /** A copy of the span and its descendants. Styles and recognizers are shared. */
  readonly deepCopy: InlineSpan;
}

/** View spans and spans of unknown classes are returned as they are. */
export function deepCopy(span: InlineSpan): InlineSpan {
  if ('deepCopy' in span) return (span as InlineSpan & InlineSpanDeepCopy).deepCopy;
  if (span.constructor !== TextSpan) return span;
  const { text, children, style, recognizer, semanticsLabel } = span as TextSpan;
  return new TextSpan({ text, children: copyAll(children), style, recognizer, semanticsLabel });
}

export function copyAll(spans: readonly InlineSpan[] = []): InlineSpan[] {
  return spans.map(deepCopy);
}
