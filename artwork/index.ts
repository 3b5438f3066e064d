// Every drawing of the app by its path under public/assets/.
import { badges } from './badges';
import { general } from './general';
import { lesson } from './lesson';
import { mapTiles } from './map/tiles';
import { onboarding } from './onboarding';
import { popups } from './popups';
import type { Pictures } from './svg';

export const pictures: Pictures = { ...general, ...lesson, ...badges, ...onboarding, ...popups, ...mapTiles };
