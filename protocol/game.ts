// The classes of all messages, for client and server, made from the schema.

import protobuf from 'protobufjs/light.js';

protobuf.util.Long = null as never; // 64-bit fields become plain numbers, exact to 2^53
protobuf.configure();

export interface MessageClass<T = unknown> {
  create(fields?: object): T;
  encode(fields: object, writer?: protobuf.Writer): protobuf.Writer;
  decode(input: protobuf.Reader | Uint8Array, length?: number): T;
  getTypeUrl(prefix?: string): string;
}

/** Maps names to numbers and numbers to names. */
export type CommandTable = Record<string, number> & Record<number, string>;

/** A namespace: its message classes and enums. */
export type Namespace = Readonly<Record<string, unknown>>;

interface Schema {
  /** Schema files that it imports. */
  imports: string[];
  nested: Record<string, protobuf.INamespace>;
}

const schemas = import.meta.glob<Schema>('./schema/*.proto', { eager: true, import: 'default' });
const root = new protobuf.Root();
const read = new Set<string>();

/** Parses a schema file when the first of its messages is used. Parsing all at the start would take too long. */
function readSchema(file: string): void {
  if (read.has(file)) return;
  read.add(file);
  const { imports, nested } = schemas[`./schema/${file}`]!;
  imports.forEach(readSchema);
  root.addJSON(nested);
  root._resolveFeaturesRecursive('proto3');
}

/**
 * Makes a constructor that sets every field to its default. The runtime keeps defaults on the prototype, so copies of a
 * message would lose them. The code is generated, like the runtime's own decoders, because a loop would double the time of
 * decoding.
 */
protobuf.Type.generateConstructor = (type) => () => {
  const lines = type.fieldsArray.map((field) => `this.${field.name}=${initialValue(field)};`);
  const copy = 'if(fields)for(const key in fields)if(fields[key]!=null&&key!=="__proto__")this[key]=fields[key];';
  const body = `return function ${type.name}(fields){${lines.join('')}${copy}}`;
  // oxlint-disable-next-line typescript/no-implied-eval
  return new Function('noBytes', body)(new Uint8Array(0));
};

/**
 * Generates the functions of a message on first use. The runtime would make five for each, of which one or two are needed.
 */
Object.assign(protobuf.Type.prototype, {
  encode(this: protobuf.Type, ...words: Parameters<protobuf.Type['encode']>) {
    this.encode = make(protobuf.encoder(this), this) as protobuf.Type['encode'];
    return this.encode(...words);
  },
  decode(this: protobuf.Type, ...words: Parameters<protobuf.Type['decode']>) {
    this.decode = make(protobuf.decoder(this), this) as protobuf.Type['decode'];
    return this.decode(...words);
  },
});

function make(code: protobuf.Codegen, type: protobuf.Type): unknown {
  const types = type.fieldsArray.map((field) => field.resolve().resolvedType);
  return code({ Reader: protobuf.Reader, Writer: protobuf.Writer, util: protobuf.util, types, C: type.ctor });
}

function initialValue(field: protobuf.Field): string {
  if (field.repeated) return '[]';
  if (field.map) return '{}';
  if (field.hasPresence) return 'null';
  return field.type === 'bytes' ? 'noBytes' : JSON.stringify(field.resolve().defaultValue);
}

function openMessage(file: string, path: string): MessageClass {
  readSchema(file);
  const type = root.lookupType(path);
  return Object.assign(type.ctor as unknown as MessageClass, {
    encode: (fields: object, writer?: protobuf.Writer) => type.encode(fields, writer),
    decode: (input: protobuf.Reader | Uint8Array, length?: number) => type.decode(input, length),
    getTypeUrl: (prefix?: string) => type.getTypeUrl(prefix),
  });
}

function openSpace(file: string, name: string, { nested = {} }: protobuf.INamespace): Namespace {
  const members: Record<string, unknown> = {};
  for (const [key, member] of Object.entries(nested)) {
    if ('values' in member) members[key] = openEnum(member.values);
    else {
      let type: MessageClass | undefined;
      const get = (): MessageClass => (type ??= openMessage(file, `${name}.${key}`));
      Object.defineProperty(members, key, { get, enumerable: true });
    }
  }
  return members;
}

function openEnum(values: Record<string, number>): CommandTable {
  const names = Object.fromEntries(Object.entries(values).map(([name, value]) => [value, name]));
  return { ...names, ...values } as CommandTable;
}

/** The namespaces of the schema, by their package names. */
export const spaces: Readonly<Record<string, Namespace>> = Object.fromEntries(
  Object.entries(schemas).flatMap(([path, { nested }]) =>
    Object.entries(nested).map(([name, space]) => [name, openSpace(path.slice('./schema/'.length), name, space)]),
  ),
);

/** The namespace of each family, in the order in which a command number is looked up. */
export const FAMILIES = {
  nuvocom: 'nuvo_common_cmd',
  qecom: 'qecommon_cmd',
  common: 'CommonCmd',
  four: 'FourCmd',
  happy: 'HappyCmd',
  laizi: 'LaiziCmd',
  nuvoRank: 'nuvo_ranking_common_cmd',
  nuvoRoom: 'nuvo_room_common_cmd',
  energy: 'EnergyCmd',
  exchange: 'ExchangeCmd',
  knapsack: 'KnapsackCmd',
  pass: 'passCmd',
  ranking: 'RankingCmd',
  rank: 'rank',
  roomCard: 'RoomCard_Cmd',
  xl: 'XLCmd',
  activity: 'activityCmd',
  dayActivity: 'DayActivityCmd',
} as const;

export const FARM_FAMILIES = {
  manage: 'manageCmd',
  manage_hall_cmd: 'manage_hall_cmd',
  manage_build: 'manage_build',
  station_cmd: 'mgstation',
  manage_feed_cmd: 'manage_feed_cmd',
  manage_plant_cmd: 'manage_plant_cmd',
  manage_task_cmd: 'manage_task_cmd',
  manage_shepherd_cmd: 'manage_shepherd_cmd',
  manage_hennery_cmd: 'manage_hennery_cmd',
  manage_cow_cmd: 'manage_cow_cmd',
  manage_shop_cmd: 'manage_shop_cmd',
  manage_activity_cmd: 'manage_activity_cmd',
  manage_animal_cmd: 'manage_animal_cmd',
  manage_friend_cmd: 'manage_friend_cmd',
  manage_factory_cmd: 'manage_factory_cmd',
} as const;
