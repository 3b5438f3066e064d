/** Text components. Strings are never parsed as markup. */
import { createContext, createElement, type ReactElement, type ReactNode, use } from 'react';
import type { BuildContext } from '../core/context';
import type { GlobalKey } from '../core/global_key';
import { inherited } from '../core/inherited';
import { view } from '../core/view';
import type { Contender } from '../gestures/arena';
import { TapRecognizer } from '../gestures/recognizers';
import { TouchPieceState } from '../gestures/touch_piece';
import { layParagraph, type ParagraphOptions, type Run } from './paragraph';
import { type InlineSpan, TextSpan, TextSpanBase, ViewSpan } from './text_span';
import { TextStyle } from './text_style';

/** The defaults that texts inherit from their ancestors. */
interface TextDefaults extends Omit<ParagraphOptions, 'strutStyle'> {
  readonly style: TextStyle;
}

/**
 * Applies outside any `DefaultTextStyle`, and is the base style of every `RichText`.
 */
const none: TextDefaults = { style: new TextStyle({ fontSize: 14, color: 0xff000000 }) };
const Defaults = createContext(none);
/**
 * Carries the same value as `Defaults` for lookups through a `BuildContext`. Both must be provided
 * together, or `DefaultTextStyle.of` would disagree with what texts render.
 */
const InheritedDefaults = inherited<TextDefaults>();

export interface DefaultTextStyleProps extends Omit<ParagraphOptions, 'strutStyle'> {
  style: TextStyle;
  children?: ReactNode;
}

/** Provides a default style to descendant texts, merged over the enclosing default. */
export function DefaultTextStyle({ style, children, ...options }: DefaultTextStyleProps) {
  // Only the style is merged. Options such as `textAlign` are not taken over from the enclosing
  // default, so an inner `DefaultTextStyle` resets those it does not set.
  const value = { ...options, style: use(Defaults).style.merge(style) };
  return (
    <InheritedDefaults.Provider value={value}>
      <Defaults value={value}>{children}</Defaults>
    </InheritedDefaults.Provider>
  );
}

DefaultTextStyle.of = (context: BuildContext | null | undefined): TextDefaults => InheritedDefaults.of(context) ?? none;

export interface TextProps extends ParagraphOptions {
  style?: TextStyle;
  semanticsLabel?: string;
  globalKey?: GlobalKey<any>;
  children?: string | number | null;
}

/** One string in one style. */
export function Text({ style, semanticsLabel, globalKey, children, ...options }: TextProps) {
  const around = use(Defaults);
  // Zero is shown as "0"; only null and undefined become an empty text, which has no runs but
  // still takes up a line.
  const span = new TextSpan({ text: children === undefined || children === null ? '' : String(children), style });
  // A key that is present with the value undefined also replaces the inherited option.
  return draw(span, around.style, { ...around, ...options }, globalKey, semanticsLabel);
}

export interface RichTextProps extends ParagraphOptions {
  text: InlineSpan;
  semanticsLabel?: string;
  globalKey?: GlobalKey<any>;
}

/** Renders a span tree. It ignores `DefaultTextStyle`. */
export function RichText({ text, semanticsLabel, globalKey, ...options }: RichTextProps) {
  return draw(text, none.style, options, globalKey, semanticsLabel);
}

function draw(
  span: InlineSpan,
  base: TextStyle,
  options: ParagraphOptions,
  globalKey?: GlobalKey<any>,
  label?: string,
): ReactElement {
  const { style, runs } = layParagraph(span, base, options);
  const take = globalKey?.takeElement;
  // `fadeEnd` returns a new function for each render, so React calls the ref again and the
  // overflow is checked anew.
  const ref = options.overflow === 'fade' ? fadeEnd(take) : take;
  const [first] = runs;
  // A text run without a style means that the paragraph carries it all, so no span is needed.
  // Inline views have no style either and must be excluded. A tappable text gets a style even when
  // it is the only run, and so keeps the span that marks its tap area.
  const alone = runs.length === 1 && first!.style === undefined && !(first!.span instanceof ViewSpan);
  const content = alone ? [first!.text] : runs.map(drawRun);
  // Spreading the children makes their positions fixed arguments, so React asks for no keys.
  const text = createElement('div', { className: 'tk-text tk-hit', style, ref, 'aria-label': label }, ...content);
  const tappable = runs.some((run) => run.span instanceof TextSpanBase && run.span.recognizer);
  return tappable ? <TappableRuns runs={runs}>{text}</TappableRuns> : text;
}

/** Fades the end only if the text overflows, which is known only after layout. */
function fadeEnd(take?: (element: HTMLElement | null) => void) {
  return (element: HTMLElement | null) => {
    take?.(element);
    if (!element) return;
    // The mask is transparent at the right edge and opaque from 2em inwards. It is cleared when
    // the text fits, since the element may still have one from an earlier render.
    const goesOn = element.scrollWidth > element.clientWidth;
    element.style.webkitMaskImage = goesOn ? 'linear-gradient(to left, transparent, #000 2em)' : '';
  };
}

function drawRun({ span, text, style }: Run, index: number): ReactElement {
  if (span instanceof ViewSpan) return <span className={`tk-inline tk-inline-${span.alignment}`}>{span.child}</span>;
  // Without a recognizer the attributes are undefined and React omits them; index 0 is still
  // written. `enter` uses the index to find the run again.
  const { recognizer, semanticsLabel } = span;
  return (
    <span className={recognizer && 'tk-hit'} data-run={recognizer && index} style={style} aria-label={semanticsLabel}>
      {text}
    </span>
  );
}

/** Dispatches a tap to the run under the pointer; elsewhere the text stays out of the arena. */
class TappableRunsState extends TouchPieceState<{ runs: readonly Run[]; children: ReactNode }> {
  enter(event: PointerEvent): Contender[] {
    // Elements come topmost first. Checking the parent skips runs that belong to another text at
    // the same point.
    const touched = document
      .elementsFromPoint(event.clientX, event.clientY)
      .find((element) => element.hasAttribute('data-run') && this.elements.has(element.parentElement!));
    // With no contender from here, an enclosing detector can win the tap.
    if (!touched) return [];
    const { span } = this.widget.runs[Number(touched.getAttribute('data-run'))]!;
    // The recognizer is read when the callback runs, not when the pointer goes down.
    return span instanceof TextSpanBase ? [new TapRecognizer(this, () => span.recognizer ?? {})] : [];
  }
}

const TappableRuns = view(TappableRunsState);
