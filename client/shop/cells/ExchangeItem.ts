import { bind, Label, Node, type SpriteFrame } from '#engine';
import { canPay } from '#client/core/data/purse.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { calcCoinUnit } from '#client/src/common/mod/functions/amounts.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { showPicture } from '#client/src/common/visual/showPicture.ts';
import { WarehouseID } from '#protocol/items.ts';
import type { ExchangeOffer } from '../core/pages.ts';
import { ExchangeBuyDialog } from '../exchange/ExchangeBuyDialog.ts';
import { ExchangeDialog } from '../exchange/ExchangeDialog.ts';
import { notice } from '../exchange/notice.ts';

const FIGURES = ['', '一', '二', '三', '四', '五', '六', '七', '八', '九', '十'];

/** Goods for coupons. */
export class ExchangeItem extends XComponent {
  @bind(Node, 'itemicon') itemIcon_node!: Node;
  @bind(Label) description_label!: Label;
  @bind(Label) price_label!: Label;
  @bind(Label) stock!: Label;
  @bind(Node) btnIcon!: Node;
  @bind(Node) btn_mask!: Node;
  itemData: ExchangeOffer | null = null;
  type = 1;
  _nowIndex = -1;
  itemSp: SpriteFrame | null = null;

  override onLoad(): void {
    onTap(this.node, this.onTap, this);
  }

  init(offer: ExchangeOffer, type: number, index: number): void {
    Object.assign(this, { itemData: offer, type, _nowIndex: index, itemSp: null });
    const { name, use, dayLimit, surplus, reward } = offer;
    this.stock.string = dayLimit ? `*每日限兑${FIGURES[dayLimit] ?? dayLimit}次` : '';
    this.description_label.string = name;
    this.price_label.string = calcCoinUnit(use, 2);
    this.btn_mask.active = surplus <= 0;
    void this.showIcon(reward[0]?.rtp ?? 0);
  }

  private async showIcon(item: number): Promise<void> {
    const shown = await showPicture(this.itemIcon_node, ModLoadAsset.loadRes(item, this.retainer), 100);
    if (shown) this.itemSp = this.itemIcon_node.sprite!.spriteFrame as SpriteFrame;
  }

  private onTap(): void {
    const offer = this.itemData;
    if (!offer) return;
    const needsPlace = offer.needMobile === 1 || offer.needAddress === 1;
    if (!needsPlace && offer.surplus <= 0) return;
    if (!canPay(offer.use, WarehouseID.FuQuan)) {
      notice('兑换失败，您的福券不足');
      return;
    }
    const goods = { price: offer.use, itemname: offer.name, id: offer.id, type: this.type };
    if (!needsPlace) void ui.waitsOpen(ExchangeBuyDialog, goods);
    else void ui.waitsOpen(ExchangeDialog, { ...goods, itemsp: this.itemSp, isPhone: offer.needAddress !== 1 });
  }
}
