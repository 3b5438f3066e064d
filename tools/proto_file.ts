// Reads the part of the .proto language that this project's schema uses: imports, enums and messages with plain fields.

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
    let match: RegExpExecArray | null;
    if (line.startsWith('//')) {
      comment = `${comment} ${line.slice(2).trim()}`.trim();
      return;
    }
    if (open && line === '}') open = undefined;
    else if (open && 'members' in open && (match = MEMBER.exec(line))) {
      open.members.push({ name: match[1], value: Number(match[2]), comment });
    } else if (open && 'fields' in open && (match = FIELD.exec(line))) {
      const [, label, type, field, tag] = match;
      open.fields.push({ name: field, tag: Number(tag), label: label as 'optional' | 'repeated', type, comment });
    } else if (open && 'fields' in open && (match = MAP.exec(line))) {
      const [, key, type, field, tag] = match;
      open.fields.push({ name: field, tag: Number(tag), label: 'map', type, key, comment });
    } else if (!open && (match = OPEN.exec(line))) {
      const [, kind, type, closed] = match;
      const made = kind === 'enum' ? { name: type, comment, members: [] } : { name: type, comment, fields: [] };
      if ('members' in made) file.enums.push(made as ProtoEnum);
      else file.messages.push(made as ProtoMessage);
      if (!closed) open = made as ProtoEnum | ProtoMessage;
    } else if (!open && (match = IMPORT.exec(line))) file.imports.push(match[1]);
    else if (line && !HEADER.test(line)) throw new Error(`${name}.proto:${index + 1} can't be read: ${line}`);
    comment = '';
  });
  return file;
}
