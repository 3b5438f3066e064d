/** What the push connection tells the app. */

/** The host sends the member's number. */
export enum WsConnectionStatus {
  unknown,
  connecting,
  failed,
  closed,
  connected,
  disconnecting,
}

export enum WsEventType {
  unknown,
  connectionChanged,
  onMessage,
}

export interface WsConnectionStruct {
  status: WsConnectionStatus;
  url: string | null;
  connectionError: unknown;
}

export type WsEvent =
  | { type: WsEventType.connectionChanged; name: string; value: WsConnectionStruct }
  | { type: WsEventType.onMessage; name: string; value: WsChannelPayload }
  | { type: WsEventType.unknown; name: string; value: null };

type Fields = Record<string, unknown>;

/** One frame that came over the connection. */
export class WsChannelPayload {
  sequenceId: number | bigint | null = null;
  logId: number | bigint | null = null;
  service: number | bigint | null = null;
  method: number | bigint | null = null;
  payload: Uint8Array | null = null;
  payloadType: string | null = null;
  payloadEncoding: string | null = null;
  headers: Record<string, string> | null = null;

  static fromJson(map: Fields | null): WsChannelPayload {
    const frame = new WsChannelPayload();
    if (!map) return frame;
    frame.sequenceId = read(map, 'sequence_id', isInteger);
    frame.logId = read(map, 'log_id', isInteger);
    frame.service = read(map, 'service', isInteger);
    frame.method = read(map, 'method', isInteger);
    frame.payload = read(map, 'payload', isBytes);
    frame.payloadType = read(map, 'payload_type', isText);
    frame.payloadEncoding = read(map, 'payload_encoding', isText);
    frame.headers = read(map, 'headers', isTextMap);
    return frame;
  }

  toJson(): Fields {
    return {
      sequence_id: this.sequenceId,
      log_id: this.logId,
      service: this.service,
      method: this.method,
      payload: this.payload,
      payload_type: this.payloadType,
      payload_encoding: this.payloadEncoding,
      headers: this.headers,
    };
  }
}

export function readConnection(map: Fields): WsConnectionStruct {
  const status = Number(read(map, 'connection_status', isInteger));
  return {
    status: status in WsConnectionStatus ? status : WsConnectionStatus.unknown,
    url: read(map, 'connection_url', isText),
    connectionError: map.connection_error ?? null,
  };
}

/** The value under a key, or null when there is none. A value of another type spoils the whole event. */
function read<T>(map: Fields, key: string, check: (value: unknown) => value is T): T | null {
  const value = map[key] ?? null;
  if (value !== null && !check(value)) throw new TypeError(`Unexpected ${key} in an event of the push connection`);
  return value;
}

const isInteger = (value: unknown): value is number | bigint => typeof value === 'bigint' || Number.isInteger(value);
const isText = (value: unknown): value is string => typeof value === 'string';
const isBytes = (value: unknown): value is Uint8Array => value instanceof Uint8Array;

export const isMap = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value) && !isBytes(value);

const isTextMap = (value: unknown): value is Record<string, string> =>
  isMap(value) && Object.values(value).every(isText);
