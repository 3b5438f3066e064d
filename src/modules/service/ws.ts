/**
 * Keeps the push connection open while a user is logged in, and forwards its messages. After a connection change it
 * fetches missed messages once, on the next tick.
 */
import { buildSettings } from '@/constants/build_settings';
import { CommonPlugin } from '@/infra/plugin/common_plugin';
import { MirelUtil } from '@/infra/util/log/mirel_util';
import { LoginService } from '@/modules/login/login_service';
import { getWsUri } from '@/network_config';
import { Account } from '@/packages/account';
import {
  WsChannelConfig,
  type WsChannelPayload,
  WsConnectionStatus,
  Wschannel,
  type WsEvent,
  WsEventType,
} from '@/packages/vt_wschannel';
import { debugPrint, logHostFailure, unwatched } from '@/platform';
import { WSChannelManager } from './channel_message';

const CATCH_UP_INTERVAL_MS = 30_000;

export class WsChannelManager {
  static readonly instance = new WsChannelManager();

  /** The connection has changed since the last catch-up. */
  private _pendingConnectionChange = false;
  private _pullTimer?: ReturnType<typeof setTimeout>;
  /** The host keeps a connection up, also after a failure, from `connect` until `disconnect`. */
  private _isAsked = false;
  /** The session that the stored message id belongs to. */
  private _session = 0;

  /** Call once per process, after the account's login state is known. */
  init(): void {
    this._session = Account.instance.session;
    Wschannel.instance.addObserver(this, (event) => this._onEvent(event));
    LoginService.onLoginStatus(this, (isLogin) => this._resetWSMessage(isLogin));
    // Clears the message id of a user who was logged out while the app was closed.
    if (Account.instance.isLogin === false) this._resetWSMessage(false);
    else this._connect().catch(logHostFailure);
    this.startTimer();
  }

  /** Resolves once the settings are sent; the host handles calls in order. */
  async config(): Promise<void> {
    const info = (await CommonPlugin.getAppInfo()) ?? {};
    const config = new WsChannelConfig();
    config.accessKey = buildSettings.wsAccessKey;
    config.appId = 3024;
    config.fpid = 77;
    config.deviceId = decimal(info, 'device_id', '0');
    config.installId = decimal(info, 'iid', '0');
    config.appVersion = Number(decimal(info, 'version_code', '10000'));
    config.sessionId = info.sid ?? null;
    config.urls = [await getWsUri()];
    void unwatched(Wschannel.instance.configure(config));
  }

  startTimer(): void {
    this.stopTimer();
    this._pullTimer = setTimeout(() => {
      this.pullMessagesWhenConnectionChanged();
      this._pullTimer = setInterval(() => this.pullMessagesWhenConnectionChanged(), CATCH_UP_INTERVAL_MS);
    });
  }

  stopTimer(): void {
    clearTimeout(this._pullTimer);
    this._pullTimer = undefined;
  }

  pullMessagesWhenConnectionChanged(): void {
    if (!this._pendingConnectionChange) return;
    this._pendingConnectionChange = false;
    void WSChannelManager.instance.messages.pullAndProcessMessages();
  }

  /** Handles one frame. A malformed frame is logged and skipped. */
  async onMessage({ payload }: WsChannelPayload): Promise<void> {
    try {
      if (!payload) throw new TypeError('The frame has no content');
      const text = new TextDecoder('utf-8', { fatal: true }).decode(payload);
      MirelUtil.info('ws_content', text);
      const message = JSON.parse(wholeMessageId(text));
      if (typeof message !== 'object' || message === null || Array.isArray(message)) return;
      await WSChannelManager.instance.messages.receiveWSMessage(message);
    } catch (error) {
      MirelUtil.info('ws_error', String(error));
    }
  }

  private _onEvent(event: WsEvent): void {
    switch (event.type) {
      case WsEventType.connectionChanged: {
        const status = `WsConnectionStatus.${WsConnectionStatus[event.value.status]}`;
        debugPrint(status);
        MirelUtil.info('ws_change', status);
        this._pendingConnectionChange = true;
        break;
      }
      case WsEventType.onMessage:
        MirelUtil.info('ws_content', `WS seqId: ${event.value.sequenceId}`);
        void this.onMessage(event.value);
        break;
      default:
        MirelUtil.info('ws_unknown', '');
    }
  }

  private async _connect(): Promise<void> {
    const { isLogin, session } = Account.instance;
    if (isLogin !== true) return this._tryDisConnect();
    await this.config();
    if (session !== Account.instance.session) return;
    MirelUtil.info('ws_connect', 'invoke connect');
    this._isAsked = true;
    void unwatched(Wschannel.instance.connect());
  }

  private async _tryDisConnect(): Promise<void> {
    MirelUtil.info('ws_connect', 'invoke disconnect');
    if (!this._isAsked) {
      // One that an earlier run has left open is closed too, unless a user logs in meanwhile.
      const isOpen = await Wschannel.instance.isConnected();
      if (!isOpen || this._isAsked) return;
    }
    this._isAsked = false;
    void unwatched(Wschannel.instance.disconnect());
  }

  private _resetWSMessage(isLogin: boolean): void {
    (isLogin ? this._connect() : this._tryDisConnect()).catch(logHostFailure);
    const { session } = Account.instance;
    // The user can change without a logout.
    if (!isLogin || session !== this._session) void WSChannelManager.instance.messages.forget();
    this._session = session;
  }
}

/** The host sends numbers as strings. */
function decimal(info: Record<string, unknown>, key: string, fallback: string): bigint {
  const text = info[key] ?? fallback;
  if (typeof text !== 'string' || !/^[+-]?\d+$/.test(text)) throw new TypeError(`The app's ${key} is not a number`);
  return BigInt(text);
}

/** Quotes the message id, which may exceed a JSON number's precision. */
function wholeMessageId(text: string): string {
  return text.replace(/("msg_id"\s*:\s*)(-?\d+)(?=\s*[,}])/, '$1"$2"');
}
