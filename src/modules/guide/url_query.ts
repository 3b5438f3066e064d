import { parseUrl } from '@/infra/util/url/parse_url';

/** Returns the decoded query parameters. An empty or relative URL has none. */
export function queryOf(url: string): Record<string, string> {
  return Object.fromEntries(parseUrl(url)?.searchParams ?? []);
}
