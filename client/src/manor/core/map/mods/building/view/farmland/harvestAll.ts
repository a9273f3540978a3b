import { farm } from '#client/core/data/farm.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { BuildingID } from '../../../../../../../generated/BuildingConfigTable/BuildingID.ts';
import { claim, type Refusals } from '../../../../../../../net/ask.ts';
import { askForRoom, FULL } from '../../../../../warehouse/askForRoom.ts';
import { IsoVec } from '../../../../common/IsometricUtils.ts';
import { FarmlandBuilding, FarmlandType } from '../../src/farmland/FarmlandBuilding.ts';
import type { FarmlandBuildingView } from './FarmlandBuildingView.ts';

const NO_ROOM = 2;
const REFUSALS: Refusals = { 1: '无可收获的!', [NO_ROOM]: FULL };

/** Harvests all ripe fields with one request, then animates them one after the other. */
export async function harvestAll(): Promise<void> {
  const names = ['C2S_PLANTS_HARVEST', 'S2C_PLANTS_HARVEST'] as const;
  const done = await claim('manage_plant_cmd', names, null, REFUSALS, { silence: '请求错误!' });
  if (!done.ok) {
    if (done.code === NO_ROOM) askForRoom();
    else toast.show(done.err);
    return;
  }
  const { pos } = done.value;
  const ripe = (farm.map?.getItemsByType(BuildingID.Farmland) ?? []) as FarmlandBuilding[];
  const isPart = ripe.filter(({ nowState }) => nowState === FarmlandType.Harvested).length > pos.length;
  if (isPart) toast.show(FULL);
  for (const { posX, posY } of pos) {
    const field = farm.map?.getItemByIsoPoint(new IsoVec(posX, posY));
    if (!(field instanceof FarmlandBuilding)) continue;
    const seedId = field.clear();
    await (field.viewRoot?.building as FarmlandBuildingView | undefined)?.harvest(seedId);
  }
}
