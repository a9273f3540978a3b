import { bind, Label, Sprite } from '#engine';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { ConfigMgr } from '#client/src/config/ConfigMgr.ts';

/** Maximum width of a picture in the cell. */
const WIDTH = 130;
const MARGIN = 0.1;

/** A reward of the season. */
export class TileSeasonRewardItem extends XComponent {
  @bind(Sprite) nd_rewardImg!: Sprite;
  @bind(Label) ltxt_rewardCount!: Label;
  @bind(Label) ltxt_rewardName!: Label;

  async show({ type, id, cnt }: { type: number; id: number; cnt: number }): Promise<void> {
    const { name = '', url } = ConfigMgr.getConfigInfo(type, id);
    this.ltxt_rewardCount.string = `x${calcValueZh(cnt)}`;
    this.ltxt_rewardName.string = name;
    const picture = await ModLoadAsset.loadGather(type, url, this.retainer);
    if (!picture || !this.isValid) return;
    this.nd_rewardImg.spriteFrame = picture;
    this.nd_rewardImg.node.scale = WIDTH / this.nd_rewardImg.node.width - MARGIN;
  }
}
