/** How the device is connected. */

import type { Subscription } from './channel';
import { platformChannel, platformEvents } from './platform_channel';
import { askHost } from './time_limit';

export type Connection = 'none' | 'mobile' | 'wifi' | 'other';

export const connectivity = {
  check(): Promise<Connection> {
    // Asks once for the present state. Later changes arrive only through `listen`, so a caller
    // that needs to stay current has to use both.
    return askHost<Connection>(platformChannel, 'getConnection');
  },

  /** Subscribes to changes. */
  listen(listener: (connection: Connection) => void): Subscription {
    return platformEvents('connection').listen(listener);
  },
};
