/** Hands analytics events to the host. */
import { MethodChannel, unwatched } from '@/platform';

const channel = new MethodChannel('tallyo');

export class Tallyo {
  /** Throws when a parameter cannot be written as JSON; a host that fails is only printed. */
  static onEventV3(event: string, extMap?: Record<string, unknown>): void {
    unwatched(channel.invoke('onEventV3', { event, extJsonStr: extMap && JSON.stringify(extMap) }));
  }
}
