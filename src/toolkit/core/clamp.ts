/** Limits `value` to the range from `min` to `max`. If the range is empty, `max` wins. */
export function clamp(value: number, min: number, max: number): number {
  return Math.min(max, Math.max(min, value));
}
