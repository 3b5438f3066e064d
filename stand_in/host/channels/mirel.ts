/** The app's log lines. They stay in the list of calls. */
import type { ChannelMethods } from '../world';

export function mirelChannel(): ChannelMethods {
  return { mirel_debug: () => null, mirel_info: () => null, mirel_error: () => null };
}
