// The base of every message that the app and its server exchange.
import { readMessage } from './decode';
import { prepare, unprepared } from './define';
import { writeMessage } from './encode';
import { type Field, type FieldValue, type MessageType, type Schema, schemaOf } from './schema';
import { debugText, tagJson } from './text';
import { copyMessage, equalMessages } from './value';

/** A record that the schema doesn't know, with its key, as it was received. */
export interface UnknownRecord {
  readonly tag: number;
  readonly bytes: Uint8Array;
}

type List = readonly unknown[];
type Table = ReadonlyMap<unknown, unknown>;

/** The names of a message's fields. */
export type FieldName<M> = Exclude<keyof M, keyof Message>;
/** Those that are set or unset; lists and maps are only ever empty or not. */
export type SingleFieldName<M> = { [K in FieldName<M>]: M[K] extends List | Table ? never : K }[FieldName<M>];

/**
 * A message reads like a plain object: an unset field gives "", 0, false, the enum's first member or an empty message,
 * so a chain of reads never fails, and `has` tells set from unset. Assigning a field sets it. Lists and maps are the
 * message's own: change them in place. What was read through an unset message field is frozen; to fill such a field,
 * make a new message and assign it.
 */
export abstract class Message {
  declare static readonly schema: Schema;
  declare static readonly isPrepared: boolean;

  /** Kept from decoding and written again after the known fields. */
  declare unknownRecords?: UnknownRecord[];

  constructor() {
    if (!new.target.isPrepared) prepare(new.target as unknown as MessageType);
  }

  static decode<M extends Message>(this: MessageType<M>, bytes: Uint8Array): M {
    return readMessage(this, bytes);
  }

  static from<M extends Message>(this: MessageType<M>, values: { readonly [K in FieldName<M>]?: M[K] }): M {
    const message = new this();
    for (const [name, value] of Object.entries(values)) {
      // A list or map belongs to one message only.
      const own = Array.isArray(value) ? [...value] : value instanceof Map ? new Map(value) : value;
      if (own !== undefined) (message as Record<string, unknown>)[name] = own;
    }
    return message;
  }

  encode(): Uint8Array<ArrayBuffer> {
    return writeMessage(this);
  }

  has(field: SingleFieldName<this>): boolean {
    return Object.hasOwn(this, field);
  }

  copy(): this {
    return copyMessage(this);
  }

  equals(other: unknown): boolean {
    return other instanceof Message && equalMessages(this, other);
  }

  /** A field's value for code that knows only its tag; see `Schema.tagOf`. */
  getByTag(tag: number): unknown {
    return Reflect.get(this, fieldAt(this, tag).name);
  }

  setByTag(tag: number, value: FieldValue): void {
    const { name, shape } = fieldAt(this, tag);
    if (shape !== 'single') throw new TypeError(`${name} is a ${shape}: change it in place`);
    (this as Record<string, unknown>)[name] = value;
  }

  /** The message as JSON text with its tags for names, as logs keep it. */
  toTagJson(): string {
    return JSON.stringify(tagJson(this));
  }

  toString(): string {
    return debugText(this);
  }
}

function fieldAt(message: Message, tag: number): Field {
  const schema = schemaOf(message);
  const field = schema.fieldOfTag(tag);
  if (!field) throw new RangeError(`${schema.name} has no field ${tag}`);
  return field;
}

Object.defineProperties(Message, unprepared);
