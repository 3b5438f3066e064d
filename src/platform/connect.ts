/** Finds the host when the app starts. */

import { debugPrint } from './debug_print';
import { type DevicePlatform, device } from './device/device';
import { lifecycle } from './device/lifecycle';
import { platformChannel } from './device/platform_channel';
import { insets } from './device/screen';
import { type HostPort, setLink } from './link/link';
import { MessageLink } from './link/message_link';
import { nativeHostPort } from './link/native_host';
import { askHost } from './time_limit';

declare global {
  /** Set by a host in the app's own page before the app starts. */
  var pageHostPort: HostPort | undefined;
}

/** Call once, before using anything else in this layer. Rejects if the page was opened without a host. */
export async function connectHost(): Promise<void> {
  const port = globalThis.pageHostPort ?? nativeHostPort();
  if (!port) throw new Error('This page needs its host app: none has introduced itself');
  await connectTo(port);
}

export async function connectTo(port: HostPort): Promise<void> {
  setLink(new MessageLink(port));
  // A host that can't describe the device gets defaults rather than a blank page.
  const info = await askHost<any>(platformChannel, 'getDevice').catch(debugPrint);
  device.start({ platform: info?.platform ?? guessPlatform(), processId: info?.processId ?? Date.now() });
  lifecycle.start(info?.lifecycle ?? 'resumed');
  insets.start({ top: 0, bottom: 0, left: 0, right: 0, ...info?.insets });
}

function guessPlatform(): DevicePlatform {
  return /iPhone|iPad|Macintosh/.test(globalThis.navigator?.userAgent ?? '') ? 'ios' : 'android';
}
