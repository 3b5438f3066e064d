/**
 * Files that the host holds for the app: its directories, the pictures that the learner picks, what the app saves. The
 * page can load every path as an address, and the host can read it when the app hands it back.
 */
import { platformChannel } from './platform_channel';

export interface PickOptions {
  source: 'camera' | 'gallery';
  /** A larger picture is made smaller, its form kept. */
  maxWidth?: number;
  maxHeight?: number;
}

export const imagePicker = {
  /**
   * Null when the learner picked nothing. Fails with a `PlatformError` of code "camera_access_denied" or
   * "photo_access_denied" when the system does not allow it.
   */
  pick(options: PickOptions): Promise<{ path: string } | null> {
    return platformChannel.invoke<{ path: string } | null>('pickImage', options);
  },
};

export const directories = {
  temporary: () => platformChannel.invoke<string>('getDirectory', 'temporary'),
  documents: () => platformChannel.invoke<string>('getDirectory', 'documents'),
  /** Shared storage (Android); null where the device has none. */
  external: () => platformChannel.invoke<string | null>('getDirectory', 'external'),
};

/** Saves bytes as a file that lasts until the app ends. `name` has its ending, such as "share.png". */
export function saveTemporaryFile(name: string, data: Uint8Array): Promise<string> {
  return platformChannel.invoke<string>('saveTemporaryFile', { name, data });
}
