import { bind, bindAll, Label, Node } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { showPicture } from '#client/src/common/visual/showPicture.ts';
import { GamePayUtil } from '#client/src/framework/sdk/pay/GamePayUtil.ts';
import { GoodKind } from '#protocol/numbers.ts';
import type { WebPayload } from '#protocol/webApi.ts';
import { showRewards } from '../shared/showRewards.ts';

type Pack = WebPayload<'vizShop toolGift'>[number];

const PICTURE = 104;

/** A pack with its items. */
export class SuperValueGiftModityItem extends XComponent {
  @bindAll(Node) nd_rewardItemArr!: Node[];
  /** The items as a picture. */
  @bindAll(Node) nd_rewardIconArr!: Node[];
  @bind(Label) lbl_originPrice!: Label;
  @bind(Node) btn_buy!: Node;
  @bind(Node) nd_disCount!: Node;
  private pack: Pack | null = null;

  override onLoad(): void {
    super.onLoad();
    onTap(this.btn_buy, this.buy, this);
  }

  init(pack: Pack): void {
    this.pack = pack;
    this.node.active = true;
    const { reward, origin = 0, use, discount = 0 } = pack;
    this.nd_rewardItemArr.forEach((cell, index) => {
      const good = reward[index];
      cell.active = this.nd_rewardIconArr[index]!.active = good !== undefined;
      if (!good) return;
      showGood(cell, good, this.retainer);
      NodeTool.setLabel(cell.getChildByName('lbl_num'), `${good.num}个`);
      const picture = ModLoadAsset.loadRes(good.id, this.retainer, '', good.type ?? GoodKind.Item);
      void showPicture(this.nd_rewardIconArr[index]!, picture, PICTURE);
    });
    this.lbl_originPrice.string = `原价${origin}元`;
    NodeTool.setLabelForChild(this.btn_buy, `${use}元`);
    NodeTool.setLabelForChild(this.nd_disCount, `${discount}折`);
    this.nd_disCount.active = this.lbl_originPrice.node.active = discount > 0;
  }

  private buy(): void {
    if (!this.pack) return;
    const { id, use, applecfg, reward } = this.pack;
    const gains = reward.map(({ type = GoodKind.Item, ...good }) => ({ type, ...good }));
    GamePayUtil.startPay({ id, use, applecfg, sucCb: () => showRewards('超值礼包', gains) });
  }
}
