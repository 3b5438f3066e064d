/** Writes diagnostics to the host's client log. Logging never throws. */
import { Mirel } from '@/packages/vt_mirel';
import { debugPrint } from '@/platform';
import { DateUtils } from '../date_utils';

export class MirelUtil {
  static info(tag: string, message: string): void {
    void Mirel.info(tag, message);
  }
}

/** A tagged logger that timestamps each line and also prints it to the debug console. */
class MirelCategory {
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
