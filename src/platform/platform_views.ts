/**
 * Host-drawn views, such as a web page. Creating one returns an id: its content appears as the texture with that id
 * (`textures.ts`), and everything else goes over the view's own channel.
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
