/** App and device information from the host, and ways to leave the app: settings, app store, other apps. */
import { askHost, device, directories, MethodChannel, replyOf, withTimeLimit } from '@/platform';

const channel = new MethodChannel('common');

/** Android package name of the brand's main app. */
const MAIN_APP_PACKAGE = 'com.quorvel.english';

const DOWNLOAD_LIMIT_MS = 30_000;

export class CommonPlugin {
  static async getAppInfo(): Promise<Record<string, any> | undefined> {
    return replyOf('map', askHost(channel, 'getAppInfo'));
  }

  static async getNetworkCommonParams(): Promise<Record<string, any> | undefined> {
    return replyOf('map', askHost(channel, 'getNetworkCommonParams'));
  }

  /** Resolves with a remote setting as a JSON string, or null if it is unset. */
  static async getAppSettingItemByKey(key: string): Promise<unknown> {
    return askHost(channel, 'getAppSettingItemByKey', { key });
  }

  static async getUserAgent(): Promise<string | undefined> {
    return replyOf('text', askHost(channel, 'getUserAgent'));
  }

  static async getVersion(): Promise<string | undefined> {
    return replyOf('text', askHost(channel, 'getVersion'));
  }

  /** Resolves with the path of a directory for temporary files, or undefined if the device has none. */
  static async getTempleDirectory(): Promise<string | undefined> {
    if (!device.isIOS) return (await directories.external()) ?? undefined;
    return (await replyOf('text', askHost(channel, 'getTemplePath'))) || undefined;
  }

  /** Tells the host that content is visible, so that it can hide its launch screen. */
  static async showHome(): Promise<void> {
    await channel.invoke('showHome');
  }

  /** Opens the app's page in the system settings. */
  static async openSetting(): Promise<void> {
    await channel.invoke('openSetting');
  }

  static async openWeChat(): Promise<boolean | undefined> {
    return replyOf('bool', askHost(channel, 'openWeChat'));
  }

  static async openWeChatMiniApp(params: Record<string, unknown>): Promise<boolean | undefined> {
    return replyOf('bool', askHost(channel, 'openWeChatMiniApp', params));
  }

  /** Opens the app's rating page in the store. */
  static async scoreMarket(): Promise<string | undefined> {
    return replyOf('text', channel.invoke('scoreMarket'));
  }

  static async savePhotoGallery(imageUrl: string): Promise<boolean | undefined> {
    const isSaved = channel.invoke('save_photo_gallery', { image_url: imageUrl });
    return replyOf('bool', withTimeLimit(isSaved, DOWNLOAD_LIMIT_MS));
  }

  static async openQuorvel(): Promise<boolean | undefined> {
    return replyOf('bool', askHost(channel, 'launchAppInMarket', { androidAppPkg: MAIN_APP_PACKAGE }));
  }
}
