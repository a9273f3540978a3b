// Encodes and decodes the messages of the WebSocket.

import {
  FAMILIES,
  FARM_FAMILIES,
  spaces,
  type CommandTable,
  type MessageClass,
  type Namespace,
} from '#protocol/game.ts';
import type { Family, MessageFields, MessageName } from '#protocol/messages.ts';

export interface Packet {
  cmd: number;
  body: Uint8Array;
  /** Identifies a claim, which the client may retry; 0 for other requests. */
  id: number;
}

/** An encoded message. */
export interface Outgoing {
  name: string;
  /** Two bytes of length, high byte first, then the packet. */
  frame: Uint8Array;
}

class Command {
  constructor(
    readonly family: Family,
    readonly name: string,
    private readonly space: Namespace,
  ) {}

  get type(): MessageClass {
    return this.space[this.name] as MessageClass;
  }
}

const packets = spaces.qecommon_cmd!.Packet as MessageClass<Packet>;
const namespaces = Object.entries({ ...FAMILIES, ...FARM_FAMILIES }).map(
  ([family, name]) => [family as Family, spaces[name]!] as const,
);
const commands = new Map(namespaces.flatMap(([family, space]) => commandsOf(family, space)));
const numbers = new Map([...commands].map(([cmd, { family, name }]) => [`${family} ${name}`, cmd]));

function commandsOf(family: Family, space: Namespace): [number, Command][] {
  return Object.entries((space.CommandType ?? {}) as CommandTable)
    .filter(([name]) => name in space)
    .map(([name, cmd]) => [Number(cmd), new Command(family, name, space)]);
}

export const numberOf = (family: Family, name: string): number => {
  const cmd = numbers.get(`${family} ${name}`);
  if (cmd === undefined) throw new Error(`unknown message ${family} ${name}`);
  return cmd;
};

export const allCommands: ReadonlyMap<number, Command> = commands;
export const commandOf = (cmd: number): Command | undefined => commands.get(cmd);

/** Throws if the frame is invalid. */
export const readPacket = (frame: Uint8Array): Packet => packets.decode(frame);

function packetOf<F extends Family, N extends MessageName<F>>(
  family: F,
  name: N,
  fields: MessageFields<F, N>,
): Pick<Packet, 'cmd' | 'body'> {
  const cmd = numberOf(family, name);
  const { type } = commands.get(cmd)!;
  return { cmd, body: type.encode(fields as object).finish() };
}

/** Encodes a message. Throws if it does not fit into one frame. */
export const say = <F extends Family, N extends MessageName<F>>(
  family: F,
  name: N,
  fields: MessageFields<F, N>,
): Outgoing => ({ name: `${family} ${name}`, frame: wrap(packetOf(family, name, fields)) });

/** The reply to an unknown request, so that the client does not wait until its timeout. Null if the request has no reply. */
export function refusalOf(cmd: number): Outgoing | null {
  const { family, name } = commands.get(cmd)!;
  const reply = name.replace('C2S', 'S2C');
  return numbers.has(`${family} ${reply}`) ? say(family, reply as never, { errCode: 1 } as never) : null;
}

/** The same message with an id: that of the request it answers, or of a push that may be repeated. */
export const answering = (id: number, { name, frame }: Outgoing): Outgoing => ({
  name,
  frame: wrap({ ...readPacket(frame.subarray(2)), id }),
});

/** Whether the reply has an error code, which means that nothing was granted. */
export function isRefusal(frame: Uint8Array): boolean {
  const { cmd, body } = readPacket(frame.subarray(2));
  const { errCode, code = 0 } = commands.get(cmd)!.type.decode(body) as { errCode?: number; code?: number };
  return (errCode ?? code) !== 0;
}

function wrap(fields: Partial<Packet>): Uint8Array {
  const packet = packets.encode(fields).finish();
  if (packet.length > 0xffff) throw new Error(`a message of ${packet.length} bytes does not fit into one frame`);
  const frame = new Uint8Array(2 + packet.length);
  frame[0] = packet.length >> 8;
  frame[1] = packet.length & 0xff;
  frame.set(packet, 2);
  return frame;
}

/** Placeholder in addresses for the host name by which each client reaches the server. */
export const SITE = 'site.invalid';

/** Replaces the placeholder in the message with this client's host name. */
export function addressed(frame: Uint8Array, host: string): Uint8Array {
  if (!Buffer.from(frame.buffer, frame.byteOffset, frame.length).includes(SITE)) return frame;
  const packet = readPacket(frame.subarray(2));
  const { type } = commands.get(packet.cmd)!;
  const fields = withHost(type.decode(packet.body), host) as object;
  return wrap({ ...packet, body: type.encode(fields).finish() });
}

function withHost(value: unknown, host: string): unknown {
  if (typeof value === 'string') return value.replaceAll(SITE, () => host);
  if (Array.isArray(value)) return value.map((one) => withHost(one, host));
  if (!value || typeof value !== 'object' || value instanceof Uint8Array) return value;
  return Object.fromEntries(Object.entries(value).map(([key, one]) => [key, withHost(one, host)]));
}

/** A request as a client sends it. */
export const requestFrame = <F extends Family, N extends MessageName<F>>(
  family: F,
  name: N,
  fields: MessageFields<F, N>,
  id = 0,
): Uint8Array => {
  const { cmd, body } = packetOf(family, name, fields);
  return requestOf(cmd, body, id);
};
export const requestOf = (cmd: number, body: Uint8Array, id: number): Uint8Array =>
  packets.encode({ cmd, body, id }).finish();
