/** Tells the lock screen what is playing. Its buttons call back into the app on the same channel. */
import type { LockScreen } from '../lock_screen';
import type { ChannelMethods } from '../world';

export function voiceChannel(lockScreen: LockScreen): ChannelMethods {
  return {
    play: ({ title, desc }) => lockScreen.setTrack({ title, desc, isPlaying: true }),
    pause: ({ title, desc }) => lockScreen.setTrack({ title, desc, isPlaying: false }),
    clear: () => lockScreen.setTrack(undefined),
  };
}
