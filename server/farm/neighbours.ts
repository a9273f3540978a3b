// Neighbours: bots with farms, the same ones as on the leaderboards. Their names, levels and crops are computed from their
// number and the time, so nothing is stored.

import { BuildingID } from '#client/forServer/tables.ts';
import { HOUR_MS, MINUTE_MS } from '../clock.ts';
import { chanceOf, PEOPLE, regular, type Regular, regularOf } from '../ranking/people.ts';
import { NAME_PARTS } from './home.ts';
import { type Building, cellKey, cellsOf, type Rect, rectOf } from './land.ts';
import { firstBuildings } from './start.ts';
import { BUILDINGS, CROPS, PLOTS, stepOf } from './tables.ts';

export interface Neighbour extends Regular {
  farm: string;
  level: number;
}

/** The parts of a farm that a visitor sees. */
export type Farm = Pick<AccountSections['land'], 'buildings' | 'roads' | 'ground' | 'plots' | 'opening'> & {
  crops: AccountSections['crops'];
};

const KINDS =
  '小院 农庄 庄园 人家 小筑 田园 山庄 别院 农场 草堂 花圃 茶舍 水榭 菜地 晒场 小屋 农舍 村口 乐园 客栈'.split(' ');
const HIGHEST = 38;

/** What a random number is for, so that the choices are independent of each other. */
const enum Of {
  Level = 20,
  Pause,
  Sitting,
  Place,
  Decoration,
  Crop,
  Growth,
}

const neighbour = (index: number, site: string): Neighbour => ({
  ...regular(index, site),
  farm: NAME_PARTS[index % NAME_PARTS.length]! + KINDS[Math.floor(index / NAME_PARTS.length) % KINDS.length]!,
  level: 2 + Math.floor(HIGHEST * chanceOf(index, Of.Level) ** 1.7),
});

const known = new Map<string, readonly Neighbour[]>();

export function neighbours(site: string): readonly Neighbour[] {
  const all = known.get(site) ?? Array.from({ length: PEOPLE }, (_, index) => neighbour(index, site));
  known.set(site, all);
  return all;
}

export function neighbourOf(uid: number, site: string): Neighbour | null {
  const known = regularOf(uid, site);
  return known && neighbour(known.index, site);
}

/** Likes from visitors of the farm. */
export const likesOf = ({ uid, level }: Neighbour): number => Math.floor(level * 9 * chanceOf(uid, 7));

/** When the neighbour was last online, in milliseconds; 0 while online. */
export function lastSeen({ index }: Neighbour, now: number): number {
  const every = 5 * HOUR_MS + chanceOf(index, Of.Pause) * 30 * HOUR_MS;
  const sits = 20 * MINUTE_MS + chanceOf(index, Of.Sitting) * HOUR_MS;
  const since = (now + chanceOf(index, Of.Place) * every) % every;
  return since < sits ? 0 : now - since + sits;
}

// ---- the farm

/**
 * Places for barns and factories beside the roads along m = 83 and n = 69, and the plots in the order in which they are
 * unlocked.
 */
const PLACES: readonly (readonly [m: number, n: number, size: number])[] = [
  [78, 61, 2],
  [81, 61, 2],
  [84, 61, 2],
  [87, 61, 2],
  [87, 70, 3],
  [78, 70, 3],
];
const MORE_PLOTS: readonly (readonly [m: number, n: number])[] = [
  [75, 61],
  [75, 64],
  [75, 67],
  [75, 70],
  [78, 73],
  [81, 73],
  [84, 73],
  [87, 73],
  [78, 58],
  [81, 58],
  [84, 58],
  [87, 58],
];
const FREE: Rect = { m: 78, n: 61, width: 12, height: 12 };
const FIELDS: Rect = { m: 78, n: 64, width: 5, height: 5 };
const ROADS = [BuildingID.DirtyRoad, BuildingID.CobbledRoad, BuildingID.ConcreteRoad];

const isRoad = (m: number, n: number): boolean => m === 83 || n === 69;
const isOpenTo = (level: number, type: number, count = 1): boolean => (stepOf(type, count)?.needManorLv ?? 99) <= level;
/** The buildings of these categories that are available at this level. */
const buildable = (level: number, ...kinds: readonly number[]) =>
  [...BUILDINGS.values()].filter(({ type, buildType }) => kinds.includes(buildType) && isOpenTo(level, type));

/** Shuffled differently for each neighbour. */
const shuffled = <T>(list: readonly T[], index: number, salt: number): T[] =>
  list
    .map((one, at) => ({ one, rank: chanceOf(index, salt, at) }))
    .sort((a, b) => a.rank - b.rank)
    .map(({ one }) => one);

