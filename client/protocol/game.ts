// The message classes of client and server, made from one schema.
import protobuf from 'protobufjs/light.js';

protobuf.util.Long = null as never; // 64-bit fields become plain numbers, exact to 2^53
protobuf.configure();

const schemas = import.meta.glob<protobuf.INamespace>('./schema/*.proto', { eager: true, import: 'default' });
const root = new protobuf.Root();
for (const schema of Object.values(schemas)) root.addJSON(schema.nested ?? {});
root.resolveAll();

/** A namespace of the schema, by its package name. */
export const space = (name: string): protobuf.ReflectionObject | null => root.get(name);
