// Formats messages for the request log and debug output.
import type { Message } from './message';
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
 * lesson's id in this format. Nested messages are indented in braces.
 */
export function debugText(message: Message, indent = ''): string {
  const lines: string[] = [];
  for (const [{ name, shape, key, value }, held] of filledFields(message)) {
    const line = (title: string, item: any) => `${indent}${title}: ${valueText(value, item, indent)}\n`;
    if (shape === 'single') lines.push(line(name, held));
    else if (shape === 'list') for (const item of held) lines.push(line(name, item));
    else for (const [k, item] of held) lines.push(line(`${name}[${valueText(key!, k, indent)}]`, item));
  }
  return lines.join('');
}

function valueText(type: Value, value: any, indent: string): string {
  if (type.kind === 'message') return `{\n${debugText(value, `${indent}  `)}${indent}}`;
  return String(type.kind === 'enum' ? (type.enum![value] ?? value) : value);
}
