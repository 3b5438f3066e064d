/** The app's HTTP client: every request goes through the host. A failed request rejects and is not retried. */
import { findHeader, type HeaderMap, type HttpResponse, setHeader } from './http_message';
import { asReply, NetworkClient, networkChannel, responseOf } from './network_client';
import { type Part, PartType } from './part';

const FORM = 'application/x-www-form-urlencoded';
const JSON_TYPE = 'application/json';

type Url = string | URL;
type Body = string | Uint8Array | Record<string, unknown>;

interface PostOptions<B> {
  body?: B;
  headers?: HeaderMap;
  /** Encodes a string body; defaults to UTF-8. */
  encoding?: Pick<TextEncoder, 'encoding' | 'encode'>;
}

const utf8 = new TextEncoder();

export function get(url: Url, { headers = {} }: { headers?: HeaderMap } = {}): Promise<HttpResponse> {
  return new NetworkClient().send({ method: 'GET', url: String(url), headers, body: new Uint8Array() });
}

export async function post(url: Url, options: PostOptions<Body> = {}): Promise<HttpResponse> {
  const headers = { ...options.headers };
  const body = bodyBytes(options, headers);
  return new NetworkClient().send({ method: 'POST', url: String(url), headers, body });
}

export function postJSON(url: Url, { body, headers = {}, encoding }: PostOptions<unknown> = {}): Promise<HttpResponse> {
  setHeader(headers, 'Content-Type', JSON_TYPE);
  return post(url, { body: body as Body, headers, encoding });
}

export function postForm(
  url: Url,
  { body, headers = {}, encoding }: PostOptions<Record<string, unknown>> = {},
): Promise<HttpResponse> {
  setHeader(headers, 'Content-Type', FORM);
  return post(url, { body, headers, encoding });
}

/** Encodes the body for its content type, and fills in the content type if the caller omitted it. */
function bodyBytes({ body, encoding = utf8 }: PostOptions<Body>, headers: HeaderMap): Uint8Array {
  const type = findHeader(headers, 'content-type');
  if (type?.includes(JSON_TYPE)) return textBytes(JSON.stringify(body ?? null), encoding, headers, type);
  if (body === undefined || body === null) return new Uint8Array();
  if (body instanceof Uint8Array) return body;
  if (typeof body === 'string') return textBytes(body, encoding, headers, type);
  if (type && !type.startsWith(FORM)) throw new TypeError(`Form fields cannot be sent as ${type}`);
  const fields = Object.entries(body).map(([key, value]) => [key, String(value)]);
  return textBytes(new URLSearchParams(fields).toString(), encoding, headers, type ?? FORM);
}

function textBytes(
  text: string,
  encoding: Pick<TextEncoder, 'encoding' | 'encode'>,
  headers: HeaderMap,
  type = 'text/plain',
): Uint8Array {
  setHeader(headers, 'content-type', type.includes('charset=') ? type : `${type}; charset=${encoding.encoding}`);
  return encoding.encode(text);
}

export interface MultiPartOptions {
  headers?: HeaderMap;
  parts: Part[];
  queryMap?: Record<string, string>;
  timeout?: number;
}

/** A multipart upload; the host reads the files and writes the body. */
export async function postMultiPart(
  url: string,
  { headers, parts, queryMap, timeout }: MultiPartOptions,
): Promise<HttpResponse> {
  const ofType = (type: PartType) => parts.filter((part) => part.type === type).map((part) => part.toMap());
  const answer = await networkChannel.invoke('postMultiPart', {
    url,
    queryMap: queryMap ?? null,
    headers: headers ? leaveBoundaryToHost(headers) : null,
    stringParts: ofType(PartType.string),
    binaryParts: ofType(PartType.binary),
    fileParts: ofType(PartType.file),
    timeout: timeout ?? null,
  });
  const reply = asReply(answer);
  return responseOf(reply, reply.status_code, reply.headers ?? undefined);
}

function leaveBoundaryToHost(headers: HeaderMap): Record<string, string | null> {
  const hasBoundary = /^multipart\/.+; boundary=/.test(headers['Content-Type'] ?? '');
  return hasBoundary ? headers : { ...headers, 'Content-Type': null };
}
