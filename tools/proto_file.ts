// Parses the subset of the .proto language that the schema uses: imports, enums and messages with plain fields.

export interface ProtoFile {
  name: string;
  imports: string[];
  enums: ProtoEnum[];
  messages: ProtoMessage[];
}

export interface ProtoEnum {
  name: string;
  comment: string;
  members: { name: string; value: number; comment: string }[];
}

export interface ProtoMessage {
  name: string;
  comment: string;
  fields: ProtoField[];
}

export interface ProtoField {
  name: string;
  tag: number;
  label: 'optional' | 'repeated' | 'map';
  type: string;
  /** The type of a map's keys. */
  key?: string;
  comment: string;
}

const HEADER = /^(syntax = "proto2";|package com\.vl\.ryn;)$/;
const IMPORT = /^import "(\w+)\.proto";$/;
const OPEN = /^(message|enum) (\w+) \{(\}?)$/;
const MEMBER = /^(\w+) = (\d+);$/;
const FIELD = /^(optional|repeated) (\w+) (\w+) = (\d+);$/;
const MAP = /^map<(\w+), (\w+)> (\w+) = (\d+);$/;

export function parseProto(name: string, text: string): ProtoFile {
  const file: ProtoFile = { name, imports: [], enums: [], messages: [] };
  let open: ProtoEnum | ProtoMessage | undefined;
  let comment = '';
  text.split('\n').forEach((raw, index) => {
    const line = raw.trim();
    if (line.startsWith('//')) {
      comment = `${comment} ${line.slice(2).trim()}`.trim();
      return;
    }
    let understood = true;
    if (open && line === '}') open = undefined;
    else if (open) understood = 'members' in open ? addMember(open, line, comment) : addField(open, line, comment);
    else if (OPEN.test(line)) open = addType(file, line, comment);
    else if (IMPORT.test(line)) file.imports.push(IMPORT.exec(line)![1]!);
    else understood = line === '' || HEADER.test(line);
    if (!understood) throw new Error(`${name}.proto:${index + 1} can't be read: ${line}`);
    comment = '';
  });
  return file;
}

function addType(file: ProtoFile, line: string, comment: string): ProtoEnum | ProtoMessage | undefined {
  const [, kind, name, closed] = OPEN.exec(line)!;
  const [made, list] =
    kind === 'enum'
      ? [{ name: name!, comment, members: [] }, file.enums]
      : [{ name: name!, comment, fields: [] }, file.messages];
  (list as object[]).push(made);
  return closed ? undefined : made;
}

function addMember({ members }: ProtoEnum, line: string, comment: string): boolean {
  const match = MEMBER.exec(line);
  if (match) members.push({ name: match[1]!, value: Number(match[2]), comment });
  return match !== null && members[0]!.value === 0;
}

function addField({ fields }: ProtoMessage, line: string, comment: string): boolean {
  const before = fields.at(-1)?.tag ?? 0;
  const [, label, type, name, tag] = FIELD.exec(line) ?? [];
  const [, key, valueType, mapName, mapTag] = MAP.exec(line) ?? [];
  if (label)
    fields.push({ name: name!, tag: Number(tag), label: label as 'optional' | 'repeated', type: type!, comment });
  else if (key) fields.push({ name: mapName!, tag: Number(mapTag), label: 'map', type: valueType!, key, comment });
  // Fields must be declared in tag order, which is also the wire order.
  return fields.length > 0 && fields.at(-1)!.tag > before;
}
