/*
 * Runs the server's `handle` behind a real HTTP server on a local port and checks it from outside,
 * as the app would use it. Before each test a page request fetches a new cookie, which stands for
 * a device; the helpers then send that cookie and an account with every request. Operations travel
 * as encoded protocol messages through `call`, a tester's orders as JSON through `order`, and both
 * go through `ask`. The server is shared by all tests, so they stay apart only through their
 * cookies.
 */
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { type OperationName, operationList, type RequestOf, type ResponseOf } from '@/protocol/client/operations';
import * as messages from '@/protocol/common';
import { Message } from '@/protocol/message';
import { ACCOUNT_HEADER, writeAccount } from '../contract';
import { handle } from '.';
import { answers } from './areas';
import type { Orders } from './control';

const avatarUrl = 'https://static.example/a';
/**
 * The default account of the helpers. `isNew` matters: the same request from an account that isn't
 * new reports the introduction as finished.
 */
const learner = { id: '7', name: '小林', avatarUrl, gender: 2, phone: '13800000001', isNew: true };
const { ReqOfGetNewUserLabel, ReqOfGetUserInfo, ReqOfPullNotice, ReqOfSetUserInfo } = messages;

let server: Server;
let address: string;
/**
 * Set anew before each test; a test may overwrite it to act as another device.
 */
let cookie: string;

beforeAll(async () => {
  // The third argument is what `handle` falls back on for requests that aren't its own. Its fixed
  // text lets `beforeEach` recognise that this path was taken.
  server = createServer((request, response) => handle(request, response, () => response.end('the app')));
  // Port 0 lets the system choose a free port. It is known only once the server listens, so the
  // address can't be built before this promise resolves.
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  address = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
});
afterAll(() => server.close());

beforeEach(async () => {
  const page = await fetch(`${address}/index.html`);
  expect(await page.text()).toBe('the app');
  // Keeps the `name=value` part and drops the attributes, which don't belong in a request's
  // `Cookie` header.
  cookie = page.headers.get('set-cookie')!.split(';')[0]!;
});

/**
 * Node's `fetch` keeps no cookies between requests, so the cookie is added by hand. `headers`
 * comes after `...init`, otherwise the caller's headers would replace the merged ones.
 */
function ask(path: string, init: RequestInit = {}, account = learner): Promise<Response> {
  const headers = { ...init.headers, cookie, [ACCOUNT_HEADER]: account && writeAccount(account) };
  return fetch(address + path, { ...init, headers });
}

/**
 * Looks up method, path and response type in `operationList`, so a test names only the operation.
 * The request is encoded for POST alone; for other methods its fields are not sent. The cast to
 * one message type serves just to reach `encode`.
 */
async function call<Name extends OperationName>(name: Name, request: RequestOf<Name>, account = learner) {
  const { method, path, response: type } = operationList.find((operation) => operation.name === name)!;
  const init = method === 'POST' ? { method, body: (request as messages.ReqOfGetWsMsg).encode() } : {};
  const response = await ask(path, init, account);
  // The message is the bare status, which lets a test expect a rejection with `'503'`.
  if (!response.ok) throw new Error(`${response.status}`);
  // `decode` is a static method that builds an instance of its `this`, so it is called on the
  // operation's response class.
  return Message.decode.call(type, new Uint8Array(await response.arrayBuffer())) as ResponseOf<Name>;
}

const order = async (orders: Orders) =>
  (await ask('/sample/control', { method: 'POST', body: JSON.stringify(orders) })).json();

test('every operation has an answer', () => {
  // Comparing the filtered names with an empty list, instead of checking a boolean, makes a
  // failure show which operations lack an answer.
  expect(operationList.map(({ name }) => name).filter((name) => !answers[name])).toEqual([]);
});

