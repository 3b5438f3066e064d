export { type HeaderMap, HttpResponse, setHeader } from './http_message';
export * from './network';
export { Part, PartType } from './part';
