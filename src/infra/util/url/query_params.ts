/** Builds a URL query string. Values are form-encoded; keys are not encoded. */
export class URLQueryParams {
  constructor(readonly values: Record<string, unknown>) {}

  toString(): string {
    return Object.entries(this.values)
      .map(([key, value]) => `${key}=${encodeFormValue(String(value))}`)
      .join('&');
  }
}

/** Unlike `encodeURIComponent`, also escapes !'()* and encodes a space as "+". */
function encodeFormValue(text: string): string {
  return encodeURIComponent(text)
    .replace(/[!'()*]/g, (char) => `%${char.charCodeAt(0).toString(16).toUpperCase()}`)
    .replaceAll('%20', '+');
}
