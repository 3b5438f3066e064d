/** Performs each server operation as one HTTP request with Protocol Buffers bodies. */
import { get, type HeaderMap, type HttpResponse, type Part, post, postMultiPart } from '@/packages/vt_network';
import { type Encodable, type HttpMethod, MivoClient, type Parser } from './mivo_client';

export interface VLMivoClientOptions {
  /** Query parameters for every request; they override an operation's own. */
  commonParams?: Record<string, string>;
  /** May add headers to the map it is given. */
  configHeader?: (headers: HeaderMap) => Promise<void>;
  /**
   * Requests use `http` unless this is `true`.
   */
  isHttps?: boolean;
  /**
   * Receives the status code of a refused response, or the text of an error caught during the
   * exchange.
   */
  log?: (text: string) => void;
  /** Called for every response: with the decoded message on success, otherwise with the raw HTTP response. */
  responseCallback?: (url: URL, reply: unknown, session: unknown) => void;
  /** Returns the current session. `responseCallback` receives the one in which the request was sent. */
  session?: () => unknown;
  /**
   * Falls back to `VLMivoClient`; `configHeader` can still replace the header.
   */
  userAgent?: string;
}

export class VLMivoClient extends MivoClient {
  constructor(
    readonly host: string,
    private readonly _options: VLMivoClientOptions = {},
  ) {
    super();
  }

  async invoke<T>(
    _service: string,
    _method: string,
    path: string,
    httpMethod: HttpMethod,
    query: Record<string, string> | undefined,
    request: Encodable | undefined,
    parser: Parser<T>,
  ): Promise<T | undefined> {
    const { responseCallback } = this._options;
    const url = this._urlOf(path, query);
    const headers = await this._headers({ 'Content-Type': 'application/x-protobuf' });
    if (httpMethod !== 'GET' && httpMethod !== 'POST') throw new Error(`Unsupported Method:${httpMethod}`);
    // Read before sending, since the session may change while the reply is under way.
    const session = this._options.session?.();
    return this._guard(async () => {
      // A GET ignores `request`, so its input has to travel in `query`.
      const response = await (httpMethod === 'GET'
        ? get(url, { headers })
        : post(url, { headers, body: request?.encode() }));
      // Other success codes such as 204 are refused too, and their bodies never reach `parser`.
      if (response.statusCode !== 200) {
        responseCallback?.(url, response, session);
        return this._refuse(response);
      }
      const message = parser(response.bodyBytes);
      responseCallback?.(url, message, session);
      return message;
    });
  }

  async invokeMultiPart<T>(path: string, parts: Part[], parser: Parser<T>): Promise<T | undefined> {
    const url = this._urlOf(path);
    // No `Content-Type` is set here, because a multipart type has to name the boundary used in the
    // body.
    const headers = await this._headers();
    return this._guard(async () => {
      const response = await postMultiPart(url.href, { headers, parts });
      return response.statusCode === 200 ? parser(response.bodyBytes) : this._refuse(response);
    });
  }

  onLog(text: string): void {
    this._options.log?.(text);
  }

  private _urlOf(path: string, query?: Record<string, string>): URL {
    const url = new URL(`${this._options.isHttps === true ? 'https' : 'http'}://${this.host}${path}`);
    // The later spread wins: `v=1` in `query` and `v=2` in `commonParams` send `v=2`. Assigning
    // `search` also replaces any query already contained in `path`.
    url.search = new URLSearchParams({ ...query, ...this._options.commonParams }).toString();
    return url;
  }

  private async _headers(more?: HeaderMap): Promise<HeaderMap> {
    const headers = { 'User-Agent': this._options.userAgent ?? 'VLMivoClient', ...more };
    // Runs last, so it sees the default headers and can overwrite them. Its changes count only if
    // made to this same map, which is then returned.
    await this._options.configHeader?.(headers);
    return headers;
  }

  private _refuse(response: HttpResponse): undefined {
    this.onLog(`StatusCode:${response.statusCode}`);
  }

  private async _guard<T>(exchange: () => Promise<T | undefined>): Promise<T | undefined> {
    try {
      // The `await` matters: returning the bare promise would let a rejection bypass the `catch`.
      return await exchange();
    } catch (error) {
      this.onLog(String(error));
      return undefined;
    }
  }
}
