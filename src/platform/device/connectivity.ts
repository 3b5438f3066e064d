/** How the device is connected. */

import type { Subscription } from '../link/channel';
import { askHost } from '../time_limit';
import { platformChannel, platformEvents } from './platform_channel';

export type Connection = 'none' | 'mobile' | 'wifi' | 'other';

export const connectivity = {
  check(): Promise<Connection> {
    return askHost<Connection>(platformChannel, 'getConnection');
  },

  /** Subscribes to changes. */
  listen(listener: (connection: Connection) => void): Subscription {
    return platformEvents('connection').listen(listener);
  },
};
