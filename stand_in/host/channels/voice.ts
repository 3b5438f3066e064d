/** The lock screen's player. Its buttons come back as calls to the app (`standIn.lockScreen`). */
import type { ChannelMethods } from '../world';

export function voiceChannel(): ChannelMethods {
  return { play: () => null, pause: () => null, clear: () => null };
}