test("a login inherits the guest's answers on this device, and other users don't see them", async () => {
  // The account changes from id 0 to id 7 while the cookie stays, which is what makes the login
  // inherit the role.
  const guest = { ...learner, id: '0' };
  const role = messages.UserRoleType.UserRoleTypeWorker;
  await call('SetUserInfo', ReqOfSetUserInfo.from({ userRole: role }), guest);

  const label = await call('GetNewUserLabel', new ReqOfGetNewUserLabel());
  // The role is already known from the guest, so the next step is the level.
  expect(label.progress).toBe(messages.NewUserProgress.ProgressLevelSelect);
  const { userId, userInfo } = await call('GetUserInfo', new ReqOfGetUserInfo());
  expect([userId, userInfo.nickName, userInfo.phone, userInfo.userRole.role]).toEqual([
    7n,
    '小林',
    '13800000001',
    role,
  ]);

  const known = { ...learner, id: '8', isNew: false };
  const { progress } = await call('GetNewUserLabel', new ReqOfGetNewUserLabel(), known);
  expect(progress).toBe(messages.NewUserProgress.ProgressFinish);

  // With a new cookie the same account starts without the guest's answers. `has` tells an unset
  // field from one that holds its default value.
  cookie = 'sample_profile=another';
  expect((await call('GetNewUserLabel', new ReqOfGetNewUserLabel())).has('userRole')).toBe(false);
});

test('flags are stored per user', async () => {
  const { ReqOfGetUserSpecialStatus, ReqOfReportUserSpecialEvent, SetUserStatusEvent, SpecialEventType } = messages;
  const setUserStatusEvent = SetUserStatusEvent.from({ status: new Map([['UserNameModified', '1']]) });
  const eventType = SpecialEventType.EVENT_TYPE_SET_STATUS;
  await call('ReportUserSpecialEvent', ReqOfReportUserSpecialEvent.from({ eventType, setUserStatusEvent }));
  const keys = ['UserNameModified', 'UserAvatarModified'];
  const { status } = await call('GetUserSpecialStatus', ReqOfGetUserSpecialStatus.from({ keys }));
  // `UserAvatarModified` was asked for but never set, so it is missing from the map rather than
  // present with an empty value.
  expect([...status]).toEqual([['UserNameModified', '1']]);
});

test('a notice is resent until acknowledged, and a new push brings another', async () => {
  // Channel 1 carries the pop-up and channel 4 the red dot; the notices come back in that order.
  const pull = async () => (await call('PullNotice', ReqOfPullNotice.from({ channels: [1, 4] }))).notices;
  const [popUp, redDot] = await pull();
  expect(popUp!.commonPopUp.id > 0n && popUp!.commonPopUp.button.length === 1).toBe(true);
  expect(redDot!.redDotData.redDotNum).toBe(3n);

  for (const { noticeKey } of [popUp!, redDot!]) {
    await call('NoticeShowAck', messages.ReqOfNoticeShowAck.from({ noticeKey }));
  }
  const left = await pull();
  // Acknowledging removes the pop-up, but the red dot's channel still answers, now with an empty
  // key.
  expect(left.map(({ channel, noticeKey }) => [channel, noticeKey])).toEqual([[4, '']]);

  const { messageId } = await order({ notify: [1] });
  expect((await pull()).map(({ channel }) => channel)).toEqual([1, 4]);
  // The offset is exclusive: only messages with a greater id are returned. One below the pushed id
  // therefore finds the message, and the id itself finds nothing.
  const after = (offset: bigint) => call('GetWsMsg', messages.ReqOfGetWsMsg.from({ offset }));
  expect((await after(BigInt(messageId) - 1n)).wsMessages.map(({ content }) => content)).toEqual(['[1]']);
  expect((await after(BigInt(messageId))).wsMessages).toEqual([]);
});

