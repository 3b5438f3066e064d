/*
 * Checks how query values are encoded and how the web page addresses follow the host that is
 * reported as current.
 */
import { expect, it } from 'vitest';
import { buildSettings } from '@/constants/build_settings';
import { fakeHost } from '@/platform/testing';
import { URLQueryParams } from './query_params';
import { VTCommonUrl } from './vt_common_url';

it('form-encodes query values', () => {
  // The space in the key `a b` and the key `字` stay as they are, while the same kinds of
  // characters in values are escaped.
  const query = new URLQueryParams({ 'a b': "x y&=~-._!'()*", n: 12, 字: '好' });
  expect(String(query)).toBe('a b=x+y%26%3D~-._%21%27%28%29%2A&n=12&字=%E5%A5%BD');
  expect(String(new URLQueryParams({}))).toBe('');
});

it('switches to the test host, except for URLs that were already read', async () => {
  let server = 'elsewhere';
  fakeHost({ project_mode: { getServerHost: () => server } });
  const released = `https://${buildSettings.releaseWebHost}`;
  await VTCommonUrl.fetchCurrentHost();
  expect(VTCommonUrl.userProtocol).toBe(`${released}/m/user-protocol/`);
  server = buildSettings.testApiHost;
  await VTCommonUrl.fetchCurrentHost();
  // Read before the switch, so it comes from the cache; `privacyProtocol` is first read after it
  // and gets the new host.
  expect(VTCommonUrl.userProtocol).toBe(`${released}/m/user-protocol/`);
  expect(VTCommonUrl.privacyProtocol).toBe(`http://${server}/m/private-protocol`);
});
