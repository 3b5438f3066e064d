/*
 * Drives the push modules end to end against a fake host and a fake server: account events log
 * users in and out, raw frames enter through the host's event channel, and the assertions look at
 * the server's requests, the stored message id and the notices that reach an observer. The host
 * and the singletons under test live across tests, while the server, the observer's records and
 * the fake clock are renewed before each one. Time moves only when a test advances it, so each
 * emitted event is followed by a short settling step.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { SpKeys } from '@/constants/sp_keys';
import { SpUtil } from '@/infra/util/sp_util';
import { LoginService } from '@/modules/login/login_service';
import { setupKXNetwork } from '@/network_config';
import { type FakeHost, fakeHost } from '@/platform/testing';
import { type FakeServer, fakeServer } from '@/protocol/client/testing';
import {
  CommonPopUp,
  type ReqOfGetWsMsg,
  RespOfGetWsMsg,
  RespOfNoticeShowAck,
  RespOfPullNotice,
  WSChannel,
  WSNotice,
  WsMessage,
} from '@/protocol/common';
import { type AckCallback, WSChannelManager, type WSChannelObserver } from './channel_message';
import { WsChannelManager } from './ws';

const PUSH = 'plugins.vantoria.io/wschannel';
const ACCOUNT = 'plugins.vantoria.io/account_event';
const POP_UP = WSChannel.CHANNEL_MY_TAB_POP_UP;
const GROUP = WSChannel.CHANNEL_MY_STUDY_GROUP_RED_DOT;
const MAIL = WSChannel.CHANNEL_INTERNAL_MESSAGE_RED_DOT;

let host: FakeHost;
let server: FakeServer;
let ack: AckCallback;
let shown: [WSChannel, string[]][];
/** The server's stored push messages: channels by message id. */
let kept: Record<number, unknown>;

/**
 * Stands in for the page code: it accepts every notice, records only the keys, and hands the
 * acknowledge callback to the tests through `ack`.
 */
const observer: WSChannelObserver = {
  observedChannels: [POP_UP, GROUP, MAIL],
  canProcess: () => true,
  setupChannelMessage: (channel, notices) => void shown.push([channel, notices.map((notice) => notice.noticeKey)]),
  registerAckCallback: (callback) => {
    ack = callback;
  },
};

/**
 * One millisecond is enough for zero-delay timers and the promises they release, yet far from the
 * 30 second catch-up tick.
 */
const settle = () => vi.advanceTimersByTimeAsync(1);
const pulled = () => server.requestsOf('PullNotice').map((request) => request.channels);

async function login(userID: number) {
  host.emit(ACCOUNT, { type: 1, status: true, userID });
  await settle();
}

async function logout() {
  host.emit(ACCOUNT, { type: 1, status: false });
  await settle();
}

/**
 * A string is sent as UTF-8 bytes, whereas bytes and null pass unchanged so that tests can send
 * undecodable or absent payloads.
 */
async function frame(text: string | Uint8Array | null) {
  const payload = typeof text === 'string' ? new TextEncoder().encode(text) : text;
  host.emit(`${PUSH}.event`, { event_name: 'receive_message_event', value: { sequence_id: 5, payload } });
  await settle();
}

/**
 * The channel list is encoded twice because `content` must itself be a string of JSON. Without an
 * id, `JSON.stringify` drops `msg_id`, and the message is handled outside the numbered order.
 */
const push = (channels: unknown, id?: unknown) =>
  frame(JSON.stringify({ type: 1, content: JSON.stringify(channels), msg_id: id }));

async function connection(status: number) {
  host.emit(`${PUSH}.event`, { event_name: 'connection_changed_event', value: { connection_status: status } });
  await settle();
}

/**
 * The fallback is undefined rather than the 0n that the sequence uses, so a test can tell "nothing
 * stored" from a stored id.
 */
const remembered = async () => (await SpUtil.getInstance()).getInt(SpKeys.wsMsgId, undefined);
const remember = async (id: bigint) => void (await (await SpUtil.getInstance()).putInt(SpKeys.wsMsgId, id));

/**
 * Answers like a server that returns only what lies strictly after the offset: with ids 10 and 12
 * kept and offset 11, only 12 is sent.
 */
function sendKept({ offset }: ReqOfGetWsMsg) {
  const wsMessages = Object.entries(kept)
    .filter(([id]) => BigInt(id) > offset)
    .map(([id, channels]) => WsMessage.from({ msgId: BigInt(id), content: JSON.stringify(channels) }));
  return RespOfGetWsMsg.from({ wsMessages });
}

