/** App update information. */
import { leaveApp } from '../lifecycle';
import type { ChannelMethods, World } from '../world';

/**
 * Reports the `update` switch as JSON, or null when none is set; updating leaves the app for the
 * store.
 */
export function updateChannel(world: World): ChannelMethods {
  return {
    update: () => {
      leaveApp(world, 'The store shows the new version.');
      return true;
    },
    fetchUpdateInfo: () => (world.switches.update ? JSON.stringify(world.switches.update) : null),
  };
}
