/** The device's screen: safe-area insets, orientation, status bar and wake lock. */
import { HostValue } from './host_value';
import { platformChannel } from './platform_channel';

/** In logical pixels. */
export interface Insets {
  top: number;
  bottom: number;
  left: number;
  right: number;
}

export const insets = new HostValue<Insets>('insets', { top: 0, bottom: 0, left: 0, right: 0 });

export const orientation = {
  async lock(to: 'portrait' | 'landscape' | 'all'): Promise<void> {
    await platformChannel.invoke('lockOrientation', to);
  },
};

export const statusBar = {
  /** 'light' icons for dark pages, 'dark' icons for light ones. */
  async setIcons(icons: 'light' | 'dark'): Promise<void> {
    await platformChannel.invoke('setStatusBarIcons', icons);
  },
};

export const keepAwake = {
  async set(on: boolean): Promise<void> {
    await platformChannel.invoke('keepAwake', on);
  },
};
