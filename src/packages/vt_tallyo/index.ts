export { Tallyo } from './tallyo';
