/** What the host knows of the app and the device, and the ways out of the app: settings, market, other apps. */
import { device, directories, MethodChannel, replyOf } from '@/platform';

const channel = new MethodChannel('common');

/** The brand's main app in the app markets. */
const MAIN_APP_PACKAGE = 'com.quorvel.qingyan';

export class CommonPlugin {
  static async getAppInfo(): Promise<Record<string, any> | undefined> {
    return replyOf('map', channel.invoke('getAppInfo'));
  }

  static async getNetworkCommonParams(): Promise<Record<string, any> | undefined> {
    return replyOf('map', channel.invoke('getNetworkCommonParams'));
  }

  /** A remote setting, as the host holds it: JSON text or nothing. */
  static async getAppSettingItemByKey(key: string): Promise<unknown> {
    return channel.invoke('getAppSettingItemByKey', { key });
  }

  static async getUserAgent(): Promise<string | undefined> {
    return replyOf('text', channel.invoke('getUserAgent'));
  }

  static async getVersion(): Promise<string | undefined> {
    return replyOf('text', channel.invoke('getVersion'));
  }

  /** The path of a directory for temporary files; nothing where the device has none. */
  static async getTempleDirectory(): Promise<string | undefined> {
    if (!device.isIOS) return (await directories.external()) ?? undefined;
    return (await replyOf('text', channel.invoke('getTemplePath'))) || undefined;
  }

  /** Tells the host that there is something to see, so that its launch screen can go. */
  static async showHome(): Promise<void> {
    await channel.invoke('showHome');
  }

  /** The app's page in the system settings. */
  static async openSetting(): Promise<void> {
    await channel.invoke('openSetting');
  }

  static async openWeChat(): Promise<boolean | undefined> {
    return replyOf('bool', channel.invoke('openWeChat'));
  }

  static async openWeChatMiniApp(params: Record<string, unknown>): Promise<boolean | undefined> {
    return replyOf('bool', channel.invoke('openWeChatMiniApp', params));
  }

  /** The app's rating page in the store. */
  static async scoreMarket(): Promise<string | undefined> {
    return replyOf('text', channel.invoke('scoreMarket'));
  }

  static async savePhotoGallery(imageUrl: string): Promise<boolean | undefined> {
    return replyOf('bool', channel.invoke('save_photo_gallery', { image_url: imageUrl }));
  }

  static async openQuorvel(): Promise<boolean | undefined> {
    return replyOf('bool', channel.invoke('launchAppInMarket', { androidAppPkg: MAIN_APP_PACKAGE }));
  }
}
