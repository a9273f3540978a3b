import type { SpriteFrame } from '#engine';
import type { Retainer } from '#client/framework/retainer/retainer.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { GoodKind } from '#protocol/numbers.ts';
import type { Item } from '#protocol/webApi.ts';
import { ConfigMgr } from '../../config/ConfigMgr.ts';
import { renderForPropId } from '../mod/functions/rewards.ts';
import { ModLoadAsset } from '../mod/ModLoadAsset.ts';

/** Name, amount and picture of goods, such as "游戏豆" and "x2万". With `tid`, `id` is an old reward code. */
export function itemLook(
  { id, num, type, tid }: Item & { tid?: number },
  retainer: Retainer,
): { name: string; amount: string; picture: Promise<SpriteFrame | null> } {
  const old = type === undefined && tid !== undefined ? renderForPropId(id, num, tid) : null;
  const kind = type ?? old?.newType ?? GoodKind.Item;
  const item = old?.cfgId ?? id;
  return {
    name: ConfigMgr.getConfigInfo(kind, item).name ?? '',
    amount: `x${calcValueZh(num)}`,
    picture: ModLoadAsset.loadRes(item, retainer, '', kind),
  };
}
