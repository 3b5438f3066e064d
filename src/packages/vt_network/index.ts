export { findHeader, type HeaderMap, type HttpRequest, HttpResponse } from './http_message';
export * from './network';
export { NetworkClient } from './network_client';
export { Part, PartType } from './part';
