// Flowers of the karaoke host's event: calculates how many the player can still earn today.

import { farm } from '#client/core/data/farm.ts';
import { answerOf } from '#client/src/net/ask.ts';
import { warehouseConfigTable } from '../../../generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { httpSend } from '../../../net/http/HttpSend.ts';
import { ModData } from '../LobbyState.ts';
import { getPropFinalCount } from './rewards.ts';

const FLOWER = 117;
const TAKEN = 1;

const sizeOf = (item: number): number => warehouseConfigTable.get(item)?.count ?? 0;

/** Counts a reward if it consists of flowers. */
export function updateGotFlower(id: number, count: number): void {
  if (sizeOf(id) > 0) ModData.gotFlower.push({ id, count });
}

/** `exitSale`: leaves out those of the flash sale. */
export async function mathSurplusFlower({ exitSale = false } = {}): Promise<number> {
  if (!exitSale && !ModData.dailySaleInfo.isInit) await readFlashSale();
  const { isGet, flower } = ModData.dailySaleInfo;
  const got = ModData.gotFlower.reduce((sum, { id, count }) => sum + sizeOf(id) * count, 0);
  return ModData.dailyTaskFlower + (isGet || exitSale ? 0 : flower) + sevenDayFlowers() - got;
}

async function readFlashSale(): Promise<void> {
  const sale = answerOf(await httpSend.getFlashSaleData());
  if (!sale.ok) return;
  const { status, info } = sale.value;
  const flower = info.reward.find(({ id }) => id === FLOWER)?.num ?? 0;
  ModData.dailySaleInfo = { isInit: true, isGet: status === TAKEN, flower };
}

/** Flowers of unclaimed tasks up to today. */
function sevenDayFlowers(): number {
  const today = ModData.sevenDayNowDay;
  if (today < 1 || today > 7) return 0;
  const tasks = farm.manor?.sevenDayTasks.cfgTasks.values() ?? [];
  const waiting = [...tasks].filter(({ day, state }) => day <= today && state !== TAKEN);
  return waiting.reduce((sum, { taskReward }) => {
    const flowers = taskReward.find(([item]) => sizeOf(item) > 0);
    return sum + (flowers ? Number(getPropFinalCount(...flowers)) : 0);
  }, 0);
}
