/**
 * The size of text before it is shown. It is laid out, unseen, with the very styles that draw it, so the numbers are
 * those of the screen once the fonts are there (`fontsReady`).
 */
import { layParagraph, type ParagraphOptions } from './paragraph';
import { type InlineSpan, TextSpan } from './text_span';
import { TextStyle } from './text_style';

export interface MeasureOptions extends ParagraphOptions {
  /** Lines break here; by default only where the text says so. */
  maxWidth?: number;
}

export interface TextSize {
  /** Rounded up to whole pixels. */
  readonly width: number;
  readonly height: number;
}

const NO_STYLE = new TextStyle();
/** Layout counts in 64ths of a pixel; less than that is no pixel more. */
const roundUp = (value: number) => Math.max(0, Math.ceil(value - 1 / 64));

let bench: HTMLElement | undefined;

function place(span: InlineSpan, { maxWidth, ...options }: MeasureOptions): HTMLElement {
  const { style, runs } = layParagraph(span, NO_STYLE, options);
  const element = document.createElement('div');
  element.className = 'tk-text';
  Object.assign(element.style, style, { position: 'absolute', width: 'max-content' });
  if (maxWidth !== undefined && maxWidth !== Number.POSITIVE_INFINITY) element.style.maxWidth = `${maxWidth}px`;
  for (const run of runs) {
    const part = document.createElement('span');
    Object.assign(part.style, run.style);
    part.textContent = run.text ?? '';
    element.append(part);
  }
  return element;
}

/** Many at once cost one layout. Views in a text count as nothing. */
export function measureTexts(spans: readonly InlineSpan[], options: MeasureOptions = {}): TextSize[] {
  if (!bench) {
    bench = document.createElement('div');
    bench.style.cssText =
      'position:fixed;left:0;top:0;width:0;height:0;overflow:hidden;visibility:hidden;contain:strict';
  }
  if (!bench.isConnected) document.body.append(bench);
  const elements = spans.map((span) => place(span, options));
  bench.replaceChildren(...elements);
  const sizes = elements.map((element) => {
    const { width, height } = element.getBoundingClientRect();
    return { width: roundUp(width), height: roundUp(height) };
  });
  bench.replaceChildren();
  return sizes;
}

export function measureText(span: InlineSpan, options?: MeasureOptions): TextSize {
  return measureTexts([span], options)[0]!;
}

/** Whether the text needs no second line in this width. */
export function fitsOneLine(text: string, style: TextStyle, width: number): boolean {
  return measureText(new TextSpan({ text, style })).width <= roundUp(width);
}
