export { WsChannelConfig } from './config';
export { WsChannelPayload, WsConnectionStatus, type WsConnectionStruct, type WsEvent, WsEventType } from './event';
export { Wschannel } from './wschannel';
