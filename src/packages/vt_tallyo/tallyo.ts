/** Hands analytics events to the host. */
import { MethodChannel, unwatched } from '@/platform';

const channel = new MethodChannel('tallyo');

export class Tallyo {
  /** Throws when a parameter cannot be written as JSON; a host that fails is only printed. */
  static onEventV3(event: string, extMap?: Record<string, unknown>): void {
    unwatched(channel.invoke('onEventV3', { event, extJsonStr: encode(extMap) }));
  }
}

/** Ids are 64-bit integers, which JSON texts can hold but `JSON.stringify` refuses. */
function encode(map?: Record<string, unknown>): string | undefined {
  return map && JSON.stringify(map, (_, value) => (typeof value === 'bigint' ? numberOrText(value) : value));
}

function numberOrText(id: bigint): number | string {
  return Number.isSafeInteger(Number(id)) ? Number(id) : String(id);
}
