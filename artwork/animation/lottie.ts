// Builds Lottie files from layers of shapes and images animated by keyframes.
import type { Picture } from '../svg';

export type Value = number | number[];

/** Keyframes as ordered [frame, value] pairs, or a single constant value. */
export type Track = Value | [frame: number, value: Value][];

export interface Motion {
  position?: Track;
  /** In percent. */
  scale?: Track;
  /** In degrees. */
  angle?: Track;
  /** In percent. */
  opacity?: Track;
  /** The origin of rotation and scaling; the centre for images. */
  anchor?: number[];
  /**
   * Counted in the scene's frames, as keyframes are: a burst that starts at 58 has its first
   * keyframe at 58, not at 0.
   */
  from?: number;
  to?: number;
}

export interface Animation {
  width: number;
  height: number;
  frames: number;
  /** Named segments; those with `loop` repeat. */
  parts?: { name: string; from: number; frames: number; loop?: boolean }[];
  /**
   * From front to back, the reverse of the order in which a Scene collects them.
   */
  layers: object[];
  pictures: { id: string; picture: Picture }[];
}

const framesPerSecond = 30;

/**
 * A plain vector such as [5, 0] is an array too, so the first element decides: [[0, 5]] counts as
 * keyframes. An empty array passes as a constant.
 */
const isTrack = (track: Track): track is [number, Value][] => Array.isArray(track) && Array.isArray(track[0]);
const list = (value: Value) => (Array.isArray(value) ? value : [value]);

function animated(track: Track): object {
  if (!isTrack(track)) return { a: 0, k: track };
  const k = track.map(([t, value], i) => {
    const key = { t, s: list(value) };
    // The easing handles describe the way to the next keyframe, so the last one has none. They
    // make each step start and end slowly.
    return i === track.length - 1 ? key : { ...key, i: { x: 0.4, y: 1 }, o: { x: 0.4, y: 0 } };
  });
  return { a: 1, k };
}

/** Linear keyframes, for endless waves and rotations. */
export function steady(track: [number, Value][]): object {
  // Both handles lie on the diagonal, so the value changes evenly in time.
  const ease = { i: { x: 0.7, y: 0.7 }, o: { x: 0.3, y: 0.3 } };
  return { a: 1, k: track.map(([t, value], i) => ({ t, s: list(value), ...(i < track.length - 1 ? ease : {}) })) };
}

/**
 * Gives red, green and blue from 0 to 1: '#FF7272' becomes about [1, 0.447, 0.447]. It needs the
 * leading # and reads six digits, so an alpha pair would be ignored; transparency goes through the
 * separate opacity.
 */
const hexToParts = (hex: string) => [1, 3, 5].map((i) => Number.parseInt(hex.slice(i, i + 2), 16) / 255);

export const fill = (colour: string, opacity = 100) => ({
  ty: 'fl',
  c: { a: 0, k: [...hexToParts(colour), 1] },
  o: { a: 0, k: opacity },
  r: 1,
});
export const stroke = (colour: string, width: number, opacity: Track = 100) => ({
  ty: 'st',
  c: { a: 0, k: [...hexToParts(colour), 1] },
  o: animated(opacity),
  w: { a: 0, k: width },
  lc: 2,
  lj: 2,
});
export const trim = (start: Track, end: Track) => ({
  ty: 'tm',
  s: animated(start),
  e: animated(end),
  o: { a: 0, k: 0 },
  m: 1,
});
export const oval = (x: number, y: number, width: number, height = width) => ({
  ty: 'el',
  p: { a: 0, k: [x, y] },
  s: { a: 0, k: [width, height] },
});
/**
 * An array is a fixed size; an object is taken as finished keyframes, which is how `bars` passes
 * the result of `steady`.
 */
export const box = (x: number, y: number, size: Value | object, radius = 0) => ({
  ty: 'rc',
  p: { a: 0, k: [x, y] },
  s: Array.isArray(size) ? { a: 0, k: size } : size,
  r: { a: 0, k: radius },
});
/**
 * Zero tangents, one pair for each point, keep the edges straight.
 */
export const outline = (points: number[][], closed = true) => ({
  ty: 'sh',
  ks: { a: 0, k: { c: closed, v: points, i: points.map(() => [0, 0]), o: points.map(() => [0, 0]) } },
});
export const starShape = (x: number, y: number, radius: number, points = 5, inner = 0.5) => ({
  ty: 'sr',
  sy: 1,
  p: { a: 0, k: [x, y] },
  pt: { a: 0, k: points },
  r: { a: 0, k: 0 },
  or: { a: 0, k: radius },
  ir: { a: 0, k: radius * inner },
  os: { a: 0, k: 0 },
  is: { a: 0, k: 0 },
});

