/**
 * The channel reference of docs/native_host.md, as data. The stand-in holds each message between the app and itself
 * against it, and the tests each call that the app makes, so the reference stays true.
 */
import type { HostMessage, HostPort } from '@/platform/link/link';
import documentation from '../../docs/native_host.md?raw';
import { type Method, type Type, TypeChecker, TypeReader } from './reference_types';

type Channels = Record<string, Record<string, Method>>;

/** By channel. `ID` in a channel's name stands for a view's or a player's id. */
export const appCalls: Channels = {};
const hostCalls: Channels = {};
export const events: Record<string, Type> = {};
const types: Record<string, Type> = {};
const checker = new TypeChecker(types);

for (const section of documentation.split('\n## Channel reference')[1]!.split('\n### ').slice(1)) {
  const channel = /^`(.+)`/.exec(section)?.[1] ?? '';
  // A second block has the host's calls on the channel.
  const [first, second] = [...section.matchAll(/```ts\n(.*?)```/gs)].map(([, code]) => code!);
  if (first) readBlock(first, appCalls, channel);
  if (second) readBlock(second, hostCalls, channel);
}

function readBlock(code: string, channels: Channels, channel: string): void {
  const reader = new TypeReader(code);
  while (!reader.isAtEnd) {
    const name = reader.next();
    if (name === 'type') {
      const defined = reader.next();
      if (types[defined]) throw new Error(`The reference defines ${defined} twice`);
      reader.expect('=');
      types[defined] = reader.type();
    } else if (name.startsWith("'")) {
      reader.expect(':');
      events[name.slice(1, -1)] = reader.type();
    } else {
      channels[channel] = { ...channels[channel], [name]: reader.method() };
    }
    reader.expect(';');
  }
}

const withoutId = (channel: string) => channel.replace(/\d+$/, 'ID');

/** Describes how a call by the app differs from the reference, if it does. */
export function callMismatch(channel: string, method: string, args: unknown): string | undefined {
  const type = appCalls[withoutId(channel)]?.[method]?.args;
  return type ? checker.mismatch(type, args, `${channel} ${method}`) : `${channel} ${method} is unknown`;
}

/** Returns a port for the app that reports each message, in either direction, that is not as documented. */
export function checkedPort(port: HostPort, report: (mismatch: string) => void): HostPort {
  /** The calls that wait for a reply: their names and the types of their replies. */
  const ofApp = new Map<number, [name: string, reply: Type]>();
  const ofHost: typeof ofApp = new Map();

  const mismatch = (message: HostMessage, calls: Channels, made: typeof ofApp, received: typeof ofApp) => {
    if (message.type === 'call') {
      const method = calls[withoutId(message.channel)]?.[message.method];
      const name = `${message.channel} ${message.method}`;
      if (!method) return `${name} is unknown`;
      made.set(message.id, [name, method.reply]);
      return checker.mismatch(method.args, message.args, name);
    }
    if (message.type === 'reply') {
      const [name, type] = received.get(message.id) ?? [];
      received.delete(message.id);
      return type && checker.mismatch(type, message.value, `The reply to ${name}`);
    }
    if (message.type !== 'listen' && message.type !== 'event') return undefined;
    const type = events[withoutId(message.channel)];
    if (!type) return `${message.channel} is unknown`;
    return message.type === 'event' ? checker.mismatch(type, message.value, message.channel) : undefined;
  };
  const check = (found: string | undefined) => found && report(found);

  const checked: HostPort = {
    onMessage: null,
    post: (message) => {
      check(mismatch(message, appCalls, ofApp, ofHost));
      port.post(message);
    },
  };
  port.onMessage = (message) => {
    check(mismatch(message, hostCalls, ofHost, ofApp));
    checked.onMessage?.(message);
  };
  return checked;
}
