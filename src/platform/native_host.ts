/**
 * The link to a native host outside the page: the messages of `link.ts` as JSON texts, one text a message.
 *
 * - The app sends with `nativeHost.postMessage(text)`: an object that the host adds to the page before the app starts
 *   (Android: a web message listener named "nativeHost"; iOS: a script message handler of that name).
 * - The host sends by running `nativeHostMessage(text)` in the page.
 * - What JSON lacks is an object with one marked key: {"$int": "7251…"} a 64-bit integer, {"$real": "3"} a number that
 *   must stay floating-point, {"$bytes": "…"} bytes in base64, {"$map": {…}} a map whose own only key begins with "$".
 *
 * `docs/native_host.md` shows a host's side.
 */
import type { HostMessage, HostPort } from './link';
import { reportUncaught } from './report';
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

/** The port to the native host that opened this page, if one did. */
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
