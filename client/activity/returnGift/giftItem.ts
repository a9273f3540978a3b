import { bind, Label, type Node, Node as NodeType } from '#engine';
import { ListItem } from '#client/framework/list/ListItem.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { ConfigMgr } from '#client/src/config/ConfigMgr.ts';
import { GoodKind, RewardStatus } from '#protocol/numbers.ts';
import type { Gift } from '#protocol/webApi.ts';

export type DayGift = Gift & { status: number };

const DAYS = ['第一天', '第二天', '第三天', '第四天', '第五天', '第六天', '第七天'];
const WIDTH = 110;
const COLORS = { on: { day: 0xaa3e2e, text: 0x8e4a3c }, off: { day: 0x437d6b, text: 0x3a5c51 } };
/** The reward of one day. */
export class giftItem extends ListItem {
  @bind(Label) lbl_day!: Label;
  @bind(Label) lbl_dec!: Label;
  @bind(NodeType) sp_pic!: Node;
  @bind(NodeType) nd_mask!: Node;
  @bind(NodeType) nd_get!: Node;
  @bind(NodeType) nd_bg2!: Node;
  @bind(NodeType) nd_select!: Node;
  _giftData: DayGift | null = null;

  init(day: number, gift: DayGift): void {
    this._giftData = gift;
    const { name = '', url } = ConfigMgr.getConfigInfo(GoodKind.Item, gift.tid);
    this.lbl_day.string = DAYS[day] ?? '';
    this.lbl_dec.string = `${name}\nx${calcValueZh(gift.num)}`;
    this.nd_bg2.active = this.nd_select.active = gift.status === RewardStatus.Claimable;
    this.nd_mask.active = this.nd_get.active = gift.status === RewardStatus.Claimed;
    const { day: dayColor, text } = gift.status === RewardStatus.Claimable ? COLORS.on : COLORS.off;
    this.lbl_day.node.color = dayColor;
    this.lbl_dec.node.color = text;
    void this.drawPicture(gift, url);
  }

  private async drawPicture(gift: DayGift, url: string): Promise<void> {
    const picture = await ModLoadAsset.loadGather(GoodKind.Item, url, this.retainer);
    if (!picture || !this.isValid || this._giftData !== gift) return;
    NodeTool.setSpriteFrame(this.sp_pic, picture);
    this.sp_pic.scale = WIDTH / this.sp_pic.width;
  }
}
