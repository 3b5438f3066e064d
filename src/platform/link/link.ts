/**
 * The link between the app and its host. Both ends exchange `HostMessage`s over a `HostPort`: an in-page host provides
 * its port directly (`page_host.ts`), a native host sends the same messages as JSON (`native_host.ts`).
 */
import type { MethodHandler, Subscription } from './channel';

export interface HostLink {
  invoke(channel: string, method: string, args: unknown): Promise<unknown>;
  setHandler(channel: string, handler: MethodHandler | null): void;
  listen(channel: string, onData: (event: any) => void, onError?: (error: unknown) => void): Subscription;
}

/** Each side numbers its own calls; a reply carries the id of its call. */
export type HostMessage =
  | { type: 'call'; id: number; channel: string; method: string; args: unknown }
  | { type: 'reply'; id: number; value: unknown }
  | { type: 'error'; id: number; code: string; message: string; details: unknown }
  | { type: 'missing'; id: number }
  | { type: 'listen' | 'cancel'; channel: string }
  | { type: 'event'; channel: string; value: unknown }
  | { type: 'event_error'; channel: string; code: string; message: string; details: unknown };

/** Carries messages in order and never delivers one before `post` has returned. */
export interface HostPort {
  post(message: HostMessage): void;
  /** Set by the receiver before the first message can arrive. */
  onMessage: ((message: HostMessage) => void) | null;
}

let current: HostLink | undefined;

export function link(): HostLink {
  if (!current) throw new Error('The app has no host yet');
  return current;
}

export function setLink(next: HostLink | undefined): void {
  current = next;
}
