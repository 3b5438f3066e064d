// Decodes messages from the wire format.
import { BinaryReader, BinaryWriter, WireType } from '@bufbuild/protobuf/wire';
import type { Message } from './message';
import type { Field, MessageType, Schema, Value } from './schema';

// Message types are mutually recursive, so a malicious response could nest without limit.
const MAX_DEPTH = 100;
/**
 * A varint carries 7 bits per byte, so 64 bits need 10 bytes: 9 would hold only 63.
 */
const MAX_VARINT_BYTES = 10;

export class DecodeError extends Error {
  override name = 'DecodeError';
}

/** Rejects the oversized varints that `BinaryReader` silently truncates or skips. */
class Input extends BinaryReader {
  /**
   * The same array that the base reader walks, so `pos` is an index into it as well.
   */
  constructor(readonly source: Uint8Array) {
    super(source);
  }

  /** Reads a key or a length. `uint32()` drops the high bits, which is right only for negative int32 values. */
  exactUint32(): number {
    const start = this.pos;
    // Nearly all of them fit in one byte.
    if (this.source[start] < 0x80) return this.source[this.pos++];
    // Past the end of the input the byte above is undefined and the comparison false, so this call
    // meets the end and reports it.
    const value = this.uint32();
    // Four bytes hold 28 bits, which leaves 4 for the fifth, at most 0x0f. The test also catches a
    // sixth byte, because the fifth then has its top bit set.
    if (this.pos - start >= 5 && this.source[start + 4] > 0x0f) throw new Error('a key or length exceeds 32 bits');
    return value;
  }

  override string(): string {
    // The base method reads the length with `uint32()`, which would cut an oversized one.
    this._checkLength();
    return super.string();
  }

  override skip(wireType: WireType, tag?: number, depthLeft?: number): Uint8Array {
    if (wireType === WireType.LengthDelimited) this._checkLength();
    const skipped = super.skip(wireType, tag, depthLeft);
    if (wireType === WireType.Varint && skipped.length > MAX_VARINT_BYTES) throw new Error('a varint is too long');
    return skipped;
  }

  /** Validates the length prefix without consuming it. */
  private _checkLength(): void {
    const start = this.pos;
    if (this.source[start] < 0x80) return;
    this.exactUint32();
    this.pos = start;
  }

  /** Copies the bytes read since `start`; a view would retain the whole response. */
  since(start: number): Uint8Array {
    return new Uint8Array(this.source.subarray(start, this.pos));
  }
}

export function readMessage<M extends Message>(type: MessageType<M>, bytes: Uint8Array): M {
  const message = new type();
  const reader = new Input(bytes);
  try {
    readFields(message, type.schema, reader, bytes.length, 0);
  } catch (error) {
    // Whatever `readFields` throws leaves as a `DecodeError` with the original as its cause, and
    // the partly filled message isn't returned.
    const reason = error instanceof Error ? error.message : String(error);
    throw new DecodeError(`${type.schema.name} can't be read: ${reason} (byte ${reader.pos} of ${bytes.length})`, {
      cause: error,
    });
  }
  return message;
}

function readFields(message: Message, schema: Schema, reader: Input, end: number, depth: number): void {
  // The top message has depth 0, so 100 levels below it pass and the next one fails before it uses
  // more of the stack.
  if (depth > MAX_DEPTH) throw new Error(`messages nest deeper than ${MAX_DEPTH}`);
  const target: Record<string, any> = message;
  while (reader.pos < end) {
    const start = reader.pos;
    const key = reader.exactUint32();
    // The key holds tag and wire type together, so a match means that both are as defined. A known
    // tag with another wire type lands in `readOther`.
    const field = schema.fieldOfWireKey(key);
    if (!field) {
      // Back to the key, so that a kept record includes it and can be written out as it is.
      reader.pos = start;
      readOther(message, schema, reader, depth);
    } else if (field.shape === 'map') {
      readEntry(target[field.name], field, reader, depth);
    } else if (field.value.kind === 'message') {
      const held = target[field.name];
      // An unset field holds the shared frozen `empty`, which can't be filled. If a single field
      // comes again, its second record is merged into the first message.
      const fresh = field.shape === 'list' || held === field.value.unset;
      const part: Message = fresh ? new field.value.message!() : held;
      readPart(part, field.value.schema, reader, depth);
      if (field.shape === 'list') held.push(part);
      else target[field.name] = part;
    } else {
      const value = readScalar(field.value, reader);
      if (value === undefined) keep(message, field.tag, reader.since(start));
      else if (field.shape === 'list') target[field.name].push(value);
      else target[field.name] = value;
    }
  }
  // A last field that crosses `end` has eaten bytes of whatever follows the message.
  if (reader.pos > end) throw new Error(`a record of ${schema.name} runs past its end`);
}

