import { bind, Label } from '#engine';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { BloodCoinItem } from '../shared/BloodCoinPacks.ts';
import type { RevivalPack } from './BloodRevivalPacksDialog.ts';

/** A pack of blood coins for a bankrupt player. */
export class BloodRevivalPackItem extends BloodCoinItem<'vizShop xlBankruptGiftInit'> {
  @bind(Label) text_discount!: Label;
  @bind(Label) text_coinNum!: Label;

  override init(pack: RevivalPack, index: number, onBuy: () => void): void {
    super.init(pack, index, onBuy);
    this.text_price.string = calcValueZh(pack.diamond);
    this.text_coinNum.string = `${calcValueZh(pack.xlcoin)}血流币`;
    this.text_discount.string = pack.rate;
  }
}
