// Run-time descriptions of message types: their names and fields. Generated classes declare theirs with
// `defineMessage`; decoding, encoding, comparison and printing are all driven by it.
import { WireType } from '@bufbuild/protobuf/wire';
import type { Message } from './message';

const PACKAGE = 'com.vl.ryn';

type ScalarType = 'string' | 'bool' | 'int32' | 'int64';
export type EnumType = { readonly [name: string]: string | number };
export type ValueType = ScalarType | EnumType | MessageType;

/** `LessonID` is a single message, `[LessonID]` a list, `['int64', LessonID]` a map with integer keys. */
export type FieldType = ValueType | readonly [ValueType] | readonly ['string' | 'int64', ValueType];

export type FieldValue = string | boolean | number | bigint | Message;

export interface MessageType<M extends Message = Message> {
  new (): M;
  /** The frozen default instance, returned for an unset field of this type. */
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
  /** The default value; for a message, its type's `empty`. */
  unset: FieldValue = 0;
  readonly wireType: WireType;
  private _schema?: Schema;

  constructor(type: ValueType) {
    if (typeof type === 'string') {
      this.kind = type;
      this.unset = UNSET[type];
    } else if (typeof type === 'function') {
      this.kind = 'message';
      this.message = type as MessageType;
    } else {
      this.kind = 'enum';
      this.enum = type;
    }
    const delimited = this.kind === 'string' || this.kind === 'message';
    this.wireType = delimited ? WireType.LengthDelimited : WireType.Varint;
  }

  /** The schema of a message value, cached because every encode and decode needs it. */
  get schema(): Schema {
    this._schema ??= this.message!.schema;
    return this._schema;
  }
}

const UNSET = { string: '', bool: false, int32: 0, int64: 0n };

export class Field {
  readonly shape: Shape;
  readonly value: Value;
  readonly key?: Value;
  /** The key that precedes the field on the wire: its tag and wire type. */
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
  private readonly _byWireKey: ReadonlyMap<number, Field>;

  constructor(
    readonly name: string,
    /** In tag order. */
    readonly fields: readonly Field[],
  ) {
    this.typeName = `${PACKAGE}.${name}`;
    this._byWireKey = new Map(fields.map((field) => [field.wireKey, field]));
  }

  fieldOfWireKey(wireKey: number): Field | undefined {
    return this._byWireKey.get(wireKey);
  }

  fieldOfTag(tag: number): Field | undefined {
    return this.fields.find((field) => field.tag === tag);
  }

  tagOf(name: string): number | undefined {
    return this.fields.find((field) => field.name === name)?.tag;
  }
}

export function schemaOf(message: Message): Schema {
  return (message.constructor as MessageType).schema;
}

/** Returns an enum's names and numbers in declaration order. */
export function enumMembers<E extends EnumType>(type: E): [name: keyof E & string, value: number][] {
  return Object.entries(type).filter((entry): entry is [string, number] => typeof entry[1] === 'number');
}

/** Returns the enum member with this number, or `undefined`. */
export function enumValue<E extends EnumType>(type: E, value: number): E[keyof E] | undefined {
  return type[value] === undefined ? undefined : (value as E[keyof E]);
}
