/**
 * What the player shows and says for the clips that the sample data names by id. An id that ends with a length needs
 * no entry: "greeting-3s" is a sound of three seconds.
 */
import type { Clip } from '../contract';

const clips = new Map<string, Clip>();

/** Keeps the clip and returns its id, as messages carry it. */
export function addClip(id: string, clip: Clip): string {
  clips.set(id, clip);
  return id;
}

export function findClip(id: string): Clip | undefined {
  const seconds = /-(\d+)s$/.exec(id)?.[1];
  return clips.get(id) ?? (seconds ? { duration: Number(seconds) * 1000 } : undefined);
}
