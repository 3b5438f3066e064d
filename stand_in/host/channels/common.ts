/** App and device information, and the calls that leave the app. */
import { leaveApp } from '../lifecycle';
import type { SwitchValues } from '../switches';
import type { ChannelMethods, World } from '../world';
import type { Accounts } from './accounts';

export const DEVICE_ID = '7041236985214703617';
const INSTALL_ID = '7041236985214769153';

/** "1.9.0" is 10900. */
export function versionCode({ appVersion }: SwitchValues): string {
  // Missing parts count as zero, so "2.1" is 20100. Minor and patch need to stay below 100:
  // "1.100.0" would equal "2.0.0".
  const [major, minor = 0, patch = 0] = appVersion.split('.').map(Number);
  return String(major * 10000 + minor * 100 + patch);
}

/**
 * The methods read the switches when called, so a change of a switch shows in the next answer.
 */
export function commonChannel(world: World, accounts: Accounts): ChannelMethods {
  const { switches, overlay } = world;
  // Leaves the app only if WeChat is installed; the result tells the app whether it opened.
  const openWeChat = () => {
    if (switches.weChatInstalled) leaveApp(world, 'WeChat is open.');
    return switches.weChatInstalled;
  };
  const network = () => ({ ac: switches.network, carrier: switches.carrier, device_platform: switches.platform });

  return {
    // The session id and the token both derive from the current account's session key. Logged out,
    // both are empty strings and the fields remain present.
    getAppInfo: () => ({
      device_id: DEVICE_ID,
      iid: INSTALL_ID,
      version_code: versionCode(switches),
      version_name: switches.appVersion,
      sid: accounts.current?.sessionKey ?? '',
      x_vl_token: accounts.current ? `token-${accounts.current.sessionKey}` : '',
      x_vl_version: '1',
      ...network(),
    }),
    getNetworkCommonParams: () => ({
      device_id: DEVICE_ID,
      iid: INSTALL_ID,
      app_name: 'ryn',
      version_code: versionCode(switches),
      version_name: switches.appVersion,
      language: 'zh',
      ...network(),
    }),
    // The value travels as JSON text, so a string arrives with its quotes and has to be parsed. An
    // unknown key gives null, which differs from a stored null: that arrives as the text "null".
    getAppSettingItemByKey: ({ key }) => (key in switches.settings ? JSON.stringify(switches.settings[key]) : null),
    getUserAgent: () => navigator.userAgent,
    getVersion: () => switches.appVersion,
    getTemplePath: () => '/data/app/temporary',

    showHome: () => null,
    openSetting: () => leaveApp(world, "The system's settings of the app are open."),
    openWeChat,
    openWeChatMiniApp: openWeChat,
    scoreMarket: () => {
      leaveApp(world, "The store's rating page is open.");
      return '';
    },
    launchAppInMarket: ({ androidAppPkg }) => {
      leaveApp(world, `The store shows ${androidAppPkg}.`);
      return true;
    },
    // Shows a notice in place of writing a picture. The result follows the photo permission, and
    // without it nothing is shown.
    save_photo_gallery: ({ image_url }) => {
      if (switches.photos) overlay.notice(`Saved to the album: ${image_url}`);
      return switches.photos;
    },
  };
}
