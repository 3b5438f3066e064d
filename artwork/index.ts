import { general } from './general';
import type { Pictures } from './svg';

export const pictures: Pictures = { ...general };
