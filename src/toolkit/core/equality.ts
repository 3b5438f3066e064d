/** Equality checks. */

/** Values that compare by content, as protocol messages do. */
interface Comparable {
  equals(other: unknown): boolean;
}

const isObject = (value: unknown): value is object => typeof value === 'object' && value !== null;

/** Compares primitives by value, `Comparable`s by content and everything else by identity. */
export function sameValue(a: unknown, b: unknown): boolean {
  if (Object.is(a, b)) return true;
  return isObject(a) && isObject(b) && typeof (a as Comparable).equals === 'function' && (a as Comparable).equals(b);
}

/** Deep equality of plain objects and arrays. */
export function sameContent(a: unknown, b: unknown): boolean {
  if (Object.is(a, b)) return true;
  if (!isObject(a) || !isObject(b)) return false;
  const [one, other] = [Object.entries(a), Object.entries(b)];
  return one.length === other.length && one.every(([key, value]) => sameContent(value, b[key as keyof typeof b]));
}
