/** The long connection over which the server announces news. */
import type { ChannelMethods, World } from '../world';

export const WS_CHANNEL = 'plugins.vantoria.io/wschannel';

const STATUS = { connecting: 1, failed: 2, closed: 3, connected: 4 };

export class LongConnection {
  private wanted = false;
  private connected = false;
  private dropped = false;
  private urls: string[] = [];

  readonly methods: ChannelMethods = {
    configure: ({ configuration_struct }) => {
      this.urls = configuration_struct.urls ?? [];
    },
    connect: () => {
      this.wanted = true;
      this.update();
    },
    disconnect: () => {
      this.wanted = false;
      this.update();
    },
    isConnected: () => ({ result: { isConnected: this.connected } }),
  };

  constructor(private readonly world: World) {
    world.onSwitch('network', () => this.update());
  }

  drop(): void {
    this.dropped = true;
    this.update();
  }

  restore(): void {
    this.dropped = false;
    this.update();
  }

  push(noticeChannels: number[], messageId?: bigint): void {
    if (!this.connected) return;
    const message = { type: 1, content: JSON.stringify(noticeChannels), msg_id: messageId && String(messageId) };
    this.tell('receive_message_event', {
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

  private update(): void {
    const reachable = !this.dropped && this.world.switches.network !== 'none';
    if (this.wanted && reachable) {
      if (this.connected) return;
      this.connected = true;
      this.tellStatus(STATUS.connecting);
      this.tellStatus(STATUS.connected);
    } else if (this.connected || this.wanted) {
      this.connected = false;
      this.tellStatus(this.wanted ? STATUS.failed : STATUS.closed);
    }
  }

  private tellStatus(status: number): void {
    const error = status === STATUS.failed ? 'unreachable' : null;
    this.tell('connection_changed_event', {
      connection_status: status,
      connection_url: this.urls[0] ?? '',
      connection_error: error,
    });
  }

  private tell(event_name: string, value: unknown): void {
    this.world.app.emit(`${WS_CHANNEL}.event`, { event_name, value });
  }
}
