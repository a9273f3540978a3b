// The base of dialogs that sell blood coins.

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

/** The base of a row with a pack. */
export class BloodCoinItem<R extends Route> extends Component {
  @bind(Label) text_title!: Label;
  @bind(Label) text_price!: Label;
  @bind(Sprite) img_box!: Sprite;
  @bind(Node) btn_buy!: Node;
  /** By position of the row. */
  img_boxArray: SpriteFrame[] = [];

  init(_pack: PackOf<R>, index: number, onBuy: () => void): void {
    this.img_box.spriteFrame = this.img_boxArray[index] ?? null;
    onTap(this.btn_buy, onBuy);
  }
}

/** The dialog opens without its packs after this time, so that a bankrupt player sees the countdown. */
const OPEN_AFTER_MS = 2000;

/** Packs of blood coins, by room. Closing the dialog without a purchase may end the game. */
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
  /** Why the player can't pay for the pack; empty if possible. */
  protected abstract refusal(pack: PackOf<R>): string;
  protected abstract onBought(): void;
  /** Runs when the player can't pay for a pack. */
  protected offerMeans(_pack: PackOf<R>): void {}

  override async onAsync(): Promise<void> {
    await Promise.race([this.load(), sleep(OPEN_AFTER_MS)]);
  }

  /** Without a connection, the packs load after the reconnect. */
  protected async load(): Promise<void> {
    const packs = (await readWeb(this, () => this.askForPacks())) as { info: Packs<R> } | null;
    if (!packs) return;
    this._packData = packs.info;
    if (this.node.activeInHierarchy) this.fill();
  }

  /** Runs when the packs have loaded. The dialog is already open. */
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
    // It can open during a hand, under a tap meant for a card, so early taps are ignored.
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

  /** Ignored while a purchase is under way, since that may save the game. */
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
