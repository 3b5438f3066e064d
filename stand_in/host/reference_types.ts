/** The types of the channel reference, as far as it uses TypeScript's notation, and whether a value has one. */
import { Real } from '@/platform/link/values';

export type Type =
  | { kind: 'name'; name: string }
  | { kind: 'literal'; value: string | number }
  | { kind: 'list'; item: Type }
  | { kind: 'union'; options: Type[] }
  /** `Json<T>`: a string that holds the value as JSON. */
  | { kind: 'json'; content: Type }
  | MapType;

/**
 * What a map's fields may be. `_merged` flattens the parts when a value is checked, not when the
 * type is read, so a part may be defined further down in the reference.
 */
interface MapType {
  kind: 'map';
  fields: Record<string, { type: Type; isOptional: boolean }>;
  /** Maps and names of maps whose fields this one has too. */
  parts: Type[];
  /** The type of all other fields; there are none without it. */
  rest?: Type;
}

export interface Method {
  args: Type;
  reply: Type;
}

/**
 * JavaScript has one number type, so 50.0 counts as whole and 1.5 does not. A bigint is whole by
 * nature.
 */
const isWhole = (value: unknown) => typeof value === 'bigint' || Number.isInteger(value);

/**
 * These names are looked up before those that the reference defines, so a definition with one of
 * these names would have no effect.
 */
const basicTypes: Record<string, (value: unknown) => boolean> = {
  any: () => true,
  boolean: (value) => typeof value === 'boolean',
  bytes: (value) => value instanceof Uint8Array,
  int: isWhole,
  int64: isWhole,
  // The loose comparison lets undefined pass too, which is how a call without arguments fits.
  null: (value) => value == null,
  number: (value) => typeof value === 'number' || typeof value === 'bigint' || value instanceof Real,
  string: (value) => typeof value === 'string',
  // The app ignores the reply.
  void: () => true,
};

/** Reads a code block from front to back. */
export class TypeReader {
  private readonly _tokens: string[];

  constructor(code: string) {
    // Tokens are quoted literals, words and single punctuation marks. Literals keep their quotes,
    // by which `_item` tells 'paused' from a type's name. Only slashes followed by a space start a
    // comment.
    this._tokens = code.replace(/\/\/ .*$/gm, '').match(/'[^']*'|\w+|[^\s\w]/g) ?? [];
  }

  get isAtEnd(): boolean {
    return this._tokens.length === 0;
  }

  /**
   * Returns an empty string at the end. As no token is empty, the `expect` that follows then
   * throws, which also ends the loop in `_map` when a brace is never closed.
   */
  next(): string {
    return this._tokens.shift() ?? '';
  }

  /**
   * Removes the next token only if it matches, so callers can probe for optional notation.
   */
  take(token: string): boolean {
    const isNext = this._tokens[0] === token;
    if (isNext) this._tokens.shift();
    return isNext;
  }

  expect(token: string): void {
    if (!this.take(token)) throw new SyntaxError(`No "${token}" before "${this._tokens.slice(0, 8).join(' ')}"`);
  }

  /**
   * The reading methods call each other from the loosest binding to the tightest: union,
   * intersection, list, item. `A & B | C[]` thus becomes a union of a map with the parts A and B,
   * and a list of C. A leading bar is allowed, as in unions that span several lines.
   */
  type(): Type {
    this.take('|');
    const options = [this._intersection()];
    while (this.take('|')) options.push(this._intersection());
    return options.length === 1 ? options[0]! : { kind: 'union', options };
  }

  /** What follows a method's name: `(args: Type): Type`. */
  method(): Method {
    // A method without a parameter takes null, which also accepts undefined.
    let args: Type = { kind: 'name', name: 'null' };
    this.expect('(');
    if (!this.take(')')) {
      // The parameter's name is skipped, as it has no part in the check. A second parameter would
      // fail at the closing parenthesis.
      this.next();
      this.expect(':');
      args = this.type();
      this.expect(')');
    }
    this.expect(':');
    return { args, reply: this.type() };
  }

  private _intersection(): Type {
    const parts = [this._list()];
    while (this.take('&')) parts.push(this._list());
    // An intersection has no fields of its own, only parts. Whether these are maps shows when a
    // value is checked.
    return parts.length === 1 ? parts[0]! : { kind: 'map', fields: {}, parts };
  }

  private _list(): Type {
    let type = this._item();
    // Each pair of brackets wraps what was read so far, so `int[][]` is a list of lists of int.
    while (this.take('[')) {
      this.expect(']');
      type = { kind: 'list', item: type };
    }
    return type;
  }

