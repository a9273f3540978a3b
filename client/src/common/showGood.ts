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
  /** Kind of goods, numbered as on the servers; 0 or undefined: an item. */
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

/** Card faces have a second picture for lists of goods; the first is drawn on cards. */
export const pictureOf = (kind: number, id: number, url: string): string =>
  kind === GoodKind.PokerFace && id > 0 ? `${url}_1` : url;

const partOf = (cell: Node, names: readonly string[]): Node | undefined =>
  cell.children.find(({ name }) => names.includes(name));

/**
 * Shows goods in a cell: picture, amount and name, as far as the cell has nodes for them. `size` is the length of the
 * picture's longer side. Without it, the cell must be a `RewardCell` of the kit, whose background shows the rarity. A node
 * without such parts is used as the picture itself.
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

/** A tap on the cell's picture explains the item. */
export function explainOnTap(cell: Node, { id }: Good, picture = 'sp_icon'): void {
  const target = cell.getChildByName(picture)!;
  const effectType = warehouseConfigTable.get(id)?.effectType;
  onTap(target, () => {
    if (effectType !== undefined) apc.TipUI!.show({ target, data: { id, effectType } });
  });
}
