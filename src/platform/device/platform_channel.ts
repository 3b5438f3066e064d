/** The channel for the device features in this folder. Its event channels are named `platform/<feature>`. */
import { EventChannel, MethodChannel } from '../link/channel';

export const platformChannel = new MethodChannel('platform');

export function platformEvents(feature: string): EventChannel {
  return new EventChannel(`platform/${feature}`);
}
