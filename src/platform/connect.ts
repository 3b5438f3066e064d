/** Finds the host when the app starts. */
import { device } from './device';
import { lifecycle } from './lifecycle';
import { type HostPort, setLink } from './link';
import { MessageLink } from './message_link';
import { nativeHostPort } from './native_host';
import { platformChannel } from './platform_channel';
import { insets } from './screen';

declare global {
  /** Set by a host in the app's own page before the app starts. */
  var pageHostPort: HostPort | undefined;
}

/** Call once, before anything else of this layer is used. Fails when the page was opened without a host. */
export async function connectHost(): Promise<void> {
  const port = globalThis.pageHostPort ?? nativeHostPort();
  if (!port) throw new Error('This page needs its host app: none has introduced itself');
  await connectTo(port);
}

export async function connectTo(port: HostPort): Promise<void> {
  setLink(new MessageLink(port));
  const info = await platformChannel.invoke<any>('getDevice');
  device.start(info);
  lifecycle.start(info.lifecycle);
  insets.start(info.insets);
}