beforeEach(async () => {
  // Must precede `init`, which starts the catch-up timer and has to do so on this test's fake
  // clock.
  vi.useFakeTimers();
  vi.spyOn(console, 'log').mockImplementation(() => {});
  shown = [];
  kept = {};
  // Built for the first test only, because the singletons that talk to the host outlive a single
  // test.
  if (!host) {
    host = fakeHost({
      project_mode: { isProjectMode: () => false },
      common: {
        // This device id is 2^53 + 1, the first integer that a double cannot hold, so a detour
        // through `Number` would show up in the configuration.
        getAppInfo: () => ({ device_id: '9007199254740993', iid: '8', sid: 'sid' }),
        getUserAgent: () => 'agent',
        getVersion: () => '1',
      },
      mirel: { mirel_info: () => null, mirel_error: () => null },
      [PUSH]: {
        configure: () => null,
        connect: () => null,
        disconnect: () => null,
        isConnected: () => ({ result: { isConnected: true } }),
      },
    });
    setupKXNetwork();
    LoginService.instance;
    fakeServer(host);
    await settle();
  }
  WsChannelManager.instance.init();
  await login(1);
  // Drops the calls of the login above, so that a test counts only the calls it causes itself.
  host.calls.length = 0;
  server = fakeServer(host, {
    GetWsMsg: sendKept,
    PullNotice: () => new RespOfPullNotice(),
    NoticeShowAck: () => new RespOfNoticeShowAck(),
  });
  WSChannelManager.addChannelObserver(observer);
});

// Logging out also clears the stored message id for the next test. It has to come before the real
// timers return, because `settle` advances the fake ones.
afterEach(async () => {
  WSChannelManager.removeChannelObserver(observer);
  await logout();
  vi.useRealTimers();
});

test('connects on login and disconnects on logout, even while the connection is down', async () => {
  host.answer({ [PUSH]: { isConnected: () => ({ result: { isConnected: false } }) } });
  const calls = () => host.calls.filter((call) => call.channel === PUSH).map((call) => call.method);
  await logout();
  // There is no `isConnected` query in between: the manager asked for this connection itself, so
  // it disconnects whatever the current state is.
  expect(calls()).toEqual(['disconnect']);
  await login(2);
  expect(calls().slice(1)).toEqual(['configure', 'connect']);
  expect(host.argsOf(PUSH, 'configure')[0].configuration_struct).toMatchObject({
    app_id: 3024,
    fpid: 77,
    device_id: 2n ** 53n + 1n,
    install_id: 8,
    app_version: 10000,
    session_id: 'sid',
    urls: ['wss://ws.quorvel.example/ws/v2'],
    channel_id: null,
  });
});

test.each([
  [PUSH, 'configure', null],
  [PUSH, 'connect', null],
  [PUSH, 'disconnect', null],
  ['preferences', 'remove', true],
  ['preferences', 'set', true],
])('a failure of %s %s does not crash', async (channel, method, usualReply) => {
  const unhandled = vi.fn();
  process.on('unhandledRejection', unhandled);
  onTestFinished(() => void process.off('unhandledRejection', unhandled));
  // Only the first call fails; later ones give the usual reply, so the rest of the scenario can
  // run normally.
  const failing = vi.fn().mockResolvedValue(usualReply).mockRejectedValueOnce(new Error('The host failed'));
  host.answer({ [channel]: { [method]: failing } });
  await logout();
  await login(2);
  // Gives the catch-up something to fetch. Its id 1 is then persisted, which is what reaches the
  // `preferences` `set` case.
  kept = { 1: [MAIL] };
  await connection(4);
  await vi.advanceTimersByTimeAsync(30_000);
  await logout();
  // Keeps a case from passing merely because its method was never called.
  expect(failing).toHaveBeenCalled();
  expect(unhandled).not.toHaveBeenCalled();
});

