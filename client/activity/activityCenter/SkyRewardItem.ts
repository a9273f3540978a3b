import { bind, Label } from '#engine';
import { ConfigMgr } from '#client/src/config/ConfigMgr.ts';
import { GoodKind } from '#protocol/numbers.ts';
import type { Gift } from '#protocol/webApi.ts';
import { RewardIcon } from './RewardIcon.ts';

export class SkyRewardItem extends RewardIcon {
  @bind(Label) lab_name!: Label;
  data: Gift | null = null;

  initData(reward: Gift): void {
    this.data = reward;
    this.lab_name.string = ConfigMgr.getConfigInfo(GoodKind.Item, reward.tid).name ?? '';
    this.showItem(reward.tid, reward.num);
  }
}
