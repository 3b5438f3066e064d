/**
 * Host-drawn views, such as a web page. Creating one returns an id. The host either attaches its content as the texture
 * with that id (`textures.ts`) or positions a native view by `place`; everything else goes over the view's own channel.
 */

import { debugPrint } from '../debug_print';
import { PROMPT_REPLY_LIMIT_MS, withTimeLimit } from '../time_limit';
import { platformChannel } from './platform_channel';

/** In logical pixels from the top left corner of the app. */
export interface ViewRect {
  left: number;
  top: number;
  width: number;
  height: number;
}

export interface ViewPlacement {
  rect: ViewRect;
  /** False under another page, in a hidden tab and outside the screen. */
  visible: boolean;
  /** Whether the app paints or takes touches above the view. */
  covered: boolean;
  /** Where it does so. */
  coveredRects: ViewRect[];
}

export const platformViews = {
  async create(viewType: string, params: unknown): Promise<number> {
    const reply = platformChannel.invoke<number>('createView', { viewType, params });
    try {
      return await withTimeLimit(reply, PROMPT_REPLY_LIMIT_MS, 'createView');
    } catch (error) {
      // A view that comes too late has no owner.
      reply.then(platformViews.dispose).catch(debugPrint);
      throw error;
    }
  },

  async place(viewId: number, placement: ViewPlacement): Promise<void> {
    await platformChannel.invoke('placeView', { viewId, ...placement });
  },

  async dispose(viewId: number): Promise<void> {
    await platformChannel.invoke('disposeView', viewId);
  },
};
