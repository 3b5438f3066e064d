/** The pictures of the sample lessons, by id. */
import { at, type Picture, picture, rect } from '../../../artwork/svg';
import { type Area, CHALK, FIGURE, framingOf, layOutWriting } from '../../framing';
import type { Person, Place } from '../cast';
import { cast } from '../cast';
import { html } from '../web/html';
import { figure, standingFigure } from './people';
import { places } from './places';
import { posters } from './posters';
import { sharingPictures } from './sharing';
import { teachingPictures } from './teaching';
import { things } from './things';

const drawings = new Map<string, Picture>(Object.entries({ ...teachingPictures, ...sharingPictures, ...posters }));

for (const [id, [thing, ground]] of Object.entries(things)) {
  drawings.set(id, picture(480, 480, rect(0, 0, 480, 480, ground), at(50, 50, thing, 1.9)));
}

for (const name of Object.keys(cast) as Person[]) {
  drawings.set(name, picture(FIGURE.width, FIGURE.height, standingFigure(name)));
  drawings.set(`${name}-talking`, picture(FIGURE.width, FIGURE.height, standingFigure(name, true)));
  drawings.set(`${name}-portrait`, picture(240, 240, rect(0, 0, 240, 240, '#ddf8ee'), at(-30, -16, figure(name))));
}

/**
 * Besides the single drawings there are the stills: a place and who stands in it, as in "cafe_Mia_Tom". With the ending
 * "-upright-1" it is an upright frame that shows the person with that index, and "-board-Hello" after that puts
 * writing on the teacher's board.
 */
export function findDrawing(id: string): Picture | undefined {
  const [frame, writing] = id.split('-board-');
  const [still, featured] = frame.split('-upright-');
  const [place, ...people] = still.split('_');
  if (!Object.hasOwn(places, place) || !people.every((name) => Object.hasOwn(cast, name))) return drawings.get(id);
  const { figures, board, camera } = framingOf(people.length, featured !== undefined);
  const standing = figures.map(({ x, y, height }, n) =>
    at(x, y, standingFigure(people[n] as Person), height / FIGURE.height),
  );
  const { x, width, height } = camera(Number(featured ?? 0));
  return picture(
    Math.round(width),
    height,
    at(-x, 0, places[place as Place] + (writing ? chalk(writing, board) : '') + standing.join('')),
  );
}

function chalk(writing: string, board: Area): string {
  const rows = layOutWriting(writing, board).map(
    ({ row, x, y, size }) =>
      html`<text x="${x}" y="${y}" font-size="${size}" text-anchor="middle" dominant-baseline="central">${row}</text>`
        .text,
  );
  return at(board.x, board.y, `<g style="${CHALK}">${rows.join('')}</g>`);
}
