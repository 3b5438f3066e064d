// The base class of all messages between the app and its server.
import { readMessage } from './decode';
import { prepare, unprepared } from './define';
import { writeMessage } from './encode';
import { type Field, type FieldValue, type MessageType, type Schema, schemaOf } from './schema';
import { debugText, tagJson } from './text';
import { copyMessage, equalMessages } from './value';

/** An unknown field's raw bytes, including its key. */
export interface UnknownRecord {
  readonly tag: number;
  readonly bytes: Uint8Array;
}

type List = readonly unknown[];
type Table = ReadonlyMap<unknown, unknown>;

/** The names of a message's fields. */
export type FieldName<M> = Exclude<keyof M, keyof Message>;
/** The singular fields, which can be set or unset; lists and maps can only be empty. */
export type SingleFieldName<M> = { [K in FieldName<M>]: M[K] extends List | Table ? never : K }[FieldName<M>];

/**
 * A message reads like a plain object: an unset field returns "", 0, false, the enum's first member or an empty
 * message, so chained reads never throw. Assigning a field sets it, and `has` checks for that. Lists and maps belong to
 * the message: mutate them in place. The default of an unset message field is frozen; to fill the field, assign a new
 * message.
 */
export abstract class Message {
  declare static readonly schema: Schema;
  declare static readonly isPrepared: boolean;

  /** Preserved when decoding and re-encoded after the known fields. */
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
      // Copy lists and maps, so that messages never share them.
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

  /** Returns a field's value by tag; see `Schema.tagOf`. */
  getByTag(tag: number): unknown {
    return Reflect.get(this, fieldAt(this, tag).name);
  }

  setByTag(tag: number, value: FieldValue): void {
    const { name, shape } = fieldAt(this, tag);
    if (shape !== 'single') throw new TypeError(`${name} is a ${shape}: change it in place`);
    (this as Record<string, unknown>)[name] = value;
  }

  /** Returns the message as JSON keyed by tag, the format used in logs. */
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
