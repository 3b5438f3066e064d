/** Writes to the host's client log. Callers needn't await it; a failure is only printed. */
import { MethodChannel, redact, unwatched } from '@/platform';

const channel = new MethodChannel('mirel');

function write(method: string, tag: string, text: string): Promise<void> {
  return unwatched(channel.invoke(method, { tag, message: redact(text) }).then(() => {}));
}

export class Mirel {
  static debug(tag: string, message: string): Promise<void> {
    return write('mirel_debug', tag, message);
  }

  static info(tag: string, message: string): Promise<void> {
    return write('mirel_info', tag, message);
  }

  static error(tag: string, message: string): Promise<void> {
    return write('mirel_error', tag, message);
  }
}
