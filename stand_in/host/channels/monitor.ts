/** The app's crash reports. They stay in the list of calls. */
import type { ChannelMethods } from '../world';

export function monitorChannel(): ChannelMethods {
  return { reportDartError: () => true };
}
