/**
 * Measures text before it is rendered. It is laid out invisibly with the same styles, so the results match the screen
 * once `fontsReady` has resolved.
 */
import { layParagraph, type ParagraphOptions } from './paragraph';
import { type InlineSpan, TextSpan } from './text_span';
import { TextStyle } from './text_style';

export interface MeasureOptions extends ParagraphOptions {
  /** The wrapping width; by default lines break only at newlines. */
  maxWidth?: number;
}

export interface TextSize {
  /** Rounded up to whole pixels. */
  readonly width: number;
  readonly height: number;
}

const NO_STYLE = new TextStyle();
/** Layout works in 1/64 px; anything smaller must not round up to another pixel. */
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

/** Measures several spans in one layout pass. Inline views count as empty. */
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

/** Returns whether the text fits on one line of this width. */
export function fitsOneLine(text: string, style: TextStyle, width: number): boolean {
  return !text.trimEnd().includes('\n') && measureText(new TextSpan({ text, style })).width <= roundUp(width);
}
