export { WsChannelConfig } from './config';
export { WsChannelPayload, WsConnectionStatus, type WsEvent, WsEventType } from './event';
export { Wschannel } from './wschannel';
