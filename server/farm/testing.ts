import { BuildingID } from '#client/forServer/tables.ts';
import type { Player } from '../player.ts';
import { openFarm } from './home.ts';
import type { Building } from './land.ts';

/** Builds the first fields of a new farm. */
export function addFields(player: Player): void {
  for (const m of [80, 81])
    for (const n of [65, 66]) player.data('land').buildings.push({ id: BuildingID.Farmland, m, n });
}

export interface FarmOptions {
  /** Added to a new farmer's experience. */
  exp?: number;
  bag?: Readonly<Record<number, number>>;
  /** The player has never been to the farm, and it has no fields. */
  isNew?: boolean;
  /** Finished buildings, in addition to those of a new farm. */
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
