/*
 * Checks which pages may call the bridge, and what `app.fetch` sends and returns. The authorizer
 * is tested with plain URLs, while the fetch cases go through one helper that fakes the host and
 * hands back both the result and the request that the host received.
 */
import { describe, expect, onTestFinished, test } from 'vitest';
import { buildSettings } from '@/constants/build_settings';
import { VTCommonUrl } from '@/infra/util/url/vt_common_url';
import { fakeHost } from '@/platform/testing';
import { FeedJSBridgeAuthorizer } from './authorizer';
import { FetchWeb } from './fetch_web';

const own = buildSettings.releaseWebHost;

// The host must match as a whole, so a longer name, a subdomain, or the own host placed before an
// `@` or in the path doesn't pass.
test.each([
  [`https://${own}/m/a?b=1`, true],
  [`http://${own}/`, false],
  [`http://${buildSettings.testApiHost}/`, false],
  [`https://${own}.evil.test/`, false],
  [`https://${own}@evil.test/`, false],
  [`https://evil.test/${own}`, false],
  [`https://user.${own}/`, false],
  [`file://${own}/a`, false],
  ['about:blank', false],
  ['', false],
])('%s is trusted: %s', (url, isTrusted) => {
  expect(new FeedJSBridgeAuthorizer().bridgeIsPermitted('app.fetch', url)).toBe(isTrusted);
});

test('http is trusted only on the selected test host', () => {
  const release = VTCommonUrl.host;
  // The host is shared state, so a value left behind would reach later tests.
  onTestFinished(() => void (VTCommonUrl.host = release));
  VTCommonUrl.host = `http://${buildSettings.testApiHost}`;
  const isTrusted = (url: string) => new FeedJSBridgeAuthorizer().bridgeIsPermitted('app.fetch', url);
  expect([`${VTCommonUrl.host}:8080/m/a`, `http://${own}/`].map(isTrusted)).toEqual([true, false]);
});

describe('app.fetch', () => {
  async function fetch(params: object, status_code = 500) {
    const host = fakeHost({
      common: {
        getUserAgent: () => 'Agent',
        getVersion: () => '1.0',
        getNetworkCommonParams: () => ({ device: '小 米&', a: 'common' }),
      },
      project_mode: { isProjectMode: () => false },
      vl_network: { send: () => ({ status_code, body: new TextEncoder().encode('body') }) },
    });
    // Spread last, so that a case can replace a default, as `{ params: null }` does.
    const result = await FetchWeb.fetch({ method: 'GET', url: 'https://a.test/p', params: {}, ...params });
    return { result, request: host.argsOf('vl_network', 'send')[0] };
  }

  // In the third row the page's `%20` stays, while the space, 中, `#` and the lone `%` become
  // `%20`, `%E4%B8%AD`, `%23` and `%25`. In the fourth the page's `a` replaces the common one but
  // keeps its place after `device`.
  test.each([
    [{}, ''],
    [{ url: 'https://a.test/p?', params: { a: 1 } }, '?a=1'],
    [{ url: 'https://a.test/p?b=2', params: { a: '%20 中#5%' } }, '?b=2&a=%20%20%E4%B8%AD%235%25'],
    [{ needCommonParams: true, params: { a: 1 } }, '?device=%E5%B0%8F%20%E7%B1%B3%26&a=1&ryn_version=9'],
  ])('%j has the query %s', async (params, query) => {
    expect((await fetch(params)).request.url).toBe(`https://a.test/p${query}`);
  });

  test.each([
    [undefined, 'a=1', 'application/x-www-form-urlencoded'],
    ['json', '{"a":1}', 'application/json'],
  ])("posts as %s with the app's user agent", async (requestType, body, type) => {
    const header = { 'user-agent': 'page', 'content-type': 'text/plain', n: 1 };
    const { request } = await fetch({ method: 'POST', requestType, data: { a: 1 }, header });
    expect(new TextDecoder().decode(request.body)).toBe(body);
    // `Headers` joins equal names regardless of case, so a page's user agent left beside the app's
    // would fail the match.
    expect(Object.fromEntries(new Headers(request.headers))).toMatchObject({
      'user-agent': 'Agent quorvelKx/1.0 (android)',
      'content-type': `${type}; charset=utf-8`,
      n: '1',
    });
  });

  test('any status is a result, and a request without a response is code 0', async () => {
    expect((await fetch({})).result).toEqual({ status: 500, response: 'body' });
    expect((await fetch({}, 0)).result).toEqual({ code: 0 });
  });

  // These are refused while the request is built, before the `try`, and so reject instead of
  // giving code 0.
  test.each([{ method: 'get' }, { params: null }, { header: 'a' }])('rejects %j', async (params) => {
    await expect(fetch(params)).rejects.toThrow();
  });
});
