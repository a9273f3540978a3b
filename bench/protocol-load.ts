// In a process of its own: the cost of the first use of the messages, and a comparison of our client with the runtime.

import protobuf from 'protobufjs/light.js';

const { generateConstructor } = protobuf.Type;
const start = performance.now();
const { spaces } = await import('#protocol/game.ts');
const loading = performance.now() - start;

await import('#protocol/ProtoType.ts');
await import('#protocol/ManorProtoType.ts');
const { GameData } = await import('../client/core/data/GameData.ts');
const { apc } = await import('../client/framework/apc.ts');
const { TovrakSocketClient } = await import('../client/src/net/websocket/TovrakSocketClient.ts');
apc.defineVar('game', new GameData());

const schemas = import.meta.glob<protobuf.INamespace>('../protocol/schema/*.proto', {
  eager: true,
  import: 'default',
});
const bare = new protobuf.Root();
for (const schema of Object.values(schemas)) bare.addJSON(schema.nested ?? {});
bare.resolveAll();
const plain = (space: protobuf.NamespaceBase): void => {
  if (space instanceof protobuf.Type) space.ctor = generateConstructor(space)() as never;
  for (const inner of space.nestedArray) if (inner instanceof protobuf.Namespace) plain(inner);
};
plain(bare);

const seat = { uid: 100_001, sid: 1, name: '豆友一号', head: '', coin: 1_234_567, sex: 1 };
const MESSAGES: [family: string, space: string, name: string, fields: object][] = [
  ['common', 'CommonCmd', 'C2S_CARDS_OUT', { tzz: 3_030_030, cards: [31, 32, 33, 41, 42, 43] }],
  ['common', 'CommonCmd', 'S2C_CARDS_OUT', { sid: 2, tzz: 3_030_030, cards: [31, 32, 33, 41, 42, 43] }],
  ['common', 'CommonCmd', 'S2C_UPDATE_MONEY', { uid: 100_001, type: 0, money: 50_000, chMoneyNew: -600 }],
  ['common', 'CommonCmd', 'S2C_ENTER_MATCH', { gameType: 10, seats: [seat, seat, seat], baseScore: 60, fee: 20 }],
  ['common', 'CommonCmd', 'S2C_USER_INFO', { coin: 50_000, diamonds: 100, grade: 3, managInfo: { loads: [3, 50] } }],
  ['nuvocom', 'nuvo_common_cmd', 'C2S_CHAT', { type: 2, msg: { type: 1, text: '快点吧' }, srcUid: 100_001 }],
];

const client = new TovrakSocketClient();
const packets = bare.lookupType('qecommon_cmd.Packet');
const frames = MESSAGES.map(([family, , name, fields]) => {
  const packet = client.encodeData([family, name], fields)!.enData;
  return Uint8Array.from([packet.length >> 8, packet.length & 0xff, ...packet]);
});
const types = MESSAGES.map(([, space, name]) => bare.lookupType(`${space}.${name}`));
const numbers = MESSAGES.map(([, space, name]) => (spaces[space]!.CommandType as Record<string, number>)[name]!);

const CONTESTS: Record<string, [ours: () => void, bare: () => void]> = {
  encoding: [
    () => {
      for (const [family, , name, fields] of MESSAGES) client.encodeData([family, name], fields);
    },
    () => {
      MESSAGES.forEach(([, , , fields], i) => {
        packets.encode({ cmd: numbers[i], body: types[i]!.encode(fields).finish() }).finish();
      });
    },
  ],
  decoding: [
    () => {
      for (const frame of frames) client._decodeData(frame);
    },
    () => {
      frames.forEach((frame, i) => {
        const length = (frame[0]! << 8) | frame[1]!;
        const packet = packets.decode(frame.subarray(2, 2 + length)) as unknown as { body: Uint8Array };
        types[i]!.decode(packet.body);
      });
    },
  ],
};

const ROUNDS = 60;
const TURNS = 2000;
function time(work: () => void): number {
  const begin = performance.now();
  for (let i = 0; i < TURNS; i++) work();
  return performance.now() - begin;
}
const median = (values: number[]): number => values.toSorted((a, b) => a - b)[values.length >> 1]!;

const figures: Record<string, number> = { 'schema loading, ms': loading };
for (const [name, contestants] of Object.entries(CONTESTS)) {
  // They take turns, so that other load on the machine affects both.
  const times = Array.from({ length: ROUNDS }, () => contestants.map(time));
  const [ours, theirs] = [0, 1].map((side) => median(times.slice(ROUNDS / 3).map((pair) => pair[side]!)));
  figures[`${name}, times the bare runtime`] = ours! / theirs!;
}
console.log(JSON.stringify(figures));
