/**
 * Per-build configuration: hosts, keys and flags. Each default can be overridden at build time by its `VITE_*`
 * environment variable. Never log these values.
 */
const env: Record<string, string | undefined> = import.meta.env ?? {};

const testApiHost = env.VITE_TEST_API_HOST ?? 'api-test.quorvel.example';
const releaseWebHost = env.VITE_RELEASE_WEB_HOST ?? 'www.quorvel.example';

export const buildSettings = {
  /** Host names without a scheme. */
  releaseApiHost: env.VITE_RELEASE_API_HOST ?? 'api.quorvel.example',
  testApiHost,
  releaseWsHost: env.VITE_RELEASE_WS_HOST ?? 'ws.quorvel.example',
  testWsHost: env.VITE_TEST_WS_HOST ?? 'ws-test.quorvel.example',
  releaseWebHost,
  /** The hosts whose https pages may use the JS bridge, comma-separated in the variable. Subdomains are excluded. */
  trustedWebHosts: env.VITE_TRUSTED_WEB_HOSTS?.split(',').map((host) => host.trim()) ?? [releaseWebHost, testApiHost],
  /** The cloud endpoint of the speech engine. */
  speechServerUrl: env.VITE_SPEECH_SERVER_URL ?? 'wss://speech.quorvel.example',
  /** Images on this domain can be resized through a URL suffix. */
  brandDomain: env.VITE_BRAND_DOMAIN ?? 'quorvel.example',
  /** Access key of the push service. There is no default, so a build without one can't connect. */
  wsAccessKey: env.VITE_WS_ACCESS_KEY ?? '',
  /** Each mobile carrier's terms for the one-tap login. */
  mobileTermsUrl: env.VITE_MOBILE_TERMS_URL ?? 'https://www.quorvel.example/m/carrier-terms?carrier=mobile',
  unicomTermsUrl: env.VITE_UNICOM_TERMS_URL ?? 'https://www.quorvel.example/m/carrier-terms?carrier=unicom',
  telecomTermsUrl: env.VITE_TELECOM_TERMS_URL ?? 'https://www.quorvel.example/m/carrier-terms?carrier=telecom',
  /** The customer service's page, used when the server names none. */
  customerServiceUrl: env.VITE_CUSTOMER_SERVICE_URL ?? `https://${releaseWebHost}/m/service`,
  /** These two are shown on the About page. */
  customerServiceEmail: env.VITE_CUSTOMER_SERVICE_EMAIL ?? 'support@quorvel.example',
  rightsLine: env.VITE_RIGHTS_LINE ?? '© 晴砚英语 版权所有',
  /** For the developer tools: two API hosts with their ports, the analytics verifier and the content testers' relay. */
  firstDeveloperHost: env.VITE_FIRST_DEVELOPER_HOST ?? 'dev1.quorvel.example:8080',
  secondDeveloperHost: env.VITE_SECOND_DEVELOPER_HOST ?? 'dev2.quorvel.example:8080',
  eventVerifyUrl: env.VITE_EVENT_VERIFY_URL ?? 'https://events.quorvel.example/verify',
  /** Needs the JS bridge, so it must be an https page on a trusted host. */
  qaRelayUrl: env.VITE_QA_RELAY_URL ?? `https://${testApiHost}/node_websocket`,
  /** Debug builds don't send errors to the crash reporter. */
  isDebug: env.VITE_IS_DEBUG === 'true',
};
