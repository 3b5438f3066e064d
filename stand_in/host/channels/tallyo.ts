/** The app's analytics events. They are only recorded in `standIn.calls`. */
import type { ChannelMethods } from '../world';

export function tallyoChannel(): ChannelMethods {
  return { onEventV3: () => null };
}
