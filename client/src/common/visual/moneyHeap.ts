import { SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import type { Retainer } from '#client/framework/retainer/retainer.ts';
import { WarehouseID } from '#protocol/items.ts';
import { ModLoadAsset } from '../mod/ModLoadAsset.ts';

/** Number of different pictures. */
const BEAN_HEAPS = 8;
const FARM_MONEY_HEAPS = 6;

/** Loads the picture for an amount of money in the shop. Higher ranks (from 1) show larger heaps. */
export async function loadMoneyHeap(currency: number, rank: number, retainer: Retainer): Promise<SpriteFrame | null> {
  if (currency === (WarehouseID.Bean as number))
    return ModLoadAsset.getCommonPorp(`icon_beans0${Math.min(rank, BEAN_HEAPS)}`, retainer);
  const name = `tex_manor_recharge_normal_icon_${currency}_${Math.min(rank, FARM_MONEY_HEAPS)}`;
  const { value } = await retainer.load(R['manor-res'].intoRes(SpriteFrame, 'recharge', 'normal', name));
  return value ?? null;
}
