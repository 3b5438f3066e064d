/** Files that the host holds for the app: its directories and the pictures that the learner picks. */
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
