/** What may stand in a field. What is not allowed goes where it was typed or pasted: right before the caret. */

export interface TextLimits {
  /** Matches one allowed character. */
  allow?: RegExp;
  /** In characters as a reader counts them: an emoji is one. */
  maxLength?: number;
}

/** Made at the first use: it loads the rules of all scripts, which would hold up the app's start. */
let segmenter: Intl.Segmenter | undefined;

function characters(text: string): string[] {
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
