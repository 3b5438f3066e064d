/*
 * Drives the protocol client from its typed calls down to the fake host, whose `vl_network`
 * channel plays the network: its handlers supply the raw status and body, and `host.calls` shows
 * the method, URL, headers and body that were sent. `api()` builds a client that reports to the
 * two shared spies. The last two tests go through `apiClient()` instead, which builds its client
 * from the shared configuration and keeps it, so they depend on module state.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { VLMivoClient } from '@/packages/qv_network';
import { type FakeHost, fakeHost } from '@/platform/testing';
import * as messages from '@/protocol/common';
import { apiClient, KXNetWorkConfig, mivoClient } from '.';
import { accountServer } from './account_server';
import { operationList } from './operations';
import { createRynClientApi } from './ryn_client_api';
import { fakeServer } from './testing';

const ok = (body = new Uint8Array()) => ({ status_code: 200, body });
const log = vi.fn();
const responseCallback = vi.fn();
let host: FakeHost;

/**
 * The options come last, so a test can replace the spies as well as add settings.
 */
function api(options: ConstructorParameters<typeof VLMivoClient>[1] = {}) {
  return createRynClientApi(new VLMivoClient('api.test', { log, responseCallback, ...options }));
}

// A new host starts with no recorded calls, which lets the tests index `host.calls` from 0.
// `mockReset` also drops an implementation, such as the hook that throws in one of the tests.
beforeEach(() => {
  log.mockReset();
  responseCallback.mockReset();
  host = fakeHost({ vl_network: { send: () => ok() } });
});

test('every operation sends its own messages to its own path', async () => {
  // The common parameter gives every URL a query, even for requests without query fields, so the
  // check below can include the "?" and thereby the end of the path.
  const calls = api({ isHttps: true, commonParams: { ryn_version: '9' } });
  for (const { name, method, path, request, response } of operationList) {
    expect(await calls[name](new request() as never)).toBeInstanceOf(response);
    const sent = host.calls.at(-1)!.args;
    expect(sent.method).toBe(method);
    expect(sent.url.startsWith(`https://api.test${path}?`)).toBe(true);
  }
});

test('a POST sends its message as the body, a GET only its query fields', async () => {
  const calls = api({ commonParams: { ryn_version: '9', scene: 'common' } });
  const answer = messages.RespOfGetWsMsg.from({ errNo: 7, errTips: '稍后' });
  host.answer({ vl_network: { send: () => ok(answer.encode()) } });

  // 2^60 is outside the range in which a number holds every integer, so the field takes a
  // `bigint`.
  const request = messages.ReqOfGetWsMsg.from({ offset: 2n ** 60n });
  const reply = await calls.GetWsMsg(request);
  expect(reply).toMatchObject({ errNo: 7, errTips: '稍后' });
  expect(host.calls[0].args).toEqual({
    method: 'POST',
    url: 'http://api.test/ryn/app/v1/get_ws_msg?ryn_version=9&scene=common',
    headers: { 'User-Agent': 'VLMivoClient', 'Content-Type': 'application/x-protobuf' },
    body: request.encode(),
  });
  // The hook gets the very object that the caller gets, not a second decoding of the body.
  expect(responseCallback.mock.calls[0][1]).toBe(reply);

  const camp = new messages.ReqOfCanJoinCamp();
  await calls.CanJoinCamp(camp);
  // Both the request and the common parameters have a `scene`. The common value wins but keeps the
  // place of the request's field, so `scene` comes before `ryn_version`.
  expect(host.calls[1].args.url).toBe('http://api.test/ryn/app/v1/can_join_camp?scene=common&ryn_version=9');
  expect(host.calls[1].args).not.toHaveProperty('body');

  // Without common parameters, the URLs show what the requests themselves contribute: enums go by
  // name, fields left at their default are still sent, and a request without query fields gets no
  // "?".
  const plain = api();
  camp.scene = messages.GetCampConfigScene.GET_CAMP_CONFIG_SCENE_LANDING;
  await plain.CanJoinCamp(camp);
  await plain.CanJoinCamp(new messages.ReqOfCanJoinCamp());
  await plain.GetLevelInfo(new messages.ReqOfGetLevelInfo());
  await plain.GetUserInfo(new messages.ReqOfGetUserInfo());
  expect(host.calls.slice(2).map((call) => call.args.url.split('/').at(-1))).toEqual([
    'can_join_camp?scene=GET_CAMP_CONFIG_SCENE_LANDING',
    'can_join_camp?scene=GET_CAMP_CONFIG_SCENE_UNKNOWN',
    'get_level_info?scene=',
    'get_user_info',
  ]);
});

