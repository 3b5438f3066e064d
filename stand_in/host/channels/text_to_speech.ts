/** Reads a text aloud. */
import { speak } from '../sound';
import type { ChannelMethods, World } from '../world';

/**
 * Each play keeps the stop function that `speak` returns; stop empties the list while calling each
 * one once.
 */
export function textToSpeechChannel(world: World): ChannelMethods {
  const stops: (() => void)[] = [];
  return {
    play: ({ text }) => void stops.push(speak(world, text)),
    stop: () => {
      for (const stop of stops.splice(0)) stop();
    },
  };
}
