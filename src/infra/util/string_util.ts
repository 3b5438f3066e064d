/** String helpers. */
class StringUtils {
  static isEmpty(text?: string | null, needTrim = false): boolean {
    return !(needTrim ? text?.trim() : text);
  }
}

export function isEmptyString(text?: string | null): boolean {
  return StringUtils.isEmpty(text, true);
}

/** Pads with a leading zero: "07". */
export function twoDigits(value: number): string {
  return String(value).padStart(2, '0');
}

/** Returns a string from untyped data, or undefined if it is missing. Throws for any other type. */
export function optionalText(value: unknown): string | undefined {
  if (value === undefined || value === null) return undefined;
  if (typeof value !== 'string') throw new TypeError(`Expected a string, got a ${typeof value}`);
  return value;
}
