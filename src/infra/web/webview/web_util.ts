import { URLQueryParams } from '@/infra/util/url/query_params';

export const WebUtil = {
  /** Appends the parameters with form-encoded values. An empty URL stays empty. */
  appendQueryParams(url: string, params: Record<string, unknown>): string {
    return url && WebUtil.appendQuery(url, String(new URLQueryParams(params)));
  },

  /** Appends an encoded query at the very end of the URL, even after a fragment. */
  appendQuery(url: string, query: string): string {
    if (!query) return url;
    if (!url.includes('?')) return `${url}?${query}`;
    return url.endsWith('?') ? url + query : `${url}&${query}`;
  },
};
