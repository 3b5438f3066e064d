/** The app's analytics events. They stay in the list of calls. */
import type { ChannelMethods } from '../world';

export function tallyoChannel(): ChannelMethods {
  return { onEventV3: () => null };
}
