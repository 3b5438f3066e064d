/** The query part of a web address. Keys are written as they are, values encoded as in a web form. */
export class URLQueryParams {
  constructor(readonly values: Record<string, unknown>) {}

  toString(): string {
    return Object.entries(this.values)
      .map(([key, value]) => `${key}=${encodeFormValue(String(value))}`)
      .join('&');
  }
}

/** Unlike `encodeURIComponent` it also encodes !'()* and writes a space as "+". */
function encodeFormValue(text: string): string {
  return encodeURIComponent(text)
    .replace(/[!'()*]/g, (char) => `%${char.charCodeAt(0).toString(16).toUpperCase()}`)
    .replaceAll('%20', '+');
}
