export { Value } from './vt_value';
