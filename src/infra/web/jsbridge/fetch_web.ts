import { Util } from '@/infra/util/util';
import { getNetworkCommonParams, tryConfigDebugHeader } from '@/network_config';
import { get, type HeaderMap, NO_RESPONSE_STATUS, postForm, postJSON, setHeader } from '@/packages/vt_network';
import type { BridgeMap } from '@/packages/web_view';
import { debugPrint, Fields } from '@/platform';
import { WebUtil } from '../webview/web_util';
import { textForm } from './text_form';

/** Characters that can't stand in a query, and a "%" that starts no escape. */
const ILLEGAL_IN_QUERY = /[^\w\-.~:/?@!$&'()*+,;=%[\]]|%(?![\dA-Fa-f]{2})/gu;

export type FetchResult = { status: number; response: string } | { code: 0 };

/** Serves "app.fetch": sends a web page's request through the app's own transport. */
export const FetchWeb = {
  /** Rejects if the request can't be built. Resolves with `{ code: 0 }` if it can't be sent or gets no response. */
  async fetch(params: BridgeMap): Promise<FetchResult> {
    const fields = new Fields(params);
    const method = fields.text('method');
    if (method !== 'GET' && method !== 'POST') throw new Error(`Unsupported Method:${method}`);
    const post = (fields.text('requestType') || 'form') === 'form' ? postForm : postJSON;
    const body = fields.record('data');
    const url = await urlOf(fields);
    const headers = await headersOf(fields);
    try {
      const response = await (method === 'GET' ? get(url, { headers }) : post(url, { headers, body }));
      // Not the body, which may hold the user's data: console output is attached to error reports.
      debugPrint(`app.fetch status = ${response.statusCode}`);
      if (response.statusCode === NO_RESPONSE_STATUS) return { code: 0 };
      return { status: response.statusCode, response: response.body };
    } catch (error) {
      debugPrint(error);
      return { code: 0 };
    }
  },
};

async function urlOf(fields: Fields): Promise<string> {
  const url = fields.text('url');
  const own = fields.record('params');
  if (!url || !own) throw new TypeError('"url" and "params" are required');
  const common = fields.bool('needCommonParams') ? await getNetworkCommonParams() : {};
  const query = new Map<string, string>();
  for (const [key, value] of Object.entries(common)) {
    query.set(encodeURIComponent(key), encodeURIComponent(String(value)));
  }
  // The page may have encoded its own parameters already, so they must not be encoded twice.
  const legalize = (text: string) => text.replace(ILLEGAL_IN_QUERY, encodeURIComponent);
  for (const [key, value] of Object.entries(own)) query.set(legalize(key), legalize(textForm(value)));
  return WebUtil.appendQuery(url, [...query].map((pair) => pair.join('=')).join('&'));
}

async function headersOf(fields: Fields): Promise<HeaderMap> {
  const headers: HeaderMap = {};
  for (const [name, value] of Object.entries(fields.record('header') ?? {})) setHeader(headers, name, textForm(value));
  setHeader(headers, 'User-Agent', await Util.getUserAgent());
  await tryConfigDebugHeader(headers);
  return headers;
}
