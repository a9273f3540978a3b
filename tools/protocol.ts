import fs from 'node:fs';
import path from 'node:path';
import protobuf from 'protobufjs';
import type { Plugin } from 'vite';
import { writeWhole } from './publish.ts';

const folder = path.resolve(import.meta.dirname, '../protocol/schema');
const typings = path.resolve(import.meta.dirname, '../generated/protocol.d.ts');

/** Compiles the message schemas to JSON for the light protobuf runtime, and writes their types. */
export const protocol = (): Plugin => ({
  name: 'protocol',
  configResolved: writeTypings,
  handleHotUpdate({ file }) {
    if (file.endsWith('.proto')) writeTypings();
  },
  transform(source, id) {
    if (!id.endsWith('.proto')) return null;
    const { root, imports = [] } = protobuf.parse(source, { keepCase: true });
    const schema = JSON.stringify({ imports, nested: root.toJSON().nested });
    // JSON.parse is several times faster than a JavaScript literal.
    return { code: `export default JSON.parse(${JSON.stringify(schema)})`, map: null, moduleType: 'js' };
  },
});

function writeTypings(): void {
  const text = describe();
  if (fs.existsSync(typings) && fs.readFileSync(typings, 'utf8') === text) return;
  writeWhole(typings, text);
}

/** Writes a namespace for each message family with an interface for each message, and a table of all families. */
function describe(): string {
  const root = new protobuf.Root();
  const families: string[] = [];
  const numbers = new Map<number, string>();
  const spaces = fs.readdirSync(folder).map((file) => {
    const space = root.get(readSchema(file, root)) as protobuf.Namespace;
    families.push(...describeFamily(path.basename(file, '.proto'), space));
    keepApart(numbers, file, space);
    return space;
  });
  root.resolveAll();
  return [
    '// Written by the build from protocol/schema. Do not edit.',
    ...spaces.flatMap(describeSpace),
    '/** The messages that travel on their own, by family and name. */',
    'export interface Families {',
    ...families,
    '}',
    '',
  ].join('\n');
}

/** Adds the messages of a file to `root` and returns their namespace. */
function readSchema(file: string, root: protobuf.Root): string {
  const source = fs.readFileSync(path.join(folder, file), 'utf8');
  const options = { keepCase: true, alternateCommentMode: true, preferTrailingComment: true };
  try {
    return protobuf.parse(source, root, options).package!;
  } catch (error) {
    throw new Error(`${file}: ${(error as Error).message}`, { cause: error });
  }
}

/** Checks that no message number is used twice, since client and server identify messages by number alone. */
function keepApart(numbers: Map<number, string>, file: string, space: protobuf.Namespace): void {
  const commands = space.nested?.CommandType;
  if (!(commands instanceof protobuf.Enum)) return;
  for (const [name, number] of Object.entries(commands.values)) {
    const other = numbers.get(number);
    if (other) throw new Error(`${name} of ${file} has the number ${number}, which is that of ${other}`);
    numbers.set(number, `${name} of ${file}`);
  }
}

function describeFamily(key: string, space: protobuf.Namespace): string[] {
  const commands = space.nested?.CommandType;
  if (!(commands instanceof protobuf.Enum)) return [];
  const rows = Object.keys(commands.values).map((name) => `    ${name}: ${space.name}.${name};`);
  return [`  ${key}: {`, ...rows, '  };'];
}

function describeSpace(space: protobuf.NamespaceBase): string[] {
  const inner = space.nestedArray.flatMap((child) => {
    if (!(child instanceof protobuf.Type)) return [];
    return [...describeMessage(child), ...(child.nestedArray.length > 0 ? describeSpace(child) : [])];
  });
  return [`export namespace ${space.name} {`, ...inner, '}'];
}

const comment = (text: string | null | undefined): string[] =>
  text ? [`/** ${text.replace(/\s+/g, ' ').replaceAll('*/', '')} */`] : [];

function describeMessage(type: protobuf.Type): string[] {
  const head = comment(type.comment);
  // An empty interface would accept any field.
  if (type.fieldsArray.length === 0) return [...head, `export type ${type.name} = Record<string, never>;`];
  const fields = type.fieldsArray.flatMap((field) => [...comment(field.comment), `${field.name}: ${typeOf(field)};`]);
  return [...head, `export interface ${type.name} {`, ...fields, '}'];
}

function typeOf(field: protobuf.Field): string {
  const one = field.resolvedType instanceof protobuf.Type ? field.resolvedType.fullName.slice(1) : scalar(field.type);
  if (field instanceof protobuf.MapField) return `Record<string, ${one}>`;
  if (field.repeated) return `${one}[]`;
  return field.hasPresence ? `${one} | null` : one;
}

function scalar(type: string): string {
  if (type === 'string') return 'string';
  if (type === 'bool') return 'boolean';
  return type === 'bytes' ? 'Uint8Array' : 'number';
}
