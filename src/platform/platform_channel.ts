/** The channel of the device features in this folder. Its event channels are its name, a slash and the feature's name. */
import { EventChannel, MethodChannel } from './channel';

export const platformChannel = new MethodChannel('platform');

export function platformEvents(feature: string): EventChannel {
  return new EventChannel(`platform/${feature}`);
}
