/**
 * The value types that channels support: strings, numbers, booleans, null, `bigint` for 64-bit integers, `Uint8Array`
 * for bytes, and arrays and plain objects of these. Undefined properties are omitted. An integer arrives as a number,
 * or as a `bigint` if a number would round it, whichever form it was sent in.
 */

/** A number that must arrive as a floating-point number even when it is whole: `real(3)` is 3.0 for a native host. */
export class Real {
  constructor(readonly value: number) {}
}

export function real(value: number): Real {
  return new Real(value);
}

/** Returns a deep copy. Throws for unsupported types. */
export function copyValue(value: unknown): unknown {
  if (value instanceof Real) return value.value;
  if (typeof value === 'bigint') return shortest(value);
  return mapValue(value, copyValue, (bytes) => new Uint8Array(bytes));
}

/** Converts to a JSON-safe form: a type that JSON lacks becomes an object with a single "$" key. */
export function toJson(value: unknown): unknown {
  if (value instanceof Real) return { $real: String(value.value) };
  if (typeof value === 'bigint') return { $int: String(value) };
  if (typeof value === 'number' && !Number.isFinite(value)) return { $real: String(value) };
  const json = mapValue(value, toJson, (bytes) => ({ $bytes: toBase64(bytes) }));
  return isTagged(value) ? { $map: json } : json;
}

export function fromJson(json: unknown): unknown {
  if (!isTagged(json)) return mapValue(json, fromJson, (bytes) => bytes);
  if (typeof json.$int === 'string') return shortest(BigInt(json.$int));
  if (typeof json.$real === 'string') return Number(json.$real);
  if (typeof json.$bytes === 'string') return fromBase64(json.$bytes);
  if (typeof json.$map === 'object') return mapValue(json.$map, fromJson, (bytes) => bytes);
  throw new TypeError(`Unknown mark in a message: ${Object.keys(json)[0]}`);
}

function shortest(integer: bigint): bigint | number {
  return Number.isSafeInteger(Number(integer)) ? Number(integer) : integer;
}

function isTagged(value: unknown): value is Record<string, unknown> {
  if (typeof value !== 'object' || value === null || Array.isArray(value)) return false;
  const keys = Object.keys(value);
  return keys.length === 1 && keys[0].startsWith('$');
}

function mapValue(value: unknown, inner: (value: unknown) => unknown, bytes: (value: Uint8Array) => unknown): unknown {
  switch (typeof value) {
    case 'undefined':
      return null;
    case 'string':
    case 'number':
    case 'boolean':
    case 'bigint':
      return value;
    case 'object':
      break;
    default:
      throw new TypeError(`A ${typeof value} can't travel over a channel`);
  }
  if (value === null) return null;
  if (value instanceof Uint8Array) return bytes(value);
  if (Array.isArray(value)) return value.map(inner);
  const prototype = Object.getPrototypeOf(value);
  if (prototype !== null && Object.getPrototypeOf(prototype) !== null) {
    throw new TypeError(`A ${value.constructor.name} can't travel over a channel`);
  }
  return Object.fromEntries(
    Object.entries(value)
      .filter(([, item]) => item !== undefined)
      .map(([key, item]) => [key, inner(item)]),
  );
}

function toBase64(bytes: Uint8Array): string {
  const chunks: string[] = [];
  for (let at = 0; at < bytes.length; at += 0x8000) {
    chunks.push(String.fromCharCode(...bytes.subarray(at, at + 0x8000)));
  }
  return btoa(chunks.join(''));
}

function fromBase64(text: string): Uint8Array {
  const binary = atob(text);
  const bytes = new Uint8Array(binary.length);
  // `Uint8Array.from` with a callback is about eight times slower.
  for (let i = 0; i < binary.length; i++) bytes[i] = binary.charCodeAt(i);
  return bytes;
}
