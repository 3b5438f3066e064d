/**
 * What the sample course and the stand-in host's players agree on: a clip's id ends with its length, so that both know
 * it without a table. "morning-talk-45s" lasts 45 seconds.
 */
export function clipSeconds(vid: string): number {
  return Number(/-(\d+(?:\.\d+)?)s$/.exec(vid)?.[1] ?? 10);
}

/** Addresses on the sample server; any id gives a picture or a sound of its own. */
export const pictureUrl = (id: string) => `/sample/pictures/${encodeURIComponent(id)}.svg`;
export const soundUrl = (vid: string) => `/sample/sounds/${encodeURIComponent(vid)}.wav`;
