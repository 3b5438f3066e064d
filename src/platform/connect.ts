/** Finds the host when the app starts. */

import { debugPrint } from './debug_print';
import { type DevicePlatform, device } from './device/device';
import { type LifecycleState, lifecycle } from './device/lifecycle';
import { platformChannel } from './device/platform_channel';
import { type Insets, insets } from './device/screen';
import { type HostPort, setLink } from './link/link';
import { MessageLink } from './link/message_link';
import { nativeHostPort } from './link/native_host';
import { withTimeLimit } from './time_limit';

const DEVICE_TIME_LIMIT_MS = 3000;

interface DeviceInfo {
  platform?: DevicePlatform;
  processId?: number;
  lifecycle?: LifecycleState;
  insets?: Partial<Insets>;
}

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
  // A host that can't describe the device in time gets defaults rather than a blank page.
  const reply = platformChannel.invoke<DeviceInfo | null>('getDevice');
  // Followed before the reply: the app often becomes active at this moment.
  lifecycle.start('resumed');
  let hasChanged = false;
  const changes = lifecycle.listen(() => (hasChanged = true));
  const info = await withTimeLimit(reply, DEVICE_TIME_LIMIT_MS).catch((error) => void debugPrint(error));
  device.start({ platform: info?.platform ?? guessPlatform(), processId: info?.processId ?? Date.now() });
  changes.cancel();
  if (info?.lifecycle && !hasChanged) lifecycle.change(info.lifecycle);
  insets.start(insetsOf(info));
  // The host sends insets only when they change, so take them from a late reply too.
  if (!info) reply.then((late) => late && insets.change(insetsOf(late))).catch(() => {});
}

function insetsOf(info: DeviceInfo | null | undefined): Insets {
  return { top: 0, bottom: 0, left: 0, right: 0, ...info?.insets };
}

function guessPlatform(): DevicePlatform {
  return /iPhone|iPad|Macintosh/.test(globalThis.navigator?.userAgent ?? '') ? 'ios' : 'android';
}
