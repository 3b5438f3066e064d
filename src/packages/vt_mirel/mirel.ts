/** Writes to the host's client log. Callers needn't await it; a failure is only printed. */
import { MethodChannel, unwatched } from '@/platform';

const channel = new MethodChannel('mirel');

/** Web pages get the session token in their URL, and URLs are logged. */
const ACCESS_TOKEN = /(access_token(?:=|%3D))[^&\s]+/g;

function write(method: string, tag: string, text: string): Promise<void> {
  const message = text.replace(ACCESS_TOKEN, '$1***');
  return unwatched(channel.invoke(method, { tag, message }).then(() => {}));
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
