/** URLs of the app's web pages. Each is cached with the host that was current when it was first read. */
import { buildSettings } from '@/constants/build_settings';
import { debugPrint } from '@/platform';
import { ProjectModePlugin } from '../../plugin/project_mode_plugin';

const pages = new Map<string, string>();

function page(path: string): string {
  const address = pages.get(path) ?? VTCommonUrl.host + path;
  pages.set(path, address);
  return address;
}

export class VTCommonUrl {
  static host = `https://${buildSettings.releaseWebHost}`;

  static get userProtocol(): string {
    return page('/m/user-protocol/');
  }

  static get privacyProtocol(): string {
    return page('/m/private-protocol');
  }

  static get thirdSDK(): string {
    return page('/magic/page/ejs/5ea6420c451253025521e6f7?appType=KX');
  }

  static get requestPrivilege(): string {
    return page('/magic/page/ejs/5e981e48ed23c003153568c0?appType=KX');
  }

  /** Switches `host` if the developer has selected the test environment. */
  static async fetchCurrentHost(): Promise<void> {
    if ((await ProjectModePlugin.getServerHost()) !== buildSettings.testApiHost) return;
    VTCommonUrl.host = `http://${buildSettings.testApiHost}`;
    debugPrint('Web pages come from the test environment');
  }
}
