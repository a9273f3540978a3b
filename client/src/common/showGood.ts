import { type Node, Sprite, SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import type { Retainer } from '#client/framework/retainer/retainer.ts';
import { newest } from '#client/framework/shared/oneAtATime.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import type { Rarity } from '#client/kit/style.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { warehouseConfigTable } from '#client/src/generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { GoodKind } from '#protocol/numbers.ts';
import { ConfigMgr } from '../config/ConfigMgr.ts';
import { getPropFinalCount } from './mod/functions/rewards.ts';
import { showPicture } from './visual/showPicture.ts';

export interface Good {
  id: number;
  cnt?: number;
  num?: number;
  /** As the servers call kinds of goods; 0 or none is an item. */
  type?: number;
}

const RARITIES: Readonly<Record<number, Rarity>> = {
  1: 'fine',
  2: 'legend',
  5: 'rare',
  50: 'fine',
  51: 'rare',
  52: 'legend',
  53: 'rare',
  55: 'legend',
  75: 'superb',
  104: 'superb',
  119: 'legend',
  10003: 'legend',
  14005: 'fine',
  14011: 'rare',
};

/** Card faces have a picture of their own among goods: the other one lies on a card. */
export const pictureOf = (kind: number, id: number, url: string): string =>
  kind === GoodKind.PokerFace && id > 0 ? `${url}_1` : url;

const partOf = (cell: Node, names: readonly string[]): Node | undefined =>
  cell.children.find(({ name }) => names.includes(name));

/**
 * Shows a good wherever goods stand: its picture, and its amount and name where the cell has a place for them.
 *
 * `size` is the picture's longer side. Without it the cell is a `RewardCell` of the kit, whose ground tells how rare the
 * good is. A node without such parts is the picture itself.
 */
export function showGood(cell: Node, good: Good, retainer: Retainer, size?: number): void {
  const { id, cnt, num, type } = good;
  const kind = type || GoodKind.Item;
  const icon = partOf(cell, ['sp_icon', 'icon']) ?? cell;
  const url = pictureOf(kind, id, ConfigMgr.getConfigInfo(kind, id).url);
  void showPicture(icon, ModLoadAsset.loadRes(id, retainer, url, kind), size ?? Math.max(icon.width, icon.height));
  const count = cnt ?? num;
  if (count !== undefined) {
    const amount = calcValueZh(getPropFinalCount(id, Number(count)));
    NodeTool.setLabel(partOf(cell, ['lbl_num', 'lbl_count', 'lbl_cnt', 'label']), size ? `x${amount}` : amount);
  }
  const title = partOf(cell, ['lbl_name']);
  if (title) NodeTool.setLabel(title, ConfigMgr.getConfigInfo(kind, id).name ?? '');
  if (size !== undefined) return;
  const isLatest = newest(cell, 'ground');
  void retainer.load(R.common.intoRes(SpriteFrame, 'ui', `cell_${RARITIES[id] ?? 'common'}`)).then(({ value }) => {
    if (value && isLatest()) cell.getComponent(Sprite)!.spriteFrame = value;
  });
}

/** A tap on the cell's picture says what the item is for. */
export function explainOnTap(cell: Node, { id }: Good, picture = 'sp_icon'): void {
  const target = cell.getChildByName(picture)!;
  const effectType = warehouseConfigTable.get(id)?.effectType;
  onTap(target, () => {
    if (effectType !== undefined) apc.TipUI!.show({ target, data: { id, effectType } });
  });
}
