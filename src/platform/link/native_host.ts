/**
 * The link to a native host: each message of `link.ts` is one JSON string.
 *
 * - The app sends with `nativeHost.postMessage(text)`. The host injects that object before the app starts
 *   (Android: a web message listener named "nativeHost"; iOS: a script message handler of that name).
 * - The host sends by evaluating `nativeHostMessage(text)` in the page.
 * - Types that JSON lacks are tagged objects: {"$int": "7251…"} is a 64-bit integer, {"$real": "3"} a number that must
 *   stay floating-point, {"$bytes": "…"} base64 bytes, {"$map": {…}} a map whose only key begins with "$".
 *
 * `docs/native_host.md` shows the host's side.
 */

import { reportUncaught } from '../report';
import type { HostMessage, HostPort } from './link';
import { fromJson, toJson } from './values';

interface TextPort {
  postMessage(text: string): void;
}

export function encodeMessage(message: HostMessage): string {
  return JSON.stringify(toJson(message));
}

export function decodeMessage(text: string): HostMessage {
  return fromJson(JSON.parse(text)) as HostMessage;
}

/** Returns the port to the native host, or `undefined` if there is none. */
export function nativeHostPort(): HostPort | undefined {
  const scope = globalThis as any;
  const native: TextPort | undefined = scope.nativeHost ?? scope.webkit?.messageHandlers?.nativeHost;
  if (!native) return undefined;
  const port: HostPort = { onMessage: null, post: (message) => native.postMessage(encodeMessage(message)) };
  scope.nativeHostMessage = (text: string) => {
    try {
      receive(port, text);
    } catch (error) {
      reportUncaught(error);
    }
  };
  return port;
}

/** Delivers a message. If its values can't be decoded, fails the call it belongs to, so neither side waits for ever. */
function receive(port: HostPort, text: string): void {
  let message: HostMessage;
  try {
    message = decodeMessage(text);
  } catch (error) {
    const { type, id } = JSON.parse(text);
    message = { type: 'error', id, code: 'undecodable', message: String(error), details: null };
    if (type === 'call') port.post(message);
    if (type !== 'reply' && type !== 'error') throw error;
  }
  port.onMessage?.(message);
}
