import { bind, Label } from '#engine';
import { Gray } from '#client/framework/shared/gray/Gray.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { BloodCoinItem } from '../shared/BloodCoinPacks.ts';
import type { BloodPack } from './BloodPackDialog.ts';

const UNLIMITED = -1;

/** One pack of blood coins. */
export class BloodPackItem extends BloodCoinItem<'vizShop exchangeXlCoinInit'> {
  @bind(Label) text_times!: Label;

  override init(pack: BloodPack, index: number, onBuy: () => void): void {
    super.init(pack, index, onBuy);
    const { coin, xlcoin, maxTimes, surplus } = pack;
    this.text_price.string = calcValueZh(coin);
    this.text_title.string = `${calcValueZh(xlcoin)}血流币`;
    this.text_times.string = `剩余兑换次数: ${maxTimes === UNLIMITED ? '无限' : `${surplus}/${maxTimes}`}`;
    if (surplus === 0) Gray.setAllChilds(this.btn_buy);
  }
}
