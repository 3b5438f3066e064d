// The message schema as the descriptors of @bufbuild/protobuf, to compare our messages with an independent reading of
// the same bytes.
import { create, createFileRegistry, type DescMessage } from '@bufbuild/protobuf';
import {
  FileDescriptorSetSchema,
  FieldDescriptorProto_Label as Label,
  FieldDescriptorProto_Type as Type,
} from '@bufbuild/protobuf/wkt';
import type { ProtoField, ProtoFile, ProtoMessage } from './proto_file';

const SCALARS: Record<string, Type> = {
  string: Type.STRING,
  bool: Type.BOOL,
  int32: Type.INT32,
  int64: Type.INT64,
};

export function descriptorsOf(files: ProtoFile[]): (message: string) => DescMessage {
  // A field names its type without saying whether that is an enum or a message, and the type may
  // be in another file, so the enums of all files are collected first.
  const enums = new Set(files.flatMap((file) => file.enums.map(({ name }) => name)));

  const valueOf = (type: string) =>
    SCALARS[type]
      ? { type: SCALARS[type] }
      : { type: enums.has(type) ? Type.ENUM : Type.MESSAGE, typeName: `.com.vl.ryn.${type}` };

  // On the wire a map is a repeated message of keys and values. A map field `byId` of message `A`
  // therefore gets the type `.com.vl.ryn.A.ByIdEntry`, which `messageOf` nests in `A`.
  const fieldOf = (message: string, { name, tag, label, type }: ProtoField) => ({
    name,
    number: tag,
    label: label === 'optional' ? Label.OPTIONAL : Label.REPEATED,
    ...(label === 'map' ? valueOf(`${message}.${entryName(name)}`) : valueOf(type)),
  });

  // The tags 1 and 2 are fixed by protobuf for every map, and `mapEntry` makes the library read
  // the entries as a map.
  const entryOf = ({ name, type, key }: ProtoField) => ({
    name: entryName(name),
    options: { mapEntry: true },
    field: [
      { name: 'key', number: 1, label: Label.OPTIONAL, ...valueOf(key!) },
      { name: 'value', number: 2, label: Label.OPTIONAL, ...valueOf(type) },
    ],
  });

  const messageOf = ({ name, fields }: ProtoMessage) => ({
    name,
    field: fields.map((field) => fieldOf(name, field)),
    nestedType: fields.filter(({ label }) => label === 'map').map(entryOf),
  });

  // The package has to be the one in `valueOf` and in the lookup below, or the type names lead
  // nowhere.
  const set = create(FileDescriptorSetSchema, {
    file: inOrderOfImports(files).map((file) => ({
      name: `${file.name}.proto`,
      package: 'com.vl.ryn',
      syntax: 'proto2',
      dependency: file.imports.map((name) => `${name}.proto`),
      enumType: file.enums.map(({ name, members }) => ({
        name,
        value: members.map((member) => ({ name: member.name, number: member.value })),
      })),
      messageType: file.messages.map(messageOf),
    })),
  });
  const registry = createFileRegistry(set);
  return (message) => registry.getMessage(`com.vl.ryn.${message}`)!;
}

/**
 * Names both the nested type and the reference to it, so the two can't differ.
 */
const entryName = (field: string) => `${field[0]!.toUpperCase()}${field.slice(1)}Entry`;

/**
 * Adds a file after those that it imports, so that the registry already has them when it reaches
 * the file. The set keeps the first position of a file imported more than once. Relies on imports
 * without cycles, as protobuf demands.
 */
function inOrderOfImports(files: ProtoFile[]): ProtoFile[] {
  const ordered = new Set<ProtoFile>();
  const add = (file: ProtoFile) => {
    for (const name of file.imports) add(files.find((other) => other.name === name)!);
    ordered.add(file);
  };
  files.forEach(add);
  return [...ordered];
}
