/** A colour as a 0xAARRGGBB number. */
import { clamp } from './clamp';

export type Color = number;

const texts = new Map<Color, string>();

/** Returns the CSS string of a colour. */
export function cssColor(color: Color): string {
  let text = texts.get(color);
  if (text === undefined) {
    text = `#${(((color << 8) | (color >>> 24)) >>> 0).toString(16).padStart(8, '0')}`;
    texts.set(color, text);
  }
  return text;
}

export function withOpacity(color: Color, opacity: number): Color {
  return ((Math.round(opacity * 255) << 24) | (color & 0xffffff)) >>> 0;
}

/** Interpolates two colours, alpha included. `t` may lie outside 0 to 1; the result is clamped. */
export function mixColors(from: Color, to: Color, t: number): Color {
  let mixed = 0;
  for (const shift of [24, 16, 8, 0]) {
    const a = (from >>> shift) & 255;
    const b = (to >>> shift) & 255;
    mixed |= clamp(Math.round(a + (b - a) * t), 0, 255) << shift;
  }
  return mixed >>> 0;
}
