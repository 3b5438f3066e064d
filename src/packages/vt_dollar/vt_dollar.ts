/**
 * List functions that tolerate a missing list or callback by returning a neutral result. A failed search returns
 * `undefined`, never -1. `any`, `all`, `each` and `map` pass the index first. Elements that a callback appends during
 * iteration are visited too.
 */
type List<T> = readonly T[] | null | undefined;
type Test<T> = ((element: T) => boolean) | null;
type IndexedTest<T> = ((index: number, element: T) => boolean) | null;

export function contain(list: unknown, value: unknown): boolean {
  return Array.isArray(list) && value !== undefined && value !== null && list.includes(value);
}

type Flat<T> = T extends readonly (infer E)[] ? Flat<E> : T;

export function flatten<T>(list: readonly T[]): Flat<T>[] {
  return list.flat(Number.POSITIVE_INFINITY) as Flat<T>[];
}

export function findIndex<T>(list: List<T>, test?: Test<T>): number | undefined {
  return Array.isArray(list) && test ? firstIndex<T>(list, (_, element) => test(element)) : undefined;
}

function firstIndex<T>(list: readonly T[], test: (index: number, element: T) => boolean): number | undefined {
  for (const [index, element] of list.entries()) if (test(index, element)) return index;
  return undefined;
}

export function findLastIndex<T>(list: List<T>, test?: Test<T>): number | undefined {
  const index = Array.isArray(list) && test ? list.findLastIndex((element) => test(element)) : -1;
  return index < 0 ? undefined : index;
}

export function findIndexs<T>(list: readonly T[], test?: Test<T>): number[] {
  return test ? list.flatMap((element, index) => (test(element) ? [index] : [])) : [];
}

export function any<T>(list: List<T>, test?: IndexedTest<T>): boolean {
  return Array.isArray(list) && !!test && firstIndex<T>(list, test) !== undefined;
}

export function all<T>(list: List<T>, test?: IndexedTest<T>): boolean {
  return Array.isArray(list) && !!test && firstIndex<T>(list, (index, element) => !test(index, element)) === undefined;
}

/** Without a predicate, returns the list itself, not a copy. */
export function filter<T>(list: List<T>, test?: Test<T>): T[] {
  if (!Array.isArray(list)) return [];
  return test ? list.filter((element) => test(element)) : list;
}

/** Like `filter`, but finds nothing without a predicate. */
export function findAll<T>(list: List<T>, test?: Test<T>): T[] {
  return test ? filter(list, test) : [];
}

export function find<T>(list: readonly T[], test?: Test<T>): T | undefined {
  return test ? list.find((element) => test(element)) : undefined;
}

export function each<T>(list: List<T>, action?: ((index: number, element: T) => unknown) | null): void {
  if (!Array.isArray(list) || !action) return;
  for (const [index, element] of list.entries()) action(index, element);
}

export function map<T, R>(list: List<T>, transform?: ((index: number, element: T) => R) | null): R[] {
  return list && transform ? Array.from(list.entries(), ([index, element]) => transform(index, element)) : [];
}

export function copy<T>(list: List<T>): T[] {
  return [...(list ?? [])];
}

/** A slice whose bounds wrap around by the length; `to` 0 means the end of the list. */
export function range<T>(list: List<T>, bounds: { from?: number; to?: number } = {}): T[] {
  if (!list?.length) return [];
  const n = list.length;
  const from = wrap(bounds.from ?? 0, n);
  const to = wrap((bounds.to ?? n) - 1, n) + 1;
  return list.slice(from, Math.max(from, to));
}

function wrap(index: number, length: number): number {
  return ((index % length) + length) % length;
}

/** Transposes rows of equal length; ragged rows are returned unchanged. */
export function transpose<T>(rows: List<T[]>): T[][] {
  if (!Array.isArray(rows) || rows.length === 0) return [];
  const [first] = rows;
  if (rows.some((row) => row.length !== first.length)) return rows;
  return first.map((_: T, column: number) => rows.map((row) => row[column]));
}
