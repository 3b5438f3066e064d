/** The app's crash reports. They are only recorded in `standIn.calls`. */
import type { ChannelMethods } from '../world';

export function monitorChannel(): ChannelMethods {
  return { reportDartError: () => true };
}
