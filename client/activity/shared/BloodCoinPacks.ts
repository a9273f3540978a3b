// What the dialogs that sell blood coins have in common.

import { bind, type Class, Component, instantiate, Label, Node, type Prefab, Sprite, type SpriteFrame } from '#engine';
import { forceUpdateMoney } from '#client/core/data/purse.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { sleep } from '#client/framework/shared/utils/waiting.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { ask, readWeb } from '#client/src/net/ask.ts';
import { WarehouseID } from '#protocol/items.ts';
import type { WebPayload, WebReply } from '#protocol/webApi.ts';
import { goOnAfterOffer } from './goOnAfterOffer.ts';
import { showRewards } from './showRewards.ts';

type Route = 'vizShop exchangeXlCoinInit' | 'vizShop xlBankruptGiftInit';
type Packs<R extends Route> = WebPayload<R>['info'];
export type PackOf<R extends Route> = Packs<R>[number][number];

/** A row of such a dialog. */
export class BloodCoinItem<R extends Route> extends Component {
  @bind(Label) text_title!: Label;
  @bind(Label) text_price!: Label;
  @bind(Sprite) img_box!: Sprite;
  @bind(Node) btn_buy!: Node;
  /** By the place of the row. */
  img_boxArray: SpriteFrame[] = [];

  init(_pack: PackOf<R>, index: number, onBuy: () => void): void {
    this.img_box.spriteFrame = this.img_boxArray[index] ?? null;
    onTap(this.btn_buy, onBuy);
  }
}

/** Milliseconds. In a hand the player has little time to decide, and should see how much. */
const PATIENCE = 2000;

/** Packs by the rooms of the blood game. Whoever leaves without any may have given up his game. */
export abstract class BloodCoinPacks<R extends Route> extends UIDialog {
  @bind(Node) btn_close!: Node;
  @bind(Node) nd_prop!: Node;
  item_preb: Prefab | null = null;
  _packData: Packs<R> = {};
  _nowGametype = 0;
  _isBuy = false;
  _closeCb: ((isBought: boolean) => void) | null = null;
  protected isAsking = false;

  protected abstract readonly row: Class<BloodCoinItem<R>>;
  protected abstract readonly headline: string;
  protected abstract askForPacks(): Promise<WebReply<R>>;
  protected abstract order(id: number): Promise<WebReply<'vizShop exchangeXlCoin' | 'vizShop xlBankruptGift'>>;
  /** Why the player cannot pay; empty when he can. */
  protected abstract refusal(pack: PackOf<R>): string;
  protected abstract onBought(): void;
  /** He can't pay for this one. */
  protected offerMeans(_pack: PackOf<R>): void {}

  override async onAsync(): Promise<void> {
    await Promise.race([this.load(), sleep(PATIENCE)]);
  }

  /** Without a line they come as soon as that is back. */
  protected async load(): Promise<void> {
    const packs = (await readWeb(this, () => this.askForPacks())) as { info: Packs<R> } | null;
    if (!packs) return;
    this._packData = packs.info;
    if (this.node.activeInHierarchy) this.fill();
  }

  /** The dialog is open already. */
  protected fill(): void {
    this.showPacks();
  }

  override onInit(): void {
    onTap(this.btn_close, this.leave, this);
  }

  protected showPacks(): void {
    this.nd_prop.destroyAllChildren();
    const packs = (this._packData[this._nowGametype] ?? []) as PackOf<R>[];
    packs.forEach((pack, index) => {
      const row = instantiate(this.item_preb!);
      this.nd_prop.addChild(row);
      row.getComponent(this.row)!.init(pack, index, () => void this.buy(pack));
    });
  }

  private async buy(pack: PackOf<R>): Promise<void> {
    // It can open in the middle of a hand, under a tap that meant a card. The packs' buttons belong to their rows.
    if (this.isFresh) return;
    const refusal = this.refusal(pack);
    if (refusal) {
      toast.show(refusal);
      this.offerMeans(pack);
    }
    if (refusal || this.isAsking) return;
    this.isAsking = true;
    const isBought = await ask(this, () => this.order(pack.id), {}, { silence: '购买失败' });
    this.isAsking = false;
    if (!isBought) return;
    this._isBuy = true;
    showRewards(this.headline, [{ id: WarehouseID.BloodCoin, num: pack.xlcoin }]);
    forceUpdateMoney();
    this.onBought();
  }

  /** Not while a pack is being paid for: it may be the way back into the game. */
  protected leave(): void {
    if (this.isAsking) return;
    goOnAfterOffer(this._isBuy);
    this._closeCb?.(this._isBuy);
    this.onClickClose();
  }

  override onClickMask(): void {
    this.leave();
  }
}
