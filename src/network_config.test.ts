/*
 * Checks which replies log the user out, and how hosts, headers and parameters depend on project
 * mode. Each test gets a new fake host, whose answers read `isProjectMode` and `pickedHost` when
 * called, so a test switches modes by assigning these variables. Logouts are observed as calls
 * that the host recorded.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { buildSettings } from './constants/build_settings';
import {
  developerNetwork,
  getNetworkCommonParams,
  getWsUri,
  processUnauthenticated,
  setupKXNetwork,
  tryConfigDebugHeader,
} from './network_config';
import { Account } from './packages/account';
import { HttpResponse } from './packages/vt_network';
import { type FakeHost, fakeHost } from './platform/testing';
import { apiClient } from './protocol/client';
import { ReqOfGetUserInfo, RespOfGetUserInfo } from './protocol/common';

const ACCOUNT = 'plugins.vantoria.io/account_method';
let host: FakeHost;
let isProjectMode: boolean;
let pickedHost: string;

beforeEach(async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  isProjectMode = false;
  pickedHost = 'picked.test';
  host = fakeHost({
    project_mode: { isProjectMode: () => isProjectMode, getServerHost: () => pickedHost },
    common: {
      getUserAgent: () => 'agent',
      getVersion: () => '1',
      getNetworkCommonParams: () => ({ aid: '3024', ryn_version: '1' }),
    },
    [ACCOUNT]: { getLoginStatus: () => true, getUserProfile: () => ({ status: true }), logout: () => ({}) },
  });
  // Has to follow `fakeHost`, so that the account starts over with this host's login status.
  Account.forget();
  await Account.instance.init();
});

afterEach(() => void vi.restoreAllMocks());

/**
 * The number must equal `SESSION_EXPIRED`, or no logout would follow.
 */
const expired = () => RespOfGetUserInfo.from({ errNo: 10016 });
const logouts = () => host.argsOf(ACCOUNT, 'logout');

test('an expired session logs out only the user it belonged to', async () => {
  const { session } = Account.instance;
  processUnauthenticated(RespOfGetUserInfo.from({ errNo: 1 }), session);
  processUnauthenticated(new HttpResponse(401, new Uint8Array()), session);
  processUnauthenticated(undefined, session);
  // Stands for a request sent in an earlier session, whose late reply must not end the current
  // one.
  processUnauthenticated(expired(), session - 1);
  expect(logouts()).toEqual([]);
  processUnauthenticated(expired(), session);
  await vi.waitFor(() => expect(logouts()).toEqual([{ scene: 2 }]));

  // From here the user is logged out, so even an expired reply of the current session must not
  // cause a second logout.
  host.answer({ [ACCOUNT]: { getLoginStatus: () => false } });
  await Account.instance.init();
  processUnauthenticated(expired(), Account.instance.session);
  // Gives a wrongly started logout time to reach the host before the calls are counted.
  await new Promise((resolve) => setTimeout(resolve));
  expect(logouts()).toHaveLength(1);
});

test('outside project mode, uses the release hosts and no debug headers', async () => {
  const headers = {};
  await tryConfigDebugHeader(headers);
  expect(headers).toEqual({});
  expect(await getWsUri()).toBe(`wss://${buildSettings.releaseWsHost}/ws/v2`);
  // The host answers with version 1, but the app's own parameters are spread last and win.
  expect(await getNetworkCommonParams()).toEqual({ aid: '3024', ryn_version: '9' });
});

test('in project mode, uses the selected host over plain HTTP with debug headers and logging', async () => {
  isProjectMode = true;
  setupKXNetwork();
  developerNetwork.log = vi.fn();
  // An enabled entry is split at the colon into name and value; the disabled one must be missing
  // from the headers below.
  developerNetwork.debugHeaderKVMap.set('x-env:boe', true).set('x-off:1', false);
  // The HTTP status is 200, so the logout expected at the end comes from the `errNo` in the body.
  host.answer({ vl_network: { send: () => ({ status_code: 200, body: expired().encode() }) } });
  await (await apiClient())!.GetUserInfo(new ReqOfGetUserInfo());
  const { url, headers } = host.argsOf('vl_network', 'send')[0];
  expect(url).toBe('http://picked.test/ryn/app/v1/get_user_info?ryn_version=9');
  expect(headers).toEqual({
    'User-Agent': 'agent quorvelKx/1 (android)',
    'Content-Type': 'application/x-protobuf',
    'x-env': 'boe',
    'X-VL-ENV': 'ppe_dev',
    'X-USE-PPE': '1',
  });
  expect(developerNetwork.log).toHaveBeenCalledWith(expect.any(URL), expired());
  await vi.waitFor(() => expect(logouts()).toHaveLength(1));

  // Project mode alone doesn't change the push host; the selected server must also be the test
  // host.
  expect(await getWsUri()).toMatch(/^wss:/);
  pickedHost = buildSettings.testApiHost;
  expect(await getWsUri()).toBe(`ws://${buildSettings.testWsHost}/ws/v2`);
});
