export * from './smart_bundle';
export * from './smart_router';
export * from './uri_util';
