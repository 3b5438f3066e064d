/**
 * Reads loosely typed data (host replies, parsed JSON) without a check at every step: a missing key, an index out of
 * range or a wrong type yields `undefined`, never an error.
 *
 *     new Value(reply).at('data').at(0).at('name').string
 */
const INT64_MIN = -(2n ** 63n);
const INT64_MAX = 2n ** 63n - 1n;
const INTEGER = /^\s*([+-]?)(\d+|0x[\da-f]+)\s*$/i;

export class Value<T = any> {
  /** @param strict disables conversions between strings, numbers and booleans. */
  constructor(
    readonly raw: unknown,
    readonly strict = false,
  ) {}

  /** Descends by a map key, a list index, or a function of the wrapped value. */
  at(key: unknown): Value {
    return new Value(this._step(key), this.strict);
  }

  get value(): T | undefined {
    return (this.raw ?? undefined) as T | undefined;
  }

  get map(): Record<string, any> | undefined {
    return isMap(this.raw) ? this.raw : undefined;
  }

  get mapValue(): Record<string, any> {
    return this.map ?? {};
  }

  get listValue(): any[] {
    return Array.isArray(this.raw) ? this.raw : [];
  }

  /** A 64-bit integer at full precision. Use it for ids. */
  get int64(): bigint | undefined {
    const { raw } = this;
    if (typeof raw === 'bigint') return raw;
    if (typeof raw === 'number') return Number.isInteger(raw) ? BigInt(raw) : undefined;
    return typeof raw === 'string' && !this.strict ? parseInteger(raw) : undefined;
  }

  /** An integer; `undefined` if it is not a safe integer. */
  get Int(): number | undefined {
    const whole = this.int64;
    return whole !== undefined && Number.isSafeInteger(Number(whole)) ? Number(whole) : undefined;
  }

  get intValue(): number {
    return this.Int ?? 0;
  }

  get string(): string | undefined {
    const { raw } = this;
    if (typeof raw === 'string') return raw;
    return !this.strict && (typeof raw === 'number' || typeof raw === 'bigint') ? String(raw) : undefined;
  }

  /** A boolean; numbers and numeric strings are true only if positive. */
  get Bool(): boolean | undefined {
    if (typeof this.raw === 'boolean') return this.raw;
    const whole = this.strict ? undefined : this.int64;
    return whole === undefined ? undefined : whole > 0n;
  }

  get boolValue(): boolean {
    return this.Bool ?? false;
  }

  private _step(key: unknown): unknown {
    const { raw } = this;
    if (typeof key === 'function') return key(raw);
    if (Array.isArray(raw)) return typeof key === 'number' ? raw[key] : undefined;
    return isMap(raw) && isKey(key) && Object.hasOwn(raw, key) ? raw[key] : undefined;
  }
}

function isMap(raw: unknown): raw is Record<string, any> {
  return typeof raw === 'object' && raw !== null && !Array.isArray(raw);
}

function isKey(key: unknown): key is string {
  return typeof key === 'string' || typeof key === 'number';
}

function parseInteger(text: string): bigint | undefined {
  const [, sign, digits] = INTEGER.exec(text) ?? [];
  if (digits === undefined) return undefined;
  const whole = sign === '-' ? -BigInt(digits) : BigInt(digits);
  return whole < INT64_MIN || whole > INT64_MAX ? undefined : whole;
}
