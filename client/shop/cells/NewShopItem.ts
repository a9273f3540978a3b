import { bind, Label, Node } from '#engine';
import { game } from '#client/core/data/GameData.ts';
import { canPay } from '#client/core/data/purse.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { BonusTag } from '#client/src/common/BonusTag.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { showPicture } from '#client/src/common/visual/showPicture.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import { ChannelType } from '#client/src/framework/sdk/base/enums/type.ts';
import { GamePayUtil } from '#client/src/framework/sdk/pay/GamePayUtil.ts';
import { CoinType } from '#client/src/framework/view/flycoin/CoinType.ts';
import { flyCoin2 } from '#client/src/framework/view/flycoin/FlyCoinControl2.ts';
import { NO_REPLY } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { SUCCESS } from '#protocol/numbers.ts';
import { ShopCard } from '../core/Counter.ts';
import type { PageBonus, ShopItemData } from '../core/pages.ts';

const BEANS = 1;
const PER_YUAN = 10;
const BOUGHT = 1;
/** The number of pictures for each currency, from small to large heaps. */
const HEAPS = { beans: 8, diamonds: 5 };
const FLAG = { first: 92, second: 54 };

/** Beans or diamonds, for yuan. */
export class NewShopItem extends XComponent {
  @bind(Node) itemicon!: Node;
  @bind(Label) price_label!: Label;
  @bind(Node) diamond!: Node;
  @bind(Label) description_node!: Label;
  @bind(Label) descriptionTxt_node!: Label;
  @bind(Label) give_label!: Label;
  @bind(Node) fristDouble_node!: Node;
  @bind(Node) nd_iconDouble!: Node;
  @bind(BonusTag) tags!: BonusTag;
  @bind(Node) tipsbg!: Node;

  shopindex = -1;
  itemdata: ShopItemData | null = null;
  add: PageBonus = null;

  override onLoad(): void {
    onTap(this.node, this.onBuy, this);
  }

  private get isBeans(): boolean {
    return this.itemdata?.type === BEANS;
  }

  /** On one channel beans are sold for diamonds. */
  private get costsDiamonds(): boolean {
    return this.isBeans && game.PFID === ChannelType.Xiaomi;
  }

  init(data: ShopItemData, add: PageBonus): void {
    Object.assign(this, { itemdata: data, add });
    const { use, reward, ispay, desc, discount, firstDouble } = data;
    const [kind, most] = this.isBeans ? (['beans', HEAPS.beans] as const) : (['diamonds', HEAPS.diamonds] as const);
    const heap = `icon_${kind}0${Math.min(this.shopindex + 1, most)}`;
    void showPicture(this.itemicon, ModLoadAsset.getCommonPorp(heap, this.retainer), 112);
    this.fristDouble_node.active = ispay === 0;
    this.give_label.string = desc;
    this.description_node.string = `${calcValueZh(reward + data.add)} `;
    this.descriptionTxt_node.string = this.isBeans ? '游戏豆' : '钻石';
    this.price_label.string = this.costsDiamonds ? String(PER_YUAN * use) : `${use} 元`;
    this.diamond.active = this.costsDiamonds;
    this.tipsbg.active = discount > 0;
    this.tipsbg.y = ispay === 0 ? FLAG.second : FLAG.first;
    NodeTool.setLabelForChild(this.tipsbg, `${discount}折`);
    this.nd_iconDouble.active = firstDouble === 1;
    this._refreshPrivilegeTag();
  }

  _refreshPrivilegeTag(): void {
    this.tags.show(this.nd_iconDouble.active ? null : this.add);
    this.node.getComponent(ShopCard)!.makeRoom(this.tags.node.active);
  }

  onBuy(): void | Promise<void> {
    const { itemdata: data } = this;
    if (!data) return;
    if (this.costsDiamonds && canPay(PER_YUAN * data.use)) {
      return this._diamondToBean();
    }
    const { isBeans } = this;
    BiReportMgr.reportPay(isBeans ? '商城游戏豆' : '商城钻石', data.use);
    GamePayUtil.startPay({
      use: data.use,
      id: data.id,
      applecfg: data.applecfg,
      isNeedShowTips: isBeans,
      buyText: `${calcValueZh(data.reward + data.add)}豆`,
      sucCb: () => {
        flyCoin2.showFly(isBeans ? CoinType.Coin : CoinType.Diamond, true);
        events.emit('SHOP_UPDATE_SHOP');
      },
    });
  }

  async _diamondToBean(): Promise<void> {
    const { code, dt } = await httpSend.dianmondToBean(this.itemdata!.id);
    if (code !== SUCCESS || dt.status !== BOUGHT) {
      toast.show(code === SUCCESS ? dt.msg : NO_REPLY);
      return;
    }
    toast.show('购买成功');
    flyCoin2.showFly(CoinType.Coin, true);
    // Updates the shop, because the first purchase's bonus is used up.
    events.emit('SHOP_UPDATE_SHOP');
  }
}
