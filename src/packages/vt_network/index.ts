export { type HeaderMap, HttpResponse, setHeader } from './http_message';
export * from './network';
export { NO_RESPONSE_STATUS } from './network_client';
export { Part } from './part';
