/*
 * Checks how text is cut into words and separators, how matched words keep their style, and how
 * far a copied span tree is independent of its source. The helpers flatten a tree into its
 * text-bearing spans, and the tests compare those with expected lists.
 */
import { describe, expect, it, test } from 'vitest';
import { type InlineSpan, RenderComparison, TextSpan, TextSpanBase, TextStyle, ViewSpan } from '@/toolkit';
import { deepCopy } from './deep_copy';
import { DynimicTextSpan } from './dynimic_text_span';
import { MatchTextSpan, SplitedTextSpan, SplitTextSpan } from './split_text_span';

/**
 * Goes depth first and puts a span's own text before its children. Spans with empty text and view
 * spans yield nothing.
 */
const leaves = (span: InlineSpan): TextSpanBase[] =>
  span instanceof TextSpanBase ? [...(span.text ? [span] : []), ...(span.children ?? []).flatMap(leaves)] : [];
const words = (span: InlineSpan) =>
  leaves(span)
    .filter((leaf) => leaf instanceof SplitedTextSpan)
    .map((leaf) => leaf.text);

const style = new TextStyle({ fontSize: 14 });
const matchStyle = new TextStyle({ color: 1 });

// The last column counts words and separators together. '$100 3rd' gives '$', '100 3' and 'rd', so
// 3 with two words. The curly apostrophe is not a word character, unlike the straight one, so it
// cuts its word in two.
test.each([
  ["don't", ["don't"], 1],
  ['don’t', ['don', 't'], 3],
  ['rock-n-roll', ['rock', 'n', 'roll'], 5],
  ['$100 3rd', ['$', 'rd'], 3],
  ['你好 world!', ['world'], 3],
  ['👍🏽ok', ['ok'], 2],
  ['', [], 0],
  [undefined, [], 0],
])('splits %s into words and separators', (text, expected, count) => {
  const span = new SplitTextSpan({ text, style });
  expect(words(span)).toEqual(expected);
  expect(leaves(span)).toHaveLength(count);
  expect(leaves(span).every((leaf) => leaf.style === style)).toBe(true);
  expect(span.toPlainText()).toBe(text ?? '');
});

// 'about Colors' can't match, since a run ends at the space. The empty string turns matching on,
// but empty runs are dropped before the comparison, so nothing equals it.
test.each([
  ['colors', ['Colors', 'Colors']],
  ['color', []],
  ['about Colors', []],
  ['', []],
])('matches %s as a whole word only, and keeps the match style when split', (matchText, expected) => {
  const match = new MatchTextSpan({ text: "Let's Colors talk about Colors", matchText, matchStyle });
  // Splitting rebuilds the match span and its children, so this shows that the style of each
  // matched run survives. The view span passes through unsplit.
  const span = new SplitTextSpan({ children: [match, new ViewSpan(null)] });
  const marked = leaves(span).filter((leaf) => leaf.style === matchStyle);
  expect(marked.map((leaf) => leaf.text)).toEqual(expected);
  expect(words(span)).toEqual(["Let's", 'Colors', 'talk', 'about', 'Colors']);
});

describe('deepCopy', () => {
  it('can be mutated without affecting the original', () => {
    const recognizer = {};
    const original = new SplitTextSpan({ text: 'one two', style });
    (leaves(original)[0] as DynimicTextSpan).dynimic.fallbackRecognizer = recognizer;
    const copy = deepCopy(original);
    const [word] = leaves(copy) as DynimicTextSpan[];
    // The copied word is no longer a `SplitedTextSpan`, and the original's fallback has become its
    // recognizer.
    expect([word!.constructor, word!.recognizer]).toEqual([DynimicTextSpan, recognizer]);
    expect(word!.compareTo(word!.deepCopy)).toBe(RenderComparison.identical);
    word!.style = matchStyle;
    word!.text = 'three';
    expect(leaves(original)[0]).toMatchObject({ text: 'one', style });
  });

  it('shares view spans', () => {
    const view = new ViewSpan(null);
    expect((deepCopy(new TextSpan({ children: [view] })) as TextSpan).children![0]).toBe(view);
  });
});
