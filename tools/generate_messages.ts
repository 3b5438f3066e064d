// Writes a typed class for every message, an enum for every enum and a table of all operations of proto/*.proto into
// src/protocol/common/.
import { mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { type ProtoEnum, type ProtoField, type ProtoFile, type ProtoMessage, parseProto } from './proto_file';

const root = fileURLToPath(new URL('..', import.meta.url));
const source = join(root, 'proto');
const target = join(root, 'src/protocol/common');

/**
 * Sorted, so that the output doesn't depend on the order in which the file system lists the
 * folder. Each file goes by its name without `.proto`, as in the `imports` of the others.
 */
export function readSchema(): ProtoFile[] {
  return readdirSync(source)
    .filter((name) => name.endsWith('.proto'))
    .sort()
    .map((name) => parseProto(basename(name, '.proto'), readFileSync(join(source, name), 'utf8')));
}

/** Returns the generated sources by file name. */
export function generate(files: ProtoFile[]): Map<string, string> {
  const output = new Map(files.map((file) => [`${file.name}.ts`, generateFile(file, files)]));
  const exports = files.map((file) => `export * from './${file.name}';\n`).join('');
  output.set('index.ts', `${banner('proto/')}export * from '../message';\n${exports}`);
  // The index doesn't export the operations: they import the index themselves, and that would be a
  // cycle.
  output.set('operations.ts', `${banner('proto/')}import * as m from '.';\n\n${operationsText(files)}`);
  return output;
}

function operationsText(files: ProtoFile[]): string {
  const all = files.flatMap((file) => file.operations).sort((a, b) => (a.name < b.name ? -1 : 1));
  const rows = all.map(
    ({ name, method, path, request, response }) =>
      `  ${name}: { method: '${method}', path: '${path}', request: m.${request}, response: m.${response} },\n`,
  );
  return `export const operations = {\n${rows.join('')}} as const;\n`;
}

function generateFile(file: ProtoFile, files: ProtoFile[]): string {
  // The `defineMessage` calls come after all classes of the file. They use the classes as values
  // while the module loads, and a class can't be used before its declaration has run; this way
  // messages may refer to each other in any order. A file without messages gives an empty last
  // part, which the filter drops.
  const bodies = [
    ...file.enums.map(enumText),
    ...file.messages.map(classText),
    file.messages.map((message) => describeText(message)).join(''),
  ];
  return `${banner(`proto/${file.name}.proto`)}${importText(file, files)}\n${bodies.filter(Boolean).join('\n')}`;
}

const banner = (from: string) => `// Generated from ${from} by \`npm run generate:messages\`. Change that, not this.\n`;

function importText(file: ProtoFile, files: ProtoFile[]): string {
  // For a map this is the type of its values. Scalar names get in too but do no harm, as they are
  // only compared with the names of enums and messages.
  const used = new Set(file.messages.flatMap((message) => message.fields.map((field) => field.type)));
  const lines = files
    .filter((other) => file.imports.includes(other.name))
    .map((other) => {
      const names = [...other.enums, ...other.messages].map(({ name }) => name).filter((name) => used.has(name));
      return `import { ${names.sort().join(', ')} } from './${other.name}';\n`;
    });
  if (file.messages.length)
    lines.unshift(
      `import { defineMessage } from '../message/define';\nimport { Message } from '../message/message';\n`,
    );
  return lines.join('');
}

function enumText({ name, comment, members }: ProtoEnum): string {
  const lines = members.map((member) => `${docText(member.comment, '  ')}  ${member.name} = ${member.value},\n`);
  return `${docText(comment)}export enum ${name} {\n${lines.join('')}}\n`;
}

function classText({ name, comment, fields }: ProtoMessage): string {
  const lines = fields.map((field) => `${docText(field.comment, '  ')}  ${propertyText(field)}\n`);
  return `${docText(comment)}export class ${name} extends Message {
  declare static readonly empty: ${name};
${lines.join('')}}
`;
}

/**
 * Also decides what counts as a scalar: any other type is written out as the name of a class or
 * enum. A new scalar has to be added to `SCALARS` in proto_descriptors.ts as well.
 */
const TYPES: Record<string, string> = { string: 'string', bool: 'boolean', int32: 'number', int64: 'bigint' };

/**
 * A list or map gets a container of its own in each message. `declare` makes TypeScript emit
 * nothing for a single field, so the class itself sets no value there. For example, `repeated
 * int64 ids = 1;` becomes `ids: bigint[] = [];`, and with `optional` it becomes `declare ids:
 * bigint;`.
 */
function propertyText({ name, label, type, key }: ProtoField): string {
  const valueType = TYPES[type] ?? type;
  if (label === 'repeated') return `${name}: ${valueType}[] = [];`;
  if (label === 'map') return `${name}: Map<${TYPES[key!]}, ${valueType}> = new Map();`;
  return `declare ${name}: ${valueType};`;
}

function describeText({ name, fields }: ProtoMessage): string {
  const lines = fields.map((field) => `  [${field.tag}, '${field.name}', ${fieldTypeText(field)}],\n`);
  return `defineMessage(${name}, '${name}', [${lines.length ? `\n${lines.join('')}` : ''}]);\n`;
}

/**
 * The brackets tell the shape: `'int64'` is a single field, `['int64']` a list and `['string',
 * 'int64']` a map from string to int64. Scalars are quoted; classes and enums are passed as
 * values.
 */
function fieldTypeText({ label, type, key }: ProtoField): string {
  const valueType = TYPES[type] ? `'${type}'` : type;
  if (label === 'repeated') return `[${valueType}]`;
  return label === 'map' ? `['${key}', ${valueType}]` : valueType;
}

const docText = (comment: string, indent = '') => (comment ? `${indent}/** ${comment} */\n` : '');

// Only when started as a program; the test imports this module and must not overwrite the files
// that it compares.
if (process.argv[1] === fileURLToPath(import.meta.url)) {
  // Comes before the folder is deleted, so that a schema which can't be parsed throws while the
  // old files are still there.
  const output = generate(readSchema());
  rmSync(target, { recursive: true, force: true });
  mkdirSync(target, { recursive: true });
  for (const [name, text] of output) writeFileSync(join(target, name), text);
  console.log(`${output.size} files written to src/protocol/common/`);
}