// The failures arise at different depths: in the host's handler, in the shape of its reply, in the
// status and in decoding the body. The caller sees the same result for all of them, so only the
// log tells them apart.
test.each<[string, () => unknown, string]>([
  ['a refused exchange', () => ({ status_code: 401 }), 'StatusCode:401'],
  ['a body that is not a message', () => ok(new Uint8Array([0xff])), ''],
  ['a reply that is not a map', () => 'text', 'not a map'],
  ['a reply without a status', () => ({ body: new Uint8Array() }), 'no status'],
  [
    'a host that fails',
    () => {
      throw new Error('host down');
    },
    'host down',
  ],
])('%s resolves with undefined and logs one line', async (_, send, line) => {
  // `answer` merges by method, so this replaces the `send` of `beforeEach` and leaves the built-in
  // device replies in place.
  host.answer({ vl_network: { send } });
  expect(await api().GetUserInfo(new messages.ReqOfGetUserInfo())).toBeUndefined();
  expect(log).toHaveBeenCalledOnce();
  expect(log.mock.calls[0][0]).toContain(line);
});

test('the response hook receives a raw error response; a hook that throws fails the call', async () => {
  host.answer({ vl_network: { send: () => ({ status_code: 500 }) } });
  await api().GetUserInfo(new messages.ReqOfGetUserInfo());
  // With an error status there is no decoded message, so the hook gets the response itself, with
  // its `statusCode`.
  expect(responseCallback.mock.calls[0][1]).toMatchObject({ statusCode: 500 });

  // The exchange succeeds again, which leaves the hook as the only cause of the failure below.
  host.answer({ vl_network: { send: () => ok() } });
  responseCallback.mockImplementation(() => {
    throw new Error('hook');
  });
  expect(await api().GetUserInfo(new messages.ReqOfGetUserInfo())).toBeUndefined();
  expect(log).toHaveBeenLastCalledWith('Error: hook');
});

test('an upload has no content type and bypasses the response hook', async () => {
  const answer = messages.RespOfUploadImage.from({ url: 'u' });
  host.answer({ vl_network: { postMultiPart: () => ok(answer.encode()) } });
  const client = new VLMivoClient('api.test', {
    log,
    responseCallback,
    // The function changes the headers in place and its result is ignored. `A` appears among the
    // sent headers, next to the default ones.
    configHeader: async (headers) => void (headers.A = 'b'),
  });
  // An upload isn't one of the generated operations here, so the caller supplies the decoder for
  // the reply.
  const parse = (bytes: Uint8Array) => messages.RespOfUploadImage.decode(bytes);
  expect(await client.invokeMultiPart('/ryn/app/v1/upload_image', [], parse)).toMatchObject({ url: 'u' });
  expect(host.calls[0].args).toMatchObject({
    url: 'http://api.test/ryn/app/v1/upload_image',
    headers: { 'User-Agent': 'VLMivoClient', 'Content-Type': null, A: 'b' },
  });
  expect(responseCallback).not.toHaveBeenCalled();
});

test('only GET and POST exist', async () => {
  // The cast gets PUT past the type checker. Unlike a failed exchange, which is logged and gives
  // undefined, a wrong method rejects.
  const put = new VLMivoClient('api.test').invoke('', '', '/', 'PUT' as 'POST', {}, undefined, () => 0);
  await expect(put).rejects.toThrow('Unsupported Method:PUT');
});

// `KXNetWorkConfig.shared` must still be unfilled when this test starts, so no earlier test in the
// file may set it.
test('creates the client once, from a complete configuration', async () => {
  const config = KXNetWorkConfig.shared;
  // A missing configuration isn't remembered: the same function gives a client once the fields are
  // filled in.
  expect(await apiClient()).toBeUndefined();
  expect(await mivoClient()).toBeUndefined();
  // The debug mode getter throws, which counts as not being in debug mode. The request therefore
  // goes to `release.test` over HTTPS, and `picked.test` goes unused.
  Object.assign(config, {
    debugModeGetter: async () => {
      throw new Error('no project mode');
    },
    debugModeServerHostGetter: async () => 'picked.test',
    debugModeResponseCallBack: responseCallback,
    onLineResponseCallBack: responseCallback,
    onLineHost: 'release.test',
    userAgentGetter: async () => 'agent',
  } satisfies Partial<KXNetWorkConfig>);
  const client = await apiClient();
  await client!.GetUserInfo(new messages.ReqOfGetUserInfo());
  expect(host.calls.at(-1)!.args).toMatchObject({
    url: 'https://release.test/ryn/app/v1/get_user_info',
    headers: { 'User-Agent': 'agent' },
  });
  // Debug mode now comes too late: the client already exists, and its host stays the same.
  config.debugModeGetter = async () => true;
  expect(await apiClient()).toBe(client);
  expect(await mivoClient()).toHaveProperty('host', 'release.test');
});

test("setting a user's status sends its key with the value 1", async () => {
  // An empty response is enough for success, because its `errNo` is 0 by default.
  const server = fakeServer(host, { ReportUserSpecialEvent: () => new messages.RespOfReportUserSpecialEvent() });
  expect(await accountServer.setSpecialStatus('UserNameModified')).toBe(true);
  const setUserStatusEvent = { status: new Map([['UserNameModified', '1']]) };
  const eventType = messages.SpecialEventType.EVENT_TYPE_SET_STATUS;
  expect(server.requestsOf('ReportUserSpecialEvent')).toEqual([{ eventType, setUserStatusEvent }]);
});
