// What a message type is made of: its name and its fields, readable at run time. Generated classes declare theirs with
// `defineMessage`; decoding, encoding, comparing and printing all follow from it.
import { WireType } from '@bufbuild/protobuf/wire';
import type { Message } from './message';

export const PACKAGE = 'com.vl.ryn';

export type ScalarType = 'string' | 'bool' | 'int32' | 'int64';
export type EnumType = { readonly [name: string]: string | number };
export type ValueType = ScalarType | EnumType | MessageType;

/** `LessonID` is one, `[LessonID]` a list of them, `['int64', LessonID]` a map from numbers to them. */
export type FieldType = ValueType | readonly [ValueType] | readonly ['string' | 'int64', ValueType];

export type FieldValue = string | boolean | number | bigint | Message;

export interface MessageType<M extends Message = Message> {
  new (): M;
  /** The one read-only instance with no field set, which an unset field of this type reads as. */
  readonly empty: M;
  readonly schema: Schema;
}

export type Kind = ScalarType | 'enum' | 'message';
export type Shape = 'single' | 'list' | 'map';

/** One value: a single field, an element of a list, or the key or value of a map entry. */
export class Value {
  readonly kind: Kind;
  readonly enum?: EnumType;
  readonly message?: MessageType;
  /** What reads as this value where none is set. */
  readonly unset: FieldValue;
  readonly wireType: WireType;

  constructor(type: ValueType) {
    if (typeof type === 'string') {
      this.kind = type;
      this.unset = UNSET[type];
    } else if (typeof type === 'function') {
      this.kind = 'message';
      this.message = type as MessageType;
      this.unset = emptyOf(this.message);
    } else {
      this.kind = 'enum';
      this.enum = type;
      this.unset = 0;
    }
    const delimited = this.kind === 'string' || this.kind === 'message';
    this.wireType = delimited ? WireType.LengthDelimited : WireType.Varint;
  }
}

const UNSET = { string: '', bool: false, int32: 0, int64: 0n };

export class Field {
  readonly shape: Shape;
  readonly value: Value;
  readonly key?: Value;
  /** What opens the field's records on the wire: its tag with its wire type. */
  readonly wireKey: number;

  constructor(
    readonly tag: number,
    readonly name: string,
    type: FieldType,
  ) {
    if (!Array.isArray(type)) {
      this.shape = 'single';
      this.value = new Value(type as ValueType);
    } else if (type.length === 1) {
      this.shape = 'list';
      this.value = new Value(type[0]);
    } else {
      this.shape = 'map';
      this.key = new Value(type[0]);
      this.value = new Value(type[1]);
    }
    this.wireKey = (tag << 3) | (this.shape === 'map' ? WireType.LengthDelimited : this.value.wireType);
  }
}

export class Schema {
  readonly typeName: string;
  private readonly _byTag = new Map<number, Field>();
  private readonly _byName = new Map<string, Field>();
  private readonly _byWireKey = new Map<number, Field>();

  constructor(
    readonly name: string,
    readonly fields: readonly Field[],
  ) {
    this.typeName = `${PACKAGE}.${name}`;
    for (const field of fields) {
      this._byTag.set(field.tag, field);
      this._byName.set(field.name, field);
      this._byWireKey.set(field.wireKey, field);
    }
  }

  field(tagOrName: number | string): Field | undefined {
    return typeof tagOrName === 'number' ? this._byTag.get(tagOrName) : this._byName.get(tagOrName);
  }

  fieldOfKey(wireKey: number): Field | undefined {
    return this._byWireKey.get(wireKey);
  }

  tagOf(name: string): number | undefined {
    return this._byName.get(name)?.tag;
  }
}

/** Types refer to each other in a ring, so a type's empty message can be wanted before its own schema is there. */
export function emptyOf<M extends Message>(type: MessageType<M>): M {
  if (!Object.hasOwn(type, 'empty')) {
    const empty = new type();
    for (const held of Object.values(empty)) {
      if (held instanceof Map) held.set = held.delete = held.clear = refuseChange;
      Object.freeze(held);
    }
    Object.defineProperty(type, 'empty', { value: Object.freeze(empty) });
  }
  return type.empty;
}

function refuseChange(): never {
  throw new TypeError('This map belongs to an unset field and is read-only');
}

export function schemaOf(message: Message): Schema {
  return (message.constructor as MessageType).schema;
}

/** The member names of an enum with their numbers, in the order of their declaration. */
export function enumMembers<E extends EnumType>(type: E): [name: keyof E & string, value: number][] {
  return Object.entries(type).filter((entry): entry is [string, number] => typeof entry[1] === 'number');
}

/** The enum's member with this number, or nothing when it has none. */
export function enumValue<E extends EnumType>(type: E, value: number): E[keyof E] | undefined {
  return type[value] === undefined ? undefined : (value as E[keyof E]);
}
