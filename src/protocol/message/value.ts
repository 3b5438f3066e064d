// Messages as values: deep copies and comparison.
import type { Message, UnknownRecord } from './message';
import { schemaOf } from './schema';

export function copyMessage<M extends Message>(message: M): M {
  // The constructor gives the copy its own empty lists and maps, which the loop fills in place.
  const copy = new (message.constructor as new () => M)();
  const source: Record<string, any> = message;
  const target: Record<string, any> = copy;
  for (const { name, shape, value } of schemaOf(message).fields) {
    // Other kinds are immutable primitives, so they can be shared as they are.
    const copyValue = value.kind === 'message' ? copyMessage : (same: any) => same;
    if (shape === 'list') for (const item of source[name]) target[name].push(copyValue(item));
    else if (shape === 'map') for (const [key, item] of source[name]) target[name].set(key, copyValue(item));
    else if (Object.hasOwn(source, name)) target[name] = copyValue(source[name]);
  }
  // Only the array is new. The records in it are shared, so their bytes must not be changed in
  // place.
  if (message.unknownRecords) copy.unknownRecords = [...message.unknownRecords];
  return copy;
}

export function equalMessages(a: Message, b: Message): boolean {
  // Also ends the comparison at a message field unset on both sides, as both read the same default
  // instance. Without it, a type with a single field of its own type would recurse forever.
  if (a === b) return true;
  if (a.constructor !== b.constructor) return false;
  const left: Record<string, any> = a;
  const right: Record<string, any> = b;
  for (const { name, shape, value } of schemaOf(a).fields) {
    const same = value.kind === 'message' ? equalMessages : (x: unknown, y: unknown) => x === y;
    if (shape === 'list') {
      // `every` visits only the left list, so [1] would otherwise equal [1, 2].
      if (left[name].length !== right[name].length) return false;
      if (!left[name].every((item: any, i: number) => same(item, right[name][i]))) return false;
    } else if (shape === 'map') {
      if (left[name].size !== right[name].size) return false;
      for (const [key, item] of left[name])
        if (!right[name].has(key) || !same(item, right[name].get(key))) return false;
    } else if (Object.hasOwn(left, name) !== Object.hasOwn(right, name) || !same(left[name], right[name])) {
      return false;
    }
  }
  return equalRecords(a.unknownRecords ?? [], b.unknownRecords ?? []);
}

/** The order of records with different tags doesn't matter. */
function equalRecords(a: readonly UnknownRecord[], b: readonly UnknownRecord[]): boolean {
  if (a.length !== b.length) return false;
  const byTag = (x: UnknownRecord, y: UnknownRecord) => x.tag - y.tag;
  // Sorts copies, as `sort` works in place. It is stable, so records sharing a tag keep their
  // order, and swapping two of those makes messages unequal.
  const others = [...b].sort(byTag);
  return [...a].sort(byTag).every(({ bytes }, i) => String(bytes) === String(others[i].bytes));
}
