/**
 * Splits English text into spans so that a tap hits exactly one word. A word is a run of letters, apostrophes and
 * dollar signs; the text between two words gets its own span.
 */
import { type InlineSpan, TextSpan, type TextSpanOptions, type TextStyle } from '@/toolkit';
import { copyAll, type InlineSpanDeepCopy } from './deep_copy';
import { DynimicTextSpan } from './dynimic_text_span';

const WORDS = /([A-Za-z'$]+)/;

interface Run {
  text: string;
  isWord: boolean;
}

function runsOf(text = ''): Run[] {
  const runs = text.split(WORDS).map((run, i) => ({ text: run, isWord: i % 2 === 1 }));
  return runs.filter((run) => run.text);
}

type SplitOptions = Omit<TextSpanOptions, 'children' | 'recognizer'> & { children?: readonly InlineSpan[] };

/** A word. It becomes tappable once a view assigns it a recognizer. */
export class SplitedTextSpan extends DynimicTextSpan {}

/** The text between two words. */
export class NoneSplitTextSpan extends TextSpan implements InlineSpanDeepCopy {
  get deepCopy(): NoneSplitTextSpan {
    return new NoneSplitTextSpan(this);
  }
}

/** Applies `matchStyle` to every run that equals `matchText`, ignoring case. */
export class MatchTextSpan extends TextSpan implements InlineSpanDeepCopy {
  constructor(options: SplitOptions & { matchText?: string; matchStyle?: TextStyle }) {
    const { text, children = [], style, semanticsLabel, matchText, matchStyle } = options;
    const wanted = matchText?.toLowerCase();
    const pieces = wanted === undefined ? [] : runsOf(text);
    super({
      text: wanted === undefined ? text : undefined,
      style,
      semanticsLabel,
      children: [
        ...pieces.map((run) => {
          const matches = run.text.toLowerCase() === wanted;
          return new TextSpan({ text: run.text, style: matches ? matchStyle : undefined });
        }),
        ...children,
      ],
    });
  }

  get deepCopy(): MatchTextSpan {
    const { text, children, style, semanticsLabel } = this;
    return new MatchTextSpan({ text, children: copyAll(children), style, semanticsLabel });
  }
}

export class SplitTextSpan extends TextSpan implements InlineSpanDeepCopy {
  /** `TextSpan` and `MatchTextSpan` children are split as well. */
  constructor({ text, children = [], style, semanticsLabel }: SplitOptions) {
    const runs = runsOf(text).map((run) => SplitTextSpan.spanMake(run.isWord, run.text, style));
    super({ children: [...runs, ...children.map(split)], style, semanticsLabel });
  }

  static spanMake(isWord: boolean, text: string, style?: TextStyle): SplitedTextSpan | NoneSplitTextSpan {
    return isWord ? new SplitedTextSpan({ text, style }) : new NoneSplitTextSpan({ text, style });
  }

  get deepCopy(): SplitTextSpan {
    const { children, style, semanticsLabel } = this;
    return new SplitTextSpan({ children: copyAll(children), style, semanticsLabel });
  }
}

function split(span: InlineSpan): InlineSpan {
  const cuttable = span.constructor === TextSpan || span.constructor === MatchTextSpan;
  return cuttable ? new SplitTextSpan(span as TextSpan) : span;
}
