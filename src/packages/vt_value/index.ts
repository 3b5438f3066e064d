export { parseJsonObject } from './json_object';
export { Value } from './vt_value';
