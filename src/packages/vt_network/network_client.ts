/** Passes an HTTP request to the host's network stack. */
import { MethodChannel } from '@/platform';
import { findHeader, type HeaderMap, type HttpRequest, HttpResponse } from './http_message';

export const networkChannel = new MethodChannel('vl_network');

/** The status of a request whose connection failed. */
export const NO_RESPONSE_STATUS = 600;

export interface NetworkReply {
  status_code: number;
  body?: Uint8Array | null;
  headers?: HeaderMap | null;
  error_message?: string | null;
}

export class NetworkClient {
  async send(request: HttpRequest): Promise<HttpResponse> {
    const reply = asReply(await networkChannel.invoke('send', requestMap(request)));
    const headers = reply.headers ?? undefined;
    if (headers) nameCharset(headers);
    // The host reports a failed connection as status 0.
    const status = reply.status_code < 100 ? NO_RESPONSE_STATUS : reply.status_code;
    return responseOf(reply, status, headers ?? {});
  }
}

export function asReply(reply: unknown): NetworkReply {
  if (typeof reply !== 'object' || reply === null) throw new TypeError('The network reply is not a map');
  if (typeof (reply as NetworkReply).status_code !== 'number') throw new TypeError('The network reply has no status');
  return reply as NetworkReply;
}

export function responseOf(reply: NetworkReply, status: number, headers?: HeaderMap): HttpResponse {
  const body = reply.body ?? new Uint8Array();
  if (!(body instanceof Uint8Array)) throw new TypeError('The body of the network reply is not bytes');
  return new HttpResponse(status, body, headers, reply.error_message ?? undefined);
}

/** The map sent to the host; empty values are omitted. */
function requestMap({ method, url, headers, body }: HttpRequest): Record<string, unknown> {
  const map: Record<string, unknown> = { method, url };
  if (Object.keys(headers).length > 0) map.headers = headers;
  if (body.length > 0) map.body = body;
  if (method === 'POST' && findHeader(headers, 'content-type')?.includes('application/x-www-form-urlencoded')) {
    const fields = Object.fromEntries(new URLSearchParams(new TextDecoder().decode(body)));
    if (Object.keys(fields).length > 0) map.bodyFields = fields;
  }
  return map;
}

/** Defaults the charset to UTF-8. Checks only the lower-case header name, which is what hosts send. */
function nameCharset(headers: HeaderMap): void {
  const type = headers['content-type'];
  if (type === undefined) headers['content-type'] = 'application/json;charset=utf-8';
  else if (!type.includes('charset')) headers['content-type'] = `${type};charset=utf-8`;
}
