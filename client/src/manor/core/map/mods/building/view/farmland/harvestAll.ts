import { farm } from '#client/core/data/farm.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { BuildingID } from '../../../../../../../generated/BuildingConfigTable/BuildingID.ts';
import { mainSocket, PATIENT } from '../../../../../../../net/websocket/TovrakSocketClient.ts';
import { SkipID, skipManager } from '../../../../../skip/SkipManager.ts';
import { IsoVec } from '../../../../common/IsometricUtils.ts';
import { FarmlandBuilding, FarmlandType } from '../../src/farmland/FarmlandBuilding.ts';
import type { FarmlandBuildingView } from './FarmlandBuildingView.ts';

const ERRORS: Readonly<Record<number, string>> = { 1: '无可收获的!', 2: '仓库负重上限!' };
const FULL = 2;

/** Everything that is ripe on the farm, one field after the other. */
export async function harvestAll(): Promise<void> {
  const reply = await mainSocket.sendSync(
    ['manage_plant_cmd', 'C2S_PLANTS_HARVEST'],
    null,
    ['manage_plant_cmd', 'S2C_PLANTS_HARVEST'],
    PATIENT,
  );
  const { errCode = 0, pos = [] } = reply?.data ?? {};
  const ripe = (farm.map?.getItemsByType(BuildingID.Farmland) ?? []) as FarmlandBuilding[];
  const isPart =
    pos.length > 0 && ripe.filter(({ nowState }) => nowState === FarmlandType.Harvested).length > pos.length;
  if (isPart) toast.show(ERRORS[FULL]!);
  if (pos.length === 0) {
    if (errCode === FULL) void skipManager.skip(SkipID.ExtendDialog, { isClose: true, text: '仓库空间不足' });
    else toast.show(ERRORS[errCode] ?? '请求错误!');
  }
  for (const { posX, posY } of pos) {
    const field = farm.map?.getItemByIsoPoint(new IsoVec(posX, posY));
    if (!(field instanceof FarmlandBuilding)) continue;
    const seedId = field.clear();
    await (field.viewRoot?.building as FarmlandBuildingView | undefined)?.harvest(seedId);
  }
}
