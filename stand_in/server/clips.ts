/** What the player plays for the clips that the sample data names by id: "greeting-3s" is a sound of three seconds. */
import type { Clip } from '../contract';

export function findClip(id: string): Clip | undefined {
  const seconds = /-(\d+)s$/.exec(id)?.[1];
  return seconds ? { duration: Number(seconds) * 1000 } : undefined;
}