/**
 * A Lottie group ends with a transform; this one changes nothing, and `group` appends it.
 */
const still = {
  ty: 'tr',
  p: { a: 0, k: [0, 0] },
  a: { a: 0, k: [0, 0] },
  s: { a: 0, k: [100, 100] },
  r: { a: 0, k: 0 },
  o: { a: 0, k: 100 },
};

/** Groups shapes with a shared style; the style items come after the shapes. */
export const group = (...items: object[]) => ({ ty: 'gr', it: [...items, still] });

const transform = ({ position = [0, 0], scale = 100, angle = 0, opacity = 100, anchor = [0, 0] }: Motion) => {
  const both = (value: Value): Value => (typeof value === 'number' ? [value, value] : value);
  // Scale has two dimensions in Lottie, so a single number is doubled, in keyframes too: 114
  // becomes [114, 114].
  const scaled: Track = isTrack(scale) ? scale.map(([frame, value]) => [frame, both(value)]) : both(scale as Value);
  return {
    p: animated(position),
    s: animated(scaled),
    r: animated(angle),
    o: animated(opacity),
    a: { a: 0, k: anchor },
  };
};

/** Collects the layers of one file, from back to front. */
export class Scene {
  private readonly _layers: any[] = [];
  private readonly _pictures: Animation['pictures'] = [];

  constructor(
    readonly width: number,
    readonly height: number,
    readonly frames: number,
  ) {}

  shapes(motion: Motion, ...shapes: object[]): this {
    return this._add(motion, { ty: 4, shapes });
  }

  /** Adds a drawing, centred on the layer's position. */
  picture(drawing: Picture, motion: Motion): this {
    // A drawing used twice is stored once, recognised by its SVG text; its layers then refer to
    // the same id.
    let known = this._pictures.find(({ picture }) => picture.svg === drawing.svg);
    if (!known) {
      known = { id: `picture${this._pictures.length}`, picture: drawing };
      this._pictures.push(known);
    }
    // `motion` is spread after the default, so a caller's own anchor replaces the centre.
    return this._add({ anchor: [drawing.width / 2, drawing.height / 2], ...motion }, { ty: 2, refId: known.id });
  }

  private _add(motion: Motion, layer: object): this {
    const { from = 0, to = this.frames } = motion;
    this._layers.push({
      ddd: 0,
      ind: this._layers.length + 1,
      ip: from,
      op: to,
      st: 0,
      sr: 1,
      bm: 0,
      ks: transform(motion),
      ...layer,
    });
    return this;
  }

  build(...parts: NonNullable<Animation['parts']>): Animation {
    const { width, height, frames, _pictures: pictures } = this;
    // Lottie draws the first layer on top, hence the reversal. It works on a copy, because
    // reversing in place would flip the scene's own order with every call.
    return { width, height, frames, parts, pictures, layers: [...this._layers].reverse() };
  }

  /** Returns the whole scene as one animation with this name. */
  named(name: string, loop = false): Animation {
    return this.build({ name, from: 0, frames: this.frames, loop });
  }
}

/** Returns the file's JSON. `draw` converts a picture to a data URL. */
export async function lottieFile(animation: Animation, draw: (picture: Picture) => Promise<string>): Promise<string> {
  const { width, height, frames, parts = [], layers, pictures } = animation;
  const assets: object[] = [];
  for (const { id, picture } of pictures) {
    // The drawing is embedded: `p` holds the data URL itself, so the folder `u` stays empty.
    assets.push({ id, w: picture.width, h: picture.height, u: '', p: await draw(picture), e: 1 });
  }
  // A looping segment's comment is JSON with its name and the loop flag; the others carry the bare
  // name.
  const markers = parts.map(({ name, from, frames, loop }) => ({
    cm: loop ? JSON.stringify({ name, loop }) : name,
    tm: from,
    dr: frames,
  }));
  // The replacer rounds each number in the file to three decimals, which keeps the JSON short:
  // 0.44706 becomes 0.447.
  return JSON.stringify(
    { v: '5.13.0', fr: framesPerSecond, ip: 0, op: frames, w: width, h: height, ddd: 0, assets, layers, markers },
    (_, value) => (typeof value === 'number' ? Math.round(value * 1000) / 1000 : value),
  );
}
