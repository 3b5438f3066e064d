import { isScriptUrl } from '@/infra/router/route_table';
import { RouterUtil, SCHEME } from '@/infra/router/router_util';
import { parseUrl } from '@/infra/util/url/parse_url';
import { unwatched } from '@/platform';
import type { BuildContext } from '@/toolkit';

/**
 * Opens "//webview" with the query of a URL of the app's scheme, whatever its host and path. Returns false, and opens
 * nothing, for any other URL.
 */
export function openBySchema(
  context: BuildContext,
  schema: string | null | undefined,
  { closeCurrent = false } = {},
): boolean {
  const url = parseUrl(schema ?? '');
  if (url?.protocol !== `${SCHEME}:`) return false;
  const params = Object.fromEntries(url.searchParams);
  if (isScriptUrl(params.url ?? '')) return false;
  const navigatorType = closeCurrent ? 'pushReplacement' : 'push';
  void unwatched(RouterUtil().navigator(context, '//webview', { params, navigatorType }));
  return true;
}