function plotsOf(level: number): number[] {
  const corners = MORE_PLOTS.filter((_, at) => (stepOf('land', at + 1)?.needManorLv ?? 99) + 2 <= level);
  return [...PLOTS.values()]
    .filter(({ expansion: [m, n] }) => corners.some((corner) => corner[0] === m && corner[1] === n))
    .map(({ id }) => id);
}

export function farmOf({ index, level }: Neighbour, now: number): Farm {
  const plots = plotsOf(level);
  const buildings = firstBuildings().filter(({ id }) => BUILDINGS.get(id)?.autoBuild === 1);
  const taken = new Set(buildings.flatMap((one) => [...cellsOf(rectOf(one))].map(([m, n]) => cellKey(m, n))));
  const put = (building: Building): void => {
    buildings.push(building);
    for (const [m, n] of cellsOf(rectOf(building))) taken.add(cellKey(m, n));
  };

  const more = plots.map((id) => [...PLOTS.get(id)!.expansion.slice(0, 2), 3] as [number, number, number]);
  const places = [...shuffled(PLACES, index, Of.Place), ...shuffled(more, index, Of.Place)];
  // First barns, factories and farm buildings, then public buildings.
  for (const { type, specifications } of [...buildable(level, 2, 3, 6), ...shuffled(buildable(level, 5), index, 5)]) {
    const size = Math.max(...specifications);
    const at = places.findIndex(([, , room]) => room >= size && size > 1);
    if (at < 0) continue;
    const [[m, n]] = places.splice(at, 1) as [(typeof places)[0]];
    put({ id: type, m, n });
  }

  const fields = [...cellsOf(FIELDS)].filter((_, at) => isOpenTo(level, BuildingID.Farmland, at + 1));
  for (const [m, n] of fields) put({ id: BuildingID.Farmland, m, n });

  const road = ROADS.findLast((id) => isOpenTo(level, id))!;
  const roads: Farm['roads'] = {};
  const open = [FREE, ...more.map(([m, n, size]) => ({ m, n, width: size, height: size }))];
  const free = open.flatMap((rect) => [...cellsOf(rect)]).filter(([m, n]) => !taken.has(cellKey(m, n)));
  for (const [m, n] of free) if (isRoad(m, n)) roads[cellKey(m, n)] = road;
  decorate(
    { index, level },
    free.filter(([m, n]) => !isRoad(m, n)),
    put,
  );
  return { buildings, roads, ground: {}, plots, opening: [], crops: cropsOn(fields, { index, level }, now) };
}

type Who = Pick<Neighbour, 'index' | 'level'>;

/** Places houses first, then trees, flowers and a few special buildings. Some grass stays free. */
function decorate({ index, level }: Who, free: readonly (readonly [number, number])[], put: (one: Building) => void) {
  const houses = buildable(level, 1).filter(({ autoBuild }) => autoBuild !== 1);
  const ornaments = shuffled(
    buildable(level, 4).filter(
      ({ specifications, terrainRestrictions }) => Math.max(...specifications) === 1 && terrainRestrictions === 1,
    ),
    index,
    Of.Decoration,
  );
  const plants = ornaments.filter(({ type }) => type < BuildingID.ParkPath).slice(0, 5);
  const specials = ornaments.filter(({ type }) => type > BuildingID.ParkPath).slice(0, 2);
  shuffled(free, index, Of.Decoration).forEach(([m, n], at) => {
    const house = at < 9 ? houses.at(-1 - Math.floor(at / 3)) : undefined;
    const mood = chanceOf(index, Of.Decoration, m, n);
    const kinds = mood < 0.07 ? specials : mood < 0.55 ? plants : [];
    const chosen = house ?? kinds[at % kinds.length];
    if (chosen) put({ id: chosen.type, m, n });
  });
}

/** The crops, which each field sows again at its own times. A field is sometimes empty. */
function cropsOn(fields: readonly (readonly [number, number])[], { index, level }: Who, now: number): Farm['crops'] {
  const known = [...CROPS.values()].filter(({ needLevel }) => needLevel <= level);
  const crops: Farm['crops'] = {};
  for (const [m, n] of fields) {
    const row = known[Math.floor(chanceOf(index, Of.Crop, n) * known.length)]!;
    const time = row.productionTime * MINUTE_MS;
    const round = 1.8 * time;
    const since = (now + chanceOf(index, Of.Growth, m, n) * round) % round;
    const start = now - since;
    if (since < 1.6 * time) crops[cellKey(m, n)] = { id: row.plantType, start, end: start + time };
  }
  return crops;
}
