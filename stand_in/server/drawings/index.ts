/** The pictures of the sample lessons, by id. */
import { at, type Picture, picture, rect } from '../../../artwork/svg';
import type { Person, Place } from '../cast';
import { cast } from '../cast';
import { figure } from './people';
import { places } from './places';
import { teachingPictures } from './teaching';
import { things } from './things';

const drawings = new Map<string, Picture>(Object.entries(teachingPictures));

for (const [id, [thing, ground]] of Object.entries(things)) {
  drawings.set(id, picture(480, 480, rect(0, 0, 480, 480, ground), at(50, 50, thing, 1.9)));
}

for (const name of Object.keys(cast) as Person[]) {
  drawings.set(name, picture(300, 400, figure(name)));
  drawings.set(`${name}-talking`, picture(300, 400, figure(name, true)));
  drawings.set(`${name}-portrait`, picture(240, 240, rect(0, 0, 240, 240, '#ddf8ee'), at(-30, -16, figure(name))));
}

/** Besides the single drawings there are the stills: a place and who stands in it, as in "cafe_Mia_Tom". */
export function findDrawing(id: string): Picture | undefined {
  const [place, ...people] = id.split('_');
  if (!Object.hasOwn(places, place) || !people.every((name) => Object.hasOwn(cast, name))) return drawings.get(id);
  const lefts = people.length === 1 ? [50] : [100, 410];
  const figures = people.slice(0, 2).map((name, n) => at(lefts[n], 102, figure(name as Person), 0.8));
  return picture(750, 422, places[place as Place], ...figures);
}
