/** Checks for and starts app updates. */
import { type UpdateNotice, VTUpdate } from '@/packages/vt_update';

/**
 * Hands each update request straight on to `VTUpdate` and returns its promise unchanged, without
 * keeping any state of its own.
 */
export class VersionHelper {
  static update(): Promise<boolean | undefined> {
    return VTUpdate.update();
  }

  static fetchUpdateInfo(options?: { isActive?: boolean }): Promise<UpdateNotice | undefined> {
    return VTUpdate.fetchUpdateInfo(options);
  }

  static hasNewVersion(): Promise<boolean> {
    return VTUpdate.hasNewVersion();
  }
}
