/** Restrictions on a field's text. Rejected characters are removed where they were inserted, just before the caret. */

export interface TextLimits {
  /** Matches one allowed character. */
  allow?: RegExp;
  /** In graphemes: an emoji counts as one. */
  maxLength?: number;
}

/** Created lazily: it loads segmentation rules for all scripts, which would slow down start-up. */
let segmenter: Intl.Segmenter | undefined;

/** Splits a text into graphemes, the unit of `maxLength`. */
export function characters(text: string): string[] {
  segmenter ??= new Intl.Segmenter();
  return Array.from(segmenter.segment(text), (part) => part.segment);
}

export function limitText(
  text: string,
  caret: number,
  { allow, maxLength }: TextLimits,
): { text: string; caret: number } {
  const allowed = (part: string) => characters(part).filter((one) => !allow || allow.test(one));
  let before = allowed(text.slice(0, caret));
  let after = allowed(text.slice(caret));
  if (maxLength !== undefined) {
    before = before.slice(0, Math.max(0, maxLength - after.length));
    after = after.slice(0, maxLength - before.length);
  }
  const head = before.join('');
  return { text: head + after.join(''), caret: head.length };
}
