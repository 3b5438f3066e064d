/** Typed getters for a host map. A missing value is `undefined`; a wrong type throws, without including the value. */

export type HostMap = Record<string, unknown>;

/**
 * Lists and byte arrays also have the type "object", so they are ruled out by hand; otherwise
 * `record` would hand them out as maps.
 */
export function isMap(value: unknown): value is HostMap {
  return typeof value === 'object' && value !== null && !Array.isArray(value) && !(value instanceof Uint8Array);
}

export class Fields {
  constructor(private readonly map: HostMap) {}

  text(key: string): string | undefined {
    return this.read(key, (value) => (typeof value === 'string' ? value : undefined));
  }

  bool(key: string): boolean | undefined {
    return this.read(key, (value) => (typeof value === 'boolean' ? value : undefined));
  }

  number(key: string): number | undefined {
    return this.read(key, (value) => (isNumber(value) ? Number(value) : undefined));
  }

  /** Reads an integer at full precision. */
  id(key: string): bigint | undefined {
    // Full precision needs a value that arrived as a bigint. A plain number works if it is whole:
    // 7 gives 7n, while 1.5 makes `BigInt` itself throw a `RangeError`.
    return this.read(key, (value) => (isNumber(value) ? BigInt(value) : undefined));
  }

  int(key: string): number | undefined {
    // A fraction counts as a wrong type: 2.5 throws, 3 passes.
    return this.read(key, (value) => (isNumber(value) && Number.isInteger(Number(value)) ? Number(value) : undefined));
  }

  record(key: string): HostMap | undefined {
    return this.read(key, (value) => (isMap(value) ? value : undefined));
  }

  bytes(key: string): Uint8Array | undefined {
    return this.read(key, (value) => (value instanceof Uint8Array ? value : undefined));
  }

  texts(key: string): Record<string, string> | undefined {
    const isText = (value: unknown) => typeof value === 'string';
    // One value that is not text rejects the whole map. An empty map passes, since `every` holds
    // for no values.
    return this.read(key, (value) =>
      isMap(value) && Object.values(value).every(isText) ? (value as Record<string, string>) : undefined,
    );
  }

  private read<T>(key: string, convert: (value: unknown) => T | undefined): T | undefined {
    // Null counts as missing, like an absent key. `false`, 0 and '' are kept, because `??`
    // replaces only null and undefined.
    const value = this.map[key] ?? undefined;
    if (value === undefined) return undefined;
    const converted = convert(value);
    // The converters signal a wrong type by returning undefined, so they must never return it for
    // a value they accept.
    if (converted === undefined) throw new TypeError(`The host's "${key}" is a ${typeof value}`);
    return converted;
  }
}

function isNumber(value: unknown): value is number | bigint {
  return typeof value === 'number' || typeof value === 'bigint';
}