test('processes a numbered message once, and fetches the missed ones after a gap', async () => {
  await remember(10n);
  // 11 directly follows 10 and is taken at once. The repeat and the older '10' are not above the
  // stored id, so they are dropped.
  await push([GROUP], 11);
  await push([GROUP], 11);
  await push([MAIL], '10');
  expect(pulled()).toEqual([[GROUP]]);
  expect(await remembered()).toBe(11n);

  // With 11 stored, 10 is filtered out, the double GROUP collapses, 13 names no channels, and the
  // unobserved 9 is not pulled.
  kept = { 10: [MAIL], 12: [GROUP, GROUP, MAIL], 13: 'no list', 14: [MAIL, 9] };
  // The second message arrives during the first one's fetch.
  await Promise.all([push([MAIL], 14), push([MAIL], 14)]);
  // One fetch serves both messages: the second waits its turn, then finds 14 already stored.
  expect(server.requestsOf('GetWsMsg').map((request) => request.offset)).toEqual([11n]);
  expect(pulled().slice(1)).toEqual([[GROUP, MAIL]]);
  expect(await remembered()).toBe(14n);

  // A fetch without a result leaves the id at 14, so the next gap asks again from there and
  // nothing in between is lost.
  server.answer({ GetWsMsg: () => undefined });
  await push([GROUP], 20);
  expect(await remembered()).toBe(14n);
  server.answer({ GetWsMsg: sendKept });
  kept = { 15: [GROUP], 21: [GROUP] };
  await push([GROUP], 21);
  expect(await remembered()).toBe(21n);
});

test('a request that hangs only delays later messages until it times out', async () => {
  const never = () => new Promise<undefined>(() => {});
  server.answer({ GetWsMsg: never, PullNotice: never });
  await push([GROUP], 2);
  // Waits behind the hanging fetch for 2. Once that gives up with the id still at 0, message 1 is
  // the direct successor and is taken.
  await push([GROUP], 1);
  expect(await remembered()).toBeUndefined();
  await vi.advanceTimersByTimeAsync(30_000);
  expect(await remembered()).toBe(1n);
  expect(pulled()).toEqual([[GROUP]]);

  // GROUP's earlier pull is still in flight here, so this push sends no second request until that
  // one has timed out.
  await push([GROUP]);
  expect(pulled()).toHaveLength(1);
  await vi.advanceTimersByTimeAsync(30_000);
  server.answer({ PullNotice: () => new RespOfPullNotice() });
  await push([GROUP]);
  expect(pulled()).toHaveLength(2);
});

test('message ids keep their full precision', async () => {
  await remember(2n ** 60n);
  // Written as raw text because `JSON.stringify` rejects a bigint and a plain number would be
  // rounded. Rounded to 2^60, the id would equal the stored one and the message would be dropped.
  await frame(`{"type":1,"content":"[${GROUP}]","msg_id": ${2n ** 60n + 1n}}`);
  expect(await remembered()).toBe(2n ** 60n + 1n);
  expect(server.calls).toEqual(['PullNotice']);
});

test.each<[string, string | Uint8Array | null]>([
  ['no content', null],
  ['no UTF-8', new Uint8Array([0xff])],
  ['no JSON', '{'],
  ['no object', '[1]'],
  ['no type', `{"content":"[${GROUP}]","msg_id":1}`],
  ['a type without use', `{"type":0,"content":"[${GROUP}]"}`],
  ['a content that is not a string', `{"type":1,"content":[${GROUP}],"msg_id":1}`],
  ['a content that is not a list', '{"type":1,"content":"{}"}'],
])('a frame with %s is skipped and the next one works', async (_, text) => {
  await frame(text);
  expect(server.calls).toEqual([]);
  // An id that is not a number counts as no id: the channels are processed, but nothing is stored.
  await push([GROUP], 'no number');
  expect(pulled()).toEqual([[GROUP]]);
  expect(await remembered()).toBeUndefined();
});

test('after a connection change, fetches missed messages once on the next tick', async () => {
  kept = { 1: [GROUP] };
  // The events only set a flag, so three changes before the tick lead to a single fetch.
  for (const status of [3, 1, 4]) await connection(status);
  expect(server.calls).toEqual([]);
  await vi.advanceTimersByTimeAsync(30_000);
  expect(server.calls).toEqual(['GetWsMsg', 'PullNotice']);
  await vi.advanceTimersByTimeAsync(60_000);
  expect(server.calls).toHaveLength(2);
});

