export { parseExactJsonObject, stringifyExactJson } from './exact_json';
export { parseJsonObject } from './json_object';
export { Value } from './vt_value';
