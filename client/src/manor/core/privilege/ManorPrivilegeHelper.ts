// Privileges of members, nobles, pass holders and titles: finds the current and the next one, and formats them.

import { SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import type { Retainer } from '#client/framework/retainer/retainer.ts';
import type { Message } from '#protocol/messages.ts';
import { nobleControl } from '../../../common/noble/NobleControl.ts';
import {
  manorPrivilegeConfigTable as privileges,
  type Privilege,
} from '../../../generated/ManorPrivilegeConfigTable/ManorPrivilegeConfigTable.ts';
import { monthlyCardConfigTable } from '../../../generated/MonthlyCardConfigTable/MonthlyCardConfigTable.ts';
import { nobleConfigTable } from '../../../generated/NobleConfigTable/NobleConfigTable.ts';

declare global {
  interface ApcMembers {
    PrivilegeType: typeof PrivilegeType;
  }
  interface Doors {
    manorPrivilegeHelper?: ManorPrivilegeHelper;
  }
}

export enum PrivilegeType {
  EaringBeanAdd = 2,
  FlashSaleBeanAdd = 19,
  DailyOddsBeanAdd = 20,
  BankUpCntAdd = 21,
  BankUpBranAdd = 22,
  FunPackBeanAdd = 23,
  InvestmentGiftDiaAdd = 24,
  ShopChargeBeanAdd = 25,
  ShopChargeDiaAdd = 26,
  ShopChargeMoneyAdd = 27,
  ShopChargeGoldAdd = 28,
  TitleScoreAdd = 29,
  NoTwoBeanAdd = 30,
}

type NoblePrivilege = Message<'common', 'S2C_RET_NOBLE_CONFIG'>['nobleConf'][number]['privilegeInfo'][number];

/** The current privilege, and the next better one. */
interface Found<P> {
  CurData: P | undefined;
  MoreData: { pData: P; nextLv: number } | undefined;
}
/** Privileges by level, lowest first. */
type Ladder<P> = readonly { level: number; privileges: readonly P[] }[];

const isRateId = (id: number): boolean => (id >= 2 && id <= 14) || [17, 28, 29].includes(id);
const isRateKind = (kind: number): boolean => kind in PrivilegeType && kind !== PrivilegeType.BankUpCntAdd;
/** Formats hundredths of a percent: 1250 becomes 12.5%. */
const rate = (value: number): string => `${(value / 100).toFixed(1).replace(/\.0$/, '')}%`;

const rowsOf = (ids: readonly number[]): Privilege[] => ids.flatMap((id) => privileges.getDataFormPid(id) ?? []);
const cards = (): Ladder<Privilege> =>
  monthlyCardConfigTable
    .getAllData()
    .map(({ cardType: level, privilege }) => ({ level, privileges: rowsOf(privilege) }));
const nobleRows = (): Ladder<Privilege> =>
  nobleConfigTable.getAllData().map(({ nobleLevel: level, privilege }) => ({ level, privileges: rowsOf(privilege) }));
const nobleLevels = (): Ladder<NoblePrivilege> =>
  (nobleControl.nobleConf ?? []).map(({ nobleLv: level, privilegeInfo }) => ({ level, privileges: privilegeInfo }));

/** The privilege of this kind with the highest level that `counts` accepts. */
function last<P extends { privilegeType: number }>(
  ladder: Ladder<P>,
  kind: number,
  counts: (level: number) => boolean,
): P | undefined {
  const granting = ladder.filter(({ level }) => counts(level));
  return granting
    .map((step) => step.privileges.find(({ privilegeType }) => privilegeType === kind))
    .findLast((found) => found);
}

function next<P extends { privilegeType: number }>(
  ladder: Ladder<P>,
  kind: number,
  above: number,
  isMore: (privilege: P) => boolean,
): Found<P>['MoreData'] {
  for (const { level: nextLv, privileges: own } of ladder) {
    const pData = own.find((one) => one.privilegeType === kind && isMore(one));
    if (nextLv > above && pData) return { pData, nextLv };
  }
  return undefined;
}

export class ManorPrivilegeHelper {
  getPrivilegeArrFromType(source: number): ReturnType<typeof privileges.getPrivilegeFromType> {
    return privileges.getPrivilegeFromType(source);
  }

  getPrivilegeInfoFormPid(id: number): Privilege | undefined {
    return privileges.getDataFormPid(id);
  }

  getVipName(card: number): string | undefined {
    return ['周卡', '月卡', '季卡'][card];
  }

  getChangeNumFormPid(id: number, value: number): string {
    return isRateId(id) ? rate(value) : String(value);
  }

  getChangeNumFormPidNew(kind: number, value: number): string {
    return isRateKind(kind) ? rate(value) : String(value);
  }

  async loadPrivilegeIcon(icon: string, retainer: Retainer): Promise<SpriteFrame | null> {
    return (await retainer.load(R['manor-res'].intoRes(SpriteFrame, 'achievement', icon))).value ?? null;
  }

  // Member cards. Each card has only its own privileges, not those of lower cards.

  getNowVipPrivilegeData(card: number, kind: number): Privilege | undefined {
    return last(cards(), kind, (level) => level === card);
  }

  getMoreVipPrivilegeData(card: number, kind: number): Found<Privilege>['MoreData'] {
    const now = this.getNowVipPrivilegeData(card, kind)?.effectValue ?? -Infinity;
    return next(cards(), kind, card, ({ effectValue }) => effectValue > now);
  }

  /** @outside */
  getAllVipPrivileToContact(card: number, kind: number): Found<Privilege> {
    return {
      MoreData: this.getMoreVipPrivilegeData(card, kind),
      CurData: this.getNowVipPrivilegeData(card, kind),
    };
  }

  // Noble levels from the tables.

  getNowNobleLvPrivilegeData(level: number, kind: number): Privilege | undefined {
    return last(nobleRows(), kind, (one) => one <= level);
  }

  getMoreNobleLvPrivilegeData(level: number, kind: number): Found<Privilege>['MoreData'] {
    return next(nobleRows(), kind, level, () => true);
  }

  /** @outside */
  getAllNobleLvPrivileToContact(level: number, kind: number): Found<Privilege> {
    return {
      MoreData: this.getMoreNobleLvPrivilegeData(level, kind),
      CurData: this.getNowNobleLvPrivilegeData(level, kind),
    };
  }

  // Noble levels from the server.

  getNowNobleLvPrivilegeDataNew(level: number, kind: number): NoblePrivilege | undefined {
    return last(nobleLevels(), kind, (one) => one <= level);
  }

  getMoreNobleLvPrivilegeDataNew(level: number, kind: number): Found<NoblePrivilege>['MoreData'] {
    const now = this.getNowNobleLvPrivilegeDataNew(level, kind)?.addVal ?? -Infinity;
    return next(nobleLevels(), kind, level, ({ addVal }) => addVal > now);
  }

  getAllNobleLvPrivileToContactNew(level: number, kind: number): Found<NoblePrivilege> {
    return {
      MoreData: this.getMoreNobleLvPrivilegeDataNew(level, kind),
      CurData: this.getNowNobleLvPrivilegeDataNew(level, kind),
    };
  }

  /** The income bonus of each card. */
  getVipEaringAddData(): { vipType: number; privilegeInfo: Privilege }[] {
    return cards().flatMap(({ level: vipType, privileges: own }) =>
      own
        .filter(({ privilegeType }) => privilegeType === PrivilegeType.EaringBeanAdd)
        .map((privilegeInfo) => ({ vipType, privilegeInfo })),
    );
  }
}

export const manorPrivilegeHelper = new ManorPrivilegeHelper();
apc.defineVar('manorPrivilegeHelper', manorPrivilegeHelper);
apc.defineVar('PrivilegeType', PrivilegeType);
