import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';
import { BtnType } from '#client/src/manor/core/reward/rewardInfo.ts';
import { WarehouseID } from '#protocol/items.ts';

export const showBeans = (title: string, coin: number): void =>
  ManorRewardDialog.showUI({
    propInfo: [{ id: WarehouseID.Bean, cnt: coin }],
    dialogData: { title, btnType: BtnType.COMMON },
  });
