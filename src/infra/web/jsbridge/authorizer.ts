import { buildSettings } from '@/constants/build_settings';
import { parseUrl } from '@/infra/util/url/parse_url';
import { VTCommonUrl } from '@/infra/util/url/vt_common_url';
import type { Authorizer } from '@/packages/web_view';

/** Permits everything to pages on the app's own web hosts, and nothing to any other. */
export class FeedJSBridgeAuthorizer implements Authorizer {
  constructor(private readonly _trustedHosts: readonly string[] = buildSettings.trustedWebHosts) {}

  bridgeIsPermitted(_name: string, pageUrl: string): boolean {
    const url = parseUrl(pageUrl);
    if (!url) return false;
    // Anybody on the network can forge an http page, and any link can open one. So http counts only for the test
    // environment, and only while a developer has selected it.
    if (url.protocol !== 'https:' && `${url.protocol}//${url.hostname}` !== VTCommonUrl.host) return false;
    return this._trustedHosts.includes(url.hostname) || this._trustedHosts.includes(url.host);
  }
}
