/**
 * A persistent key-value store. It is loaded once and then read synchronously from memory; writes are visible
 * immediately and reach the host asynchronously. Reading a value as the wrong type throws.
 */

import { MethodChannel } from '../link/channel';
import { askHost } from '../time_limit';

const channel = new MethodChannel('preferences');

type Stored = boolean | number | bigint | string | string[];

export class Preferences {
  private static opening?: Promise<Preferences>;

  /** Resolves with the singleton. If loading fails it rejects, and the next call retries. */
  static open(): Promise<Preferences> {
    Preferences.opening ??= askHost<Record<string, Stored>>(channel, 'load')
      .then((values) => new Preferences(new Map(Object.entries(values))))
      .catch((error) => {
        Preferences.opening = undefined;
        throw error;
      });
    return Preferences.opening;
  }

  /** Makes the next `open` reload. Only for when the host is replaced. */
  static forget(): void {
    Preferences.opening = undefined;
  }

  private constructor(private readonly values: Map<string, Stored>) {}

  getBool(key: string): boolean | undefined {
    return this.read(key, (value) => (typeof value === 'boolean' ? value : undefined));
  }

  getInt(key: string): bigint | undefined {
    return this.read(key, (value) =>
      typeof value === 'bigint' || Number.isInteger(value) ? BigInt(value as bigint | number) : undefined,
    );
  }

  getString(key: string): string | undefined {
    return this.read(key, (value) => (typeof value === 'string' ? value : undefined));
  }

  getStringList(key: string): string[] | undefined {
    return this.read(key, (value) => (Array.isArray(value) ? [...value] : undefined));
  }

  /** Returns the value, whatever its type. */
  get(key: string): Stored | undefined {
    return this.values.get(key);
  }

  setBool(key: string, value: boolean): Promise<boolean> {
    return this.write(key, value);
  }

  /** 64-bit. */
  setInt(key: string, value: bigint | number): Promise<boolean> {
    return this.write(key, BigInt(value));
  }

  setString(key: string, value: string): Promise<boolean> {
    return this.write(key, value);
  }

  setStringList(key: string, value: string[]): Promise<boolean> {
    return this.write(key, [...value]);
  }

  remove(key: string): Promise<boolean> {
    this.values.delete(key);
    return askHost<boolean>(channel, 'remove', key);
  }

  private write(key: string, value: Stored): Promise<boolean> {
    this.values.set(key, value);
    return askHost<boolean>(channel, 'set', { key, value });
  }

  private read<T>(key: string, convert: (value: Stored) => T | undefined): T | undefined {
    const value = this.values.get(key);
    if (value === undefined) return undefined;
    const converted = convert(value);
    if (converted === undefined) throw new TypeError(`The preference "${key}" holds another type: ${typeof value}`);
    return converted;
  }
}
