import { SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import type { Retainer } from '#client/framework/retainer/retainer.ts';
import { WarehouseID } from '#protocol/items.ts';
import { ModLoadAsset } from '../mod/ModLoadAsset.ts';

/** How many pictures there are. */
const BEANS = 8;
const FARM_MONEY = 6;

/** Money that is for sale lies on a heap, which grows with the rank of the offer, from 1. */
export async function loadMoneyHeap(currency: number, rank: number, retainer: Retainer): Promise<SpriteFrame | null> {
  if (currency === (WarehouseID.Bean as number))
    return ModLoadAsset.getCommonPorp(`icon_beans0${Math.min(rank, BEANS)}`, retainer);
  const name = `tex_manor_recharge_normal_icon_${currency}_${Math.min(rank, FARM_MONEY)}`;
  const { value } = await retainer.load(R['manor-res'].intoRes(SpriteFrame, 'recharge', 'normal', name));
  return value ?? null;
}
