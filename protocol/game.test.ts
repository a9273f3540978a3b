import { expect, test } from 'vitest';
import type { TovrakSocketClient } from '#client/src/net/websocket/TovrakSocketClient.ts';
import { say } from '#server/messages.ts';
import type { GameServer } from '#server/server.ts';
import { FAMILIES, FARM_FAMILIES, spaces, type CommandTable, type MessageClass } from './game.ts';
import { protos } from './ProtoType.ts';
import './ManorProtoType.ts';

const classOf = (space: string, name: string) => spaces[space]![name] as MessageClass<Record<string, unknown>>;
const carry = (space: string, name: string, fields: object) =>
  classOf(space, name).decode(classOf(space, name).encode(fields).finish());

test('decodes what was encoded, also large amounts and negative codes', () => {
  expect(carry('CommonCmd', 'S2C_CARDS_OUT', { cards: [31, 32, 170], tzz: -1 })).toMatchObject({
    cards: [31, 32, 170],
    tzz: -1,
  });
  expect(carry('mcs', 'item', { id: 10000, cnt: 2 ** 53 - 1 })).toMatchObject({ cnt: 2 ** 53 - 1 });
});

test('reads missing fields as their defaults, also in a copy of the message', () => {
  expect({ ...carry('nuvo_common_cmd', 'C2S_CHAT', {}) }).toEqual({ type: 0, msg: null, srcUid: 0, destUid: null });
  expect({ ...carry('CommonCmd', 'C2S_CARDS_OUT', {}) }).toEqual({ tzz: 0, cards: [] });
});

test('encodes a message without fields as an empty one, and ignores unknown fields', () => {
  const heartbeat = classOf('qecommon_cmd', 'C2S_SysHeartBeat');
  expect(heartbeat.encode({ uid: 1 }).finish()).toHaveLength(0);
  expect({ ...heartbeat.decode(new Uint8Array([8, 1])) }).toEqual({});
  expect(heartbeat.getTypeUrl('x')).toBe('x/qecommon_cmd.C2S_SysHeartBeat');
});

test('registers every family, and uses each command number once', () => {
  const numbered = Object.values({ ...FAMILIES, ...FARM_FAMILIES }).flatMap((family) =>
    Object.entries((spaces[family]!.CommandType ?? {}) as CommandTable)
      .filter(([, number]) => Number(number) > 0)
      .map(([name, number]) => ({ name, number, hasClass: spaces[family]![name] !== undefined })),
  );
  expect(numbered.filter(({ hasClass }) => !hasClass)).toEqual([]);
  expect(new Set(numbered.map(({ number }) => number)).size).toBe(numbered.length);
  expect(Object.keys(protos).slice(7, 12)).toEqual(['nuvoRoom', 'hangUp', 'card', 'energy', 'exchange']);
  expect(protos.hangUp!()).toBeUndefined();
  expect(protos.station_cmd!()).toBe(spaces.mgstation);
});

/** Checked by the compiler only: each of these lines has to be a type error, for the server or the client. */
export function mistakes(server: GameServer, client: TovrakSocketClient): void {
  // @ts-expect-error no such family
  say('comon', 'S2C_GET_MONEY', {});
  // @ts-expect-error a message of another family
  say('nuvocom', 'S2C_GET_MONEY', {});
  // @ts-expect-error no such field
  say('common', 'S2C_GET_MONEY', { coins: 1 });
  // @ts-expect-error no field at all
  say('qecom', 'S2C_SysHeartBeat', { uid: 1 });
  // @ts-expect-error a number is wanted, deep inside as well
  say('nuvocom', 'S2C_CHAT', { msg: { type: '1' } });
  // @ts-expect-error nobody asks the server with a push
  server.on('common', { S2C_GET_MONEY() {} });
  // @ts-expect-error no such request
  void client.sendSync(['common', 'C2S_GET_MONY'], null, ['common', 'S2C_GET_MONEY']);
  // @ts-expect-error no such field in what arrives
  client.createPcc('common', 'S2C_GET_MONEY', ({ data }) => data.coins);
}
