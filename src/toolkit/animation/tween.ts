/** Interpolation of numbers, colours, rects, text styles, and arrays and objects of them. */
import { mixColors } from '../core/color';
import type { Animation } from './controller';
import type { Curve } from './curves';
import { DerivedAnimation } from './derived_animation';

export type Mix<T> = (from: T, to: T, t: number) => T;

/**
 * Interpolates numbers linearly, properties named "color" as colours, and arrays and objects member by member. Any
 * other value jumps to `to`.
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

  /** Returns an animation of this tween's values, optionally eased by a curve. */
  animate(animation: Animation<number>, curve?: Curve): Animation<T> {
    return new DerivedAnimation(animation, (t) => this.at(curve ? curve(t) : t));
  }
}
