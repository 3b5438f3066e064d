/**
 * The app's end of the push connection. The connection itself lives in the host: the app configures it, starts and
 * stops it, and hears what happens on it.
 */
import { debugPrint, EventChannel, type HostMap, isMap, MethodChannel } from '@/platform';
import { callAll } from '@/toolkit';
import type { WsChannelConfig } from './config';
import { readConnection, WsChannelPayload, type WsEvent, WsEventType } from './event';

const CHANNEL = 'plugins.vantoria.io/wschannel';

type Observer = (event: WsEvent) => void;

export class Wschannel {
  private static _instance?: Wschannel;

  static get instance(): Wschannel {
    Wschannel._instance ??= new Wschannel();
    return Wschannel._instance;
  }

  private readonly _channel = new MethodChannel(CHANNEL);
  private readonly _observers = new Map<unknown, Observer>();

  private constructor() {
    new EventChannel(`${CHANNEL}.event`).listen((event) => this._onEvent(event), debugPrint);
  }

  async configure(config: WsChannelConfig): Promise<void> {
    await this._channel.invoke('configure', { configuration_struct: config.toJson() });
  }

  async connect(): Promise<void> {
    await this._channel.invoke('connect');
  }

  async disconnect(): Promise<void> {
    await this._channel.invoke('disconnect');
  }

  async isConnected(): Promise<boolean> {
    const reply = await this._channel.invoke('isConnected');
    return isMap(reply) && isMap(reply.result) && readFlag(reply.result.isConnected);
  }

  /** For the life of the process; a key that is there already gets the new observer in its old place. */
  addObserver(key: unknown, observer: Observer | null | undefined): void {
    if (observer) this._observers.set(key, observer);
  }

  private _onEvent(map: unknown): void {
    if (!isMap(map) || typeof map.event_name !== 'string' || !isMap(map.value)) return;
    callAll(this._observers.values(), readEvent(map.event_name, map.value));
  }
}

function readEvent(name: string, value: HostMap): WsEvent {
  switch (name) {
    case 'connection_changed_event':
      return { type: WsEventType.connectionChanged, name, value: readConnection(value) };
    case 'receive_message_event':
      return { type: WsEventType.onMessage, name, value: WsChannelPayload.fromJson(value) };
    default:
      debugPrint(`unknown event name: ${name}`);
      return { type: WsEventType.unknown, name, value: null };
  }
}

/** Hosts answer with a bool, an integer or an integer as text. */
function readFlag(value: unknown): boolean {
  if (typeof value === 'boolean') return value;
  if (typeof value === 'bigint' || Number.isInteger(value)) return Number(value) !== 0;
  if (typeof value !== 'string') return false;
  if (/^\s*[+-]?\d+\s*$/.test(value)) return Number(value) !== 0;
  debugPrint(`[websocket] _getBoolFromMap no integer: ${value}`);
  return false;
}
