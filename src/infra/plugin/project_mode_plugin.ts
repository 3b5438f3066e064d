/** Project mode is the developers' build of the app. Only the host knows whether this is one, and which server it uses. */
import { buildSettings } from '@/constants/build_settings';
import { device, MethodChannel, replyOf } from '@/platform';

const channel = new MethodChannel('project_mode');

export class ProjectModePlugin {
  private static _isProjectMode = false;

  /** The last answer; false until the host has said otherwise. */
  static get isProjectModeCached(): boolean {
    return ProjectModePlugin._isProjectMode;
  }

  /** Asks the host until it has said yes once. */
  static async isProjectMode(): Promise<boolean> {
    if (!ProjectModePlugin._isProjectMode) {
      const answer = await replyOf('bool', channel.invoke('isProjectMode'));
      ProjectModePlugin._isProjectMode = answer ?? false;
    }
    return ProjectModePlugin._isProjectMode;
  }

  /** The server that the developer picked, else the released app's. */
  static async getServerHost(): Promise<string> {
    return (await replyOf('text', channel.invoke('getServerHost'))) ?? buildSettings.releaseApiHost;
  }

  static async isNewUserMode(): Promise<boolean | undefined> {
    return replyOf('bool', channel.invoke('isNewUserMode'));
  }

  static async switchNewUserMode(enable: boolean): Promise<void> {
    await channel.invoke('switchNewUserMode', enable);
  }

  static async switchServer(host: string): Promise<void> {
    await channel.invoke('switchServer', host);
  }

  static async setTallyoVerify(verifyUrl: string, enable: boolean): Promise<void> {
    await channel.invoke('setTallyoVerify', { verifyUrl, enable });
  }

  /** Distribution channel, device id, versions and whatever else the host tells of its build. */
  static async getBuildInfo(): Promise<Record<string, any> | undefined> {
    return replyOf('map', channel.invoke('getBuildInfo'));
  }

  /** The version that updates go by. Fails when the host does not name it as a text. */
  static async getAppUpdateVersion(): Promise<string | undefined> {
    const info = await ProjectModePlugin.getBuildInfo();
    if (!info) throw new TypeError('The host told nothing of its build');
    const key = device.isIOS ? 'build_version' : 'update_version_code';
    return replyOf('text', Promise.resolve(info[key]));
  }
}
