/** Values between two others: numbers, colours, boxes, text styles, and whatever is made of them. */
import { mixColors } from '../core/color';
import type { Animation } from './controller';
import type { Curve } from './curves';
import { DerivedAnimation } from './derived_animation';

export type Mix<T> = (from: T, to: T, t: number) => T;

/**
 * Numbers in between; numbers called "color" as colours; parts of arrays and objects one by one. What cannot be mixed is
 * the new one from the start.
 */
export function mixValues<T>(from: T, to: T, t: number, name = ''): T {
  if (from === to || t === 1) return to;
  if (typeof from === 'number' && typeof to === 'number') {
    return (/colors?$/i.test(name) ? mixColors(from, to, t) : from + (to - from) * t) as T;
  }
  if (typeof from !== 'object' || typeof to !== 'object' || from === null || to === null) return to;
  if (Array.isArray(to)) return to.map((one, i) => mixValues((from as any)[i], one, t, name)) as T;
  const mixed = Object.create(Object.getPrototypeOf(to));
  for (const [key, value] of Object.entries(to)) mixed[key] = mixValues((from as any)[key], value, t, key);
  return mixed;
}

export class Tween<T> {
  constructor(
    readonly begin: T,
    readonly end: T,
    private readonly mix: Mix<T> = mixValues,
  ) {}

  at(t: number): T {
    return this.mix(this.begin, this.end, t);
  }

  /** The values while the animation runs from 0 to 1; a curve may spread them, or keep them to an interval. */
  animate(animation: Animation<number>, curve?: Curve): Animation<T> {
    return new DerivedAnimation(animation, (t) => this.at(curve ? curve(t) : t));
  }
}

export class ColorTween extends Tween<number> {
  constructor(begin: number, end: number) {
    super(begin, end, mixColors);
  }
}
