/** What the app runs on. Known once the host is connected. */
import { askHost } from '../time_limit';
import { platformChannel } from './platform_channel';

export type DevicePlatform = 'android' | 'ios';

class Device {
  private info?: { platform: DevicePlatform; processId: number };

  get platform(): DevicePlatform {
    return this.known.platform;
  }

  get isIOS(): boolean {
    return this.platform === 'ios';
  }

  get isAndroid(): boolean {
    return this.platform === 'android';
  }

  /** Changes on every launch. */
  get processId(): number {
    return this.known.processId;
  }

  start(info: { platform: DevicePlatform; processId: number }): void {
    this.info = info;
  }

  private get known() {
    if (!this.info) throw new Error('The device is unknown until the host is connected');
    return this.info;
  }
}

export const device = new Device();

/** Terminates the app's process. */
export async function exitApp(): Promise<void> {
  await askHost(platformChannel, 'exitApp');
}
