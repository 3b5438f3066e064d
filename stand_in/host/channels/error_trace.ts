/** Shows app errors to testers. */
import type { ChannelMethods, World } from '../world';

export function errorTraceChannel({ overlay }: World): ChannelMethods {
  return { showExceptionAlertDialog: ({ object }) => overlay.notice(`The app reports: ${object}`) };
}
