/** The notification permission and its system settings page. */
import { leaveApp } from '../lifecycle';
import type { ChannelMethods, World } from '../world';

export function notificationChannel(world: World): ChannelMethods {
  // Returns the handler for a button, so the permission changes when the tester taps and not when
  // the list is built.
  const allow = (on: boolean) => () => {
    world.switches.notifications = on;
  };
  return {
    // The answer is a number, 1 or 0, and not a boolean.
    hasPermission: () => (world.switches.notifications ? 1 : 0),
    openNotificationSetting: () =>
      leaveApp(world, "The system's notification settings are open.", [
        { label: 'Allow notifications', run: allow(true) },
        { label: 'Refuse notifications', run: allow(false) },
      ]),
  };
}
