/** The people and places of the sample clips, and the addresses of their pictures. */
import type { ClipSpeaker } from '../contract';
import { pictureUrl } from './addresses';

export const cast = {
  Emma: 'female',
  Lucy: 'female',
  Mia: 'female',
  Ben: 'male',
  Tom: 'male',
} as const satisfies Record<string, ClipSpeaker['voice']>;

export type Person = keyof typeof cast;
export type Place = 'classroom' | 'clothes-shop' | 'shoe-shop' | 'flower-shop' | 'cafe';

export const TEACHER = 'Emma' satisfies Person;

export interface Scene {
  place: Place;
  /** From left to right. */
  people: Person[];
}

export function speakerOf(name: Person): ClipSpeaker {
  return { name, voice: cast[name], picture: pictureUrl(name), talkingPicture: pictureUrl(`${name}-talking`) };
}

/** A still of the scene with its people, or an upright one of the person with the index `featured`. */
export function sceneUrl({ place, people }: Scene, featured?: number, board?: string): string {
  const frame = [place, ...people].join('_') + (featured === undefined ? '' : `-upright-${featured}`);
  return pictureUrl(board ? `${frame}-board-${board}` : frame);
}
