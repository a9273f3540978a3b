// The land: buildings, roads and plots of a farm, and where something can be built.

import type { Player } from '../player.ts';
import type { Module } from '../server.ts';
import { BUILDINGS, isLake, PLOTS } from './tables.ts';

/** A building, at its corner cell. Times are in milliseconds. */
export interface Building {
  id: number;
  m: number;
  n: number;
  turned?: true;
  /** Set while it is under construction, or finished but not confirmed. */
  work?: { start: number; end: number; sped?: true };
  /** In the store, not on the land. */
  stored?: true;
}

/** A rectangle of cells from its corner: its sizes along m and n. */
export interface Rect {
  m: number;
  n: number;
  width: number;
  height: number;
}

declare global {
  interface AccountSections {
    land: {
      buildings: Building[];
      /** By cell, see `cellKey`. */
      roads: Record<string, number>;
      ground: Record<string, number>;
      /** Bought plots. */
      plots: number[];
      opening: { id: number; start: number; end: number }[];
    };
  }
}

const FREE = 1;
const NEVER = 3;
export const WATER = 21002;
const WATER_ONLY = 2;
export const LAND = 10_000;

export const cellKey = (m: number, n: number): string => `${m},${n}`;

export function rectOf({ id, m, n, turned }: Omit<Building, 'work'>): Rect {
  const [a = 1, b = 1] = BUILDINGS.get(id)?.specifications ?? [];
  return turned ? { m, n, width: a, height: b } : { m, n, width: b, height: a };
}

/** Drops duplicate places of a request, which could otherwise name the same one thousands of times. */
export const distinct = <T extends { pos: { posX: number; posY: number } | null }>(all: readonly T[]): T[] => [
  ...new Map(all.map((one) => [one.pos && cellKey(one.pos.posX, one.pos.posY), one])).values(),
];

const plotRect = (id: number): Rect => {
  const [m = 0, n = 0, width = 0, height = 0] = PLOTS.get(id)?.expansion ?? [];
  return { m, n, width, height };
};

export const meet = (a: Rect, b: Rect): boolean =>
  a.m < b.m + b.width && b.m < a.m + a.width && a.n < b.n + b.height && b.n < a.n + a.height;

export function* cellsOf({ m, n, width, height }: Rect): Generator<[m: number, n: number]> {
  for (let i = m; i < m + width; i++) for (let j = n; j < n + height; j++) yield [i, j];
}

const plotsOf = (mode: number): number[] =>
  [...PLOTS.values()].filter(({ openingMode }) => openingMode === mode).map(({ id }) => id);
/** Plots that every farm has from the start. */
const FREE_PLOTS = plotsOf(FREE);
/** Plots that can't be bought; most of them are the lake. */
const WILD_PLOTS = plotsOf(NEVER);

const isIn = (plots: readonly number[], m: number, n: number): boolean =>
  plots.some((id) => meet({ m, n, width: 1, height: 1 }, plotRect(id)));
export const isOpen = (player: Player, m: number, n: number): boolean =>
  isIn(FREE_PLOTS, m, n) || isIn(player.data('land').plots, m, n);

export const isWater = (player: Player, m: number, n: number): boolean => {
  const changed = player.data('land').ground[cellKey(m, n)];
  return changed ? changed === WATER : isLake(m, n);
};

export function buildingAt(player: Player, m: number, n: number, id?: number): Building | undefined {
  return player
    .data('land')
    .buildings.find((one) => !one.stored && one.m === m && one.n === n && (id === undefined || one.id === id));
}

/** The building on each cell. */
export const itemsOn = (player: Player): Map<string, Building> =>
  new Map(
    player
      .data('land')
      .buildings.filter(({ stored }) => !stored)
      .flatMap((one) => [...cellsOf(rectOf(one))].map(([m, n]) => [cellKey(m, n), one] as const)),
  );

/** Buildings in use: finished and not in the store. */
export const builtOn = (player: Player): Building[] =>
  player.data('land').buildings.filter(({ work, stored }) => !work && !stored);

export const isBuilt = (player: Player, building: number): boolean => builtOn(player).some(({ id }) => id === building);

/** Whether it can only stand on water. */
export const isBoat = (id: number): boolean => BUILDINGS.get(id)?.terrainRestrictions === WATER_ONLY;

/** Whether the building fits there. `itself`: the building that moves. `items`: the building on each cell. */
export function fits(
  player: Player,
  building: Omit<Building, 'work'>,
  itself?: Building,
  items = itemsOn(player),
): boolean {
  const { roads } = player.data('land');
  const floats = isBoat(building.id);
  return [...cellsOf(rectOf(building))].every(([m, n]) => {
    const key = cellKey(m, n);
    const item = items.get(key);
    return (
      (!item || item === itself) &&
      (isOpen(player, m, n) || (floats && isIn(WILD_PLOTS, m, n))) &&
      isWater(player, m, n) === floats &&
      !isRoad(roads[key])
    );
  });
}

const isRoad = (id = 0): boolean => id >= 23001 && id <= 23003;

/** Population of the farm, and its limit. */
export function peopleOf(player: Player): { nowPopulation: number; populationUp: number } {
  const people = { nowPopulation: 0, populationUp: 0 };
  for (const { id } of builtOn(player)) {
    const row = BUILDINGS.get(id);
    if (!row) continue;
    people.nowPopulation += Math.max(0, row.population);
    people.populationUp += Math.max(0, row.populationCeiling);
  }
  return people;
}

export const land: Module = (server) => {
  server.keep('land', () => ({ buildings: [], roads: {}, ground: {}, plots: [], opening: [] }));
};
