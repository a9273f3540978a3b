// The ground, sidewalks and roads that a farmer paints on cells.

import type { Message } from '#protocol/messages.ts';
import { spend } from '../goods.ts';
import type { Player } from '../player.ts';
import { Deed, done, rearranged } from './deeds.ts';
import { levelOf } from './experience.ts';
import { type Building, cellKey, isBoat, isOpen, isWater, itemsOn, WATER } from './land.ts';
import { BUILDINGS, goodsIn, stepOf } from './tables.ts';

type Cells = Record<string, number>;
type Painted = Message<'manage_build', 'C2S_SAVE_NEW_POSTION'>['roadList'];

/** Numbers as in the config table of buildings. */
enum Kind {
  Ground = 1,
  Sidewalk = 2,
  Road = 3,
}
const PLACE = 1;

const kindOf = (id = 0): number | undefined => BUILDINGS.get(id)?.secondarySubtype;

/**
 * Whether the tile can be painted there. Roads must avoid buildings; water must avoid everything that belongs on dry land.
 * `item`: the building on the cell.
 */
function mayLie(player: Player, id: number, [m, n]: readonly [number, number], item?: Building): boolean {
  const road = player.data('land').roads[cellKey(m, n)];
  switch (kindOf(id)) {
    case Kind.Ground:
      return id === WATER ? !road && !item : !item || !isBoat(item.id);
    case Kind.Sidewalk:
      return !isWater(player, m, n) && kindOf(road) !== Kind.Road;
    case Kind.Road:
      return !isWater(player, m, n) && kindOf(road) !== Kind.Sidewalk && !item;
    default:
      return false;
  }
}

const isUnlocked = (player: Player, id: number): boolean => levelOf(player) >= (stepOf(id, 1)?.needManorLv ?? Infinity);

/** The layer after these changes; undefined if one of them is not allowed. */
function changed(player: Player, layer: Readonly<Cells>, list: Painted, isGround: boolean): Cells | undefined {
  const next = { ...layer };
  const items = itemsOn(player);
  for (const { bId, posList, operationType } of list) {
    const isPlaced = operationType === PLACE;
    if (isPlaced && ((kindOf(bId) === Kind.Ground) !== isGround || !isUnlocked(player, bId))) return undefined;
    for (const { posX, posY } of posList) {
      const key = cellKey(posX, posY);
      if (isPlaced) {
        if (!isOpen(player, posX, posY) || !mayLie(player, bId, [posX, posY], items.get(key))) return undefined;
        next[key] = bId;
      } else if (!isGround && next[key] === bId) delete next[key]; // new ground replaces the old
    }
  }
  return next;
}

/** Paints all cells or, if one is not allowed or the money is short, none. */
export function paint(player: Player, terrainList: Painted, roadList: Painted): boolean {
  const land = player.data('land');
  const ground = changed(player, land.ground, terrainList, true);
  const roads = changed(player, land.roads, roadList, false);
  if (!ground || !roads) return false;
  const laid = new Map<number, number>();
  for (const [before, after] of [
    [land.ground, ground],
    [land.roads, roads],
  ] as const)
    for (const [key, id] of Object.entries(after)) if (before[key] !== id) laid.set(id, (laid.get(id) ?? 0) + 1);
  const price = [...laid].flatMap(([id, count]) =>
    goodsIn(stepOf(id, 1)!.buildCash).map((good) => ({ ...good, num: good.num * count })),
  );
  if (!spend(player, price)) return false;
  const gone = new Set(Object.entries(land.roads).flatMap(([key, id]) => (roads[key] === id ? [] : [id])));
  Object.assign(land, { ground, roads });
  for (const [id, count] of laid) done(player, Deed.Build, id, count);
  for (const id of gone) rearranged(player, id);
  return true;
}
