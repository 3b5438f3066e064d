/** The push connection over which the server announces notices. */
import type { ChannelMethods, World } from '../world';

/**
 * Simulates the push connection without opening a socket. The app's wish to connect, the tester's
 * drop and the network switch are separate facts; whenever one changes, `_update` works out the
 * connection from all three and tells the app. Notices travel on the same event channel as status
 * changes.
 */
export const WS_CHANNEL = 'plugins.vantoria.io/wschannel';

const STATUS = { connecting: 1, failed: 2, closed: 3, connected: 4 };

export class LongConnection {
  private _wanted = false;
  private _connected = false;
  private _dropped = false;
  private _urls: string[] = [];

  readonly methods: ChannelMethods = {
    configure: ({ configuration_struct }) => {
      this._urls = configuration_struct.urls ?? [];
    },
    connect: () => {
      this._wanted = true;
      this._update();
    },
    disconnect: () => {
      this._wanted = false;
      this._update();
    },
    isConnected: () => ({ result: { isConnected: this._connected } }),
  };

  constructor(private readonly _world: World) {
    _world.onSwitch('network', () => this._update());
  }

  drop(): void {
    this._dropped = true;
    this._update();
  }

  restore(): void {
    this._dropped = false;
    this._update();
  }

  push(noticeChannels: number[], messageId?: bigint): void {
    // A notice pushed while disconnected is lost, not queued.
    if (!this._connected) return;
    // `JSON.stringify` throws on a bigint, hence the string; without an id the property is left
    // out.
    const message = { type: 1, content: JSON.stringify(noticeChannels), msg_id: messageId && String(messageId) };
    this._tell('receive_message_event', {
      sequence_id: 1,
      log_id: 1,
      service: 1,
      method: 1,
      payload: new TextEncoder().encode(JSON.stringify(message)),
      payload_type: 'json',
      payload_encoding: '',
      headers: {},
    });
  }

  private _update(): void {
    const reachable = !this._dropped && this._world.switches.network !== 'none';
    if (this._wanted && reachable) {
      // Restoring a live connection tells the app nothing.
      if (this._connected) return;
      this._connected = true;
      this._tellStatus(STATUS.connecting);
      this._tellStatus(STATUS.connected);
    } else if (this._connected || this._wanted) {
      this._connected = false;
      // Still wanted means unreachable, so it failed; otherwise the app closed it. After a
      // failure, `disconnect` sends no `closed`, since neither flag is set by then.
      this._tellStatus(this._wanted ? STATUS.failed : STATUS.closed);
    }
  }

  private _tellStatus(status: number): void {
    const error = status === STATUS.failed ? 'unreachable' : null;
    this._tell('connection_changed_event', {
      connection_status: status,
      connection_url: this._urls[0] ?? '',
      connection_error: error,
    });
  }

  private _tell(event_name: string, value: unknown): void {
    this._world.app.emit(`${WS_CHANNEL}.event`, { event_name, value });
  }
}