test('a tester can override the responses of one operation or of all', async () => {
  await order({ answering: { operation: 'all', errNo: 10016 } });
  const expired = await ask('/ryn/app/v1/get_user_info');
  // The bytes are a protobuf message with a single field: 0x08 is field 1 as a varint, and 0xa0
  // 0x4e decodes to 32 + 78 * 128 = 10016. Nothing but the error number is sent.
  expect([...new Uint8Array(await expired.arrayBuffer())]).toEqual([0x08, 0xa0, 0x4e]);

  // An order that names an operation and nothing else clears the earlier override; without this,
  // 10016 would still apply to the calls below.
  await order({ answering: { operation: 'all' } });
  // `times: 1` limits the override to one response, so the first call fails and the second
  // succeeds.
  await order({ answering: { operation: 'GetUserInfo', status: 503, times: 1 } });
  await expect(call('GetUserInfo', new ReqOfGetUserInfo())).rejects.toThrow('503');
  expect((await call('GetUserInfo', new ReqOfGetUserInfo())).userId).toBe(7n);

  await order({ answering: { operation: 'GetNewUserLabel', fields: { progress: 5 }, delayMs: 50 } });
  const start = Date.now();
  expect((await call('GetNewUserLabel', new ReqOfGetNewUserLabel())).progress).toBe(5);
  // One millisecond less than the delay, since the timer and `Date.now` may round differently.
  expect(Date.now() - start).toBeGreaterThanOrEqual(49);

  const counts = async () => {
    const { roles, levels } = await call('GetNewUserLabel', new ReqOfGetNewUserLabel());
    return [roles.length, levels.length];
  };
  // `leavesOut: 0` empties `roles` and leaves `levels` alone, as the two counts show.
  await order({ answering: { operation: 'GetNewUserLabel', leavesOut: 0 } });
  expect(await counts()).toEqual([0, 4]);
  await order({ answering: { operation: 'GetNewUserLabel' } });
  expect(await counts()).toEqual([4, 4]);

  await order({ reset: true });
  expect((await call('GetNewUserLabel', new ReqOfGetNewUserLabel())).progress).toBe(0);
  // The reset also cleared the record of requests, so just the one call made since then is listed.
  // Control requests themselves are not recorded.
  expect(await (await ask('/sample/control')).json()).toEqual([
    { operation: 'GetNewUserLabel', userId: '7', request: {} },
  ]);
});

test('an uploaded image is served back; an upload without a file is rejected', async () => {
  const form = new FormData();
  form.append('upfile', new Blob([new Uint8Array([1, 2, 3])], { type: 'image/png' }), 'me.png');
  // No content type is given here, because `fetch` derives it from the form together with the
  // boundary that separates the parts.
  const answer = await ask('/ryn/app/v1/upload_image', { method: 'POST', body: form });
  const { errNo, url } = messages.RespOfUploadImage.decode(new Uint8Array(await answer.arrayBuffer()));
  expect(errNo).toBe(0);
  // The size suffix does not alter an uploaded picture: the same three bytes come back under their
  // original type, despite the `.jpg`.
  const picture = await ask(`${new URL(url).pathname}~300x300.jpg`);
  expect([...new Uint8Array(await picture.arrayBuffer())]).toEqual([1, 2, 3]);
  expect(picture.headers.get('content-type')).toBe('image/png');
  expect(picture.headers.get('access-control-allow-origin')).toBe('*');

  expect((await ask('/ryn/app/v1/upload_image', { method: 'POST', body: 'none' })).status).toBe(400);
});

// Each path doubles as the name of its test. The first row shows that the suffix sets the size of
// a drawn picture while the type stays SVG.
test.each([
  ['/pictures/hills.svg~300x200.jpg', 'image/svg+xml', 'width="300" height="200"'],
  ['/clips/greeting-3s.json', 'application/json', '{"duration":3000}'],
  ['/m/echo?a=1', 'application/json', '"query":{"a":"1"}'],
  ['/m/user-protocol/', 'text/html; charset=utf-8', '用户协议'],
])('%s', async (path, type, part) => {
  const response = await ask(path);
  expect(response.headers.get('content-type')).toBe(type);
  expect(await response.text()).toContain(part);
});

// `ask` sends GET unless told otherwise, so an operation that expects another method gives 405 and
// an unknown one 404. `constructor` is a name that every object inherits, and it must not count as
// a page.
test.each([
  ['/ryn/app/v1/no_such_operation', 404],
  ['/ryn/app/v1/get_ws_msg', 405],
  ['/m/constructor', 404],
])('%s is rejected', async (path, status) => {
  expect((await ask(path)).status).toBe(status);
});