test('nothing of one user’s messages reaches the next one', async () => {
  let answer = (_: RespOfGetWsMsg) => {};
  server.answer({ GetWsMsg: () => new Promise((resolve) => (answer = resolve)) });
  // 5 leaves a gap after nothing, so user 1's fetch is now pending and is answered only after user
  // 2 has logged in.
  await push([GROUP], 5);
  await logout();
  await login(2);
  answer(RespOfGetWsMsg.from({ wsMessages: [WsMessage.from({ msgId: 5n, content: `[${GROUP}]` })] }));
  await settle();
  expect(await remembered()).toBeUndefined();
  expect(pulled()).toEqual([]);
  await push([MAIL], 1);
  expect(await remembered()).toBe(1n);
  // Switches users without a logout; the changed session alone must clear the id.
  await login(3);
  expect(await remembered()).toBeUndefined();

  let notices = (_: RespOfPullNotice) => {};
  server.answer({ PullNotice: () => new Promise((resolve) => (notices = resolve)) });
  await push([GROUP]);
  await logout();
  await login(1);
  // Keeps the first user's resolver before the next pull overwrites `notices`.
  const old = notices;
  await push([GROUP]);
  old(RespOfPullNotice.from({ notices: [WSNotice.from({ channel: GROUP, noticeKey: 'old' })] }));
  await settle();
  expect(shown).toEqual([]);
  notices(RespOfPullNotice.from({ notices: [WSNotice.from({ channel: GROUP, noticeKey: 'new' })] }));
  await settle();
  expect(shown).toEqual([[GROUP, ['new']]]);
});

test('pop-ups are shown one at a time', async () => {
  const notice = (key: string, channel = POP_UP) => WSNotice.from({ channel, noticeKey: key });
  const give = (...notices: WSNotice[]) => server.answer({ PullNotice: () => RespOfPullNotice.from({ notices }) });
  give(notice('a'), notice('m', MAIL));
  await push([POP_UP, 9, 0, MAIL, 'text']);
  expect(pulled()).toEqual([[POP_UP, MAIL]]);
  expect(shown).toEqual([
    [POP_UP, ['a']],
    [MAIL, ['m']],
  ]);

  // While pop-up 'a' is open, these pushes are held back. The acknowledgement then releases one
  // pull for both.
  await push([POP_UP]);
  await push([POP_UP]);
  expect(pulled()).toHaveLength(1);
  give(notice('a'), notice('b'));
  ack(notice('a'), false);
  await settle();
  expect(pulled().slice(1)).toEqual([[POP_UP]]);
  expect(shown.at(-1)).toEqual([POP_UP, ['b']]);
  // The server missed the first acknowledgement, so it was resent.
  expect(server.requestsOf('NoticeShowAck').map((one) => [one.noticeKey, one.unsupported])).toEqual([
    ['a', true],
    ['a', true],
  ]);

  ack(notice('b'));
  await settle();
  expect(server.requestsOf('NoticeShowAck').at(-1)).toMatchObject({ noticeKey: 'b', unsupported: false });
  give();
  await push([POP_UP]);
  await push([POP_UP]);
  // One pull at first, one after the acknowledgement of 'a', and two here: an empty answer opens
  // no pop-up, so neither push is held back.
  expect(pulled()).toHaveLength(4);
});

test('an acknowledged pop-up stays closed for its user, whatever key it comes back with', async () => {
  const popUp = (id: bigint, noticeKey = '') =>
    WSNotice.from({ channel: POP_UP, noticeKey, commonPopUp: CommonPopUp.from({ id }) });
  const pull = async (...notices: WSNotice[]) => {
    server.answer({ PullNotice: () => RespOfPullNotice.from({ notices }) });
    await WSChannelManager.instance.pullChannel([POP_UP]);
    // `splice(0)` empties the record, so each pull returns only the keys shown by itself.
    return shown.splice(0).flatMap(([, keys]) => keys);
  };
  expect(await pull(popUp(1n))).toEqual(['']);
  ack(popUp(1n));
  // Both notices with pop-up id 1 are suppressed although their keys differ, which leaves only id
  // 2.
  expect(await pull(popUp(1n), popUp(1n, 'new key'), popUp(2n, 'other'))).toEqual(['other']);
  await login(2);
  expect(await pull(popUp(1n))).toEqual(['']);
});

test('pulls require a user and an observer, and skip channels already in flight', async () => {
  // Both pulls start before either is answered, so the second finds GROUP in flight.
  await Promise.all([
    WSChannelManager.instance.pullChannel([GROUP]),
    WSChannelManager.instance.pullChannel([GROUP]),
    settle(),
  ]);
  expect(pulled()).toEqual([[GROUP]]);
  WSChannelManager.removeChannelObserver(observer);
  await push([GROUP]);
  // Restored before the logout, so that the last pull is refused for the missing user alone.
  WSChannelManager.addChannelObserver(observer);
  await logout();
  await WSChannelManager.instance.pullChannel([GROUP]);
  expect(pulled()).toHaveLength(1);
});
