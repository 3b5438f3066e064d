/**
 * Views that the host draws itself, such as a web page. The app asks for one and gets its number; the picture appears as
 * the texture of that number (`textures.ts`), the rest goes over the view's own channel.
 */
import { platformChannel } from './platform_channel';

export const platformViews = {
  create(viewType: string, params: unknown): Promise<number> {
    return platformChannel.invoke<number>('createView', { viewType, params });
  },

  async dispose(viewId: number): Promise<void> {
    await platformChannel.invoke('disposeView', viewId);
  },
};
