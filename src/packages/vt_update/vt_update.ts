/** Asks the host whether a newer version of the app exists, and to install it. */
import { parseJsonObject } from '@/packages/vt_value';
import { debugPrint, MethodChannel, replyOf } from '@/platform';

const channel = new MethodChannel('vt_update');

export type UpdateNotice = Record<string, unknown>;

export class VTUpdate {
  static async update(): Promise<boolean | undefined> {
    return replyOf('bool', channel.invoke('update'));
  }

  /** Resolves with the host's update notice, if there is one. Rejects if the host call fails. */
  static async fetchUpdateInfo({ isActive = true } = {}): Promise<UpdateNotice | undefined> {
    const text = await replyOf('text', channel.invoke('fetchUpdateInfo', { isActive }));
    const notice = parseJsonObject(text);
    if (!notice) debugPrint(`No update notice: ${text}`);
    return notice;
  }

  static async hasNewVersion(): Promise<boolean> {
    const notice = await VTUpdate.fetchUpdateInfo({ isActive: false });
    return notice?.version !== undefined && notice.version !== null;
  }
}
