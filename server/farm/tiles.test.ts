import { expect, test } from 'vitest';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';
import { setTask } from './tasks.ts';
import { addFields } from './testing.ts';

const GRASS = 21001;
const WATER = 21002;
const STONE = 22001;
const COBBLES = 23001;
const DIRT = 23002;
const [PLACE, REMOVE] = [1, 2];
/** A main line task: pave a number of cells with cobbles. */
const PAVING = 41;

type Entry = readonly [id: number, operation: number, ...cells: (readonly [m: number, n: number])[]];

function farmer(exp = 5000) {
  const server = openServer();
  const guest = new Guest(server, 'painter');
  guest.send('manage_hall_cmd', 'C2S_MODIFY_MANAGE_NAME', { type: 3, name: '桃花源' });
  server.run(() => {
    guest.player.data('farm').exp = exp;
    addFields(guest.player);
  });
  const listed = (entries: readonly Entry[]) =>
    entries.map(([bId, operationType, ...cells]) => ({
      bId,
      operationType,
      posList: cells.map(([posX, posY]) => ({ posX, posY })),
    }));
  const paint = (layer: 'roadList' | 'terrainList', ...entries: Entry[]) => {
    guest.send('manage_build', 'C2S_SAVE_NEW_POSTION', { [layer]: listed(entries) });
    return guest.last('manage_build', 'S2C_SAVE_NEW_POSTION')!.errCode;
  };
  const at = (layer: 'roads' | 'ground', m: number, n: number) =>
    server.run(() => guest.player.data('land')[layer][`${m},${n}`]);
  return { guest, paint, at };
}

test.each<[string, number, 'roadList' | 'terrainList', Entry, number]>([
  ['a road on free land', 5000, 'roadList', [COBBLES, PLACE, [80, 70], [80, 71]], 0],
  ['a road of a higher level', 0, 'roadList', [DIRT, PLACE, [80, 70]], 1],
  ['a road on a field', 5000, 'roadList', [COBBLES, PLACE, [80, 65]], 1],
  ['a road on locked land', 5000, 'roadList', [COBBLES, PLACE, [80, 70], [77, 65]], 1],
  ['a sidewalk on a road', 5000, 'roadList', [STONE, PLACE, [83, 61]], 1],
  ['a house in place of a road', 5000, 'roadList', [10004, PLACE, [80, 70]], 1],
  ['grass in place of a road', 5000, 'roadList', [GRASS, PLACE, [80, 70]], 1],
  ['water below a road', 5000, 'terrainList', [WATER, PLACE, [83, 61]], 1],
  ['water on free land', 5000, 'terrainList', [WATER, PLACE, [80, 70]], 0],
  ['nothing at all', 0, 'roadList', [COBBLES, PLACE], 0],
])('checks painted tiles: %s', (_, exp, layer, entry, errCode) => {
  const { paint, at } = farmer(exp);
  expect(paint(layer, entry)).toBe(errCode);
  if (errCode) expect([at('roads', 80, 70), at('ground', 80, 70)]).toEqual([undefined, undefined]);
});

test('keeps painted and removed tiles after the next login', () => {
  const { guest, paint, at } = farmer();
  expect(paint('roadList', [COBBLES, PLACE, [80, 70], [80, 71]])).toBe(0);
  expect(paint('roadList', [COBBLES, REMOVE, [80, 70]], [DIRT, PLACE, [80, 70]])).toBe(0);
  expect(paint('roadList', [COBBLES, REMOVE, [80, 71], [80, 70]])).toBe(0);
  expect([at('roads', 80, 70), at('roads', 80, 71)]).toEqual([DIRT, undefined]);
  expect(paint('terrainList', [GRASS, REMOVE, [81, 70]], [WATER, PLACE, [81, 70]])).toBe(0);
  guest.enter();
  guest.send('manage_hall_cmd', 'C2S_GET_MANOR_HOME_INFO', {});
  const { terrainList } = guest.last('manage_hall_cmd', 'S2C_MANAGE_HALL_INFO')!.homeInfo!;
  expect(terrainList).toMatchObject([{ bId: WATER, posList: [{ posX: 81, posY: 70 }] }]);
});

test('updates a task about roads whenever one is added or removed', () => {
  const { guest, paint } = farmer();
  guest.server.run(() => {
    guest.player.data('bag')[10000] = 10_000;
    setTask(guest.player, PAVING, 0, false);
  });
  const lies = () =>
    guest.last('manage_task_cmd', 'S2C_PUSH_UPDATE_TASK')!.tasks.find(({ taskId }) => taskId === PAVING)!.vals[0]!;
  const before = lies();
  const cells = [70, 71].flatMap((n) => [80, 81].map((m) => [m, n] as const));
  const steps = [PLACE, REMOVE, PLACE, REMOVE, PLACE].map((operation) => {
    expect(paint('roadList', [COBBLES, operation, ...cells])).toBe(0);
    return lies() - before;
  });
  expect(steps).toEqual([4, 0, 4, 0, 4]);
  expect(paint('roadList', [COBBLES, REMOVE, [80, 70]], [DIRT, PLACE, [80, 70]])).toBe(0);
  expect(lies() - before).toBe(3);
});
