/** Flattens a span tree into one element with a list of runs. Used for both rendering and measuring. */
import type { CSSProperties } from 'react';
import { FALLBACK_SIZE, glyphCss, lineHeight, oncePerStyle, runCss } from './css';
import { CHINESE_FAMILY, naturalHeight } from './fonts';
import { type InlineSpan, TextSpanBase, ViewSpan } from './text_span';
import type { TextStyle } from './text_style';

export type TextAlign = 'start' | 'end' | 'left' | 'right' | 'center' | 'justify';
export type TextOverflow = 'clip' | 'ellipsis' | 'fade' | 'visible';

/** Sets a line height that is independent of the line's text. */
export interface StrutStyle {
  fontSize?: number;
  fontFamily?: string;
  /** The line height as a multiple of the font size; defaults to the font's own. */
  height?: number;
  /** Extra space as a multiple of the font size, half above and half below. */
  leading?: number;
  /** Makes the height exact instead of a minimum. */
  forceStrutHeight?: boolean;
}

export interface ParagraphOptions {
  textAlign?: TextAlign;
  /** Defaults to true. */
  softWrap?: boolean;
  overflow?: TextOverflow;
  /** Defaults to 1 with an ellipsis, and otherwise to any number. */
  maxLines?: number;
  strutStyle?: StrutStyle;
}

/** What a span tree shows: its texts and inline views. */
interface Leaf {
  span: TextSpanBase | ViewSpan;
  text?: string;
  style: TextStyle;
}

export interface Run {
  span: Leaf['span'];
  text?: string;
  style?: CSSProperties;
}

export interface Paragraph {
  style: CSSProperties;
  runs: Run[];
}

export function layParagraph(root: InlineSpan, base: TextStyle, options: ParagraphOptions): Paragraph {
  const leaves: Leaf[] = [];
  collect(root, base, leaves);
  const [first] = leaves;
  const isForced = options.strutStyle?.forceStrutHeight ?? false;
  const strut = options.strutStyle && strutHeight(options.strutStyle);
  const rootStyle = leaves.length === 1 && first!.span instanceof TextSpanBase ? first!.style : base.merge(root.style);
  const alone = leaves.length === 1 && rootStyle === first!.style && !hasOwnBox(first!);
  // Lines take the height of their runs; an empty text keeps its style's height.
  let height = strut ?? (leaves.length > 0 ? 0 : undefined);
  if (alone) height = strut && (isForced ? strut : Math.max(strut, lineHeight(rootStyle)));
  const { softWrap = true, overflow = 'clip', textAlign } = options;
  const maxLines = options.maxLines ?? (overflow === 'ellipsis' ? 1 : undefined);
  const oneLine = !softWrap || (maxLines === 1 && overflow !== 'clip' && !root.toPlainText().includes('\n'));
  const line = maxLines && (strut ?? lineHeight(first?.style ?? rootStyle));
  const rules: LineRules = { alone, height, oneLine, overflow, maxLines, line, textAlign };
  const style = paragraphCss(rootStyle, rules, Object.values(rules).join());
  if (alone) return { style, runs: [{ span: first.span, text: first!.text }] };
  return { style, runs: leaves.map((leaf) => runOf(leaf, rootStyle, isForced)) };
}

function collect(span: InlineSpan, around: TextStyle, leaves: Leaf[]): void {
  const style = around.merge(span.style);
  if (span instanceof ViewSpan) leaves.push({ span, style });
  if (!(span instanceof TextSpanBase)) return;
  const { text } = span;
  if (text) leaves.push({ span, text, style });
  for (const child of span.children ?? []) collect(child, style, leaves);
}

function runOf({ span, text, style }: Leaf, root: TextStyle, isForced: boolean): Run {
  if (span instanceof ViewSpan) return { span };
  // One gradient spans all the text that inherits it.
  const isFilled = style.foreground?.gradient !== undefined && style.foreground === root.foreground;
  const inherited = INHERITED.filter((name) => style[name] === root[name] && !style.foreground && !root.foreground);
  const rules = { isForced, isFilled, inherited };
  return { span, text, style: lettersCss(style, rules, `${isForced}${isFilled}${inherited}`) };
}

/** A run leaves these out where they equal the paragraph's. Parsing them is most of what a run costs to mount. */
const INHERITED = ['fontFamily', 'fontSize', 'fontWeight', 'color'] as const;

interface RunRules {
  isForced: boolean;
  isFilled: boolean;
  inherited: readonly (typeof INHERITED)[number][];
}

/** The CSS properties that fill glyphs with a gradient. */
const FILL = ['color', 'backgroundImage', 'WebkitBackgroundClip', 'filter'] as const;

const lettersCss = oncePerStyle((style, { isForced, isFilled, inherited }: RunRules) => {
  const css = glyphCss(style);
  for (const name of inherited) delete css[name];
  if (isForced) css.lineHeight = '0px';
  if (isFilled) for (const name of FILL) delete css[name];
  return Object.assign(css, runCss(style));
});

/** A background or a tap target must cover only the span's own text, not the rest of its lines. */
function hasOwnBox({ span, style }: Leaf): boolean {
  const isTappable = span instanceof TextSpanBase && span.recognizer !== undefined;
  return isTappable || style.backgroundColor !== undefined || style.background !== undefined;
}

function strutHeight({ fontSize = FALLBACK_SIZE, fontFamily = CHINESE_FAMILY, height, leading = 0 }: StrutStyle) {
  return fontSize * ((height ?? naturalHeight(fontFamily)) + leading);
}

interface LineRules {
  /** True if all runs have the paragraph's style. */
  alone: boolean;
  /** The line height for styles that set none. */
  height: number | undefined;
  oneLine: boolean;
  overflow: TextOverflow;
  maxLines: number | undefined;
  /** The height of one line, for `maxLines`. */
  line: number | undefined;
  textAlign: TextAlign | undefined;
}

const paragraphCss = oncePerStyle((style, rules: LineRules) => {
  const { alone, height, oneLine, overflow, maxLines, line, textAlign } = rules;
  const css = glyphCss(style);
  if (alone) Object.assign(css, runCss(style));
  if (height !== undefined) css.lineHeight = `${height}px`;
  if (textAlign && textAlign !== 'start') css.textAlign = textAlign;
  if (oneLine) css.whiteSpace = 'pre';
  if (overflow === 'visible' || (!oneLine && maxLines === undefined)) return css;
  cutOff(css);
  if (oneLine && maxLines !== undefined && maxLines > 1) css.maxHeight = `${maxLines * line!}px`;
  if (oneLine && overflow === 'ellipsis') css.textOverflow = 'ellipsis';
  else if (overflow === 'ellipsis') {
    css.display = '-webkit-box';
    css.WebkitBoxOrient = 'vertical';
    css.WebkitLineClamp = String(maxLines);
  } else if (maxLines !== undefined) css.maxHeight = `${maxLines * line!}px`;
  return css;
});

/** Glyphs such as "j" and "g" overhang their line box; avoid clipping them where the browser allows it. */
function cutOff(css: CSSProperties): void {
  const canSpare = CSS.supports('overflow-clip-margin', '1px');
  Object.assign(css, canSpare ? { overflow: 'clip', overflowClipMargin: '0.15em' } : { overflow: 'hidden' });
}
