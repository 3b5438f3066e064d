// Formats messages for the request log and debug output.
import { BinaryReader, WireType } from '@bufbuild/protobuf/wire';
import type { Message, UnknownRecord } from './message';
import { type Field, schemaOf, type Value } from './schema';

type Json = string | number | boolean | Json[] | { [tag: string]: Json };

/** Yields the set fields and the non-empty lists and maps. */
function* filledFields(message: Message): Generator<[Field, any]> {
  for (const field of schemaOf(message).fields) {
    const held = Reflect.get(message, field.name);
    if (field.shape === 'single' ? Object.hasOwn(message, field.name) : (held.length ?? held.size) > 0) {
      yield [field, held];
    }
  }
}

export function tagJson(message: Message): Json {
  const json: { [tag: string]: Json } = {};
  for (const [{ tag, shape, key, value }, held] of filledFields(message)) {
    if (shape === 'single') json[tag] = valueJson(value, held);
    else if (shape === 'list') json[tag] = held.map((item: unknown) => valueJson(value, item));
    else json[tag] = Array.from(held, ([k, v]: [any, any]) => ({ 1: valueJson(key!, k), 2: valueJson(value, v) }));
  }
  return json;
}

function valueJson(type: Value, value: any): Json {
  if (type.kind === 'message') return tagJson(value);
  return type.kind === 'int64' ? String(value) : value;
}

/**
 * Returns one line per set field in tag order, such as "id: 7" and "type: LESSON_TYPE_MAIN". Learning events log a
 * lesson's id in this format. Nested messages are indented in braces. Unknown fields come last, by their tags.
 */
export function debugText(message: Message, indent = ''): string {
  const lines: string[] = [];
  for (const [{ name, shape, key, value }, held] of filledFields(message)) {
    const line = (text: string) => lines.push(`${indent}${name}: ${text}\n`);
    if (shape === 'single') line(valueText(value, held, indent));
    else if (shape === 'list') for (const item of held) line(valueText(value, item, indent));
    else for (const [k, item] of held) line(`{${plainText(key!, k)} : ${plainText(value, item)}} `);
  }
  for (const record of message.unknownRecords ?? []) lines.push(`${record.tag}: ${unknownText(record)}\n`);
  return lines.join('');
}

function valueText(type: Value, value: any, indent: string): string {
  return type.kind === 'message' ? `{\n${debugText(value, `${indent}  `)}${indent}}` : plainText(type, value);
}

function plainText(type: Value, value: any): string {
  return String(type.kind === 'enum' ? (type.enum![value] ?? value) : value);
}

/** A number for the numeric wire types, otherwise the list of bytes. */
function unknownText({ bytes }: UnknownRecord): string {
  const reader = new BinaryReader(bytes);
  const [, wireType] = reader.tag();
  if (wireType === WireType.Varint) return String(reader.int64());
  if (wireType === WireType.Bit32) return String(reader.fixed32());
  if (wireType === WireType.Bit64) return String(reader.fixed64());
  const content = wireType === WireType.LengthDelimited ? reader.bytes() : bytes.subarray(reader.pos);
  return `[${content.join(', ')}]`;
}
