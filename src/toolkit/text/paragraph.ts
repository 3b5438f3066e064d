/** A span tree laid out as one element with a row of runs in it: what is drawn, and what is measured. */
import type { CSSProperties } from 'react';
import { FALLBACK_SIZE, glyphCss, lineHeight, runCss } from './css';
import { CHINESE_FAMILY, naturalHeight } from './fonts';
import { type InlineSpan, TextSpanBase, ViewSpan } from './text_span';
import type { TextStyle } from './text_style';

export type TextAlign = 'start' | 'end' | 'left' | 'right' | 'center' | 'justify';
export type TextOverflow = 'clip' | 'ellipsis' | 'fade' | 'visible';

/** Gives lines a height that does not depend on the text in them. */
export interface StrutStyle {
  fontSize?: number;
  fontFamily?: string;
  /** The line's height as a factor of the font size, by default the font's own. */
  height?: number;
  /** Further space, as a factor of the font size, half above and half below. */
  leading?: number;
  /** Every line has exactly this height. Without it, at least. */
  forceStrutHeight?: boolean;
}

export interface ParagraphOptions {
  textAlign?: TextAlign;
  /** By default true. */
  softWrap?: boolean;
  overflow?: TextOverflow;
  maxLines?: number;
  strutStyle?: StrutStyle;
}

export interface Run {
  span: InlineSpan;
  text?: string;
  style?: CSSProperties;
}

export interface Paragraph {
  style: CSSProperties;
  runs: Run[];
}

export function layParagraph(root: InlineSpan, base: TextStyle, options: ParagraphOptions): Paragraph {
  const leaves: { span: InlineSpan; style: TextStyle }[] = [];
  collect(root, base, leaves);
  const [first] = leaves;
  const strut = options.strutStyle && strutHeight(options.strutStyle);
  const rootStyle = leaves.length === 1 && first!.span instanceof TextSpanBase ? first!.style : base.merge(root.style);
  const style = glyphCss(rootStyle);
  limitLines(style, options, strut ?? lineHeight(first?.style ?? rootStyle), root);
  if (options.textAlign && options.textAlign !== 'start') style.textAlign = options.textAlign;
  const alone = rootStyle === first?.style && !hasOwnBox(first.span as TextSpanBase, first.style);
  if (alone) {
    Object.assign(style, runCss(rootStyle));
    if (strut) style.lineHeight = `${forced(options) ? strut : Math.max(strut, lineHeight(rootStyle))}px`;
    return { style, runs: [{ span: first.span, text: (first.span as TextSpanBase).text }] };
  }
  // The lines are as high as the runs in them; an empty text keeps the height of its style.
  if (strut) style.lineHeight = `${strut}px`;
  else if (leaves.length > 0) style.lineHeight = '0px';
  return { style, runs: leaves.map((leaf) => runOf(leaf, rootStyle, forced(options))) };
}

function collect(span: InlineSpan, around: TextStyle, leaves: { span: InlineSpan; style: TextStyle }[]): void {
  const style = around.merge(span.style);
  if (span instanceof ViewSpan || (span instanceof TextSpanBase && span.text)) leaves.push({ span, style });
  if (span instanceof TextSpanBase) for (const child of span.children ?? []) collect(child, style, leaves);
}

function runOf({ span, style }: { span: InlineSpan; style: TextStyle }, root: TextStyle, isForced: boolean): Run {
  if (!(span instanceof TextSpanBase)) return { span };
  const css = glyphCss(style);
  if (isForced) css.lineHeight = '0px';
  // One gradient runs through all the text that inherits it.
  if (style.foreground?.gradient && style.foreground === root.foreground) {
    for (const name of ['color', 'backgroundImage', 'backgroundClip', 'filter'] as const) delete css[name];
  }
  return { span, text: span.text, style: Object.assign(css, runCss(style)) };
}

/** The colour behind letters covers them alone, and a tap is theirs alone: not the rest of the lines. */
function hasOwnBox(span: TextSpanBase, style: TextStyle): boolean {
  return Boolean(span.recognizer) || style.backgroundColor !== undefined || style.background !== undefined;
}

function forced({ strutStyle }: ParagraphOptions): boolean {
  return strutStyle?.forceStrutHeight ?? false;
}

function strutHeight({ fontSize = FALLBACK_SIZE, fontFamily = CHINESE_FAMILY, height, leading = 0 }: StrutStyle) {
  return fontSize * ((height ?? naturalHeight(fontFamily)) + leading);
}

function limitLines(style: CSSProperties, options: ParagraphOptions, line: number, root: InlineSpan): void {
  const { softWrap = true, overflow = 'clip', maxLines } = options;
  const oneLine = !softWrap || (maxLines === 1 && overflow !== 'clip' && !root.toPlainText().includes('\n'));
  if (oneLine) style.whiteSpace = 'pre';
  if (overflow === 'visible' || (!oneLine && maxLines === undefined)) return;
  style.overflow = 'hidden';
  if (oneLine && overflow === 'ellipsis') style.textOverflow = 'ellipsis';
  else if (overflow === 'ellipsis') {
    style.display = '-webkit-box';
    style.WebkitBoxOrient = 'vertical';
    style.WebkitLineClamp = String(maxLines);
  } else if (maxLines !== undefined) style.maxHeight = `${maxLines * line}px`;
}
