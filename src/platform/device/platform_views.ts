/**
 * Host-drawn views, such as a web page. Creating one returns an id. The host either attaches its content as the texture
 * with that id (`textures.ts`) or positions a native view by `place`; everything else goes over the view's own channel.
 */

import { askHost } from '../time_limit';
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
  create(viewType: string, params: unknown): Promise<number> {
    return askHost<number>(platformChannel, 'createView', { viewType, params });
  },

  async place(viewId: number, placement: ViewPlacement): Promise<void> {
    await platformChannel.invoke('placeView', { viewId, ...placement });
  },

  async dispose(viewId: number): Promise<void> {
    await platformChannel.invoke('disposeView', viewId);
  },
};