function readPart(part: Message, schema: Schema, reader: Input, depth: number): void {
  const length = reader.exactUint32();
  readFields(part, schema, reader, reader.pos + length, depth + 1);
}

/** Returns the value, or `undefined` for an unknown enum number. */
function readScalar(type: Value, reader: Input): string | boolean | number | bigint | undefined {
  switch (type.kind) {
    case 'string':
      return reader.string();
    case 'bool':
      return reader.bool();
    case 'int32':
      return reader.int32();
    case 'int64':
      return reader.int64() as bigint;
    default: {
      const value = reader.int32();
      return type.enum![value] === undefined ? undefined : value;
    }
  }
}

/** Reads a packed list, or keeps the record as an unknown field. */
function readOther(message: Message, schema: Schema, reader: Input, depth: number): void {
  const start = reader.pos;
  const [tag, wireType] = reader.tag();
  const field = schema.fieldOfTag(tag);
  // A list of numbers, bools or enums may come as one block. Lists of strings or messages don't
  // qualify, since their ordinary records are length-delimited too.
  if (field?.shape === 'list' && field.value.wireType === WireType.Varint && wireType === WireType.LengthDelimited) {
    readPacked(message, field, reader);
  } else {
    reader.skip(wireType, tag, MAX_DEPTH - depth);
    keep(message, tag, reader.since(start));
  }
}

function readPacked(message: Message, field: Field, reader: Input): void {
  const target: Record<string, any> = message;
  const length = reader.exactUint32();
  const end = reader.pos + length;
  while (reader.pos < end) {
    const start = reader.pos;
    const value = readScalar(field.value, reader);
    // An element in a block has no key of its own, so an unknown enum number gets one and becomes
    // a record that can stand alone.
    if (value === undefined)
      keep(message, field.tag, new BinaryWriter().uint32(field.wireKey).raw(reader.since(start)).finish());
    else target[field.name].push(value);
  }
  if (reader.pos > end) throw new Error(`the list ${field.name} runs past its end`);
}

function readEntry(map: Map<unknown, unknown>, field: Field, reader: Input, depth: number): void {
  const { key: keyType, value: valueType } = field;
  const length = reader.exactUint32();
  const end = reader.pos + length;
  // An entry may omit its key or value, which then take their defaults. A message value needs a
  // new instance, as the empty one is shared.
  let key = keyType!.unset;
  let value = valueType.kind === 'message' ? new valueType.message!() : valueType.unset;
  while (reader.pos < end) {
    const [tag, wireType] = reader.tag();
    if (tag === 1 && wireType === keyType!.wireType) key = readScalar(keyType!, reader)!;
    else if (tag !== 2 || wireType !== valueType.wireType) reader.skip(wireType, tag, MAX_DEPTH - depth);
    else if (valueType.kind === 'message') readPart(value as Message, valueType.schema, reader, depth);
    else value = readScalar(valueType, reader) ?? value;
  }
  if (reader.pos > end) throw new Error(`an entry of ${field.name} runs past its end`);
  // Set once the entry is complete; the same key later in the message replaces this value.
  map.set(key, value);
}

function keep(message: Message, tag: number, bytes: Uint8Array): void {
  message.unknownRecords ??= [];
  message.unknownRecords.push({ tag, bytes });
}
