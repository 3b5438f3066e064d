/** HTTP requests and responses, as plain values. */

export type HeaderMap = Record<string, string>;

export interface HttpRequest {
  method: string;
  url: string;
  headers: HeaderMap;
  body: Uint8Array;
}

export class HttpResponse {
  constructor(
    readonly statusCode: number,
    readonly bodyBytes: Uint8Array,
    readonly headers?: HeaderMap,
    readonly reasonPhrase?: string,
  ) {
    if (!(statusCode >= 100)) throw new RangeError(`Invalid status code ${statusCode}`);
  }

  /** The body decoded with the charset from the content type. */
  get body(): string {
    const charset = /charset="?([^;"\s]+)/i.exec(findHeader(this.headers, 'content-type') ?? '')?.[1];
    return decoderOf(charset).decode(this.bodyBytes);
  }
}

function decoderOf(charset = 'utf-8'): TextDecoder {
  try {
    return new TextDecoder(charset);
  } catch {
    return new TextDecoder();
  }
}

/** Looks up a header case-insensitively; the map keeps its original spelling. */
export function findHeader(headers: HeaderMap | undefined, name: string): string | undefined {
  const key = headers && keyOf(headers, name);
  return key === undefined ? undefined : headers![key];
}

export function setHeader(headers: HeaderMap, name: string, value: string): void {
  headers[keyOf(headers, name) ?? name] = value;
}

function keyOf(headers: HeaderMap, name: string): string | undefined {
  return Object.keys(headers).find((key) => key.toLowerCase() === name.toLowerCase());
}
