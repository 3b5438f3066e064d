import type { ReactNode } from 'react';
import { debugPrint } from '@/platform';
import { type InlineSpan, RichText, TextSpan, type TextStyle, ViewSpan } from '@/toolkit';

export interface TemplateTextModel {
  /** Marks a slot in the template, such as "$". An empty marker makes no slots. */
  marker: string;
  template: string;
  /** One for each slot. A missing value leaves its slot empty. */
  values: readonly string[];
  normalStyle: TextStyle;
  valueStyle: TextStyle;
  /** Follows the text inline. */
  trailing?: ReactNode;
}

/** A paragraph whose slots are filled with values in a second style. */
export function TemplateText({ marker, template, values, normalStyle, valueStyle, trailing }: TemplateTextModel) {
  const texts = marker ? template.split(marker) : [template];
  const children: InlineSpan[] = [];
  for (const [slot, text] of texts.entries()) {
    debugPrint(`normalText:${text}`);
    if (text) children.push(new TextSpan({ text, style: normalStyle }));
    if (slot < texts.length - 1) children.push(new TextSpan({ text: values[slot] ?? '', style: valueStyle }));
  }
  if (trailing) children.push(new ViewSpan(trailing));
  return <RichText text={new TextSpan({ children })} textAlign="justify" />;
}
