/** Opens URLs outside the app: web pages, phone calls, mail, SMS and other apps' custom schemes. */

import { askHost } from '../time_limit';
import { platformChannel } from './platform_channel';

/** Schemes that run code or read the device's own data instead of opening something. */
const REFUSED = /^(javascript|vbscript|data|blob|file|filesystem|content|about|view-source|intent)$/;

export const launcher = {
  async canLaunch(url: string): Promise<boolean> {
    return isSafe(url) && (await askHost<boolean>(platformChannel, 'canLaunch', url));
  },

  /** Resolves with whether the system opened it. */
  async launch(url: string): Promise<boolean> {
    return isSafe(url) && (await platformChannel.invoke<boolean>('launch', url));
  },
};

function isSafe(url: string): boolean {
  try {
    return !REFUSED.test(new URL(url).protocol.slice(0, -1));
  } catch {
    return false;
  }
}
