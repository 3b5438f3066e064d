// Messages as text: for the log of server calls and for debug prints.
import type { Message } from './message';
import { type Field, schemaOf, type Value } from './schema';

type Json = string | number | boolean | Json[] | { [tag: string]: Json };

/** The set fields, and the lists and maps that hold something. */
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

/** Like `LessonID { id: "7", type: LESSON_TYPE_MAIN }`. */
export function debugText(message: Message): string {
  const parts: string[] = [];
  for (const [{ name, shape, key, value }, held] of filledFields(message)) {
    if (shape === 'single') parts.push(`${name}: ${valueText(value, held)}`);
    else if (shape === 'list')
      parts.push(`${name}: [${held.map((item: unknown) => valueText(value, item)).join(', ')}]`);
    else {
      const entries = Array.from(held, ([k, v]: [any, any]) => `${valueText(key!, k)}: ${valueText(value, v)}`);
      parts.push(`${name}: {${entries.join(', ')}}`);
    }
  }
  for (const { tag } of message.unknownRecords ?? []) parts.push(`${tag}: ?`);
  const { name } = schemaOf(message);
  return parts.length ? `${name} { ${parts.join(', ')} }` : `${name} {}`;
}

function valueText(type: Value, value: any): string {
  if (type.kind === 'enum') return String(type.enum![value] ?? value);
  return type.kind === 'string' ? JSON.stringify(value) : String(value);
}
