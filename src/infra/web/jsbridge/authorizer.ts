import { buildSettings } from '@/constants/build_settings';
import { parseUrl } from '@/infra/util/parse_url';
import type { Authorizer } from '@/packages/web_view';

/** Permits everything to pages on the app's own web hosts, and nothing to any other. */
export class FeedJSBridgeAuthorizer implements Authorizer {
  constructor(private readonly _trustedHosts: readonly string[] = buildSettings.trustedWebHosts) {}

  bridgeIsPermitted(_name: string, pageUrl: string): boolean {
    const url = parseUrl(pageUrl);
    if (url?.protocol !== 'https:' && url?.protocol !== 'http:') return false;
    return this._trustedHosts.includes(url.hostname) || this._trustedHosts.includes(url.host);
  }
}
