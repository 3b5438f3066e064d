/** The app's diagnostic lines for the host's client log. Logging never fails its caller. */
import { Mirel } from '@/packages/vt_mirel';
import { debugPrint } from '@/platform';
import { DateUtils } from './date_utils';

export class MirelUtil {
  static info(tag: string, message: string): void {
    void Mirel.info(tag, message);
  }
}

/** Lines of one area, with their time, on the developers' console as well. */
export class MirelCategory {
  constructor(readonly tag: string) {}

  info(message: string): void {
    const line = `${DateUtils.localTimeText(new Date())} ${message}`;
    debugPrint(`[${this.tag}] ${line}`);
    void Mirel.info(this.tag, line);
  }
}

export class KXLogger {
  static readonly audio = new MirelCategory('audio');
}
