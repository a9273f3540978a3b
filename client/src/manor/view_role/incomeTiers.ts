// What each level, title or rank adds to the farm's income.

import { farm } from '#client/core/data/farm.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { Grade } from '../../common/mod/labels.ts';
import { manorLegumesConfigTable } from '../../generated/ManorLegumesConfigTable/ManorLegumesConfigTable.ts';
import { manorLevelConfigTable } from '../../generated/ManorLevelConfigTable/ManorLevelConfigTable.ts';
import { manorRoleTitleConfigTable } from '../../generated/ManorRoleTitleConfigTable/ManorRoleTitleConfigTable.ts';
import { manorPrivilegeHelper, PrivilegeType } from '../core/privilege/ManorPrivilegeHelper.ts';

/** Sources of income, numbered as in the server's messages. */
export enum IncomeSource {
  FarmLevel = -1,
  CardTitle = 1,
  Rank,
  Member,
  Pass,
  Promotion,
}

export interface Tier {
  name: string;
  bonus: string;
  /** True for the player's own one. */
  isOwn: boolean;
}

const PASS_PRIVILEGE = 3;

const rate = (value: number): string =>
  `+${manorPrivilegeHelper.getChangeNumFormPidNew(PrivilegeType.EaringBeanAdd, value)}`;

/** `rank`: the player's level, title or rank. `addVal`: the player's income from it. */
export function tiersOf(source: IncomeSource, rank: number, addVal: number): Tier[] {
  switch (source) {
    case IncomeSource.FarmLevel:
      return [...manorLevelConfigTable.datas.values()].map(({ level, minprofit }) => ({
        name: `${level}级`,
        bonus: `+${calcValueZh(minprofit)}`,
        isOwn: level === rank,
      }));
    case IncomeSource.CardTitle:
    case IncomeSource.Rank: {
      const rows = manorLegumesConfigTable.getAdditionType(source);
      const king = rows.at(-1);
      // The highest rank earns the same as the one below and has no table row.
      const more =
        source === IncomeSource.Rank && king
          ? [{ ...king, typeName: Grade.kingOfKing, typeParameter: king.typeParameter + 1 }]
          : [];
      return [...rows, ...more].map((row) => ({
        name: row.typeName,
        bonus: row.additionRatio < 0 ? '' : rate(row.additionRatio),
        isOwn: row.typeParameter === rank,
      }));
    }
    case IncomeSource.Member:
      return manorPrivilegeHelper.getVipEaringAddData().map(({ vipType, privilegeInfo }) => ({
        name: manorPrivilegeHelper.getVipName(vipType) ?? '',
        bonus: rate(privilegeInfo.effectValue),
        isOwn: vipType === user.uvip,
      }));
    case IncomeSource.Pass: {
      const value = manorPrivilegeHelper.getPrivilegeInfoFormPid(PASS_PRIVILEGE)?.effectValue ?? 0;
      return [{ name: '高级通行证', bonus: rate(value), isOwn: addVal > 0 }];
    }
    case IncomeSource.Promotion:
      return [...manorRoleTitleConfigTable.datas.values()].map(({ titleLevel, titleName, titlePrivilege }) => {
        const own = titlePrivilege.map((id) => manorPrivilegeHelper.getPrivilegeInfoFormPid(id));
        const income = own.find((row) => row?.privilegeType === Number(PrivilegeType.EaringBeanAdd));
        const isOwn = titleLevel === farm.player?.roleTitle.curPromotionID;
        return { name: titleName, bonus: rate(income?.effectValue ?? 0), isOwn };
      });
    default:
      return [];
  }
}
