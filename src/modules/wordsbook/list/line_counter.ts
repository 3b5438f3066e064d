const OPENING = '（【《“(\\[';
const CLOSING = '，。、；：！？）】》”…,.;:!?)\\]';
const WIDE = '\\u2e80-\\uffef';
/** A newline, or a run that cannot be broken: a Latin word or one other character, with its punctuation and spaces. */
const UNBREAKABLE = new RegExp(`\\n|[${OPENING}]*(?:[^\\s${OPENING}${WIDE}-]+-?|[^\\n])[${CLOSING}]* *`, 'g');
const FIRST_WIDE = 0x2e80;
const LAST_WIDE = 0xffef;

/**
 * Predicts how many lines a mixed Chinese and Latin text wraps into, without laying it out: the browser needs seconds
 * for the thousands of texts of a large words book. It ignores kerning, so a text that ends within a few pixels of the
 * edge can be off by one line.
 */
export class LineCounter {
  private readonly _widths: number[] = [];

  /** @param _measure returns the width of a character that is not full-width; called once for each */
  constructor(
    private readonly _fontSize: number,
    private readonly _measure: (character: string) => number,
  ) {}

  count(text: string, maxWidth: number): number {
    if (!text.includes('\n') && this._widthOf(text) <= maxWidth) return 1;
    let lines = 1;
    let used = 0;
    for (const run of text.match(UNBREAKABLE) ?? []) {
      const width = run === '\n' ? 0 : this._widthOf(run);
      if (run !== '\n' && used + width <= maxWidth) {
        used += width;
        continue;
      }
      // Trailing spaces hang over the edge.
      const visibleWidth = this._widthOf(run.trimEnd());
      if (run === '\n' || (used > 0 && used + visibleWidth > maxWidth)) {
        lines++;
        used = 0;
      }
      // A run that is longer than a line breaks anywhere.
      const brokenLines = Math.max(0, Math.ceil(visibleWidth / maxWidth) - 1);
      lines += brokenLines;
      used += width - brokenLines * maxWidth;
    }
    return lines;
  }

  private _widthOf(text: string): number {
    let width = 0;
    for (let i = 0; i < text.length; i++) width += this._characterWidth(text.charCodeAt(i));
    return width;
  }

  private _characterWidth(code: number): number {
    if (code >= FIRST_WIDE && code <= LAST_WIDE) return this._fontSize;
    return (this._widths[code] ??= this._measure(String.fromCharCode(code)));
  }
}
