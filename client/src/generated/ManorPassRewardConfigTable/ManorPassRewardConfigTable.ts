import { GoodKind } from '#protocol/numbers.ts';
import { R } from '../../../core/common/reference/R.ts';
import type { ItemPair } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { ManorPassRewardConfigType } from './ManorPassRewardConfigType.ts';

export interface PassReward {
  id: number;
  num: number;
  type: number;
}
export interface PassLevel {
  id: number;
  lv: number;
  nType: number;
  hType: number;
  nReward: PassReward[];
  hReward: PassReward[];
  /** Reward by track: 0: locked, 1: can be claimed, 2: claimed. */
  state: Map<number, number>;
  levelMaxScore: number;
  privilegeRewardId: number;
}

const rewards = (pairs: readonly ItemPair[]): PassReward[] =>
  pairs.map(([id, num]) => ({ id, num, type: GoodKind.Item }));

export class ManorPassRewardConfigTable extends JsonMapConfigTable<ManorPassRewardConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_manorPassReward, 'id');
  }

  getAllInfoArr(season: number | string): PassLevel[] {
    return [...this.datas.values()]
      .filter(({ grounpId }) => grounpId === Number(season))
      .map(({ id, lv, nType, hType, nReward, hReward, levelPoint, privilege }) => ({
        id,
        lv,
        nType,
        hType,
        nReward: rewards(nReward),
        hReward: rewards(hReward),
        state: new Map([
          [nType, 0],
          [hType, 0],
        ]),
        levelMaxScore: levelPoint,
        privilegeRewardId: privilege,
      }));
  }

  getMaxlevel(): number {
    return Math.max(0, ...this.getAllInfoArr(1).map(({ lv }) => lv));
  }
}

export const manorPassRewardConfigTable = new ManorPassRewardConfigTable();
