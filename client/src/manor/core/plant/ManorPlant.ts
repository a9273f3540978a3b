import { val } from '#client/framework/reactive/react-index.ts';
import { ok, type Result } from '#client/framework/shared/task/result.ts';
import { request } from '#client/src/net/ask.ts';
import type { Message } from '#protocol/messages.ts';
import { plantConfigTable } from '../../../generated/PlantConfigTable/PlantConfigTable.ts';

export type SeedInfo = Message<'manage_plant_cmd', 'S2C_PLANT_HALL'>['sInfo'][number];

/** Seeds that can be sown. */
export class ManorPlant {
  seedInfo: SeedInfo[] = [];
  /** True while the planting screen is open. Touched fields are then sown or harvested. */
  readonly isPlantMode = val(false);
  nowStaffNum: number | undefined;
  maxStaffNum: number | undefined;

  getPlantInfo(): void {
    const seeds = plantConfigTable.getAllSeedInfo().map(({ plantType, buy, needLevel, productionTime }) => {
      const [proId, count] = buy[0] ?? [0, 0];
      return { plantId: plantType, nMoney: [{ proId, count }], needManorLv: needLevel, needTime: productionTime };
    });
    this.seedInfo.splice(0, Infinity, ...seeds);
  }

  /** @outside */
  async commandPlantInfo(): Promise<Result<null>> {
    const reply = await request('manage_plant_cmd', ['C2S_PLANT_HALL', 'S2C_PLANT_HALL'], null);
    if (!reply.ok) return reply;
    this.seedInfo = reply.value.sInfo;
    return ok(null);
  }
}
