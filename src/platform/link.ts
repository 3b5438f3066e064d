/**
 * The one link between the app and its host. A host in the same page hands over a `HostPort`; a native host outside
 * the page speaks the same messages as text.
 */
import type { MethodHandler, Subscription } from './channel';

export interface HostLink {
  invoke(channel: string, method: string, args: unknown): Promise<unknown>;
  setHandler(channel: string, handler: MethodHandler | null): void;
  listen(channel: string, onData: (event: any) => void, onError?: (error: unknown) => void): Subscription;
}

let current: HostLink | undefined;

export function link(): HostLink {
  if (!current) throw new Error('The app has no host yet');
  return current;
}

export function setLink(next: HostLink | undefined): void {
  current = next;
}
