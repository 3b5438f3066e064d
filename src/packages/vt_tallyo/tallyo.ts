/** Sends analytics events to the host. */
import { MethodChannel, unwatched } from '@/platform';

const channel = new MethodChannel('tallyo');

export class Tallyo {
  /** Throws if a parameter can't be serialized to JSON. A host failure is only printed. */
  static onEventV3(event: string, extMap?: Record<string, unknown>): void {
    unwatched(channel.invoke('onEventV3', { event, extJsonStr: encode(extMap) }));
  }
}

/** Ids are `bigint`s, which JSON can represent but `JSON.stringify` rejects. */
function encode(map?: Record<string, unknown>): string | undefined {
  return map && JSON.stringify(map, (_, value) => (typeof value === 'bigint' ? numberOrText(value) : value));
}

function numberOrText(id: bigint): number | string {
  return Number.isSafeInteger(Number(id)) ? Number(id) : String(id);
}
