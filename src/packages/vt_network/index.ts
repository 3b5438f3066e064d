export { type HeaderMap, HttpResponse } from './http_message';
export * from './network';
export { Part, PartType } from './part';
