// What callers of the reward dialog say, and how each reward looks in its cell.

import { SpriteFrame } from '#engine';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import type { Retainer } from '#client/framework/retainer/retainer.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { WarehouseID } from '#protocol/items.ts';
import { GoodKind } from '#protocol/numbers.ts';
import { getPropFinalCount, renderForPropId } from '../../../common/mod/functions/rewards.ts';
import { ModLoadAsset } from '../../../common/mod/ModLoadAsset.ts';
import { pictureOf } from '../../../common/showGood.ts';
import { ConfigMgr } from '../../../config/ConfigMgr.ts';
import type { DotEntry } from '../../../framework/dot/DotData.ts';
import { CoinType } from '../../../framework/view/flycoin/CoinType.ts';
import { warehouseConfigTable } from '../../../generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { manorPrivilegeHelper } from '../privilege/ManorPrivilegeHelper.ts';
import type { ManorRewardDialog } from './ManorRewardDialog.ts';

/** Buttons: a tap anywhere closes; a doubled reward for a video; use it at once; one to take; buy the pass. */
export enum BtnType {
  COMMON = 1,
  MULTIPLE,
  USING,
  ROOMTASK,
  MANORPASS,
}
/** Later changes of an open dialog. */
export enum UITransform {
  MULTIPLE_TO_OK,
  ROOMTASK_GE,
  MANOR_PASS,
}
export enum ManorRewardPropType {
  PROP,
  PRIVILIGE,
}

export type RewardAction = (dialog: ManorRewardDialog) => unknown;

export interface RewardEntry {
  id: number;
  /** The amount, as the farm's servers name it; or `num`, as those of the card game do. */
  cnt?: number | string;
  num?: number | string;
  /** A privilege of the farm pass. */
  privilege?: boolean;
  /** Kind for `ConfigMgr.getConfigInfo`, by default 4, an item. */
  type?: number;
  /** With it, `id` is an old kind of reward. */
  tid?: number;
  customName?: string;
  /** Hands in which it can be used, in place of an amount. */
  useCount?: number;
  /** Which of a hero's pictures. */
  additionalTag?: string;
  customImgUrl?: AssetRoute<SpriteFrame>;
  /** A note below the rewards. */
  changeTips?: string;
}

export interface RewardInfo {
  propInfo: RewardEntry[];
  /** What the pass would add. */
  passPropInfo?: RewardEntry[];
  isManorPass?: boolean;
  propType?: ManorRewardPropType;
  /** False: no coins fly. */
  isFly?: boolean;
  target?: string;
  /** A chest of the farm's activity. */
  actData?: { type: string; act: number };
  dialogData?: {
    title?: string;
    btnType?: BtnType;
    /** On the button that doubles. */
    multiple?: string;
    isShowBanner?: boolean;
    callBack?: {
      normalGetFunc?: RewardAction;
      multipleGetFunc?: RewardAction;
      giveUpFunc?: RewardAction;
      useFunc?: RewardAction;
      /** After the dialog has closed. */
      callBack?: RewardAction;
    };
  };
  pickDot?: readonly DotEntry[];
}

const FLYING: Readonly<Record<number, CoinType>> = {
  1: CoinType.Coin,
  2: CoinType.FuQuan,
  5: CoinType.Diamond,
  50: CoinType.Coin,
  55: CoinType.YuanBao,
  10000: CoinType.Money,
  10001: CoinType.ManorExperience,
  10003: CoinType.Gold,
};

/** The currencies among the rewards; a later entry of the same one counts. */
export function flyingAmounts(rewards: readonly RewardEntry[]): Map<CoinType, number> {
  const amounts = new Map<CoinType, number>();
  for (const { id, cnt, num } of rewards) {
    const type = FLYING[id];
    if (type !== undefined) amounts.set(type, Number(cnt || num) || 0);
  }
  return amounts;
}

export interface RewardLook {
  /** Of the item that a tap explains; a privilege is none. */
  id?: number;
  name: string;
  /** Empty where `useCount` takes its place. */
  amount: string;
  useCount?: number;
  loadIcon(retainer: Retainer): Promise<SpriteFrame | null>;
}

/** A text that is no number, such as a range, stays as it is. */
function amountOf(id: number, count: number | string | undefined): string {
  const isNumber = typeof count === 'number' || /^\d+$/.test(count ?? '');
  return `x${isNumber ? calcValueZh(getPropFinalCount(id, Number(count))) : (count ?? '')}`;
}

export function lookOf(entry: RewardEntry, isPrivilege: boolean): RewardLook {
  const { id, cnt, num, tid, customName, customImgUrl, useCount = 0 } = entry;
  if (isPrivilege) return privilegeLook(id);
  if (cnt || (warehouseConfigTable.isManorItem(id) && id !== WarehouseID.Bean && !entry.type)) {
    return {
      id,
      name: customName || (warehouseConfigTable.get(id)?.name ?? ''),
      amount: cnt ? amountOf(id, cnt) : `x${calcValueZh(num)}`,
      loadIcon: (retainer) => ModLoadAsset.loadRes(id, retainer),
    };
  }
  const old = tid === undefined || Number.isNaN(Number(tid)) ? null : renderForPropId(id, Number(num), tid);
  const kind = entry.type ?? old?.newType ?? GoodKind.Item;
  const item = entry.type === undefined && old ? old.cfgId : id;
  const { name, url } = ConfigMgr.getConfigInfo(kind, item, entry.additionalTag);
  return {
    id: item,
    name: customName || (name ?? ''),
    amount: useCount > 0 ? '' : amountOf(item, num),
    ...(useCount > 0 && { useCount }),
    loadIcon: async (retainer) =>
      customImgUrl
        ? ((await retainer.load(customImgUrl)).value ?? null)
        : ModLoadAsset.loadGather(kind, pictureOf(kind, item, url), retainer),
  };
}

function privilegeLook(id: number): RewardLook {
  const helper = manorPrivilegeHelper;
  const privilege = helper?.getPrivilegeInfoFormPid(id);
  const { effectName = '', effectValue = 0, effectIcon = '' } = privilege ?? {};
  return {
    name: effectName,
    amount: `${effectValue > 0 ? '+' : ''}${helper?.getChangeNumFormPid(id, effectValue) ?? ''}`,
    loadIcon: async (retainer) => (await helper?.loadPrivilegeIcon(effectIcon, retainer)) ?? null,
  };
}
