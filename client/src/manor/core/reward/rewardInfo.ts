// Options of the reward dialog, and how each reward looks in its cell.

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

/**
 * Buttons of the dialog. COMMON: a tap anywhere closes it. MULTIPLE: double the reward for a video. USING: use the item.
 * ROOMTASK: take the reward. MANORPASS: buy the pass.
 */
export enum BtnType {
  COMMON = 1,
  MULTIPLE,
  USING,
  ROOMTASK,
  MANORPASS,
}
/** Changes to a dialog that is already open. */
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
  /** The amount. The farm's messages use `cnt`, those of the card game `num`. */
  cnt?: number | string;
  num?: number | string;
  /** The entry is a privilege of the farm pass. */
  privilege?: boolean;
  /** Type for `ConfigMgr.getConfigInfo`; 4 (item) by default. */
  type?: number;
  /** If set, `id` is a reward type of the old format. */
  tid?: number;
  customName?: string;
  /** Number of hands for which the item can be used, shown instead of an amount. */
  useCount?: number;
  /** Selects one of a hero's pictures. */
  additionalTag?: string;
  customImgUrl?: AssetRoute<SpriteFrame>;
  /** Note below the rewards. */
  changeTips?: string;
}

export interface RewardInfo {
  propInfo: RewardEntry[];
  /** Additional rewards that the pass would give. */
  passPropInfo?: RewardEntry[];
  isManorPass?: boolean;
  propType?: ManorRewardPropType;
  /** If false, no coins fly. */
  isFly?: boolean;
  target?: string;
  /** The reward is a chest for activity points. */
  actData?: { type: string; act: number };
  dialogData?: {
    title?: string;
    btnType?: BtnType;
    /** Text of the button that doubles the reward. */
    multiple?: string;
    isShowBanner?: boolean;
    callBack?: {
      normalGetFunc?: RewardAction;
      multipleGetFunc?: RewardAction;
      giveUpFunc?: RewardAction;
      useFunc?: RewardAction;
      /** Called after the dialog has closed. */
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

/** The currencies among the rewards. If one occurs twice, the last amount counts. */
export function flyingAmounts(rewards: readonly RewardEntry[]): Map<CoinType, number> {
  const amounts = new Map<CoinType, number>();
  for (const { id, cnt, num } of rewards) {
    const type = FLYING[id];
    if (type !== undefined) amounts.set(type, Number(cnt || num) || 0);
  }
  return amounts;
}

export interface RewardLook {
  /** Item that a tap explains; undefined for privileges. */
  id?: number;
  name: string;
  /** Empty if `useCount` is shown instead. */
  amount: string;
  useCount?: number;
  loadIcon(retainer: Retainer): Promise<SpriteFrame | null>;
}

/** Formats a number; other texts, such as a range, stay unchanged. */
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
