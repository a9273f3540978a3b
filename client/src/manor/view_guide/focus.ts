// Finds the thing on the map that a guide explains.

import { farm } from '#client/core/data/farm.ts';
import { BuildingID } from '../../generated/BuildingConfigTable/BuildingID.ts';
import { manorUtils } from '../core/ManorUtils.ts';
import { IsoRect, IsoVec } from '../core/map/common/IsometricUtils.ts';
import { type FarmlandBuilding, FarmlandType } from '../core/map/mods/building/src/farmland/FarmlandBuilding.ts';
import type { ManorMapItem } from '../core/map/src/ManorMapItem.ts';

/** Codes of guides that point at the map. */
enum Guide {
  Sow = 2,
  Income = 12,
  Cows = 18,
  Mill = 21,
  Land = 25,
  Chickens = 31,
  Sheep = 37,
  Road = 41,
  Orders = 10008,
}

/** Mode of `getTerrainByIsoRect` for water cells. */
const WATER = 2;

export interface Focus {
  rect: IsoRect;
  item?: ManorMapItem;
  /** A plot that is for sale. */
  plot?: number;
}

const ofItem = (item: ManorMapItem | undefined): Focus | null => (item ? { rect: item.isoRect, item } : null);
const building = (type: BuildingID) => (): Focus | null => ofItem(farm.map?.getItemsByType(type)[0]);

function emptyField(): Focus | null {
  const fields = farm.map?.getItemsByType(BuildingID.Farmland) as FarmlandBuilding[] | undefined;
  return ofItem(fields?.find(({ nowState }) => nowState === FarmlandType.Leisure));
}

function land(): Focus | null {
  const found = manorUtils.randArray([...(farm.map?.land.landFlag ?? [])]);
  return found ? { plot: found[0], rect: found[1] } : null;
}

/** Number of free cells in a row for the road guide. */
const LINE = 4;
function freeLine(): Focus | null {
  const map = farm.map;
  const isFree = (rect: IsoRect): boolean =>
    map!.getItemsByIsoRect(rect).length === 0 &&
    map!.getRoadByIsoRect(rect).length === 0 &&
    map!.getTerrainByIsoRect(WATER, rect).length === 0 &&
    [...rect.cells()].every((cell) => map!.land.checkPointIsOfBeenExpandLand(cell));
  for (const [m0 = 0, n0 = 0, width = 0, height = 0] of map?.land.beenExpandLand.values() ?? [])
    for (const { m, n } of new IsoRect().fromSize(new IsoVec(m0, n0), { width, height }).cells()) {
      if (isFree(new IsoRect().fromVec(m, n, m, n + LINE - 1))) return { rect: new IsoRect().fromVec(m, n, m, n) };
    }
  return null;
}

const FINDERS: Readonly<Partial<Record<number, () => Focus | null>>> = {
  [Guide.Sow]: emptyField,
  [Guide.Income]: building(BuildingID.Compound),
  [Guide.Cows]: building(BuildingID.DairyFarm),
  [Guide.Mill]: building(BuildingID.FeedFactory),
  [Guide.Land]: land,
  [Guide.Chickens]: building(BuildingID.ChickenFarm),
  [Guide.Sheep]: building(BuildingID.SheepFarm),
  [Guide.Road]: freeLine,
  [Guide.Orders]: building(BuildingID.Goods),
};

/** Undefined if the guide needs nothing on the map; null if its subject is missing. */
export const focusOf = (code: number): Focus | null | undefined => FINDERS[code]?.();
