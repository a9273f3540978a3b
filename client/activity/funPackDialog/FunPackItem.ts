import { bind, Label, Node, type SpriteFrame } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { BonusTag, withBonus } from '#client/src/common/BonusTag.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { GamePayUtil } from '#client/src/framework/sdk/pay/GamePayUtil.ts';
import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';
import { BtnType } from '#client/src/manor/core/reward/rewardInfo.ts';
import { WarehouseID } from '#protocol/items.ts';
import type { Bonus, WebPayload } from '#protocol/webApi.ts';
import type { FunPackDialog } from './FunPackDialog.ts';

type Pack = WebPayload<'vizShop playGift'>['data'][number];

const ABOVE_TAG = 16;

/** A pack. Expensive packs have a richer background. */
export class FunPackItem extends XComponent {
  @bind(Node) item_bg!: Node;
  @bind(Node) sp_beans!: Node;
  @bind(Label) long_label!: Label;
  @bind(List) nd_prop!: List;
  @bind(Node) btn_buy!: Node;
  @bind(BonusTag) tags!: BonusTag;
  /** By the style number of the pack, from 1. */
  spf_bg: SpriteFrame[] = [];
  spf_beans: SpriteFrame[] = [];
  data: Pack | null = null;
  private add: Bonus | null = null;
  private dialog: FunPackDialog | null = null;

  override onLoad(): void {
    super.onLoad();
    onTap(this.btn_buy, this.buy, this);
  }

  private get props(): Pack['reward'] {
    return this.data?.reward.filter(({ tid }) => tid !== WarehouseID.Bean) ?? [];
  }

  initData(pack: Pack, add: Bonus | null, dialog: FunPackDialog): void {
    Object.assign(this, { data: pack, add, dialog });
    const style = Math.min(Math.max(0, pack.tips - 1), this.spf_bg.length - 1);
    this.item_bg.sprite!.spriteFrame = this.spf_bg[style]!;
    this.sp_beans.sprite!.spriteFrame = this.spf_beans[style]!;
    this.long_label.string = `${calcValueZh(pack.reward[0]?.num ?? 0)}游戏豆`;
    NodeTool.setLabel(this.btn_buy.getChildByName('label'), `${pack.use}元`);
    this.nd_prop.numItems = this.props.length;
    this.tags.show(add);
    this.long_label.node.y = add ? ABOVE_TAG : 0;
  }

  onProp(cell: Node, index: number): void {
    const { tid, num } = this.props[index]!;
    showGood(cell, { id: tid, num }, this.retainer);
  }

  private buy(): void {
    const { data, add, dialog } = this;
    if (!data) return;
    const sucCb = (): void => {
      if (dialog) dialog.isBuy = true;
      const close = (): void => {
        if (dialog?.isValid) dialog.onClickClose();
      };
      const propInfo = withBonus(
        data.reward.map(({ tid: id, num }) => ({ id, num })),
        add,
      );
      const dialogData = { title: '畅玩礼包', btnType: BtnType.COMMON, callBack: { callBack: close } };
      ManorRewardDialog.showUI({ propInfo, dialogData });
    };
    const { use, id, applecfg } = data;
    GamePayUtil.startPay({ use, id, applecfg, isNeedShowTips: true, buyText: '游戏豆和道具', sucCb });
  }
}
