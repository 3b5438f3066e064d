/** Shows an error to developers in a native dialog. */
import { MethodChannel, redactAll, unwatched } from '@/platform';

const channel = new MethodChannel('error_trace');

export class ErrorTracePlugin {
  static showExceptionAlertDialog(exception: unknown, log: string): Promise<void> {
    const call = channel.invoke('showExceptionAlertDialog', redactAll({ object: String(exception), log }));
    return unwatched(call.then(() => {}));
  }
}
