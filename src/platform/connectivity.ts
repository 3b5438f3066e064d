/** How the device is connected. */
import type { Subscription } from './channel';
import { platformChannel, platformEvents } from './platform_channel';

export type Connection = 'none' | 'mobile' | 'wifi' | 'other';

export const connectivity = {
  check(): Promise<Connection> {
    return platformChannel.invoke<Connection>('getConnection');
  },

  /** Subscribes to changes. */
  listen(listener: (connection: Connection) => void): Subscription {
    return platformEvents('connection').listen(listener);
  },
};
