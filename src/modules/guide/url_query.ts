import { parseUrl } from '@/infra/util/url/parse_url';

/** Returns the decoded query parameters. An empty, relative or badly escaped URL has none. */
export function queryOf(url: string): Record<string, string> {
  const search = parseUrl(url)?.search ?? '';
  try {
    // URLSearchParams would let a bad escape through.
    decodeURIComponent(search);
  } catch {
    return {};
  }
  return Object.fromEntries(new URLSearchParams(search));
}
