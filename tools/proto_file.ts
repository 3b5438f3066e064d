// Parses the part of the .proto language that the schema uses: imports, enums, messages with plain fields, and services
// whose operations have an HTTP method and path.

export interface ProtoFile {
  name: string;
  imports: string[];
  enums: ProtoEnum[];
  messages: ProtoMessage[];
  operations: ProtoOperation[];
}

/** One `rpc` of a service. */
interface ProtoOperation {
  name: string;
  request: string;
  response: string;
  /**
   * `GET` or `POST`; like the path, empty until the option line inside the `rpc` is read.
   */
  method: string;
  path: string;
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
  /**
   * A scalar or the name of a message or enum; for a map, the type of its values.
   */
  type: string;
  /** The type of a map's keys. */
  key?: string;
  comment: string;
}

/**
 * Lines that are accepted but leave nothing in the result. `IMPORT` can't match the annotations
 * because of the slashes in their path.
 */
const HEADER = /^(syntax = "proto2";|package com\.vl\.ryn;|import "google\/api\/annotations\.proto";)$/;
const IMPORT = /^import "(\w+)\.proto";$/;
/**
 * The last group is the closing brace of a type without members, such as `message A {}`.
 */
const OPEN = /^(message|enum) (\w+) \{(\}?)$/;
const SERVICE = /^service \w+ \{$/;
const OPERATION = /^rpc (\w+)\((\w+)\) returns \((\w+)\) \{$/;
const ROUTE = /^option \(google\.api\.http\)\.(get|post) = "(\S+)";$/;
const MEMBER = /^(\w+) = (\d+);$/;
const FIELD = /^(optional|repeated) (\w+) (\w+) = (\d+);$/;
const MAP = /^map<(\w+), (\w+)> (\w+) = (\d+);$/;

/** What the lines up to the next closing brace belong to. A list of operations is a service. */
type Block = ProtoEnum | ProtoMessage | ProtoOperation | ProtoOperation[];

/**
 * Reads line by line, so each declaration has to be on a line of its own. The innermost open block
 * decides which patterns a line may match, and a line that fits none throws. Blank lines are
 * accepted only between blocks.
 */
export function parseProto(name: string, text: string): ProtoFile {
  const file: ProtoFile = { name, imports: [], enums: [], messages: [], operations: [] };
  // A stack, because an `rpc` is open inside its service. Messages and enums don't nest.
  const open: Block[] = [];
  // Gathers the comment lines directly above a declaration into one line. Any other line that is
  // read clears it, so a comment followed by a blank line belongs to nothing.
  let comment = '';
  text.split('\n').forEach((raw, index) => {
    const line = raw.trim();
    if (line.startsWith('//')) {
      comment = `${comment} ${line.slice(2).trim()}`.trim();
      return;
    }
    let understood = true;
    const block = open.at(-1);
    if (block && line === '}') open.pop();
    else if (!block && SERVICE.test(line)) open.push(file.operations);
    else if (!block && OPEN.test(line)) open.push(...addType(file, line, comment));
    else if (!block && IMPORT.test(line)) file.imports.push(IMPORT.exec(line)![1]!);
    else if (!block) understood = line === '' || HEADER.test(line);
    else if ('members' in block) understood = addMember(block, line, comment);
    else if ('fields' in block) understood = addField(block, line, comment);
    else if ('path' in block) understood = addRoute(block, line);
    else understood = OPERATION.test(line) && open.push(addOperation(block, line)) > 0;
    if (!understood) throw new Error(`${name}.proto:${index + 1} can't be read: ${line}`);
    comment = '';
  });
  return file;
}

/** Returns the type if its members follow. */
function addType(file: ProtoFile, line: string, comment: string): (ProtoEnum | ProtoMessage)[] {
  // The type is added to the file either way. For `message A {}` the returned list is empty, so no
  // block is opened and the next line is read as top level.
  const [, kind, name, closed] = OPEN.exec(line)!;
  const [made, list] =
    kind === 'enum'
      ? [{ name: name!, comment, members: [] }, file.enums]
      : [{ name: name!, comment, fields: [] }, file.messages];
  (list as object[]).push(made);
  return closed ? [] : [made];
}

/**
 * The same object goes into the file's list and onto the stack, so the route that `addRoute` reads
 * later shows up in the file.
 */
function addOperation(operations: ProtoOperation[], line: string): ProtoOperation {
  const [, name, request, response] = OPERATION.exec(line)!;
  const operation = { name: name!, request: request!, response: response!, method: '', path: '' };
  operations.push(operation);
  return operation;
}

function addRoute(operation: ProtoOperation, line: string): boolean {
  // Without a match both are empty, and the empty path makes the caller throw.
  const [, method = '', path = ''] = ROUTE.exec(line) ?? [];
  Object.assign(operation, { method: method.toUpperCase(), path });
  return path !== '';
}

function addMember({ members }: ProtoEnum, line: string, comment: string): boolean {
  const match = MEMBER.exec(line);
  if (match) members.push({ name: match[1]!, value: Number(match[2]), comment });
  // The first member of an enum has to be 0. Without a match the list may still be empty, so that
  // is tested first.
  return match !== null && members[0]!.value === 0;
}

function addField({ fields }: ProtoMessage, line: string, comment: string): boolean {
  // Taken before the new field is added. A line that matches neither pattern leaves the last tag
  // equal to `before` and is refused by the same comparison as a repeated tag. Starting from 0
  // also refuses a first tag of 0. With tag 2 followed by 1, the test is 1 > 2, and the line
  // throws.
  const before = fields.at(-1)?.tag ?? 0;
  const [, label, type, name, tag] = FIELD.exec(line) ?? [];
  const [, key, valueType, mapName, mapTag] = MAP.exec(line) ?? [];
  if (label)
    fields.push({ name: name!, tag: Number(tag), label: label as 'optional' | 'repeated', type: type!, comment });
  else if (key) fields.push({ name: mapName!, tag: Number(mapTag), label: 'map', type: valueType!, key, comment });
  // Fields must be declared in tag order, which is also the wire order.
  return fields.length > 0 && fields.at(-1)!.tag > before;
}
