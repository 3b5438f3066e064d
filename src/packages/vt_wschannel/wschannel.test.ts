import { expect, test, vi } from 'vitest';
import { fakeHost } from '@/platform/testing';
import { Wschannel, type WsEvent } from '.';

const CHANNEL = 'plugins.vantoria.io/wschannel';

// One host for all tests: the singleton subscribes to the host that exists when it is first used.
const host = fakeHost();

test('notifies observers in order and drops malformed events', async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const heard: [string, WsEvent][] = [];
  const hear = (name: string) => (event: WsEvent) => void heard.push([name, event]);
  Wschannel.instance.addObserver('a', hear('old'));
  Wschannel.instance.addObserver('b', hear('b'));
  Wschannel.instance.addObserver('a', hear('a'));
  const emit = async (event_name?: string, value?: unknown) => {
    heard.length = 0;
    host.emit(`${CHANNEL}.event`, { event_name, value });
    await new Promise((resolve) => setTimeout(resolve));
    return heard.map(([name, event]) => [name, event.name, event.value]);
  };
  await new Promise((resolve) => setTimeout(resolve));

  expect(await emit()).toEqual([]);
  expect(await emit('connection_changed_event', { connection_status: 'up' })).toEqual([]);
  const change = { status: 4, url: 'wss://x', connectionError: null };
  expect(await emit('connection_changed_event', { connection_status: 4, connection_url: 'wss://x' })).toEqual([
    ['a', 'connection_changed_event', change],
    ['b', 'connection_changed_event', change],
  ]);
  for (const connection_status of [7, -1, null]) {
    expect((await emit('connection_changed_event', { connection_status }))[0][2]).toMatchObject({ status: 0 });
  }
  const frame = { sequence_id: 2n ** 60n, payload: new Uint8Array([1]), headers: { a: 'b' } };
  expect((await emit('receive_message_event', frame))[0][2]).toMatchObject({
    payload: frame.payload,
    sequenceId: 2n ** 60n,
  });
  expect((await emit('receive_message_event', {}))[0][2]).toMatchObject({ payload: null });
  expect(await emit('new', {})).toContainEqual(['a', 'new', null]);
});

test.each([
  [{ result: { isConnected: true } }, true],
  [{ result: { isConnected: '1' } }, true],
  [{ result: { isConnected: 2 } }, true],
  [{ result: { isConnected: '0' } }, false],
  [{ result: { isConnected: 'yes' } }, false],
  [{ result: null }, false],
  [[], false],
  [null, false],
])('the host’s %o means connected: %s', async (reply, connected) => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  host.answer({ [CHANNEL]: { isConnected: () => reply } });
  expect(await Wschannel.instance.isConnected()).toBe(connected);
});
