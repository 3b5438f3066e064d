/**
 * Files managed by the host: its directories, picked images and files that the app saves. Every path loads in the page
 * as a URL, and the host can read it when the app passes it back.
 */

import { real } from '../link/values';
import { askHost } from '../time_limit';
import { platformChannel } from './platform_channel';

export interface PickOptions {
  source: 'camera' | 'gallery';
  /** Larger images are scaled down, keeping their aspect ratio. */
  maxWidth?: number;
  maxHeight?: number;
}

export const imagePicker = {
  /**
   * Resolves with null if the learner cancels. Rejects with a `PlatformError` of code "camera_access_denied" or
   * "photo_access_denied" if permission is denied.
   */
  pick({ source, maxWidth, maxHeight }: PickOptions): Promise<{ path: string } | null> {
    const size = { maxWidth: maxWidth && real(maxWidth), maxHeight: maxHeight && real(maxHeight) };
    return platformChannel.invoke<{ path: string } | null>('pickImage', { source, ...size });
  },
};

export const directories = {
  /** Shared storage (Android); null where the device has none. */
  external: () => askHost<string | null>(platformChannel, 'getDirectory', 'external'),
};

/** Saves bytes to a file that lasts until the app exits. `name` includes the extension, such as "share.png". */
export function saveTemporaryFile(name: string, data: Uint8Array): Promise<string> {
  return askHost<string>(platformChannel, 'saveTemporaryFile', { name, data });
}
