/** The app's log lines. They are only recorded in `standIn.calls`. */
import type { ChannelMethods } from '../world';

export function mirelChannel(): ChannelMethods {
  return { mirel_debug: () => null, mirel_info: () => null, mirel_error: () => null };
}