  private _item(): Type {
    const token = this.next();
    if (token === '{') return this._map();
    if (token.startsWith("'")) return { kind: 'literal', value: token.slice(1, -1) };
    if (/^\d/.test(token)) return { kind: 'literal', value: Number(token) };
    if (token !== 'Json' && token !== 'Record') return { kind: 'name', name: token };
    this.expect('<');
    // A record's keys must be strings, and only the type of its values is kept.
    if (token === 'Record') for (const part of ['string', ',']) this.expect(part);
    const content = this.type();
    this.expect('>');
    return token === 'Json' ? { kind: 'json', content } : { kind: 'map', fields: {}, parts: [], rest: content };
  }

  private _map(): Type {
    const fields: MapType['fields'] = {};
    while (!this.take('}')) {
      const name = this.next();
      const isOptional = this.take('?');
      this.expect(':');
      fields[name] = { isOptional, type: this.type() };
      // The semicolon is optional, so the last field can do without it.
      this.take(';');
    }
    return { kind: 'map', fields, parts: [] };
  }
}

/** Compares values with types; `named` has the types that the reference defines. */
export class TypeChecker {
  /**
   * The record is read at each check, so types added after construction count as well.
   */
  constructor(private readonly _named: Record<string, Type>) {}

  /** Describes the first difference between the value at `path` and its type. */
  mismatch(type: Type, value: unknown, path: string): string | undefined {
    switch (type.kind) {
      case 'name': {
        const accepts = basicTypes[type.name];
        if (!accepts) return this.mismatch(this._typeOf(type.name), value, path);
        return accepts(value) ? undefined : `${path} is not ${type.name}: ${show(value)}`;
      }
      case 'literal':
        return value === type.value ? undefined : `${path} is not ${show(type.value)}: ${show(value)}`;
      case 'list':
        if (!Array.isArray(value)) return `${path} is not a list: ${show(value)}`;
        // The path has no index: a 7 in a list of strings gives `[] is not string: 7`.
        return first(value, (item) => this.mismatch(type.item, item, `${path}[]`));
      case 'union': {
        // One fitting option is enough. If none fits, the differences from all options are joined,
        // since it is unknown which one was meant.
        const found = type.options.map((option) => this.mismatch(option, value, path));
        return found.includes(undefined) ? undefined : found.join('; ');
      }
      case 'json':
        try {
          return this.mismatch(type.content, JSON.parse(value as string), `${path} as JSON`);
        } catch {
          return `${path} is not JSON: ${show(value)}`;
        }
      case 'map':
        return this._mapMismatch(type, value, path);
    }
  }

  private _mapMismatch(type: MapType, value: unknown, path: string): string | undefined {
    if (typeof value !== 'object' || value === null || Array.isArray(value))
      return `${path} is not a map: ${show(value)}`;
    const { fields, rest } = this._merged(type);
    // Fields that are null or undefined count as absent: fine for an optional field, missing for a
    // required one, and never unknown.
    const given = new Map(Object.entries(value).filter(([, item]) => item != null));
    const missing = Object.keys(fields).find((key) => !fields[key]!.isOptional && !given.has(key));
    if (missing !== undefined) return `${path}.${missing} is missing`;
    return first(given, ([key, item]) => {
      // A declared field's type goes before `rest`. Without either, the field is unknown.
      const expected = fields[key]?.type ?? rest;
      return expected ? this.mismatch(expected, item, `${path}.${key}`) : `${path}.${key} is unknown: ${show(item)}`;
    });
  }

  /**
   * Resolves names and nested parts into one set of fields. Anything but a map throws, as this is
   * an error in the reference and not in the value.
   */
  private _merged(type: Type): Pick<MapType, 'fields' | 'rest'> {
    if (type.kind === 'name') return this._merged(this._typeOf(type.name));
    if (type.kind !== 'map') throw new Error(`A ${type.kind} can't be part of a map`);
    const all = [type, ...type.parts.map((part) => this._merged(part))];
    // For a field that occurs twice the last part wins, but for `rest` the first one found does.
    return { fields: Object.assign({}, ...all.map(({ fields }) => fields)), rest: all.find(({ rest }) => rest)?.rest };
  }

  private _typeOf(name: string): Type {
    const type = this._named[name];
    if (!type) throw new Error(`The reference has no type "${name}"`);
    return type;
  }
}

function first<T>(items: Iterable<T>, describe: (item: T) => string | undefined): string | undefined {
  for (const item of items) {
    const found = describe(item);
    if (found) return found;
  }
  return undefined;
}

function show(value: unknown): string {
  // JSON.stringify throws on a bigint, so the replacer turns it into text such as 7n. It returns
  // undefined for undefined, which String makes printable. Long values are cut to 200 characters.
  return String(JSON.stringify(value, (_, item) => (typeof item === 'bigint' ? `${item}n` : item))).slice(0, 200);
}
