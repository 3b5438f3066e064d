/** How the device is connected. */

import { askHost } from '../time_limit';
import { platformChannel } from './platform_channel';

export type Connection = 'none' | 'mobile' | 'wifi' | 'other';

export const connectivity = {
  check(): Promise<Connection> {
    // The type argument is gone at run time, so the reply isn't checked against `Connection` here.
    return askHost<Connection>(platformChannel, 'getConnection');
  },
};
