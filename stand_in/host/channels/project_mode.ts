/** The developer build's switches. */
import type { ChannelMethods, World } from '../world';
import { DEVICE_ID, versionCode } from './common';

export function projectModeChannel({ switches }: World): ChannelMethods {
  return {
    isProjectMode: () => switches.projectMode,
    // An empty host means that none is chosen, which the app receives as null.
    getServerHost: () => switches.serverHost || null,
    isNewUserMode: () => switches.newUserMode,
    switchNewUserMode: (on: boolean) => {
      switches.newUserMode = on;
    },
    // `networkChannel` reads this switch for every request, so the new host counts as an own host
    // immediately.
    switchServer: (host: string) => {
      switches.serverHost = host;
    },
    setTallyoVerify: () => null,
    // Version "1.9.0" gives the build version "10900.1".
    getBuildInfo: () => ({
      channel: 'stand_in',
      device_id: DEVICE_ID,
      build_version: `${versionCode(switches)}.1`,
      update_version_code: versionCode(switches),
    }),
  };
}
