/**
 * What differs from one build of the app to another: addresses, keys, flags. Each stands here with its default and can
 * be set when building through an environment variable of its name with `VITE_` in front. Never log them.
 */
const env: Record<string, string | undefined> = import.meta.env ?? {};

export const buildSettings = {
  /** Host names without a scheme. */
  releaseApiHost: env.VITE_RELEASE_API_HOST ?? 'api.quorvel.example',
  testApiHost: env.VITE_TEST_API_HOST ?? 'api-test.quorvel.example',
  releaseWsHost: env.VITE_RELEASE_WS_HOST ?? 'ws.quorvel.example',
  testWsHost: env.VITE_TEST_WS_HOST ?? 'ws-test.quorvel.example',
  releaseWebHost: env.VITE_RELEASE_WEB_HOST ?? 'www.quorvel.example',
  /** Pictures on this domain can be asked for in other sizes. */
  brandDomain: env.VITE_BRAND_DOMAIN ?? 'quorvel.example',
  /** The app's key at the push service. It has no default: only a build that is given one can connect. */
  wsAccessKey: env.VITE_WS_ACCESS_KEY ?? '',
  /** A developer's build: errors are not sent to the crash reporter. */
  isDebug: env.VITE_IS_DEBUG === 'true',
};
