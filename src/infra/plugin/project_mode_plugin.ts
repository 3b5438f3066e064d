/**
 * Project mode is the developer build of the app. Only the host knows whether it is on and which server is selected.
 */
import { buildSettings } from '@/constants/build_settings';
import { askHost, debugPrint, device, MethodChannel, replyOf } from '@/platform';

const channel = new MethodChannel('project_mode');

export class ProjectModePlugin {
  private static _isProjectMode = false;

  /** The cached result of `isProjectMode()`; false until the host has replied true. */
  static get isProjectModeCached(): boolean {
    return ProjectModePlugin._isProjectMode;
  }

  /**
   * Resolves with false if the host doesn't reply: a learner's build may lack this channel. Only a true reply is
   * cached; otherwise every call asks the host again.
   */
  static async isProjectMode(): Promise<boolean> {
    if (!ProjectModePlugin._isProjectMode) {
      const answer = await replyOf('bool', askHost(channel, 'isProjectMode')).catch(debugPrint);
      ProjectModePlugin._isProjectMode = answer ?? false;
    }
    return ProjectModePlugin._isProjectMode;
  }

  /** Resolves with the server that the developer selected, or the release host. */
  static async getServerHost(): Promise<string> {
    return (await replyOf('text', askHost(channel, 'getServerHost'))) ?? buildSettings.releaseApiHost;
  }

  static async isNewUserMode(): Promise<boolean | undefined> {
    return replyOf('bool', askHost(channel, 'isNewUserMode'));
  }

  static async switchNewUserMode(enable: boolean): Promise<void> {
    await askHost(channel, 'switchNewUserMode', enable);
  }

  static async switchServer(host: string): Promise<void> {
    await askHost(channel, 'switchServer', host);
  }

  static async setTallyoVerify(verifyUrl: string, enable: boolean): Promise<void> {
    await askHost(channel, 'setTallyoVerify', { verifyUrl, enable });
  }

  /** Resolves with the host's build details: distribution channel, device id, versions and more. */
  static async getBuildInfo(): Promise<Record<string, any> | undefined> {
    return replyOf('map', askHost(channel, 'getBuildInfo'));
  }

  /** Resolves with the version used for update checks. Rejects if there is no build info or it isn't a string. */
  static async getAppUpdateVersion(): Promise<string | undefined> {
    const info = await ProjectModePlugin.getBuildInfo();
    if (!info) throw new TypeError('The host sent no build info');
    const key = device.isIOS ? 'build_version' : 'update_version_code';
    return replyOf('text', Promise.resolve(info[key]));
  }
}
