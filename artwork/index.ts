// Every drawing of the app by its path under public/assets/.
import { general } from './general';
import { mapTiles } from './map/tiles';
import type { Pictures } from './svg';

export const pictures: Pictures = { ...general, ...mapTiles };
