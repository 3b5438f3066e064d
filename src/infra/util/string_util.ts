/** Small questions about texts. */
export class StringUtils {
  static isEmpty(text?: string | null, needTrim = false): boolean {
    return !(needTrim ? text?.trim() : text);
  }
}

export function isEmptyString(text?: string | null): boolean {
  return StringUtils.isEmpty(text, true);
}

/** A text from loose data: it may be missing, but anything else in its place is an error. */
export function optionalText(value: unknown): string | undefined {
  if (value === undefined || value === null) return undefined;
  if (typeof value !== 'string') throw new TypeError(`Expected a text, got a ${typeof value}`);
  return value;
}
