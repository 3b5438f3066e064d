// Encodes messages: set fields in tag order, lists unpacked, then the unknown fields.
import { BinaryWriter } from '@bufbuild/protobuf/wire';
import type { Message } from './message';
import { type FieldValue, type Schema, schemaOf, type Value } from './schema';

export function writeMessage(message: Message): Uint8Array<ArrayBuffer> {
  const writer = new BinaryWriter();
  writeFields(message, schemaOf(message), writer);
  return writer.finish();
}

function writeFields(message: Message, schema: Schema, writer: BinaryWriter): void {
  const source: Record<string, any> = message;
  for (const field of schema.fields) {
    const held = source[field.name];
    if (field.shape === 'single') {
      // A value equal to the default is written only if it was assigned, which makes it an own
      // property. So `errNo = 0` is sent and an untouched `errNo` isn't.
      if (held !== field.value.unset || Object.hasOwn(message, field.name)) {
        // Unvalidated data may contain these; they would be encoded as false or an empty string.
        if (held === undefined || held === null) throw new TypeError(`${schema.name}.${field.name} was set to ${held}`);
        writer.uint32(field.wireKey);
        writeValue(field.value, held, writer);
      }
    } else if (field.shape === 'list') {
      for (const item of held) {
        writer.uint32(field.wireKey);
        writeValue(field.value, item, writer);
      }
    } else {
      for (const [key, value] of held as Map<FieldValue, FieldValue>) {
        writer.uint32(field.wireKey).fork();
        // The tag is written while the arguments are evaluated, so it lands before the key's
        // content; the next line works the same way.
        writeValue(field.key!, key, writer.tag(1, field.key!.wireType));
        writeValue(field.value, value, writer.tag(2, field.value.wireType));
        writer.join();
      }
    }
  }
  // These bytes already start with their keys, so they go out as they came, after the known
  // fields.
  if (message.unknownRecords) for (const { bytes } of message.unknownRecords) writer.raw(bytes);
}

function writeValue(type: Value, value: any, writer: BinaryWriter): void {
  switch (type.kind) {
    case 'string':
      writer.string(value);
      break;
    case 'bool':
      writer.bool(value);
      break;
    case 'int64':
      writer.int64(value);
      break;
    case 'message':
      // The length comes before the content but isn't known yet: `fork` starts a separate section,
      // and `join` puts its length in front.
      writer.fork();
      writeFields(value, type.schema, writer);
      writer.join();
      break;
    default:
      writeInt32(value, writer);
  }
}

// A negative number takes five bytes, not the usual ten.
function writeInt32(value: number, writer: BinaryWriter): void {
  // `| 0` turns NaN into 0, 1.5 into 1 and 2147483648 into -2147483648, so each differs from the
  // input and is refused.
  if ((value | 0) !== value) throw new RangeError(`${value} is not a 32-bit integer`);
  // -1 becomes 4294967295, whose 32 bits fit in five groups of 7; `reader.int32()` turns it back
  // into -1.
  writer.uint32(value >>> 0);
}
