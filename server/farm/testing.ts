import { BuildingID } from '#client/forServer/tables.ts';
import type { Player } from '../player.ts';
import { openFarm } from './home.ts';
import type { Building } from './land.ts';

/** A farmer who has built his first fields. */
export function addFields(player: Player): void {
  for (const m of [80, 81])
    for (const n of [65, 66]) player.data('land').buildings.push({ id: BuildingID.Farmland, m, n });
}

export interface FarmOptions {
  /** Of the farmer, on top of what a new one has. */
  exp?: number;
  bag?: Readonly<Record<number, number>>;
  /** He has never been there, and has no fields. */
  isNew?: boolean;
  /** Finished ones, beside what stands there at first. */
  buildings?: readonly Building[];
}

export function settle(player: Player, { exp = 0, bag = {}, isNew = false, buildings = [] }: FarmOptions = {}): void {
  if (!isNew) {
    openFarm(player, '桃花源', 0);
    addFields(player);
  }
  player.data('farm').exp = exp;
  Object.assign(player.data('bag'), bag);
  player.data('land').buildings.push(...buildings);
}
