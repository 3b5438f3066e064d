/** Events of the push connection. A value of an unexpected type invalidates the whole event. */
import { Fields, type HostMap } from '@/platform';

/** The host sends the numeric value. */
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

/** A frame received over the connection. */
export class WsChannelPayload {
  sequenceId: bigint | null = null;
  logId: bigint | null = null;
  service: bigint | null = null;
  method: bigint | null = null;
  payload: Uint8Array | null = null;
  payloadType: string | null = null;
  payloadEncoding: string | null = null;
  headers: Record<string, string> | null = null;

  static fromJson(map: HostMap | null): WsChannelPayload {
    const fields = new Fields(map ?? {});
    const frame = new WsChannelPayload();
    frame.sequenceId = fields.id('sequence_id') ?? null;
    frame.logId = fields.id('log_id') ?? null;
    frame.service = fields.id('service') ?? null;
    frame.method = fields.id('method') ?? null;
    frame.payload = fields.bytes('payload') ?? null;
    frame.payloadType = fields.text('payload_type') ?? null;
    frame.payloadEncoding = fields.text('payload_encoding') ?? null;
    frame.headers = fields.texts('headers') ?? null;
    return frame;
  }

  toJson(): HostMap {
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

export function readConnection(map: HostMap): WsConnectionStruct {
  const fields = new Fields(map);
  const status = Number(fields.id('connection_status'));
  return {
    status: status in WsConnectionStatus ? status : WsConnectionStatus.unknown,
    url: fields.text('connection_url') ?? null,
    connectionError: map.connection_error ?? null,
  };
}
