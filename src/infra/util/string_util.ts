/** Whether a text says anything. */
export class StringUtils {
  static isEmpty(text?: string | null, needTrim = false): boolean {
    return !(needTrim ? text?.trim() : text);
  }
}

export function isEmptyString(text?: string | null): boolean {
  return StringUtils.isEmpty(text, true);
}
