export { Mirel } from './mirel';
