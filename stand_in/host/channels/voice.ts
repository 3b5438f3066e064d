/** The lock screen player. Its buttons call back into the app (`standIn.lockScreen`). */
import type { ChannelMethods } from '../world';

export function voiceChannel(): ChannelMethods {
  return { play: () => null, pause: () => null, clear: () => null };
}
