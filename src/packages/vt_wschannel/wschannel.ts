/**
 * The client of the push connection. The host owns the connection; the app configures, starts and stops it, and listens
 * to its events.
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

  /** Observers are never removed. Reusing a key replaces its observer and keeps its position. */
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

/** Hosts reply with a boolean, an integer or an integer string. */
function readFlag(value: unknown): boolean {
  if (typeof value === 'boolean') return value;
  if (typeof value === 'bigint' || Number.isInteger(value)) return Number(value) !== 0;
  if (typeof value !== 'string') return false;
  if (/^\s*[+-]?\d+\s*$/.test(value)) return Number(value) !== 0;
  debugPrint(`[websocket] _getBoolFromMap no integer: ${value}`);
  return false;
}
