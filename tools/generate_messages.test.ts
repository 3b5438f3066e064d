/*
 * Checks the message generator in three ways. The schema is read once for the whole file and
 * generated in memory, then compared with what src/protocol/common/ holds. The parser gets short
 * faulty schemas and has to name the line that it rejects. Last, messages filled with sample
 * values go through our encoder, the protobuf library and back, and have to come out byte for byte
 * the same.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { fromBinary, toBinary } from '@bufbuild/protobuf';
import { expect, test } from 'vitest';
import type { Field, Message, MessageType } from '@/protocol/common';
import * as messages from '@/protocol/common';
import { generate, readSchema } from './generate_messages';
import { descriptorsOf } from './proto_descriptors';
import { parseProto } from './proto_file';

const files = readSchema();

test('the generated classes match the schema', () => {
  const output = generate(files);
  // Comparing the two lists of names also finds a file left behind by a schema file that is gone.
  expect(readdirSync('src/protocol/common').sort()).toEqual([...output.keys()].sort());
  for (const [name, text] of output) {
    const held = readFileSync(`src/protocol/common/${name}`, 'utf8');
    expect(held === text, `${name} is out of date: run \`npm run generate:messages\``).toBe(true);
  }
});

test('an unrecognized schema line throws instead of being skipped', () => {
  expect(() => parseProto('a', 'message A {\n  required string b = 1;\n}')).toThrow('a.proto:2');
  expect(() => parseProto('a', 'message A {\n  optional string b = 2;\n  optional string c = 1;\n}')).toThrow(
    'a.proto:3',
  );
  // The route is on the third line, so `put`, which the parser doesn't know, is reported as
  // `a.proto:3`.
  const operation = 'service A {\n  rpc B(C) returns (D) {\n    option (google.api.http).';
  expect(parseProto('a', `${operation}get = "/b";\n  }\n}`).operations).toEqual([
    { name: 'B', request: 'C', response: 'D', method: 'GET', path: '/b' },
  ]);
  expect(() => parseProto('a', `${operation}put = "/b";\n  }\n}`)).toThrow('a.proto:3');
});

test('another library reads and writes every message as we do', () => {
  const descriptorOf = descriptorsOf(files);
  for (const { name } of files.flatMap((file) => file.messages)) {
    const type = (messages as unknown as Record<string, MessageType & typeof Message>)[name]!;
    const message = filled(type, 3);
    const bytes = message.encode();
    const descriptor = descriptorOf(name);
    const theirs = fromBinary(descriptor, bytes);
    // An unknown field here would mean that we wrote a tag which the schema doesn't have.
    expect(theirs.$unknown, name).toBeUndefined();
    expect(Buffer.from(toBinary(descriptor, theirs)).equals(bytes), name).toBe(true);
    expect(type.decode(bytes).equals(message), name).toBe(true);
  }
});

/** Returns a message with every field set, down to `depth`. */
function filled(type: MessageType, depth: number): Message {
  const message = new type() as Message & Record<string, any>;
  for (const field of type.schema.fields) {
    // Ends the recursion for messages that contain themselves.
    if (field.value.message && depth === 0) continue;
    const value = sampleOf(field.value, field.tag, depth);
    if (field.shape === 'single') message[field.name] = value;
    else if (field.shape === 'list') message[field.name].push(value, sampleOf(field.value, field.tag + 1, depth));
    else message[field.name].set(sampleOf(field.key!, field.tag, depth), value);
  }
  return message;
}

function sampleOf({ kind, enum: members, message }: Field['value'], seed: number, depth: number): unknown {
  if (kind === 'message') return filled(message!, depth - 1);
  if (kind === 'enum') return messages.enumMembers(members!).at(-1)![1];
  // The character takes three bytes in UTF-8 but counts as one in a string's length, so a length
  // prefix counted in characters would fail.
  if (kind === 'string') return `字${seed}`;
  if (kind === 'bool') return seed % 2 === 0;
  // The int64 factor is 2^53 + 1, which a `number` can't hold, so a detour through `number` would
  // show. The int32 factor fits for seeds up to 2147.
  return kind === 'int32' ? seed * 1_000_003 : BigInt(seed) * 9_007_199_254_740_993n;
}
