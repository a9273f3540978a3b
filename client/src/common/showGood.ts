import { type Node, Sprite, SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import type { Retainer } from '#client/framework/retainer/retainer.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import type { Rarity } from '#client/kit/style.ts';
import { GoodKind } from '#client/protocol/numbers.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { warehouseConfigTable } from '#client/src/generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { getPropFinalCount } from './mod/functions/rewards.ts';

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

/** What each cell shows: a picture that comes late may find another thing there. */
const shown = new WeakMap<Node, Good>();

/** Fills a reward cell of the kit. */
export function showGood(cell: Node, good: Good, retainer: Retainer): void {
  shown.set(cell, good);
  const { id, cnt, num, type } = good;
  const count = Number(cnt ?? num ?? 0);
  NodeTool.setLabel(cell.getChildByName('lbl_num'), calcValueZh(getPropFinalCount(id, count)));
  const icon = cell.getChildByName('sp_icon')!;
  const put = (node: Node, picture: SpriteFrame | null | undefined): void => {
    if (picture && node.isValid && shown.get(cell) === good) node.getComponent(Sprite)!.spriteFrame = picture;
  };
  NodeTool.setSpriteFrame(icon, null);
  void ModLoadAsset.loadRes(id, retainer, '', type || GoodKind.Item).then((picture) => put(icon, picture));
  const ground = R.common.intoRes(SpriteFrame, 'ui', `cell_${RARITIES[id] ?? 'common'}`);
  void retainer.load(ground).then(({ value }) => put(cell, value));
}

/** A tap on the cell's picture says what the item is for. */
export function explainOnTap(cell: Node, { id }: Good, picture = 'sp_icon'): void {
  const target = cell.getChildByName(picture)!;
  const effectType = warehouseConfigTable.get(id)?.effectType;
  onTap(target, () => {
    if (effectType !== undefined) apc.TipUI!.show({ target, data: { id, effectType } });
  });
}
