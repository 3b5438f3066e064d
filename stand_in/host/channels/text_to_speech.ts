/** Reads a text aloud. */
import { speak, stopSpeaking } from '../sound';
import type { ChannelMethods, World } from '../world';

export function textToSpeechChannel({ switches }: World): ChannelMethods {
  return {
    play: ({ text }) => {
      if (switches.sound) speak(text, 1);
    },
    stop: stopSpeaking,
  };
}
